/*
 * Flies shots through the simulator and checks what is computed, sent, shown and counted. A strike
 * aims, makes a swing and shoots; the hub's filter stores each outgoing packet as bytes, and a
 * test can decode these and push them into a player's queue, from which ProcessPacket feeds the
 * simulator that watches this player. The UID of LocalPlayer says whose device is being played, so
 * one process can take both sides. That UID, the match, the terrain and the precision flag are
 * shared state, which the tests set before the step that depends on them.
 */
#include <gtest/gtest.h>

#include <limits>

#include "battle/PacketProxy.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Json.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/PacketHandlersByMode.hpp"
#include "serialization/Codec.hpp"
#include "serialization/Union.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Course.hpp"
#include "sim/Util.hpp"
#include "support/CurrentScene.hpp"
#include "support/MatchPlayers.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "swing/GaugeImpact.hpp"
#include "ui/PopupManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

using namespace flight;
using namespace PinewickRTNetClass;
using golf::IMPACT_TYPE;

namespace {

// A match of two players. `mine` shows this device's player; packets that it sends are kept as bytes.
struct SimulatorTest : testing::Test {
  RecordingHost host;
  Stage stage;
  World world;
  BallPhysics& physics = stage.Add<BallPhysics>();
  golf::PacketProxy& hub = stage.Add<golf::PacketProxy>();
  golf::Simulator& mine = stage.Make<golf::Simulator>();
  std::vector<Bytes> sent;
  Subscription filter = hub.RegisterSendFilter([this](const auto& packet) {
    // Encoded at once, so later changes to the packet's objects don't reach what was recorded.
    sent.push_back(Encode(packet));
    return false;
  });
  // Built after world, which add() reads. Both players enter before the constructor's body runs,
  // so before the sample content and the local UID are set.
  Ptr<Player> me = add(1), other = add(2);

  SimulatorTest() {
    UseSampleContent();
    LocalPlayer::Instance().UID = 1;
    mine.SetWatchPlayer(1);
  }

  Ptr<Player> add(std::int64_t uid) {
    const Ptr<Player> player = EnterPlayer(uid);
    player->SetCurPos(World::Start, TERRAIN_TYPE::FAIRWAY);
    for (const CLUB club : world.Bag) ClubOf(*player, club).Power = world.Most(club);
    return player;
  }
  // Decodes a new copy on each call, so a test may alter one without touching the next. A missing
  // packet throws from at() instead of reading past the end.
  Ptr<GolfDataBase> packet(std::size_t index) { return Decode<Ptr<GolfDataBase>>(sent.at(index)); }

  golf::Simulator::ShotPacket shotPacket(const Ptr<SwingInfo>& swing, std::int64_t uid = 1) {
    const auto shot = Ptr<NtTakeShotComplete>::Make();
    shot->UID = uid;
    shot->Data = swing;
    return shot;
  }
  // Aims with the right club, draws the gauge and strikes.
  golf::Simulator::Swing strike(Vector3 from, Vector3 target, float power = 1) {
    // SYNC computes the guide within the call, so MakeShotInfo right below already finds the aim
    // in place.
    mine.RefreshBall(from, target, nullptr, golf::REFRESH_TYPE::SYNC, false);
    const auto swing = mine.MakeShotInfo(power, 0, 0, 2, 1);
    mine.Shot(swing, shotPacket(swing));
    return swing;
  }
  // The distance runs along z: strike(100) aims at World::Start + {0, 0, 100}.
  golf::Simulator::Swing strike(float distance) { return strike(World::Start, World::Start + Vector3{0, 0, distance}); }
  // Puts the practice hole in place of the endless flat ground.
  void enterCourse() {
    BuildHole(PracticeHole());
    TheTerrain().Init(1);
  }
};

}  // namespace

