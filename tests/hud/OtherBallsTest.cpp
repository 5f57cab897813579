/*
 * Follows the balls of other players from the packet to the picture: flight, aim, place of rest,
 * judgement words and name tags. A test makes packets by hand and passes them to the Player, to
 * the UiBallMarkController, to the view or to several of these, depending on who has to know of
 * them; then the stage is run for some seconds and the positions are compared. Flights come from
 * the same BallPhysics the game uses, so the expected end is computed and not written down. Player
 * 1 is the one at this device and player 2 the rival.
 */
#include <gtest/gtest.h>

#include "engine/ui/Layout.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "hud/TakenRoom.hpp"
#include "match/InvalidPhysicsInfo.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/PacketHandlersByMode.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Util.hpp"
#include "swing/aim/AimControlerNPC.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/OnTheTee.hpp"
#include "view3d/UiBallMarkController.hpp"
#include "view3d/UiFollowingTarget.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

// Members are built in the order they stand, so the tee is there before the rival enters and
// before the balls are made on its stage.
struct OtherBallsTest : testing::Test {
  OnTheTee tee;
  MatchManager& match = TheMatch();
  Ptr<Player> rival = EnterPlayer(2);
  UiBallMarkController& balls = tee.stage.Make<UiBallMarkController>();

  explicit OtherBallsTest(ZRGameMode mode = ZRGameMode::FREE_FOR_ALL_BATTLE) {
    match.roomInfo = Ptr<RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = mode;
    rival->mConnected = true;
    // Comes last, when the mode and the connected rival are already in the match.
    balls.Initialize();
  }
  // A drive as the rival's device has flown it.
  Ptr<NtTakeShotComplete> drive() {
    // Computes the flight anew at each call and overwrites the member flight, so its ResultPos()
    // equals the packet's resultPos only until another shot is computed. Data is a copy of the
    // swing, which a test may change freely.
    const auto shot = Ptr<NtTakeShotComplete>::Make();
    shot->UID = 2;
    const auto swing = tee.view.MakeShotInfo(1, 0, 0, 8, 0);
    BallPhysics::Instance()->SyncShot(*swing, flight);
    shot->Data = Ptr<SwingInfo>::Make(*swing);
    shot->Data->resultPos = flight.ResultPos();
    return shot;
  }
  BallTrajectoryData flight;
};

// A match of four players who take turns.
struct FourBallsTest : OtherBallsTest {
  FourBallsTest() : OtherBallsTest(ZRGameMode::FOUR_BATTLE) {}
};

}  // namespace

TEST_F(OtherBallsTest, FlyAgainAndHoldTheNextPacketsOfTheirPlayerBack) {
  const auto shot = drive();
  balls.ProcessPacket(shot, false);
  EXPECT_FALSE(balls.CanProcess(2));
  EXPECT_TRUE(balls.CanProcess(3));
  // Long enough for the drive to come to rest; from then on packets of player 2 are let through
  // again.
  tee.stage.Seconds(60);
  EXPECT_TRUE(balls.CanProcess(2));
  EXPECT_EQ(*balls.BallPos(2), shot->Data->resultPos);

  // The same packet once more, now as a turn that ran out: no flight starts, so nothing is held
  // back even without waiting.
  shot->Data->shotType = SHOT_TYPE::TIME_OVER;
  balls.ProcessPacket(shot, false);
  EXPECT_TRUE(balls.CanProcess(2));
}

TEST_F(FourBallsTest, AreSeenFromAbove) {
  const auto shot = drive();
  tee.view.useFourBattlePacketHandler = true;
  tee.view.SetWatchPlayer(2);
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Seconds(1);
  const auto drag = Ptr<CameraStateImpactDrag>::Make();  // this drag comes while no gauge stands ready for it
  drag->UID = 2;
  // The drag is queued ahead of the shot, so if it got stuck the shot would not be reached and the
  // ball would not move.
  rival->PushBackPacket(drag);
  rival->PushBackPacket(shot);
  tee.views.StartProcessPacket();
  tee.views.ProcessPacket();
  // Taken as a copy before any time passes, to be compared with the place two seconds later.
  const Vector3 before = *balls.BallPos(2);
  tee.stage.Seconds(2);
  EXPECT_GT(Distance(before, *balls.BallPos(2)), 50);
  const Vector2 seen = tee.OnScreen(*balls.BallPos(2)), screen = Canvas::ScreenSize();
  EXPECT_TRUE(seen.x > 0 && seen.y > 0 && seen.x < screen.x && seen.y < screen.y) << seen.x << " " << seen.y;
}

