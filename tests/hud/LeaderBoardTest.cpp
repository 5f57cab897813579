/*
 * Checks the leader board in its various modes, and with it the flag's distance, the word about a
 * deciding shot and the payments between players. The local player is user 1 and stands on the
 * tee; rivals count from 2 and enter before the board is made, so that it finds them all. Results
 * reach the board as a finished hole or as a ball that has come to rest, and clocks come as
 * packets in milliseconds. The order is then read from the rows as they stand on the screen.
 */
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardEightUserView.hpp"
#include "hud/SmallWidgets.hpp"
#include "hud/UiHoleDistanceIndicator.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "hud/UiStrokeEffectMaker.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "support/CurrentScene.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "view3d/OnTheTee.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

struct LeaderBoardTest : testing::Test {
  OnTheTee tee;
  MatchManager& match = TheMatch();

  LeaderBoardTest() {
    match.roomInfo = Ptr<RsGameRoomInfo>::Make();
    match.roomInfo->Round = 1;
    // The list is read by the number of the round, so round 1 finds its par of 4 at index 1 and
    // the 0 only fills the front.
    match.roomInfo->RoundHolePar.Emplace() = {0, 4, 4};
  }
  // Rivals enter before the board is made, and one frame lets it set up its rows. User 1 is there
  // already with the tee, so the loop begins at 2.
  IngameLeaderBoard& open(ZRGameMode mode, int players) {
    match.roomInfo->byGameMode = mode;
    for (int uid = 2; uid <= players; ++uid) EnterPlayer(uid);
    IngameLeaderBoard& board = tee.stage.Make<IngameLeaderBoard>();
    tee.stage.Frames();
    return board;
  }
  // Reads the rows as children of their parent, which is the order seen on the screen. The board's
  // container is looked up by user and tells nothing of the order.
  static std::string orderOf(const IngameLeaderBoard& board) {
    std::string order;
    for (const Ref<SceneObject>& row : board.UserViewParent()->Children()) {
      order += std::to_string(row->Get<LeaderBoardUserView>()->UID());
    }
    return order;
  }
  static NtShotLimitCountdown clock(std::int32_t total, std::int32_t passed, std::int64_t player = 0) {
    NtShotLimitCountdown packet;
    packet.LimitTimeInfo = ShotCompleteLimitTimeInfo{player, total, passed};
    return packet;
  }
};

}  // namespace

