/*
 * Runs the camera manager on a tee with ball, terrain and simulated touches, and checks it by its
 * current state, by where its cameras stand and by the packets it sends. Touches take effect when
 * a frame runs, so each press or move is followed by one. Several tests first wait two seconds for
 * the camera to settle, because a blend under way would shift the measured points.
 */
#include <gtest/gtest.h>

#include "engine/physics/Physics.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Gestures.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "sim/Layers.hpp"
#include "view3d/OnTheTee.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/states/AimStates.hpp"

using namespace PinewickRTNetClass;

TEST(CameraManager, CurrentStateBeginsAnewOnlyWhenItMust) {
  OnTheTee tee;
  // Drops the packets sent while the tee was set up, so that only those of this test are counted.
  tee.sent.clear();
  // The tee already stands in this state, so playing it again does nothing. The second argument
  // forces a new start, and its packet goes out before Play returns.
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND);
  tee.stage.Frames(2);
  EXPECT_TRUE(tee.Sent<CameraStateAimSecondEnter>().empty());
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  EXPECT_EQ(tee.Sent<CameraStateAimSecondEnter>().size(), 1u) << "within the call";
  EXPECT_EQ(tee.cameras.CurState(), CAMERA_STATE::AIM_SECOND);
}

TEST(CameraManager, HorizonStaysLevelOnTheWayToTheBall) {
  OnTheTee tee;
  tee.cameras.OnPointerClick();
  float tilt = 0;
  for (int frame = 0; frame < 60; ++frame) {
    tee.stage.Frames();
    // The right-hand axis of a level camera has no height, so its y measures the tilt. The largest
    // value over the whole flight counts, since a roll halfway would be gone at the end. 0.05 is
    // about three degrees.
    tilt = std::max(tilt, std::abs(tee.cameras.mRealCamera->Object().Right().y));
  }
  EXPECT_TRUE(tee.cameras.IsImpactCamera());
  EXPECT_LT(tilt, 0.05f);
}

TEST(CameraManager, DragStaysWithTheStateInWhichItBegan) {
  OnTheTee tee;
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  const auto aim = tee.cameras.GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  int drags = 0, ends = 0;
  // The subscriptions are kept in variables so that the listeners last until the end of the test.
  const Subscription steps = aim->WhenDrag.Subscribe([&] { ++drags; }),
                     end = aim->WhenEndDrag.Subscribe([&] { ++ends; });
  Touches::Press({600, 300});
  tee.stage.Frames();
  Touches::Move({650, 300});
  tee.stage.Frames();
  // The state changes in the middle of the drag. The old state gets no more steps, hence one drag,
  // but it still gets the end and can finish what it began.
  tee.cameras.Play(CAMERA_STATE::TOP_VIEW, true);
  Touches::Move({700, 300});
  tee.stage.Frames();
  EXPECT_EQ(drags, 1);
  Touches::Release();
  tee.stage.Frames();
  EXPECT_EQ(ends, 1);
}

TEST(CameraManager, PannedGroundGoesAlongWithTheFinger) {
  OnTheTee tee;
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  tee.stage.Seconds(2);
  const Vector2 from{640, 300}, to{600, 260};
  // Finds the point of the terrain that lies under a point of the screen.
  const auto below = [&](Vector2 point) {
    RaycastHit hit;
    Physics::Raycast(tee.cameras.mRealCamera->ScreenPointToRay(point), 10000, Layers::MASK_TERRAIN, hit);
    return hit.Point;
  };
  Touches::Press(from - Vector2{0, 20});
  tee.stage.Frames();
  Touches::Move(from);  // this movement only turns the touch into a drag
  tee.stage.Frames();
  // Taken only after the touch has become a drag, so the distance needed to recognise it does not
  // count as panning.
  const Vector3 touched = below(from);
  for (int i = 1; i <= 20; ++i) {
    Touches::Move(from + (to - from) * (float(i) / 20));
    tee.stage.Frames();
  }
  // The ground first touched at the starting point should now lie under the end point, to within
  // one unit.
  EXPECT_NEAR(below(to).x, touched.x, 1);
  EXPECT_NEAR(below(to).z, touched.z, 1);
  EXPECT_FALSE(tee.Sent<CameraStateAimDrag>().empty());
}

TEST(CameraManager, FingersThatOpenByACentimetreBringTheCourseNearer) {
  OnTheTee tee;
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  tee.stage.Seconds(2);
  const SceneObject& camera = tee.cameras.GetVirtualCameraHelpers(CAMERA_STATE::AIM_SECOND).front()->Object();
  const float before = camera.Position().y;
  Touches::Press({600, 300}, 0);
  Touches::Press({700, 300}, 1);
  tee.stage.Frames();
  for (int i = 1; i <= 10; ++i) {
    // Only the second finger moves, a tenth of a centimetre per frame. The distance is given in
    // centimetres so that the gesture does not depend on the density of the screen.
    Touches::Move({700 + GestureRecognizer::PixelsPerCm() * (float(i) / 10), 300}, 1);
    tee.stage.Frames();
  }
  // The limits are wide on purpose of the check: the camera has to come clearly nearer without
  // dropping to the ground.
  EXPECT_GT(camera.Position().y, before * 0.3f);
  EXPECT_LT(camera.Position().y, before * 0.8f);
}