TEST_F(OtherBallsTest, TellAtTheCupWhatTheirPlayerMadeOfTheHole) {
  tee.stage.Make<DummyResourceContainer>().imgaeFontImages = {{"WORD_BIRDIE"}};
  match.Par = 4;
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Frames();
  ObservingPlayerInfoView& watched = tee.stage.Make<ObservingPlayerInfoView>();
  watched.SetPlayer(rival);
  // Three shots on a par of 4 are one under, hence WORD_BIRDIE below.
  rival->MakeShotList(3, nullptr);
  rival->mCurrentSwing = Ptr<SwingInfoEx>::Make();
  rival->mCurrentSwing->holeIn = true;
  rival->mCurrentSwing->resultTerrain = TERRAIN_TYPE::HOLE;
  rival->mCurrentSwing->resultPos = *balls.BallPos(2);
  rival->mPlayComplete = Ptr<NtPlayComplete>::Make();
  // The board last showed a player whose ball was in the cup.
  ObservingPlayerInfoView& before = tee.stage.Make<ObservingPlayerInfoView>();
  // This view has no player and its text is switched on by hand; the news from the rival's view
  // still has to switch it off.
  before.terrainInfoText->SetActive(true);
  rival->RefreshShotInfo(3);
  rival->SetCameraState(CAMERA_STATE::STOP_SUCCESS);
  // The word stands after 0.5 s and has gone after 1.5 s.
  tee.stage.Seconds(0.5f);
  EXPECT_FALSE(before.terrainInfoText->IsActive());
  EXPECT_TRUE(watched.terrainInfoText->IsActive());
  EXPECT_EQ(watched.terrainInfoText->Sprite.Name, "WORD_BIRDIE");
  tee.stage.Seconds(1);
  EXPECT_FALSE(watched.terrainInfoText->IsActive());
}

TEST_F(OtherBallsTest, AreJudgedOneAtATime) {
  tee.stage.Make<DummyResourceContainer>().imgaeFontImages = {{"WORD_PERFECT"}};
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Frames();
  ObservingPlayerInfoView& first = tee.stage.Make<ObservingPlayerInfoView>();
  ObservingPlayerInfoView& second = tee.stage.Make<ObservingPlayerInfoView>();
  first.SetPlayer(rival);
  second.SetPlayer(EnterPlayer(3));
  for (const std::int64_t player : {2, 3}) {
    const auto stroke = Ptr<CameraStatePuttingEndDrag>::Make();
    stroke->UID = player;
    match.WhenRecivecPacket.Raise(stroke);
    // Both views show the same kind of word, but the stroke of player 3 has to take away the one
    // that player 2 left in the first view.
    EXPECT_EQ(first.judgementText->IsActive(), player == 2);
  }
  EXPECT_TRUE(second.judgementText->IsActive());
}

TEST_F(OtherBallsTest, AreNotAimedAtByWhoHasLeft) {
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Frames();
  // A Ref and no plain reference, because the view is destroyed during the test: the Ref then
  // reads as false, where a reference would dangle.
  const Ref<ObservingPlayerInfoView> watched = tee.stage.Make<ObservingPlayerInfoView>();
  watched->SetPlayer(rival);
  rival->SetCameraState(CAMERA_STATE::AIM_SECOND);
  EXPECT_TRUE(watched->drone->IsActive());
  rival->mConnected = false;
  tee.stage.Frames();
  EXPECT_FALSE(watched);
  EXPECT_NO_THROW(tee.stage.Make<ObservingPlayerInfoView>().SetPlayer(rival)) << "he left while the hole was loaded";
}

TEST_F(OtherBallsTest, AreJudgedWhereItCanBeRead) {
  tee.stage.Make<DummyResourceContainer>().imgaeFontImages = {{"WORD_PERFECT", {300, 80}}};
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Frames();
  ObservingPlayerInfoView& watched = tee.stage.Make<ObservingPlayerInfoView>();
  // A reference to the live rectangle, so the last check sees the place to which the view has
  // moved the word.
  RectTransform& word = watched.judgementText->Rect();
  word.SetAnchoredPosition({0, Canvas::ScreenSize().y});  // above everything that is seen
  watched.SetPlayer(rival);
  const auto stroke = Ptr<CameraStatePuttingEndDrag>::Make();
  stroke->UID = 2;
  match.WhenRecivecPacket.Raise(stroke);
  tee.stage.Frames();
  EXPECT_TRUE(watched.judgementText->IsActive());
  EXPECT_FALSE(TakenRoom().Touches(word));
}