TEST_F(SimulatorTest, OtherPlayersFlyTheSameShotFromWhatWasSent) {
  enterCourse();
  const Terrain& terrain = TheTerrain();
  const Vector3 tee = terrain.GetBallPosOnTee(), cup = terrain.GetHolePos();
  const auto aim = [&](golf::Simulator& view, Vector3 target) {
    view.RefreshBall(tee, target, nullptr, golf::REFRESH_TYPE::SYNC, false);
  };

  // Wind and spin are set on mine only. The second simulator never gets them directly, so an equal
  // flight there shows that the packet carries them.
  mine.SetWindInfo(70, 4);
  mine.TopSpin = -0.5f;
  mine.SideSpin = 0.25f;
  aim(mine, cup);
  const auto drive = mine.MakeShotInfo(1.1f, 6, 5, 2, 1);
  const auto putt = golf::Simulator::Swing::Make();
  world.Putt(*putt, 1.5f);
  putt->destPos = cup;
  // One unit beside the cup, snapped to the ground and then raised by the radius, because the
  // position is that of the ball's centre.
  putt->srcPos = terrain.GetSnappedPos(cup + Vector3{1, 0, 0}, true) + Vector3{0, TheFactors().BALL_RADIUS, 0};

  golf::Simulator& theirs = stage.Make<golf::Simulator>();
  theirs.SetWatchPlayer(1);
  for (const auto& swing : {drive, putt}) {
    // The pass before left the UID at 2, and mine has to shoot as player 1 again.
    LocalPlayer::Instance().UID = 1;
    sent.clear();
    mine.Shot(swing, shotPacket(swing));
    ASSERT_EQ(sent.size(), 1u);
    // A checksum of the trajectory data also catches flights that part on the way and still end at
    // the same place.
    const std::uint32_t flown = Checksum(*mine.mTrajectoryData);

    // The same shot on the device of the other player, who has aimed a shot of his own meanwhile.
    LocalPlayer::Instance().UID = 2;
    // Coarse guides and an aim at another target are left over on the receiving side on purpose:
    // neither may leak into the flight of the received shot.
    SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG = true;
    aim(theirs, tee + Vector3{5, 0, 90});
    me->PushBackPacket(packet(0));
    theirs.ProcessPacket();
    EXPECT_EQ(Checksum(*theirs.mTrajectoryData), flown);
    EXPECT_EQ(packet(0).As<NtTakeShotComplete>()->Data->resultPos, theirs.mTrajectoryData->ResultPos());
    // Of the two swings only the putt goes in, so this is false for the drive.
    EXPECT_EQ(theirs.mTrajectoryData->IsHoleIn(), swing == putt);
    EXPECT_TRUE(theirs.mBallRenderer->IsRender());
    EXPECT_EQ(sent.size(), 1u) << "only the shooter reports";
  }
}

TEST_F(SimulatorTest, OneShotIsToldInTwoPacketsAndToItsOwnPlayer) {
  mine.RefreshBall(World::Start, World::Start + Vector3{0, 0, 100}, nullptr, golf::REFRESH_TYPE::SYNC, false);
  const auto swing = mine.MakeShotInfo(1, 0, 0, 2, 1);
  const auto shot = shotPacket(swing);
  mine.Shot(swing, shot);
  while (mine.mBallRenderer->IsRender()) stage.Frames();
  stage.Frames();
  ASSERT_EQ(sent.size(), 2u);
  const auto told = packet(0).As<NtTakeShotComplete>();
  EXPECT_EQ(Encode(told->Data), Encode(Ptr<SwingInfo>(swing)));
  // The swing was compared above, so it is taken out of this copy to keep the expected text to the
  // packet's own fields.
  told->Data = nullptr;
  EXPECT_EQ(ToJson(*told), R"({"mID":102,"mSendTime":0,"UID":1,"Data":null,"MaxMoveTime":15567.299,)"
                           R"("HoleOutIngamePastTime":0,"ShotCount":2,"HoleNo":0})");
  EXPECT_EQ(ToJson(*packet(1).As<NtBallFlightSync>()),
            R"({"mID":103,"mSendTime":0,"UID":1,"BallPosition":{"x":100,"y":0.021335,"z":269.00577},)"
            R"("IsCompletion":true,"IsHoleCupCompletion":false,"ShotCount":2,"HoleNo":0})");
  // Nothing was pushed into the player's queue here, so the shot reached its own player directly
  // from Shot.
  EXPECT_EQ(me->receivedTakeShotComplete, shot);
}