TEST_F(LeaderBoardTest, RowsFollowTheOrderOfThePlayers) {
  const IngameLeaderBoard& board = open(ZRGameMode::FREE_FOR_ALL_BATTLE, 4);
  EXPECT_EQ(orderOf(board), "1234");
  auto& opened = const_cast<IngameLeaderBoard&>(board);
  // Both have four strokes, so the shorter time puts player 2 before 3. Those still playing, 1 and
  // 4, follow behind.
  opened.TargetHoleOut(3, 4, 60'000);
  opened.TargetHoleOut(2, 4, 50'000);
  match.GetPlayerByUID(3)->mPlayComplete = Ptr<NtPlayComplete>::Make();
  // The hole is already complete for him, so this late call must neither change his 4 strokes nor
  // take him out of HOLEOUT.
  opened.ChangeTargetShotCount(3);  // the player's ball comes to rest
  EXPECT_EQ(orderOf(board), "2314");
  const auto row = board.userViewContainer.at(3).As<LeaderBoardEightUserView>();
  EXPECT_EQ(row->shotCountText->Text(), "4");
  EXPECT_EQ(row->State(), LeaderBoardUserView::UserState::HOLEOUT);
  // Each sprite is named after a place, so the name of the shown sprite is the player's rank.
  opened.resultAtlas = SpriteAtlas("1\n2\n3\n4");
  opened.TargetHoleOut(1, 5, 70'000);
  EXPECT_EQ(board.myRankFreeForAll->Sprite.Name, "3");
  opened.TargetHoleOut(4, 7, 80'000);
  EXPECT_EQ(board.userViewContainer.at(4)->shotCountText->Text(), "5") << "one over par is the most that counts";
  // Whoever leaves goes to the end despite his result, and so player 1 moves up from third to
  // second.
  match.ingameUserLeaved.Raise(2);
  EXPECT_EQ(orderOf(board).back(), '2');
  EXPECT_EQ(board.myRankFreeForAll->Sprite.Name, "2");
}

// A round that ended without the ball in the cup counts the longest time there is. The sum of two of them must not
// overflow to none.
TEST_F(LeaderBoardTest, NobodyWinsByGivingUpTwice) {
  constexpr std::int32_t never = std::numeric_limits<std::int32_t>::max();
  match.roomInfo->Round = 2;
  auto& lastRound = match.roomInfo->ScoreBook.Emplace().emplace_back().Emplace();
  for (const std::int64_t uid : {1, 2}) {
    // Player 1 led after the first round, so the order has to change for the test to pass. Strokes
    // are equal in both rounds, which leaves the decision to the times.
    lastRound.emplace_back(ZRGameResult{.rank = std::uint8_t(uid), .UID = uid, .AllRoundShotCount = 5});
  }
  lastRound[0]->AllRoundHoleOutTime = never;
  lastRound[1]->AllRoundHoleOutTime = 40'000;
  IngameLeaderBoard& board = open(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  board.TargetHoleOut(1, 7, never);
  // Player 2 needs 40,000 + 90,000 = 130,000. Twice the largest 32-bit number would wrap to -2 if
  // added in 32 bits, and player 1 would stand first.
  board.TargetHoleOut(2, 7, 90'000);
  EXPECT_EQ(orderOf(board), "21");
}

TEST_F(LeaderBoardTest, AReplayTellsNoPlaceSinceTheOthersAreNotInIt) {
  CurrentScene scene;
  scene = SCENE_TYPE::REPLAY;
  IngameLeaderBoard& board = open(ZRGameMode::CLASSIC_ONE_HOLE_PLAY, 2);
  board.resultAtlas = SpriteAtlas("1\n2");
  board.TargetHoleOut(1, 4, 60'000);
  // The place is still worked out, which shows that the image is hidden because of the replay and
  // not for want of a rank.
  EXPECT_EQ(board.myRankFreeForAll->Sprite.Name, "1");
  EXPECT_FALSE(board.myRankFreeForAll->IsActive());
}

TEST_F(LeaderBoardTest, NearThePinNobodyBeginsBehindWhomHeHasTied) {
  match.roomInfo->byCreateMode = ZRCreateMode::NEAR_PIN;
  match.roomInfo->Round = 2;
  // Player 2 comes first in the book with the same rank, yet the player himself has to begin on
  // top.
  match.roomInfo->ScoreBook.Emplace().push_back(
      {{ZRGameResult{.rank = 1, .UID = 2}, ZRGameResult{.rank = 1, .UID = 1}}});
  EXPECT_EQ(orderOf(open(ZRGameMode::CLASSIC_ONE_HOLE_PLAY, 2)), "12");
}

TEST_F(LeaderBoardTest, WhoIsDoneWithTheHoleCanWatchOthersWhoAreNot) {
  IngameLeaderBoard& board = open(ZRGameMode::FREE_FOR_ALL_BATTLE, 3);
  for (const int uid : {2, 3}) match.GetPlayerByUID(uid)->SetCameraState(CAMERA_STATE::IMPACT);
  // Returns who is watched after the request, so a refusal shows as the user who was watched
  // before.
  const auto watch = [&](std::int64_t uid) {
    board.ObserveTargetUser(uid);
    return tee.view.CurrentWatchPlayerUID();
  };
  EXPECT_EQ(watch(2), 1) << "his own shot is next";
  tee.me->mPlayComplete = Ptr<NtPlayComplete>::Make();
  EXPECT_EQ(watch(2), 2);
  // A rival who has finished can't be watched either, so the view stays with player 2.
  board.TargetHoleOut(3, 4, 60'000);
  EXPECT_EQ(watch(3), 2);
}

TEST_F(LeaderBoardTest, KnowsWhatTheNextShotDecides) {
  match.roomInfo->Round = 3;
  IngameLeaderBoard& board = open(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 3);
  EXPECT_FALSE(board.ShotsBehindBest()) << "nobody is done";
  board.TargetHoleOut(3, 5, 60'000);
  board.TargetHoleOut(2, 4, 70'000);
  // The best finished score is 4, and the player's row starts at his first shot: 1 - 4 = -3. At
  // shot 4 the difference is 0, and holing it would draw.
  EXPECT_EQ(board.ShotsBehindBest(), Maybe<std::int32_t>(-3));
  board.userViewContainer.at(1)->SetShotCount(4);
  EXPECT_EQ(board.ShotsBehindBest(), Maybe<std::int32_t>(0));
  // Round 3 was the last one. In round 2 the same scores decide nothing.
  match.roomInfo->Round = 2;
  EXPECT_FALSE(board.ShotsBehindBest()) << "another round follows";
}

// The player isn't told that he can draw while somebody with fewer strokes still plays.
TEST_F(LeaderBoardTest, WaitsForWhoIsBetterAndStillPlays) {
  match.roomInfo->Round = 3;
  IngameLeaderBoard& board = open(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 3);
  board.TargetHoleOut(2, 5, 70'000);
  board.userViewContainer.at(1)->SetShotCount(5);
  // The best finished score is 5 and the player's next shot is his fifth. A rival at his third
  // could still finish with less, so nothing is told. At 5 he can at most draw level, and at 6 he
  // is behind.
  for (const auto& [next, decides] : {std::pair(3, false), std::pair(5, true), std::pair(6, true)}) {
    board.userViewContainer.at(3)->SetShotCount(next);
    EXPECT_EQ(board.ShotsBehindBest().HasValue(), decides) << next;
  }
}

TEST_F(LeaderBoardTest, NearThePinARivalHasNoDistanceBeforeHisStroke) {
  match.roomInfo->byCreateMode = ZRCreateMode::NEAR_PIN;
  IngameLeaderBoard& board = open(ZRGameMode::CLASSIC_ONE_HOLE_PLAY, 2);
  const Label& distance = *board.userViewContainer.at(2).As<LeaderBoardEightUserView>()->timeText;
  board.ChangeTargetShotCount(2);  // as for who comes back into the match
  EXPECT_EQ(distance.Text(), "");
  // Makes one stroke without swing data; the row has a distance from then on.
  match.GetPlayerByUID(2)->MakeShotList(2, nullptr);
  board.ChangeTargetShotCount(2);
  EXPECT_NE(distance.Text(), "");
}

// His stroke counts before the server has said that it was the last one.
TEST_F(LeaderBoardTest, NearThePinTheNearestStandsOnTopAsSoonAsHisBallRests) {
  match.roomInfo->byCreateMode = ZRCreateMode::NEAR_PIN;
  IngameLeaderBoard& board = open(ZRGameMode::CLASSIC_ONE_HOLE_PLAY, 2);
  // The largest time marks a ball that isn't in the cup.
  constexpr std::int32_t notHoled = std::numeric_limits<std::int32_t>::max();
  // Puts the ball the given distance beside the hole. The shot list has to be filled before the
  // board is called, because the board takes the resting place from it.
  const auto strike = [&](std::int64_t player, float fromPin) {
    const auto shot = Ptr<SwingInfo>::Make();
    shot->resultPos = TheTerrain().GetHolePos() + Vector3{fromPin, 0, 0};
    match.GetPlayerByUID(player)->MakeShotList(2, shot);
    board.ChangeTargetShotCount(player);
  };
  strike(2, 20);
  board.TargetHoleOut(2, 1, notHoled);
  EXPECT_EQ(orderOf(board), "21");
  // 9 is nearer than 20, so player 1 goes on top before his result is in. The result that follows
  // must not move him again.
  strike(1, 9);
  EXPECT_EQ(orderOf(board), "12");
  board.TargetHoleOut(1, 1, notHoled);
  EXPECT_EQ(orderOf(board), "12");
}

TEST_F(LeaderBoardTest, NearThePinALostBallIsAsFarAwayAsItWasStruck) {
  match.roomInfo->byCreateMode = ZRCreateMode::NEAR_PIN;
  const UiHoleDistanceIndicator& distance = tee.stage.Make<UiHoleDistanceIndicator>();
  tee.stage.Frames();
  // Kept as text and compared later, since the number depends on the terrain.
  const std::string fromTee = distance.distanceText->Text();
  tee.ball.Reset(TheTerrain().GetSnappedPos(TheTerrain().GetHolePos() - Vector3{0, 0, 9}, true));
  tee.stage.Frames();
  EXPECT_NE(distance.distanceText->Text(), fromTee);
  // The play is over without any stroke that has a resting place. The distance then goes back to
  // that from the tee, although the ball still lies near the pin.
  tee.me->mPlayComplete = Ptr<NtPlayComplete>::Make();
  tee.stage.Frames();
  EXPECT_EQ(distance.distanceText->Text(), fromTee);
}

TEST_F(LeaderBoardTest, TheFlagNamesAResultOnlyWithTheShotThatHasBroughtIt) {
  match.Par = 4;
  const UiHoleDistanceIndicator& distance = tee.stage.Make<UiHoleDistanceIndicator>();
  tee.stage.Frames();
  const std::string fromTee = distance.distanceText->Text();
  const auto over = Ptr<NtPlayComplete>::Make();
  over->UID = LocalPlayer::Instance().UID;
  over->IsHoleInSuccess = true;
  // The result arrives before the shot. For three seconds the flag must go on showing the distance
  // and not give the result away.
  match.WhenRecivecPacket.Raise(over);
  tee.stage.Seconds(3);
  EXPECT_EQ(distance.distanceText->Text(), fromTee);
  const auto last = Ptr<SwingInfo>::Make();
  last->holeIn = true;
  // 4 is the number of the next shot, so the third stroke went in, one under the par of 4.
  tee.me->MakeShotList(4, last);
  tee.stage.Seconds(3);
  EXPECT_EQ(distance.distanceText->Text(), GameText("SHOTRESULT_BIRDIE"));
}

TEST_F(LeaderBoardTest, AmongFourAStrokeDecidesOnlyWhatNobodyElseCan) {
  using enum UiTurnAlarm::TurnInfo;
  open(ZRGameMode::FOUR_BATTLE, 4);
  struct Other {
    int Shots;  // strokes that the player has taken
    bool IsIn;
  };
  const struct {
    std::array<Other, 3> Others;  // the other players, before this player's third shot
    UiTurnAlarm::TurnInfo Expected;
  } cases[] = {{{{{3, true}, {3, false}, {2, false}}}, CHIPINTODRAW},
               {{{{2, true}, {3, true}, {3, false}}}, NONE},
               {{{{3, false}, {3, false}, {3, false}}}, CHIPINTOWIN},
               {{{{3, false}, {3, false}, {2, false}}}, NONE}};
  // Sets the next shot to 3 with no swing data, which leaves the player's own ball out of the cup.
  tee.me->MakeShotList(3, nullptr);
  for (const auto& [others, expected] : cases) {
    for (std::size_t i = 0; i < others.size(); ++i) {
      const auto last = Ptr<SwingInfo>::Make();
      last->holeIn = others[i].IsIn;
      // The list takes the number of the next shot, hence one more than the strokes taken. Rivals
      // begin at user 2, hence the 2 added to the index.
      match.GetPlayerByUID(std::int64_t(i) + 2)->MakeShotList(others[i].Shots + 1, last);
    }
    EXPECT_EQ(UiTurnAlarm::WhatDecides(*tee.me), expected);
  }
}

TEST_F(LeaderBoardTest, AmongFourAScoreWithoutAWordIsCounted) {
  // Only this word has a picture, and the container has to exist before the rows look for one.
  tee.stage.Make<DummyResourceContainer>().imgaeFontImages = {{"WORD_TRIPLE_BOGEY"}};
  match.Par = 4;
  IngameLeaderBoard& board = open(ZRGameMode::FOUR_BATTLE, 3);
  const auto told = [&](int player, int shots) {
    board.TargetHoleOut(player, shots, 60'000);
    const LeaderBoardUserView& row = *board.userViewContainer.at(player);
    // A row shows either the text or the picture, so the one that is active tells which way the
    // board chose.
    return row.shotCountText->IsActive() ? row.shotCountText->Text() : row.shotResultFrameImage->Sprite.Name;
  };
  // 7 strokes on a par 4 are three over and still have a word. 8 are four over and have none, so
  // they are written as a number.
  EXPECT_EQ(told(2, 7), "WORD_TRIPLE_BOGEY");
  EXPECT_EQ(told(3, 8), "8 shots");
}

TEST_F(LeaderBoardTest, AmongFourTheClockIsOfWhoeverPlays) {
  IngameLeaderBoard& board = open(ZRGameMode::FOUR_BATTLE, 4);
  // Gives the fill of the player's own clock and that of the rivals. -1 stands for a clock that is
  // off, to tell it from one that is shown but still empty.
  const auto state = [&] {
    const auto& own = board.myProfile->timeFrame;
    const auto& others = board.uiTimerMask;
    return std::pair(own->IsActive() ? own->Fill() : -1, others->IsActive() ? others->mask->Fill() : -1);
  };
  const auto hear = [&](const NtShotLimitCountdown& packet) {
    // Goes through the match's event and not to the board directly, so the board has to be
    // listening.
    match.WhenRecivecPacket.Raise(Ptr<NtShotLimitCountdown>::Make(packet));
  };
  EXPECT_EQ(state(), std::pair(-1.0f, -1.0f));
  board.SetTargetUserToPlaying(1);
  EXPECT_EQ(state(), std::pair(0.0f, -1.0f));
  // 10 of 40 seconds fill a quarter of his own clock. The next packet is about player 3, so his
  // own goes off and the other shows 20 / 40 = 0.5.
  hear(clock(40'000, 10'000, 1));
  EXPECT_EQ(state(), std::pair(0.25f, -1.0f));
  hear(clock(40'000, 20'000, 3));
  EXPECT_EQ(state(), std::pair(-1.0f, 0.5f));
}

TEST_F(LeaderBoardTest, TheClockOfAShotEndsWithOneAndThenTheTurn) {
  UIIngameTimer& timer = tee.stage.Make<UIIngameTimer>();
  IngameLeaderBoard& board = open(ZRGameMode::ONE_VS_ONE, 2);
  tee.StandBehindTheBall();
  board.SetTargetUserToPlaying(1);
  // With 15 seconds left there is no warning yet, neither the red frame nor a number.
  board.UpdateShotLimitCountDown(clock(30'000, 15'000));
  EXPECT_FALSE(timer.redFrame->IsActive() || board.myProfile->timeText->IsActive());
  // 4.5 seconds are left and are rounded up to 5. Touches are still taken.
  board.UpdateShotLimitCountDown(clock(30'000, 25'500));
  EXPECT_TRUE(timer.redFrame->IsActive());
  EXPECT_EQ(board.myProfile->timeText->Text(), "5");
  EXPECT_TRUE(GestureRecognizer::TakesTouches);
  // The time is overrun by 1.2 seconds, but the number stops at 0 and the player can no longer
  // touch.
  board.UpdateShotLimitCountDown(clock(30'000, 31'200));
  EXPECT_EQ(board.myProfile->timeText->Text(), "0");
  EXPECT_FALSE(GestureRecognizer::TakesTouches);
  // The flag is static and would stay off after this test if it weren't put back.
  GestureRecognizer::TakesTouches = true;
  timer.ShowRedFrame(true);  // by the end of a turn that was told late
  // A packet from early in the next turn has to clear both the frame and the number.
  board.UpdateShotLimitCountDown(clock(30'000, 2'000));
  EXPECT_FALSE(timer.redFrame->IsActive() || board.myProfile->timeText->IsActive());
}

TEST_F(LeaderBoardTest, TheCountdownOfAShotGoesWithTheShotAndWithTheHole) {
  using enum ZRGameMode;
  // Sends a clock with 4.5 seconds left, near enough to the end for the number to show, and tells
  // whether it does.
  const auto countsDown = [&](IngameLeaderBoard& board) {
    board.UpdateShotLimitCountDown(clock(30'000, 25'500, 1));
    return board.myProfile->timeText->IsActive();
  };
  for (const ZRGameMode mode : {NEARPIN_CHALLENGE, FOUR_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME}) {
    IngameLeaderBoard& board = open(mode, 1);
    board.SetTargetUserToPlaying(1);
    EXPECT_TRUE(countsDown(board)) << EnumName(mode);
    // The server's word that the shot is complete ends the countdown in all three modes.
    tee.me->mCurrentCameraSync.WhenProcessPacket.Raise(NtTakeShotComplete::Id);
    EXPECT_FALSE(board.myProfile->timeText->IsActive()) << EnumName(mode);
    if (mode == FREE_FOR_ALL_BATTLE_MAX_TIME) {
      // Against the clock the same player goes on to another shot, and this call lets the
      // countdown run again. Once the time mask is full with 0 seconds left, a late packet must
      // not bring the number back.
      board.InitShotLimitCountDown();
      EXPECT_TRUE(countsDown(board));
      board.UpdateTimeMask(1, 0);
      EXPECT_FALSE(countsDown(board)) << "the hole is over";
    }
    // The board is gone after the frame, so the next mode opens without it.
    board.Object().Destroy();
    tee.stage.Frames();
  }
}

TEST_F(LeaderBoardTest, WhoHasHoledOutIsPaidByWhoHasNot) {
  open(ZRGameMode::FOUR_BATTLE, 4);
  match.tourIdx = 1;
  for (const int uid : {2, 3}) {
    const auto last = Ptr<SwingInfo>::Make();
    last->holeIn = true;
    match.GetPlayerByUID(uid)->MakeShotList(2, last);
  }
  NtStrokeMoneyInfo money;
  money.StrokePlusUsers.Emplace() = {2, 3};
  money.StrokeMinusUsers.Emplace() = {1};  // the fourth player has nothing left to lose
  // Every winner is paid by every loser: two winners and one payer make two debts, in the order of
  // the winners. With player 4 also paying there are four.
  const auto debts = UiStrokeEffectMaker::DebtsOf(money);
  // Has to hold before the second debt is looked at, so the test stops here if there are fewer.
  ASSERT_EQ(debts.size(), 2u);
  EXPECT_EQ(debts[1].Payer, 1);
  EXPECT_EQ(debts[1].Winner, 3);
  money.StrokeMinusUsers->push_back(4);
  EXPECT_EQ(UiStrokeEffectMaker::DebtsOf(money).size(), 4u);
  EXPECT_EQ(UiStrokeEffectMaker::StakesOf(money).count(4), 0u) << "what others pay each other isn't the player's";
}

TEST_F(LeaderBoardTest, EveryModeHasItsBoard) {
  // Nothing is compared here. The same calls are made in each mode, from the first turn to holing
  // out, and all of them have to run through on the board of that mode.
  for (const ZRGameMode mode :
       {ZRGameMode::ONE_VS_ONE, ZRGameMode::FOUR_BATTLE, ZRGameMode::CHALLENGE, ZRGameMode::FREE_FOR_ALL_BATTLE,
        ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, ZRGameMode::NEARPIN_CHALLENGE, ZRGameMode::PRACTICE}) {
    IngameLeaderBoard& board = open(mode, 4);
    board.SetTargetUserToPlaying(1);
    board.ChangeTargetShotCount(1);
    board.ChangeTargetShotCount(2);
    board.UpdateTimeMask(0.5f, 12);
    board.UpdateDistanceToHole(2, 12.349f, false);
    board.TargetHoleOut(1, 3, 70'000);
    // Lets whatever the result has started play on before the board is destroyed.
    tee.stage.Seconds(2);
    board.Object().Destroy();
    tee.stage.Frames();
  }
}