TEST_F(OtherBallsTest, HaveNoNameBehindTheWordOfAnother) {
  const Ref<SceneObject> ball = SceneObject::Create("ball");
  ball->SetPosition(rival->CurPos());
  std::vector<Vector3> taken;
  TakenRoom display;
  const auto name = [&](float height) -> ObservingPlayerInfoUIView& {
    ObservingPlayerInfoUIView& one = tee.stage.Make<ObservingPlayerInfoUIView>();
    // Tag and word both hang from place, so that one offset moves them together.
    one.tag->SetParent(&one.place->Object(), false);
    one.nameBg->Object().SetParent(one.tag.Get(), false);
    one.terrainInfoText->Object().SetParent(&one.place->Object(), false);
    Layout::Place(one.place->Object(), "center 0 0 1 1");
    Layout::Place(*one.tag, "center 0 0 124 28");
    Layout::Place(one.terrainInfoText->Object(), "center 0 50 90 24");
    one.SetPlayer(rival, ball, {}, {});
    one.place->SetOffset({0, height});
    one.Acitve(true);
    return one;
  };
  // The word of the first view is 24 high around 50, from 38 to 62. The tag of the second is 28
  // high around 50, from 36 to 64, and so lies behind it. The first view's own tag, from -14 to
  // 14, is out of the way of both.
  ObservingPlayerInfoUIView &last = name(0), &other = name(50);
  last.terrainInfoText->Sprite = {"WORD_ROUGH"};
  for (const bool isTold : {true, false}) {
    last.terrainInfoText->SetActive(isTold);
    // Emptied in each round, or the word placed in the first one would still hold its room in the
    // second.
    taken.clear();
    display = TakenRoom();
    // The first view is placed before the other one and so claims its room first; the other has to
    // give way.
    last.Place(taken, display);
    other.Place(taken, display);
    EXPECT_EQ(last.terrainInfoText->IsActive(), isTold);
    EXPECT_EQ(other.tag->IsActive(), !isTold);
  }
}

TEST_F(OtherBallsTest, LieWhereTheyHaveComeToRestAlsoAfterTheirPlayerWasWatched) {
  tee.view.SetWatchPlayer(2);
  const Vector3 end = TheTerrain().GetHolePos();
  // No packet reaches the balls here, so the new place has to come from the player himself when
  // the view turns away from him.
  rival->SetCurPos(end, TERRAIN_TYPE::GREEN);
  tee.view.SetWatchPlayer(1);
  EXPECT_LT(Distance(*balls.BallPos(2), end), 0.1f);
}

// The next turn may begin while the ball still flies here, or one packet before the word that it lies still.
TEST_F(FourBallsTest, LieWhereTheyWillBePlayedAlsoWhenTheNextTurnBeginsFirst) {
  const auto shot = drive();
  const auto rest = Ptr<NtBallFlightSync>::Make();
  rest->UID = 2;
  const auto process = [this](const auto& packet) {
    // The player hears of a packet before the ball does, and both need it: he keeps where he plays
    // next, the ball shows it.
    rival->ProcessPacket(packet);
    balls.ProcessPacket(packet, false);
  };
  // Copied before the first packet, since the rounds below move the player.
  const Vector3 start = rival->CurPos(), end = shot->Data->resultPos;
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  for (const float seconds : {2, 60}) {
    // With the two times this makes four rounds: a shot in flight and one at rest, each with a
    // ball that is out and with one that counts.
    for (const SHOT_TYPE type : {SHOT_TYPE::OB, SHOT_TYPE::SHOT}) {
      rival->Clear(false);
      tee.view.SetWatchPlayer(2);
      shot->Data->shotType = type;
      process(shot);
      tee.stage.Seconds(seconds);
      // The view turns away before the rest packet is handed over, which is the order this test is
      // about.
      tee.view.SetWatchPlayer(1);
      process(rest);
      tee.stage.Seconds(60);
      // After a ball that is out he plays from the old place again, otherwise from where the shot
      // ended.
      const Vector3 next = type == SHOT_TYPE::OB ? start : end;
      EXPECT_LT(Distance(*balls.BallPos(2), next), 0.1f) << EnumName(type) << " after " << seconds << " s";
    }
  }
}

