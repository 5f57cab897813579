/*
 * Feeds packets to a match against player 2 and checks when the match acts on them and what the
 * view shows meanwhile. The fixture sets up the room, the rival and the ball marks before packet
 * processing starts. The tests then hand packets either to the hub, which may hold them back, or
 * straight to SceneGame, where the order of the calls is the order of arrival. The first test runs
 * a table of packets against moments that do or don't delay them; the others send packets at
 * awkward times and look at the putting gauge or the watched player.
 */
#include <gtest/gtest.h>

#include "foundation/CoroutineHelper.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/SceneGame.hpp"
#include "swing/GaugePutting.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/OnTheTee.hpp"
#include "view3d/UiBallMarkController.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

// A match against player 2.
struct Packets : testing::Test {
  // Stays the first member, because members are built in the order of declaration and balls is
  // made on the stage of tee.
  OnTheTee tee;
  MatchManager& match = TheMatch();
  Ptr<Player> rival = EnterPlayer(2);
  UiBallMarkController& balls = tee.stage.Make<UiBallMarkController>();

  Packets() {
    match.Initialize();
    match.roomInfo = Ptr<RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = ZRGameMode::ONE_VS_ONE;
    rival->mConnected = true;
    balls.Initialize();
    tee.views.StartProcessPacket();
  }
  template <class T>
  static Ptr<T> of(std::int64_t player) {
    const auto packet = Ptr<T>::Make();
    packet->UID = player;
    return packet;
  }
  Ptr<NtTakeShotComplete> shotOf(std::int64_t player) {
    const auto shot = of<NtTakeShotComplete>(player);
    // The same values as for the own flight in the first test, so both players make the same
    // stroke.
    shot->Data = tee.view.MakeShotInfo(1, 0, 0, 8, 0);
    return shot;
  }
};

// A moment that holds packets back, and the one that lets them go.
struct Moment {
  // End has to undo what Begin did, as the cases share one fixture and each starts from what the
  // last one left.
  std::function<void()> Begin, End;
};

}  // namespace

// Packets wait on their whole way from the wire to the match.
TEST_F(Packets, WaitForWhatMustBeSeenBefore) {
  // The own ball flies without any packet. SyncShot comes first, since it works on the trajectory
  // data that the renderer is given next.
  const Moment flight{[this] {
                        const auto swing = tee.view.MakeShotInfo(1, 0, 0, 8, 0);
                        BallPhysics::Instance()->SyncShot(*swing, *tee.view.mTrajectoryData);
                        tee.ball.RenderBallTrajectory(tee.view.mTrajectoryData, 0);
                      },
                      [this] { tee.WatchFlight(); }};
  const Moment rivalsFlight{[this] {
                              // A mode in which all balls are seen.
                              match.roomInfo->byGameMode = ZRGameMode::FREE_FOR_ALL_BATTLE;
                              // The listener of the case is already subscribed and hears this
                              // shot, too. It isn't the packet of the case, so isHeard stays
                              // false.
                              tee.hub.ReceivePacket(shotOf(2));
                            },
                            [this] {
                              // Gives the flight time to end while its mode still holds. Only then
                              // the mode goes back, or the later cases would run in the wrong one.
                              tee.stage.Seconds(20);
                              match.roomInfo->byGameMode = ZRGameMode::ONE_VS_ONE;
                            }};
  // The controller already names the game as its scene but is disabled, so it doesn't move on by
  // itself. Destroying it ends the wait.
  const Moment wayToTheHole{[] {
                              SceneControler& scenes = SceneObject::Create("scenes").Add<SceneControler>();
                              scenes.SetEnabled(false);
                              scenes.mCurSceneHolder.mScene = scenes.GetScene(SCENE_TYPE::GAME);
                            },
                            [] { SceneControler::Instance()->Object().Destroy(); }};
  const Moment restoring{[this] { match.processReconnect = true; }, [this] { match.processReconnect = false; }};
  const Moment wayToTheBall{[this] {
                              tee.view.SetWatchPlayer(2);
                              tee.cameras.Play(CAMERA_STATE::AIM);
                            },
                            [this] { tee.cameras.Play(CAMERA_STATE::IMPACT); }};
  // The view has seen a drag, and shows something else when the match comes to that drag.
  const Moment pause{[&] {
                       // The order matters: at IMPACT the view takes a drag at once, as the end of
                       // wayToTheBall shows, so what holds the packet back afterwards is the match
                       // alone.
                       tee.cameras.Play(CAMERA_STATE::IMPACT);
                       tee.stage.Seconds(1);
                       wayToTheHole.Begin();
                     },
                     [&] {
                       // The camera leaves IMPACT while the match is still held. The drag is thus
                       // let go when the view has moved on, and must be heard all the same.
                       tee.cameras.Play(CAMERA_STATE::AIM);
                       tee.stage.Seconds(1);
                       wayToTheHole.End();
                     }};
  // The order of the rows counts: pause doesn't choose whom to watch, but follows rows in which
  // wayToTheBall has set player 2.
  const struct {
    const char* What;
    OnTheTee::Packet Packet;
    // Only a reference, so the moments must be declared before the table and outlive it.
    const Moment& During;
    bool Waits;
  } cases[] = {
      {"a greeting while the own ball flies", Ptr<RsRoomChat>::Make(), flight, false},
      {"the own turn while the own ball flies", of<NtSetupShot>(1), flight, true},
      {"the rival's turn while the own ball flies", of<NtSetupShot>(2), flight, true},
      {"the rival's shot while the own ball flies", shotOf(2), flight, false},
      {"the end while the own ball flies", Ptr<NtEndGame>::Make(), flight, true},
      {"the rival's next turn while his ball flies", of<NtSetupShot>(2), rivalsFlight, true},
      {"a greeting before the hole can be seen", Ptr<RsRoomChat>::Make(), wayToTheHole, true},
      {"the rival's shot while the match is restored", shotOf(2), restoring, true},
      {"the rival's drag before the camera is at his ball", of<CameraStateImpactDrag>(2), wayToTheBall, true},
      {"the end before the camera is at his ball", Ptr<NtEndGame>::Make(), wayToTheBall, false},
      {"the rival's drag while the match waits", of<CameraStateImpactDrag>(2), pause, true},
  };
  for (const auto& [what, packet, during, waits] : cases) {
    SCOPED_TRACE(what);
    bool isHeard = false;
    // Ends with each pass of the loop, before the isHeard that it refers to. The |= keeps a hit
    // when other packets follow in the same case.
    const Subscription listening =
        match.WhenRecivecPacket.Subscribe([&](const auto& heard) { isHeard |= heard == packet; });
    during.Begin();
    tee.stage.Frames(3);
    tee.hub.ReceivePacket(packet);
    tee.stage.Frames(3);
    // A packet that needn't wait must have come through by now, during the moment; one that waits
    // must not.
    EXPECT_EQ(isHeard, !waits);
    during.End();
    tee.stage.Seconds(1);
    // Holds for both kinds: a packet that was held back is late, but not lost.
    EXPECT_TRUE(isHeard);
  }
}