TEST_F(SimulatorTest, RestOfTheBallIsReportedWhenThePlaybackEnds) {
  // Runs until the given number of packets is out or the ball has stopped. True means that the
  // ball was still moving when the last of them went out, false that the playback ended.
  const auto watchUntilSent = [&](std::size_t count) {
    while (mine.mBallRenderer->IsRender() && sent.size() < count) stage.Frames();
    return mine.mBallRenderer->IsRender();
  };
  strike(100);
  EXPECT_FALSE(watchUntilSent(2));
  stage.Frames();
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(packet(1).As<NtBallFlightSync>()->BallPosition, mine.mTrajectoryData->ResultPos());

  // In modes where others only see the result, that is sent a second before the ball rests.
  TheMatch().roomInfo = Ptr<RsGameRoomInfo>::Make();
  TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::FOUR_BATTLE;
  strike(100);
  // The first strike left two packets, so the fourth is the second strike's result. It has to be
  // out while the ball still moves.
  EXPECT_TRUE(watchUntilSent(4));
  EXPECT_FALSE(mine.mBallRenderer->BallPos() == mine.mTrajectoryData->ResultPos());
}

TEST_F(SimulatorTest, SwingThatCantBeFlownIsDropped) {
  const auto swing = [&](CLUB club, float speed) {
    const auto made = Ptr<SwingInfo>::Make(club);
    made->srcPos = World::Start;
    // Source and target differ by one step, so the aim has a direction and only the club or the
    // speed is wrong.
    made->destPos = World::Start + Vector3::Forward();
    made->swingspeed = speed;
    return made;
  };
  const float none = std::numeric_limits<float>::quiet_NaN();
  mine.SetWatchPlayer(2);
  // Three club values outside the valid range, a speed that is not a number, and no swing at all.
  // Each is taken in without leaving a single ball position.
  for (const auto& bad : {swing(CLUB(77), 100), swing(CLUB(-1), 100), swing(CLUB::TYPE_COUNT, 100),
                          swing(CLUB::TYPE_5I, none), Ptr<SwingInfo>()}) {
    other->PushBackPacket(shotPacket(bad, 2));
    mine.ProcessPacket();
    EXPECT_EQ(mine.mTrajectoryData->BallPosCount(), 0);
  }
  // A time-over shot has no usable club either, yet it must not hold up the queue: one
  // ProcessPacket gets past it and flies the real shot behind it.
  const auto late = swing(CLUB::TYPE_COUNT, 0);
  late->shotType = SHOT_TYPE::TIME_OVER;
  other->PushBackPacket(shotPacket(late, 2));
  other->PushBackPacket(shotPacket(swing(CLUB::TYPE_5I, 150), 2));
  mine.ProcessPacket();
  EXPECT_GT(mine.mTrajectoryData->BallPosCount(), 100);
}

TEST_F(SimulatorTest, PacketThatFailsEndsTheMatch) {
  const PopupManager& popups = stage.Make<PopupManager>();
  mine.SetWatchPlayer(2);
  // Without a ball renderer the handling of the aim packets fails.
  mine.mBallRenderer = nullptr;
  for (int i = 0; i < 2; ++i) other->PushBackPacket(Ptr<CameraStateAimEnter>::Make());
  // Two packets and two calls, but a single popup: after the first failure no player is watched
  // any more.
  for (int i = 0; i < 2; ++i) mine.ProcessPacket();
  EXPECT_EQ(popups.mCanvas->Object().ChildCount(), 1);
  EXPECT_FALSE(mine.CurrentWatchPlayer());
}

TEST_F(SimulatorTest, MovementsKeepTheirPace) {
  mine.SetWatchPlayer(2);
  const auto drag = [&](float sendTime) {
    const auto made = Ptr<CameraStateAimDrag>::Make();
    made->UID = 2;
    made->mSendTime = sendTime;
    other->PushBackPacket(made);
  };
  // Counts by emptying the queue, so the second batch starts from nothing.
  const auto left = [&] {
    int count = 0;
    while (other->PopFrontPacket()) ++count;
    return count;
  };
  for (const float time : {100.0f, 130.0f, 160.0f}) drag(time);
  mine.ProcessPacket();
  EXPECT_EQ(left(), 2) << "one in a frame";
  // The drag sent at 100 was the last one handled, and 100, 90 and 0 are each no later than the
  // one before. With no pause to keep between them, a single call takes all three.
  for (const float time : {100.0f, 90.0f, 0.0f}) drag(time);
  mine.ProcessPacket();
  EXPECT_EQ(left(), 0) << "unless they were sent at no later time";
}