// When this device has been away, what their player did meanwhile comes in one go.
TEST_F(OtherBallsTest, LieWhereTheyHaveComeToRestAlsoAfterTwoQuickShots) {
  const auto process = [this](const auto& packet) {
    rival->ProcessPacket(packet);
    balls.ProcessPacket(packet, false);
  };
  const auto rest = Ptr<NtBallFlightSync>::Make();
  rest->UID = 2;
  process(drive());
  tee.stage.Seconds(60);
  process(rest);

  const auto next = drive();
  // Half the speed gives this shot another end than the first, so a ball that stays where the
  // first one ended fails the check.
  next->Data->swingspeed /= 2;
  SwingInfoEx shorter;
  shorter.Copy(*next->Data);
  // Overwrites flight with the slower shot. The end compared below is this one, not the resultPos
  // that drive() put into the packet at full speed.
  BallPhysics::Instance()->SyncShot(shorter, flight);
  // No time passes between the rest packet and this shot.
  process(next);
  tee.stage.Seconds(60);
  EXPECT_LT(Distance(*balls.BallPos(2), flight.ResultPos()), 0.1f);
}

TEST_F(FourBallsTest, HaveNoAimAnyMoreWhenTheTimeForTheShotIsOver) {
  const auto shot = drive();
  const auto aim = Ptr<CameraStateAimDragUpdate>::Make();
  aim->UID = 2;
  // Shared with the shot, not copied, so the shotType may be changed only after the aim has been
  // processed.
  aim->Data = shot->Data;
  aim->Points = {{rival->CurPos(), TheTerrain().GetHolePos()}};
  rival->SetCameraState(CAMERA_STATE::AIM_SECOND);
  balls.ProcessPacket(aim, false);
  const TrailRenderer& guide = *balls.RendererOf(2)->mTrail;
  EXPECT_FALSE(guide.Points.empty());
  const Vector3 ring = SceneObject::FindFirst<AimControlerNPC>()->circle->Object().Position();
  EXPECT_LT(Distance(ring, shot->Data->destPos), 1);
  shot->Data->shotType = SHOT_TYPE::TIME_OVER;
  // Has to clear the line although no ball flies that would replace it.
  balls.ProcessPacket(shot, false);
  EXPECT_TRUE(guide.Points.empty());
}

TEST_F(FourBallsTest, HaveTheAimWhereTheirPlayerAimsAlsoForAViewThatTurnsToHimLater) {
  tee.view.OnWake();  // for this mode
  const Vector3 ball = rival->CurPos();
  const auto aim = Ptr<CameraStateAimSecondEnter>::Make();
  aim->mSrc = ball;
  // The two aims lie 120 apart in x, at -60 and at +60, so a distance below 1 to the second shows
  // that the later packet won.
  aim->mDst = ball + Vector3{-60, 0, 100};
  const auto moved = Ptr<CameraStateAimDragUpdate>::Make();
  moved->Data = Ptr<SwingInfo>::Make();
  moved->Data->srcPos = ball;
  moved->Data->destPos = ball + Vector3{60, 0, 100};
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  // Only the player gets these packets, while he is not watched yet; SetWatchPlayer must then
  // fetch the aim from him.
  rival->ProcessPacket(aim);
  rival->ProcessPacket(moved);
  tee.view.SetWatchPlayer(2);
  EXPECT_LT(Util::GetXZDistance(tee.view.mAimControler->CarryPosiotion(), moved->Data->destPos), 1);
}

// Until its player tells of another one.
TEST_F(FourBallsTest, HaveTheAimOnTheTeeWithWhichTheirPlayerBegins) {
  const Vector3 start = rival->CurPos(), aim = tee.view.FindWayPoint(start);
  // Makes sure that the way point is far from the cup, so that an aim laid on the cup could not
  // pass the last check.
  EXPECT_GT(Util::GetXZDistance(aim, TheTerrain().GetHolePos()), 100);
  tee.view.SetWatchPlayer(2);
  tee.view.RefreshBallWithoutCameraChange(start);
  EXPECT_LT(Util::GetXZDistance(tee.view.mAimControler->DragPosition, aim), 1);
}