// A quick rival putts before the picture between two turns is back.
TEST_F(Packets, AQuickPuttKeepsItsGauge) {
  SceneObject::Create("scenes").Add<SceneControler>().SetEnabled(false);
  CoroutineHelper::InitHolder(tee.view);
  tee.view.SetWatchPlayer(2);
  // Used twice: first to get to the putt, then as the picture that returns late.
  const auto toThePutt = [this] {
    tee.cameras.Play(CAMERA_STATE::PUTTING_AIM);
    tee.stage.Seconds(1);
  };
  toThePutt();
  const auto turn = of<AckSetupShot>(2);
  turn->CurrentCount = 1;
  SceneGame::Instance()->AckSetupShot(turn, false);
  const auto drag = of<CameraStatePuttingBeginDrag>(2);
  drag->mDragState = DRAG_STATE::DRAG_BALL;
  tee.hub.ReceivePacket(drag);
  tee.stage.Seconds(1);
  // The camera enters the putt again after the drag has been handled. This second start must not
  // hide the gauge that the drag has brought up.
  toThePutt();
  EXPECT_TRUE(tee.view.mGaugePutting->IsDrawn());
}

// The match may be over for the player before he has seen the putt that decided it.
TEST_F(Packets, TheDecidingPuttKeepsItsGauge) {
  SceneObject::Create("scenes").Add<SceneControler>().SetEnabled(false);
  tee.view.SetWatchPlayer(2);
  tee.cameras.Play(CAMERA_STATE::PUTTING_AIM);
  tee.stage.Seconds(1);
  const auto drag = of<CameraStatePuttingBeginDrag>(2);
  drag->mDragState = DRAG_STATE::DRAG_BALL;
  tee.hub.ReceivePacket(drag);
  // Follows the drag without a frame between them, so both are under way together.
  tee.hub.ReceivePacket(of<NtPlayComplete>(1));
  tee.stage.Seconds(1);
  // Proves that the completion has arrived. Otherwise the gauge could still be there just because
  // the packet was waiting.
  EXPECT_TRUE(TheMatch().MyPlayerData()->HoleOut());
  EXPECT_TRUE(tee.view.mGaugePutting->IsDrawn());
}

// The views hear of the next turn before the match hears that somebody has gone.
TEST_F(Packets, WhoLeavesInHisTurnLeavesTheViewToTheNextPlayer) {
  SceneObject::Create("scenes").Add<SceneControler>().SetEnabled(false);
  CoroutineHelper::InitHolder(tee.view);
  match.roomInfo->byGameMode = ZRGameMode::FOUR_BATTLE;
  EnterPlayer(3);
  tee.view.SetWatchPlayer(2);
  rival->SetCameraState(CAMERA_STATE::AIM_SECOND);
  SceneGame& scene = *SceneGame::Instance();
  // The turn passes to player 3 while player 2 is still in the match; his farewell comes after it
  // and must not move the view again.
  scene.AckSetupShot(of<AckSetupShot>(3), false);
  const auto farewell = Ptr<NtLeaveRoomPlayerInGame>::Make();
  farewell->UID = 2;
  scene.ProcessPacket(farewell);
  EXPECT_EQ(tee.view.CurrentWatchPlayerUID(), 3);
}