TEST_F(SimulatorTest, TurnOfAnotherPlayerIsFollowedUpToTheShot) {
  const auto swing = strike(100);
  // Ends the playback of the strike that made the swing, so that IsRender below speaks only of the
  // other player's shot.
  mine.mBallRenderer->StopBallRender();
  mine.SetWatchPlayer(2);
  const auto impact = Ptr<CameraStateImpactEnter>::Make();
  impact->Data = swing;
  impact->mCamreaState = CAMERA_STATE::IMPACT;
  const auto send = [&](const auto& packet) {
    packet->UID = 2;
    packet->mSendTime = 100;
    other->PushBackPacket(packet);
  };
  // Comes before any impact camera or gauge. It has to stay in the queue, and the pop below both
  // proves that and removes it.
  send(Ptr<CameraStateImpactDrag>::Make());
  mine.ProcessPacket();
  EXPECT_TRUE(other->PopFrontPacket()) << "no gauge to draw yet";
  send(impact);
  const auto begin = Ptr<CameraStateImpactBeginDrag>::Make();
  begin->mDragState = DRAG_STATE::DRAG_BALL;
  begin->mCamreaState = CAMERA_STATE::IMPACT;
  send(begin);
  for (int i = 1; i <= 3; ++i) {
    const auto drag = Ptr<CameraStateImpactDrag>::Make();
    drag->mCamreaState = CAMERA_STATE::IMPACT;
    // Draws the gauge to 0.3, 0.6 and 0.9 in turn.
    drag->mPower = 0.3f * float(i);
    send(drag);
  }
  send(shotPacket(swing, 2));
  mine.ProcessPacket();
  stage.Seconds(1);  // until the cameras have changed
  // Before each of the four calls the ball must still be waiting, and after the last it must fly.
  // The shot may not overtake the drags queued in front of it.
  for (int frame = 0; frame < 4; ++frame) {
    EXPECT_FALSE(mine.mBallRenderer->IsRender());
    mine.ProcessPacket();
  }
  // The same float product as in the last drag, so the exact comparison holds.
  EXPECT_EQ(mine.mGaugeImpact->WhenPowerChanged, 0.3f * 3) << "the gauge is seen where the other finger drew it";
  EXPECT_TRUE(mine.mBallRenderer->IsRender());
  const Vector3 end = mine.mTrajectoryData->ResultPos();
  mine.UpdateDrag();
  EXPECT_EQ(mine.mTrajectoryData->ResultPos(), end) << "spin that is set meanwhile leaves the ball alone";
}

TEST_F(SimulatorTest, ShotWaitsForNoDragsThatFitNoCamera) {
  const auto swing = strike(100);
  mine.mBallRenderer->StopBallRender();
  mine.SetWatchPlayer(2);
  // Two hundred packets stand before the shot, and each putting drag follows an impact camera that
  // it doesn't belong to. If such drags were waited for, the shot wouldn't come within the four
  // seconds below.
  for (int i = 0; i < 100; ++i) {
    const auto impact = Ptr<CameraStateImpactEnter>::Make();
    impact->mCamreaState = CAMERA_STATE::IMPACT;
    other->PushBackPacket(impact);
    other->PushBackPacket(Ptr<CameraStatePuttingBeginDrag>::Make());
  }
  other->PushBackPacket(shotPacket(swing, 2));
  // Counts the stage's own time by the frame's delta, not that of a clock on the wall.
  for (float waited = 0; waited < 4; waited += Time::Delta()) {
    stage.Frames();
    mine.ProcessPacket();
  }
  EXPECT_TRUE(mine.mBallRenderer->IsRender());
}