TEST_F(FourBallsTest, HaveARingWhereTheirPlayerAimsUntilTheViewTurnsToHim) {
  const auto aim = Ptr<CameraStateAimSecondEnter>::Make();
  aim->UID = 2;
  aim->mSrc = rival->CurPos();
  aim->mDst = rival->CurPos() + Vector3{-60, 0, 100};
  // Handed to the player as well, though the ring itself is drawn for the packet that the balls
  // get.
  rival->ProcessPacket(aim);
  balls.ProcessPacket(aim, false);
  const AimControlerNPC& ring = *SceneObject::FindFirst<AimControlerNPC>();
  EXPECT_TRUE(ring.IsActive());
  EXPECT_LT(Util::GetXZDistance(ring.circle->Object().Position(), aim->mDst), 1);
  tee.view.SetWatchPlayer(2);
  EXPECT_FALSE(ring.IsActive());  // the view has its own
}

TEST_F(FourBallsTest, ArePuttedWithAPutterAlsoInAViewFromAbove) {
  tee.view.OnWake();  // for this mode
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.view.SetWatchPlayer(2);
  // Starts with another club, so that TYPE_LP can come only from the packet.
  tee.view.RefreshAim(rival->CurPos(), rival->CurPos() + Vector3{0, 0, 100}, CLUB_TYPE::TYPE_5I, true, true);
  const auto putt = Ptr<CameraStatePuttingEnter>::Make();
  putt->UID = 2;
  putt->mClub = CLUB_TYPE::TYPE_LP;
  tee.view.ProcessPacketPlayer(putt, false);
  EXPECT_EQ(tee.view.currentSimulatorClubType(), CLUB_TYPE::TYPE_LP);
}

TEST_F(FourBallsTest, ShowHowTheirPlayerPuttsAlsoRightAfterAnotherShotOfHis) {
  tee.cameras.Play(CAMERA_STATE::OBSERVER);
  tee.stage.Frames();
  // The flight uses the ball's renderer first; the putting line has to appear on it afterwards.
  balls.ProcessPacket(drive(), false);
  tee.stage.Seconds(60);
  const auto putt = Ptr<CameraStatePuttingDrag>::Make();
  putt->UID = 2;
  putt->Points = {{rival->CurPos(), TheTerrain().GetHolePos()}};
  balls.ProcessPacket(putt, false);
  const TrailRenderer& guide = *balls.RendererOf(2)->mTrail;
  EXPECT_FALSE(guide.Points.empty());
  // Points alone prove nothing: in a trail that is switched off they would not be seen.
  EXPECT_TRUE(guide.IsActive() && guide.IsEnabled());
}

TEST_F(FourBallsTest, WaitUntilTheOwnOneHasComeToRest) {
  const auto turns = MakePacketHandler(tee.view);
  const auto swing = tee.view.MakeShotInfo(1, 0, 0, 8, 0);
  // Written into the view's own trajectory, as for a shot played at this device.
  BallPhysics::Instance()->SyncShot(*swing, *tee.view.mTrajectoryData);
  tee.ball.RenderBallTrajectory(tee.view.mTrajectoryData, 0);
  tee.stage.Seconds(2);
  const auto rest = Ptr<NtBallFlightSync>::Make();  // this packet comes while the ball still rolls
  rest->UID = 1;
  turns->ProcessPacketPlayer(rest, false);
  tee.stage.Frames();
  EXPECT_NE(tee.cameras.CurState(), CAMERA_STATE::OBSERVER);
  // The setup of the next turn has to wait as well, or it would begin under the rolling ball.
  EXPECT_FALSE(turns->CanProcess(Ptr<NtSetupShot>::Make()));
  // Once the flight is over, the rest packet held back above takes effect without being sent
  // again.
  tee.WatchFlight();
  EXPECT_EQ(tee.cameras.CurState(), CAMERA_STATE::OBSERVER);
  EXPECT_TRUE(turns->CanProcess(Ptr<NtSetupShot>::Make()));
}

TEST_F(OtherBallsTest, ThatEndElsewhereAreReported) {
  const auto shot = drive();
  EXPECT_FALSE(InvalidPhysicsInfo::Check(*shot, flight));
  // The shifts add up: 0.004 is still let pass, while 0.008 is reported, so the limit lies between
  // them.
  shot->Data->resultPos.y += 0.004f;
  EXPECT_FALSE(InvalidPhysicsInfo::Check(*shot, flight));
  shot->Data->resultPos.y += 0.004f;
  const auto report = InvalidPhysicsInfo::Check(*shot, flight);
  // Stops the test here, because the lines below read from the report.
  ASSERT_TRUE(report);
  EXPECT_NEAR(report->diffDistance, 0.008f, 0.0005f);
  EXPECT_EQ(report->positionCount, flight.BallPosCount());
}
