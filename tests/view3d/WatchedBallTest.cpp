/*
 * Measures in how many frames the ball can be seen while a shot is played, for each camera,
 * several distances and, on the green, several strengths. A Watcher puts the player at a distance
 * from the cup, computes the shot, plays it and looks at the picture after every frame. The
 * callback given to Watch forces the camera under test whenever the camera state changes. A fresh
 * Watcher for each case keeps one shot from affecting the next.
 */
#include <gtest/gtest.h>

#include "engine/ui/Camera.hpp"
#include "match/Player.hpp"
#include "sim/Util.hpp"
#include "view3d/OnTheTee.hpp"
#include "view3d/states/FlightStates.hpp"
#include "view3d/states/SwingStates.hpp"

// Whoever watches a shot sees the ball, whichever camera is chosen for it.

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;
using FlyCamera = golf::CameraStateFly::FLY_SECOND_TYPE;
using PuttCamera = golf::CameraStatePutting::PUTTING_MOVE_TYPE;

namespace {

struct Watcher {
  OnTheTee tee;

  // The place is counted back from the cup along z and snapped to the terrain. The second at the
  // end lets the cameras settle before a shot is played.
  Watcher(float metresToCup, TERRAIN_TYPE surface) {
    ClubOf(*tee.me, CLUB_TYPE::TYPE_LP).Power = 40;
    const Vector3 cup = TheTerrain().GetHolePos();
    tee.me->SetCurPos(TheTerrain().GetSnappedPos(cup - Vector3{0, 0, metresToCup}, true), surface);
    tee.view.RefreshBall(tee.me->CurPos(), cup, nullptr, golf::REFRESH_TYPE::SYNC, true);
    tee.stage.Seconds(1);
  }
  bool isSeen() const {
    const Vector3 at = tee.cameras.mRealCamera->WorldToScreenPoint(tee.ball.BallPos());
    const Vector2 screen = Canvas::ScreenSize();
    // The depth is needed too: a point behind the camera can have screen coordinates that lie
    // inside the borders.
    return at.z > 0 && at.x >= 0 && at.y >= 0 && at.x <= screen.x && at.y <= screen.y && !isBehindFlagstick();
  }
  bool isBehindFlagstick() const {
    const Vector3 eye = tee.cameras.mRealCamera->Object().Position();
    const Vector3 toBall = Util::GetXZVector(tee.ball.BallPos() - eye);
    const Vector3 toCup = Util::GetXZVector(TheTerrain().GetHolePos() - eye);
    // How far along the way from the eye to the ball the flagstick stands, seen from above: 0 at
    // the eye, 1 at the ball. Outside that range it can't cover the ball.
    const float part = Dot(toCup, toBall) / toBall.SqrMagnitude();
    constexpr float stick = 0.008f, ball = 0.021f;  // half the width of the flagstick and of the ball
    // At the stick's distance the ball looks `part` times as wide. It is covered only if its far
    // edge stays within the stick: at 0.25 the ball takes 0.00525 of 0.008, which leaves 0.00275
    // for the offset, while from about 0.38 on it is too wide.
    return part > 0 && part < 1 && Distance(toCup, toBall * part) + ball * part < stick;
  }
  // Whether ground is seen: the sky alone doesn't show where the ball is.
  bool showsGround() const {
    const Vector2 screen = Canvas::ScreenSize();
    // The ray goes through the middle of the lower edge. If even that one doesn't point down, the
    // middle of the picture holds no ground.
    return tee.cameras.mRealCamera->ScreenPointToRay({screen.x / 2, 0}).Direction.y < 0;
  }
  int framesOfSky = 0;
  // Brings in how many percent of the frames the ball is seen, from the stroke to the end of the flight. `choose` has
  // the last word on the camera.
  template <class Choose>
  int Watch(const Ptr<SwingInfoEx>& swing, Choose choose) {
    tee.physics.SyncShot(*swing, *tee.view.mTrajectoryData);
    tee.ball.RenderBallTrajectory(tee.view.mTrajectoryData, 0);
    const Subscription states = tee.cameras.WhenCameraStateChanged.Subscribe([&](auto) { choose(); });
    int seen = 0, all = 0;
    // The limit of 3000 frames ends the loop for a ball that never comes to rest.
    for (; tee.ball.IsRender() && all < 3000; ++all) {
      tee.stage.Frames();
      seen += isSeen();
      framesOfSky += !showsGround();
    }
    // Rounded down, so 94.9 percent counts as 94 and misses a limit of 95.
    return seen * 100 / all;
  }
};

}  // namespace

TEST(WatchedBall, RollsInThePicture) {
  for (const PuttCamera camera : {PuttCamera::DEFAULT, PuttCamera::WAIT_BEHIND_HOLE, PuttCamera::STOP_HOLD}) {
    for (const float metres : {1.0f, 4.0f, 9.0f, 15.0f}) {
      for (const auto& [power, pastTheCup] : {std::pair{0.05f, 0.0f}, {0.15f, 0.0f}, {0.15f, 8.0f}, {0.35f, 8.0f}}) {
        Watcher player(metres, TERRAIN_TYPE::GREEN);
        const auto putting = player.tee.cameras.GetCameraState<golf::CameraStatePutting>(CAMERA_STATE::PUTTING);
        // The callback sets the type again at each change of state, so a choice made by the game
        // in between doesn't last.
        const int seen = player.Watch(player.tee.view.mGaugePutting->MakeSwing(power, 0, pastTheCup),
                                      [&] { putting->MixingSelector.SetNextMixType(camera); });
        EXPECT_GE(seen, 95) << EnumName(camera) << " " << metres << " m, power " << power << ", " << pastTheCup;
      }
    }
  }
}

TEST(WatchedBall, FliesInThePicture) {
  // Runs up to COUNT, so a camera added to the enum before it is tested as well.
  for (int camera = 0; camera < Number(FlyCamera::COUNT); ++camera) {
    for (const float metres : {20.0f, 30.0f, 60.0f, 90.0f, 150.0f}) {
      Watcher player(metres, TERRAIN_TYPE::FAIRWAY);
      const auto flying = player.tee.cameras.GetCameraState<golf::CameraStateFly>(CAMERA_STATE::FLY);
      const auto swing = Ptr<SwingInfoEx>::Make();
      swing->Copy(player.tee.view.CurrentSwing());
      const int seen = player.Watch(swing, [&] { flying->MixingSelector.SetNextMixType(FlyCamera(camera)); });
      EXPECT_GE(seen, 95) << EnumName(FlyCamera(camera)) << " " << metres << " m";
      EXPECT_EQ(player.framesOfSky, 0) << EnumName(FlyCamera(camera)) << " " << metres << " m";
    }
  }
}