TEST(CameraManager, TiltingKeepsTheDirectionOfAnEarlierTurn) {
  OnTheTee tee;
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  tee.stage.Seconds(2);
  const auto aim = tee.cameras.GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  const SceneObject& camera = tee.cameras.GetVirtualCameraHelpers(CAMERA_STATE::AIM_SECOND).front()->Object();
  const auto view = [&] { return camera.Rotation().EulerAngles(); };
  const float before = view().y;
  Touches::Press({500, 300}, 0);
  Touches::Press({700, 300}, 1);
  tee.stage.Frames();
  // One finger moves 100 pixels up while the other rests 200 to the side, which turns the line
  // between them and with it the view.
  Touches::Move({700, 400}, 1);
  tee.stage.Frames();
  Touches::Release(0);
  Touches::Release(1);
  tee.stage.Frames(3);
  const float turned = view().y;
  EXPECT_GT(std::abs(turned - before), 1);
  // Half of the way from 0 to 90 degrees is 45. The turn about the other axis has to survive the
  // tilt.
  aim->RotateXAxisByRatio(0.5f, 0, 90);
  EXPECT_NEAR(view().y, turned, 0.1f);
  EXPECT_NEAR(view().x, 45, 0.1f);
  tee.stage.Frames(2);
  const Vector3 ball = tee.cameras.mRealCamera->WorldToScreenPoint(tee.ball.BallPos());
  // A positive z means that the ball is in front of the camera. Without that check a point behind
  // it could pass for one on the screen.
  EXPECT_TRUE(ball.z > 0 && ball.x > 0 && ball.y > 0 && ball.x < 1280 && ball.y < 720) << "tilted away from the ball";
}

TEST(CameraManager, ViewOfAnotherPlayerTellsNobody) {
  OnTheTee tee;
  // With another player's number this client only watches, so neither camera changes nor the whole
  // swing may send a packet.
  LocalPlayer::Instance().UID = 2;
  tee.sent.clear();
  tee.cameras.Play(CAMERA_STATE::AIM, true);
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  tee.StandBehindTheBall();
  tee.DrawBack(0.1f);
  tee.LetGo();
  EXPECT_TRUE(tee.sent.empty());
}

TEST(CameraManager, PoseTravelsToAnotherView) {
  OnTheTee tee;
  CameraSync sync;
  tee.cameras.CopyFromVirtualCamera(CAMERA_STATE::AIM_SECOND, sync);
  golf::Simulator& other = tee.stage.Make<golf::Simulator>();
  other.mCameraManager->CopyToVirtualCamera(sync, sync.mCamera);
  const auto of = [](golf::CameraManager& cameras) {
    return cameras.GetVirtualCameraHelpers(CAMERA_STATE::AIM_SECOND).front()->Object().Position();
  };
  EXPECT_EQ(of(*other.mCameraManager), of(tee.cameras));
  // A state number without a camera may come in from outside, and the call has to get through it
  // without failing.
  sync.mCamera = CAMERA_STATE(77);
  other.mCameraManager->CopyToVirtualCamera(sync, sync.mCamera);
}

TEST(CameraManager, WaysThatNobodyDefinedBecomeCuts) {
  OnTheTee tee;
  // Without the table of blends a change of state becomes a cut, so no transition is under way
  // after two frames. STOP still blends because it has its own way, and restoring the table brings
  // the others back.
  tee.cameras.ClearBlender();
  tee.cameras.Play(CAMERA_STATE::IMPACT_TEE);
  tee.stage.Frames(2);
  EXPECT_FALSE(tee.cameras.IsTransition());
  tee.cameras.Play(CAMERA_STATE::STOP);
  tee.stage.Frames(2);
  EXPECT_TRUE(tee.cameras.IsTransition()) << "this one has a way of its own";
  tee.cameras.RestorBlender();
  tee.cameras.Play(CAMERA_STATE::IMPACT_TEE);
  tee.stage.Frames(2);
  EXPECT_TRUE(tee.cameras.IsTransition());
}

TEST(CameraManager, NoCameraFollowsTheBallIntoTheGround) {
  OnTheTee tee;
  const Vector3 deep = tee.ball.BallPos() - Vector3{0, 3, 0};
  tee.ball.mBallRoot->SetPosition(deep);
  const auto camera = tee.cameras.GetCameraState(CAMERA_STATE::STOP_FADEOUT)->Object().Get<VirtualCamera>();
  // Takes the new position of the ball at once instead of easing towards it.
  camera->Refresh(CameraView::AtOnce);
  const CameraPose pose = camera->Pose();
  EXPECT_GT(pose.Position.y, TheTerrain().GetSnappedPos(pose.Position, true).y);
  // Turns the direction to the ball into the camera's own axes, which tells where it appears in
  // the picture whatever the camera's place and rotation.
  const auto seenFrom = [&](Vector3 eye, Quaternion turn) { return turn.Inverse() * (deep - eye).Normalized(); };
  // The object keeps the place it would have without the terrain, and Pose returns the raised one.
  // Comparing the two shows that lifting the camera also turned it to keep the ball where it was.
  const Vector3 before = seenFrom(camera->Object().Position(), camera->Object().Rotation());
  EXPECT_LT(Distance(seenFrom(pose.Position, pose.Rotation), before), 0.01f) << "still where it was in the picture";
}