TEST_F(SimulatorTest, TurningToAPlayerInMidFlightShowsTheFlightFromThere) {
  const auto swing = strike(100);
  const auto impact = Ptr<CameraStateImpactEnter>::Make();
  impact->Data = swing;
  impact->mCamreaState = CAMERA_STATE::IMPACT;
  other->PushBackPacket(impact);
  other->PushBackPacket(shotPacket(swing, 2));
  mine.StopFireSend();
  stage.Frames();
  // Player 1 is still the one watched, so the packets of player 2 are taken in without a ball
  // being shown.
  mine.ProcessPacketOnObserving();
  EXPECT_FALSE(mine.mBallRenderer->IsRender());

  mine.mBallRenderer->mStartBallTime = 0;
  stage.Seconds(1);
  mine.SetWatchPlayer(2);
  // The second camera is drawn by lot, and so is the time when it begins.
  const CAMERA_STATE seen = mine.mCameraManager->CurState();
  EXPECT_TRUE(seen == CAMERA_STATE::FLY || seen == CAMERA_STATE::FLY_SECOND) << EnumName(seen);
  EXPECT_TRUE(mine.mBallRenderer->IsRender());
  // The flight is joined where it would be by now, not at its start: after one second that is 1000
  // / TIME_DELTA_MIN() steps in, give or take ten.
  EXPECT_NEAR(mine.mBallRenderer->mMoveInfo.mRealFrame, 1000 / TheBall().TIME_DELTA_MIN(), 10);

  other->PushBackPacket(Ptr<NtBallFlightSync>::Make());
  mine.ProcessPacket();
  mine.SetWatchPlayer(1);
  // Stopped by hand, so that a ball seen afterwards could only come from turning to player 2
  // again.
  mine.mBallRenderer->StopBallRender();
  mine.SetWatchPlayer(2);
  EXPECT_FALSE(mine.mBallRenderer->IsRender()) << "the ball has come to rest";
}

TEST_F(SimulatorTest, ShotIsCountedOnce) {
  // Stands in for the views and lets the test choose which player is being looked at. IsPlayed
  // depends on that as well as on the shot.
  struct : ViewsHost {
    bool IsFocusingPlayer(std::int64_t player) override { return player == Seen; }
    std::int64_t Seen = 1;
  } views;
  const UseHost<ViewsHost> inPlace(views);
  golf::ShotNews& shots = golf::ShotNews::Instance();
  std::vector<bool> news;
  const Subscription heard = shots.WhenShotFlown.Subscribe([&](const auto& shot) { news.push_back(shot.IsNew); });
  strike(100);
  EXPECT_TRUE(shots.IsPlayed());
  views.Seen = 2;
  EXPECT_FALSE(shots.IsPlayed()) << "a rival is seen";
  views.Seen = 1;

  TheMatch().processReconnect = true;
  // Hands the recorded shot in again as on a reconnect. The ball is shown, but the shot is not new
  // and no further packet goes out.
  mine.NtTakeShotComplete(packet(0).As<NtTakeShotComplete>(), false);
  EXPECT_EQ(news, (std::vector{true, false})) << "a restored shot was counted before";
  EXPECT_FALSE(shots.IsPlayed());
  EXPECT_EQ(sent.size(), 1u);
  EXPECT_TRUE(mine.mBallRenderer->IsRender());

  CurrentScene scene;
  // In a replay even a shot struck through the usual path isn't new.
  scene = SCENE_TYPE::REPLAY;
  strike(100);
  EXPECT_EQ(news, (std::vector{true, false, false}));
  EXPECT_FALSE(shots.IsPlayed());
}

TEST_F(SimulatorTest, PerfectShotOutOfABunkerCountsForAllThatItIs) {
  enterCourse();
  mine.mCameraManager->Play(CAMERA_STATE::IMPACT, true);
  // Set by hand, since no gauge is drawn here. Together with the start in the bunker and a power
  // of 1.2 it makes one swing count for three achievements.
  mine.mGaugeImpact->impactType = IMPACT_TYPE::CRITICAL;
  const auto swing = strike({-14, 0, 336}, {-14, 0, 250}, 1.2f);
  EXPECT_EQ(swing->shotOverPower, 2);
  using enum AchievementType;
  const auto counts = AchievementManager::CountsOf(*swing);
  using Updates = std::vector<AchievementManager::Update>;
  EXPECT_EQ(
      counts.Now,
      (Updates{{ACHIEVEMENT_PERFECT_SHOT, 1}, {ACHIEVEMENT_BUNKER_ESCAPE, 1}, {ACHIEVEMENT_PERFECT_OVER_POWER, 1}}));
  EXPECT_TRUE(counts.AtHoleIn.empty());
  const int distance = Math::ToInt(Distance(swing->srcPos, swing->resultPos));
  // The distance counts only once the ball stops, and is rounded the same way as here.
  EXPECT_EQ(counts.AtBallStop, (Updates{{ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, distance}}));
  for (const auto rough : {TERRAIN_TYPE::ROUGH_SEMI, TERRAIN_TYPE::ROUGH_HEAVY}) {
    swing->startTerrain = rough;
    // Only the start terrain changes, so the rough escape takes the second place, where the bunker
    // escape stood.
    EXPECT_EQ(AchievementManager::CountsOf(*swing).Now.at(1).first, ACHIEVEMENT_ROUGH_ESCAPE);
  }
}

TEST_F(SimulatorTest, FingerOnTheAimMakesOnlyGuidesCoarse) {
  const auto guide = [&] {
    return mine.RefreshBall(World::Start, World::Start + Vector3{0, 0, 100}, nullptr, golf::REFRESH_TYPE::SYNC, false);
  };
  guide();
  const std::uint32_t fine = Checksum(*mine.mTrajectoryData);
  SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG = true;
  guide();
  // Shows that the flag does make a guide differ. Without that, the comparison of the synced shot
  // below would prove nothing.
  EXPECT_NE(Checksum(*mine.mTrajectoryData), fine);
  SwingInfoEx swing;  // the same shot, flown by another client meanwhile
  swing.Copy(mine.CurrentSwing());
  BallTrajectoryData other;
  // The flag is still on here, yet SyncShot gives the fine flight: a shot that clients share can't
  // depend on a local setting.
  physics.SyncShot(swing, other);
  EXPECT_EQ(Checksum(other), fine);
  strike(100);
  // Striking also switches the flag off.
  EXPECT_FALSE(SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG);
}

TEST_F(SimulatorTest, AimBeyondTheMapKeepsItsHeight) {
  enterCourse();
  // The target at z 670 lies where there is no terrain. It still gets a height close to what
  // GetSnappedPos gives there, and the swing a real speed.
  const auto swing = strike({0, 0, 580}, {0, 0, 670}, 1.2f);
  EXPECT_FALSE(TheTerrain().IsTerrainExist(swing->destPos));
  EXPECT_NEAR(swing->destPos.y, TheTerrain().GetSnappedPos({0, 0, 670}, true).y, 2);
  EXPECT_GT(swing->swingspeed, 50);
  EXPECT_TRUE(mine.mTrajectoryData->IsOB());
}

TEST_F(SimulatorTest, ArrowDecidesHowGoodTheShotIs) {
  // The sign of the angle tells HOOK from SLICE, and CRITICAL takes a small angle with power above
  // 1: 2 at power 1 is only PERFECT. TYPE_MP knows neither, so it stays PERFECT at 1.2 and is BAD
  // at -20.
  const struct {
    CLUB Club;
    float Angle, Power;
    IMPACT_TYPE Type;
  } cases[] = {
      {CLUB::TYPE_5I, 2, 1, IMPACT_TYPE::PERFECT},    {CLUB::TYPE_5I, -2, 1.2f, IMPACT_TYPE::CRITICAL},
      {CLUB::TYPE_5I, 5, 1.2f, IMPACT_TYPE::NICE},    {CLUB::TYPE_5I, 12, 1, IMPACT_TYPE::GOOD},
      {CLUB::TYPE_5I, -20, 1, IMPACT_TYPE::HOOK},     {CLUB::TYPE_5I, 20, 1, IMPACT_TYPE::SLICE},
      {CLUB::TYPE_MP, 2, 1.2f, IMPACT_TYPE::PERFECT}, {CLUB::TYPE_MP, -20, 1, IMPACT_TYPE::BAD},
  };
  for (const auto& one : cases) {
    // GetImpactType takes no club; the one set here decides which rules apply.
    mine.mTrajectoryData->SetClubType(one.Club);
    EXPECT_EQ(mine.GetImpactType(one.Angle, one.Power), one.Type) << one.Angle;
  }
  // The last case left TYPE_MP selected. Its club becomes 31, the one that the option names, and
  // so even an angle of 40 is LUCKY.
  ClubOf(*me, CLUB::TYPE_MP).ClubIdX = 31;
  mine.CastClubRandomOptions = {{CastClubRandomOption{31, 201, true}}};
  EXPECT_EQ(mine.GetImpactType(40, 1), IMPACT_TYPE::LUCKY);
}

TEST_F(SimulatorTest, WindKeepsToTheCompassWhereItCan) {
  HolePreset& hole = stage.Add<HolePreset>();
  hole.mEffectRoot = SceneObject::Create("effects");
  const SceneObject& leaves = hole.mEffectRoot->Add<WindEffect>().Object();
  stage.Frames();
  mine.SetWindInfo(450, 1);
  // 450 less one full turn is 90, which faces right.
  EXPECT_EQ(leaves.Forward(), Vector3::Right());
  // At most one turn is added or taken off: -10 becomes 350 and 370 becomes 10, but -400 only gets
  // to -40.
  for (const auto& [direction, kept] : {std::pair{-10, 350}, {370, 10}, {-400, -40}}) {
    mine.SetWindInfo(direction, 1);
    EXPECT_EQ(mine.WindDir, kept);
  }
}

TEST_F(SimulatorTest, FarthestPlayerFromTheCupIsWatched) {
  mine.mHoleCupTr->SetPosition(World::Start);
  // Both players stand at the cup, so neither is farther than nothing and 0 says that no one was
  // chosen.
  EXPECT_EQ(mine.FindAndSetFarthestPlayerFromHole(), 0);
  me->SetCurPos(World::Start + Vector3::Right() * 10, TERRAIN_TYPE::FAIRWAY);
  other->SetCurPos(World::Start + Vector3::Right() * 20, TERRAIN_TYPE::FAIRWAY);
  EXPECT_EQ(mine.FindAndSetFarthestPlayerFromHole(), 2);
  EXPECT_EQ(mine.CurrentWatchPlayerUID(), 2);
  // A player who has finished the hole no longer counts, though still the farther one at 20
  // against 10.
  other->mPlayComplete = Ptr<NtPlayComplete>::Make();
  EXPECT_EQ(mine.FindAndSetFarthestPlayerFromHole(), 1);
}

TEST_F(SimulatorTest, ShotInTheOtherViewLeavesTheGuideAlone) {
  golf::Simulator& small = stage.Make<golf::Simulator>();
  small.mSimulatorType = WATCH_TYPE::OBSERVING;
  small.SetWatchPlayer(2);
  other->PushBackPacket(shotPacket(strike(100), 2));
  bool finished = false;
  mine.RefreshBall(
      World::Start, World::Start + Vector3{0, 0, 100}, [&](auto&, auto&) { finished = true; },
      golf::REFRESH_TYPE::ASYNC, false);
  // Runs while the guide of mine is still waiting to be computed. The shot in the small view must
  // not displace it or its callback.
  small.ProcessPacket();
  stage.Frames();
  EXPECT_TRUE(finished);
}

TEST_F(SimulatorTest, GuidesGoOnAfterOneThatFailed) {
  std::string finished;
  const auto aim = [&](golf::Simulator& view, const char* name) {
    view.RefreshBall(
        World::Start, World::Start + Vector3{0, 0, 100},
        [&, name](auto&, auto&) {
          finished += name;
          // True only for the first callback. By the time of the last one the text is "ac", so
          // that one doesn't throw.
          if (finished == "a") throw std::runtime_error("a fault in what follows the guide");
        },
        golf::REFRESH_TYPE::ASYNC, false);
  };
  aim(mine, "a");
  stage.Frames();
  golf::Simulator& gone = stage.Make<golf::Simulator>();
  gone.SetWatchPlayer(1);
  physics.StartRoutine([&]() -> Routine {
    co_await EndOfFrame();  // the flight is computed in the next frame
    aim(gone, "b");
    // Goes away with its guide still waiting, so "b" must never be added and the queue must still
    // move on to "c".
    gone.Object().Destroy();
  });
  stage.Frames(2);
  aim(mine, "c");
  stage.Frames();
  // The "a" was added before the throw, so it stays.
  EXPECT_EQ(finished, "ac");
}
