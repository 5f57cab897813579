/*
 * Checks the single boards of the result screen without playing through the game: a lobby stands
 * in for it, match state is written directly, and views are made from templates or on the stage.
 * play() has to come before a board is made, since boards read mode, round and names from the
 * shared match. Packets are then handed to the board, or to the match first and the board second,
 * and the tests read the texts and the visibility of the rows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/RectTransform.hpp"
#include "foundation/config/TimeDisplaySetting.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/results/ResultFreeForAllUserView.hpp"
#include "screens/results/SceneChangeResultUserView.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/results/StarProgressView.hpp"
#include "screens/results/UiBettingBoard.hpp"
#include "screens/results/UiFreeForAllResult.hpp"
#include "screens/results/UiResultGoHomeButton.hpp"
#include "screens/results/UiSceneChangeFreeForAllResult.hpp"
#include "screens/results/UiTournamentResult.hpp"
#include "support/Lobby.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/NewsPlace.hpp"

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::ZRGameResult;
using testing::ElementsAre;
using enum UIResultBoard::ResultBoardType;

namespace {

// Me has to be the UID of the lobby's own user; the boards treat the entry with this UID as the
// player at the device.
constexpr std::int64_t Me = 77, Ben = 5, Cid = 6;

struct ResultBoardsTest : testing::Test {
  Lobby lobby;
  // Members are initialized in the order of their declaration, so the lobby stands before the
  // match is asked for.
  MatchManager& match = TheMatch();

  static void enter(std::int64_t uid, const char* name) {
    PinewickRTNetClass::ZRPlayerInfo record;
    record.UserUID = uid;
    // The cast keeps slots distinct only as long as the UIDs are below 256, which holds for the
    // players here.
    record.slotId = std::uint8_t(uid);
    record.UserDetail.Emplace().Nickname = name;
    record.UserDetail->Suid = uid;
    TheMatch().OnReceivedEnterPlayer(record);
  }

  void play(ZRGameMode mode, std::int32_t round = 1) {
    // Both names point at one room, so a later change of Round or of the pars is seen through
    // either.
    match.roomInfo = match.lastRoomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = lobby.network.gameMode = mode;
    match.roomInfo->byTourType = PinewickCommon::ZRTourType::TOUR_01;
    match.roomInfo->Round = round;
    match.tourIdx = 1;
    // Three players are in the room for each test, even where fewer have a result. Ranking relies
    // on this number.
    enter(Me, "Ann");
    enter(Ben, "Ben");
    enter(Cid, "Cid");
  }

  // The counts are totals over all rounds. Tests that need the strokes of a single hole set
  // ShotCount themselves.
  static ZRGameResult result(std::int64_t uid, std::uint8_t rank, std::int32_t shots, std::int64_t time) {
    ZRGameResult result;
    result.UID = uid;
    result.rank = rank;
    result.AllRoundShotCount = shots;
    result.AllRoundHoleOutTime = time;
    return result;
  }
  // Collects the rows in the order in which they are displayed. Spare rows that are switched off
  // are left out, and only a child's own flag counts, not that of its parents.
  template <class Row>
  static std::vector<Ref<Row>> rowsOf(const SceneObject& parent) {
    std::vector<Ref<Row>> rows;
    for (const auto& child : parent.Children()) {
      if (child->IsActiveSelf()) rows.push_back(child->Get<Row>());
    }
    return rows;
  }
  // Where all have played at once.
  static std::vector<Ref<ResultFreeForAllUserView>> rowsAfter(const PinewickRTNetClass::NtEndGame& end) {
    // Every call fills a fresh copy of the template, so no row carries anything over from an
    // earlier call.
    auto& board = *Copy(*Templates::Find("Result/FreeForAll")).Get<UiFreeForAllResult>();
    board.MakeNormalGameResult(end, WinOnePlayer);
    return rowsOf<ResultFreeForAllUserView>(*board.normalUserViewParent);
  }
  // Replaces the amount for tour 1 instead of adding to it. That is the tour play() selects.
  void stars(std::int32_t amount) {
    TheUser().TourStars.Emplace()[1] = PinewickCommon::TourStar{.TourId = 1, .Amount = amount};
  }
};

}  // namespace

// Times are in milliseconds and digits are cut off, not rounded: 5678 gives 5.6, and 12345 gives
// 12 and 34. Whole hours are dropped, so 3,725,000 ms, which is 62 minutes and 5 seconds, reads
// 02:05. One format leaves out the tenths at 12.3 seconds but shows them at 5.6.
TEST(HoleOutTime, IsWrittenInFourWays) {
  using enum TimerDigitDisplaySetting::DisplayType;
  const auto text = &TimerDigitDisplaySetting::Write;
  EXPECT_EQ(text(75'000, ssmm), "01:15");
  EXPECT_EQ(text(3'725'000, ssmm), "02:05");
  EXPECT_EQ(text(12'345, ssQuotesmm), R"(12"<size=80%>34)");
  EXPECT_EQ(text(5'678, ssPointQuotes), R"(+5.6")");
  EXPECT_EQ(text(12'300, ssPointQuotes), R"(+12")");
  EXPECT_EQ(text(12'345, ssff), "12:34");
}

TEST_F(ResultBoardsTest, TimeDecidesAmongThoseWithAsManyStrokes) {
  using Rank = UiResultBoardBase::Rank;
  // The list has a hole in it and ends with a player of rank 0, so ranking must cope with both.
  // Index 2 is never asked for, as there is nothing to dereference.
  const UiResultBoardBase::Results results{
      {result(Me, 2, 12, 300'000), result(Ben, 2, 12, 280'000), {}, result(Cid, 1, 11, 400'000), result(9, 0, 0, 0)}};
  const auto rankOf = [&](std::size_t index) {
    return UiFreeForAllResult::CalculateFreeForAllRank(results, *(*results)[index]);
  };
  play(ZRGameMode::FREE_FOR_ALL_BATTLE);
  // Me and Ben share rank 2 with 12 strokes. Ben was faster and comes first among the two; Me
  // comes second, 300,000 - 280,000 = 20,000 ms behind. Cid shares with nobody, so place and gap
  // stay 0.
  EXPECT_EQ(rankOf(0), (Rank{2, 2, 20'000, 300'000}));
  EXPECT_EQ(rankOf(1), (Rank{2, 1, 0, 280'000}));
  EXPECT_EQ(rankOf(3), (Rank{1, 0, 0, 400'000}));
  EXPECT_EQ(rankOf(4), (Rank{3, 0, 0, 0}));  // the last rank of three players
  // In this mode time decides nothing: the same tie leaves place and gap at 0.
  play(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
  EXPECT_EQ(rankOf(0), (Rank{2, 0, 0, 300'000}));
}

TEST_F(ResultBoardsTest, ATieForTheFirstPlaceGoesOnNearThePin) {
  // Round 3 matters for the first check below; the same tie in round 2 doesn't announce the extra
  // shot.
  play(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 3);
  PinewickRTNetClass::NtEndGame end;
  end.gameResults = {{result(Me, 1, 9, 0), result(Ben, 1, 9, 0), result(Cid, 3, 12, 0)}};
  end.gameResults->at(2)->RewardGold = 1500;
  // A player who left adds a fourth row after the three results, named from the social data and
  // covered by the mask.
  end.GiveUpUserMap.Emplace()[8].Emplace().Social.Emplace().Nickname = "Dan";
  EXPECT_TRUE(UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(end.gameResults, true));
  match.roomInfo->Round = 2;
  EXPECT_FALSE(UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(end.gameResults, true));

  // The rows are made while Round is still 2, and the two who tie show the text nonetheless.
  const auto rows = rowsAfter(end);
  ASSERT_EQ(rows.size(), 4u);
  EXPECT_TRUE(rows[0]->gotoNearPinText->IsActive());
  EXPECT_TRUE(rows[1]->gotoNearPinText->IsActive());
  EXPECT_FALSE(rows[2]->gotoNearPinText->IsActive());
  EXPECT_EQ(rows[2]->goldRewardText->Text(), "1.5K");
  EXPECT_EQ(rows[3]->userIDText->Text(), "Dan");
  EXPECT_TRUE(rows[3]->maskObject->IsActive());
}

TEST_F(ResultBoardsTest, NobodyGoesOnAfterATiedRush) {
  play(ZRGameMode::FREE_FOR_ALL_BATTLE, 3);
  PinewickRTNetClass::NtEndGame end;
  // Strokes and time are both equal, so nothing is left to separate the two. In this mode they
  // still aren't sent to the pin, and the gold is shown where the text would be.
  end.gameResults = {{result(Me, 1, 24, 360'000), result(Ben, 1, 24, 360'000)}};
  end.gameResults->front()->RewardGold = 100;
  const auto rows = rowsAfter(end);
  EXPECT_FALSE(rows.at(0)->gotoNearPinText->IsActive());
  EXPECT_TRUE(rows.at(0)->goldRewardText->IsActive());
}

TEST_F(ResultBoardsTest, AHoleInOneIsOneShot) {
  play(ZRGameMode::CLASSIC_ONE_HOLE_PLAY);
  PinewickRTNetClass::NtEndGame end;
  // The unit follows the total strokes of each row: 1 is singular, 2 is plural.
  end.gameResults = {{result(Me, 1, 1, 0), result(Ben, 2, 2, 0)}};
  const auto rows = rowsAfter(end);
  EXPECT_EQ(rows.at(0)->shotsUnit->Text(), "shot");
  EXPECT_EQ(rows.at(1)->shotsUnit->Text(), "shots");
}

TEST_F(ResultBoardsTest, TrophiesAreCountedAsThePlayerGetsThem) {
  play(ZRGameMode::FREE_FOR_ALL_BATTLE);
  PinewickRTNetClass::NtEndGame end;
  end.gameResults = {{result(Me, 1, 9, 0), result(Ben, 2, 12, 0)}};
  for (auto& player : *end.gameResults) player->MaxTrophy = 200;
  // With 198 of at most 200 trophies, a reward of 10 can add only 2. Ben holds none, so losing 5
  // costs him nothing and reads 0.
  end.gameResults->at(0)->UserTourTrophy = 198;
  end.gameResults->at(0)->RewardTrophy = 10;
  end.gameResults->at(1)->RewardTrophy = -5;
  const auto rows = rowsAfter(end);
  EXPECT_EQ(rows.at(0)->trophyRewardText->Text(), "2");
  EXPECT_EQ(rows.at(1)->trophyRewardText->Text(), "0");
}

TEST_F(ResultBoardsTest, AHoleGivenUpInATournamentShowsTheStrokesThatItCounts) {
  play(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, 3);
  // The tournament board needs a round result on the own player, even an empty one.
  match.MyPlayerData()->TournamentRoundResult.Emplace();
  ZRGameResult mine = result(Me, 2, 14, 0);
  mine.ShotCount = 2;  // then the time was up
  mine.MainHolePar = 4;
  mine.ParResult = PinewickRTNetClass::ParResult::NOT_COMPLETE;
  const auto end = Ptr<PinewickRTNetClass::NtEndGame>::Make();
  end->gameResults = {{mine}};
  // The view takes no packet of its own but reads this static one, so it has to be set before
  // Initialize.
  SceneResult::lastEndGame = end;
  auto& holes = lobby.stage.Make<UiTournamentResultScrollInResult>();
  holes.Initialize(WinOnePlayer);
  // Two strokes were played, yet an unfinished par 4 hole is shown with 8. The total is taken as
  // the server sent it.
  EXPECT_EQ(holes.holeResult->shotCount->Text(), "8");
  EXPECT_EQ(holes.holeResult->totalShotResult->Text(), "14");
  // The packet is static and would otherwise be seen by the tests that run after this one.
  SceneResult::lastEndGame = nullptr;
}

TEST_F(ResultBoardsTest, StarsFillOneChestAfterTheOther) {
  play(ZRGameMode::FREE_FOR_ALL_BATTLE);
  const std::int32_t needed = match.TourInfo()->RequireStarToOpenBox;
  stars(needed + 1);  // the number includes the three stars of this match
  auto& view = lobby.stage.Make<StarProgressView>();
  // The stored amount already fills a chest, but the button waits until the stars have arrived on
  // screen.
  EXPECT_FALSE(view.button->IsInteractable());
  view.FlyIn(view.Object(), {"star"}, 3, 3);
  // Before the flight the bar stands at needed + 1 - 3 = needed - 2. The three stars then take it
  // to needed + 1, which makes one full chest on the stack and 1 star towards the next.
  EXPECT_EQ(view.progressText->Text(), FormatText("{0}/{1}", needed - 2, needed));
  lobby.stage.Seconds(3);
  EXPECT_EQ(view.progressText->Text(), FormatText("1/{0}", needed));
  EXPECT_EQ(view.stackText->Text(), "1");
  EXPECT_TRUE(view.stackText->IsActive());

  // The chest is opened with a key. When there is none, keys are offered.
  int offers = 0;
  view.SetKeyBuyPopupOpenEvent([&] { ++offers; });
  view.button->Clicked.Raise();
  EXPECT_EQ(offers, 1);
  TheUser().KeyCount = 1;
  // With a key in hand the same button asks the server instead of raising the offer. A frame has
  // to pass before the request is found among those sent.
  view.button->Clicked.Raise();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<PinewickGame::GetItemTourStarChestReq>().TourId, 1);
}

TEST_F(ResultBoardsTest, BothAnswersToTheDoubleStakeAreShown) {
  play(ZRGameMode::ONE_VS_ONE);
  auto& board = lobby.stage.Make<UiBettingBoard>();
  // The match gets the packet before the board does. It keeps the answer, and that is where a
  // board made later finds it.
  const auto answer = [&](std::int64_t uid, std::int16_t code) {
    const auto packet = Ptr<PinewickRTNetClass::RsUserBetting>::Make();
    packet->UID = uid;
    packet->retCode = code;
    match.ProcessPacketSystem(packet);
    board.ReceiveBettingPacket(packet);
  };
  answer(Ben, 0);
  EXPECT_EQ(board.otherUserText->doubleupDescription->Term(), "RESULT_DOUBLEUP_FIRSTOK");
  EXPECT_EQ(board.otherUserText->userName->Text(), "Ben");
  // As long as only the opponent has answered, the own side stays hidden.
  EXPECT_FALSE(board.myText->IsActive());
  answer(Me, 1);
  EXPECT_EQ(board.myText->doubleupDescription->Term(), "RESULT_DOUBLEUP_NO");
  // A board that opens late shows the answers, too.
  EXPECT_EQ(lobby.stage.Make<UiBettingBoard>().myText->doubleupDescription->Term(), "RESULT_DOUBLEUP_NO");
}

TEST_F(ResultBoardsTest, StandingsBetweenRoundsCountEachRound) {
  HoleOutTimeDisplaySetting::ResultType = HoleOutTimeDisplaySetting::DisplayType::AllRoundHoleOutTime;
  play(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  // The pars add up to the 12 that the par row shows as its total.
  match.roomInfo->RoundHolePar = {{0, 4, 3, 5}};
  const auto round = [](std::int64_t uid, std::uint8_t rank, std::int32_t shots, bool isIn) {
    ZRGameResult one = result(uid, rank, shots, 0);
    one.ShotCount = shots;
    one.MainHolePar = 4;
    one.AllRoundHoleOutTime = 60'000;
    one.ParResult = isIn ? PinewickRTNetClass::ParResult::PAR : PinewickRTNetClass::ParResult::NOT_COMPLETE;
    return one;
  };
  // The entries are deliberately not in the order of their ranks, as the board has to sort them.
  // The book must be filled before the template is copied, because the rows are read right after
  // that.
  match.roomInfo->ScoreBook.Emplace().push_back(
      {{round(Ben, 2, 7, true), round(Me, 1, 3, true), round(Cid, 3, 9, false)}});
  auto& view = Copy(*Templates::Find("Result/Rounds")).Get<UiSceneChangeFreeForAllResult>().operator*();
  const auto rows = rowsOf<SceneChangeResultUserView>(*view.layoutGroup);
  ASSERT_EQ(rows.size(), 3u);
  std::vector<std::string> texts;
  // Each text joins the name, the strokes of the first hole and the total with its distance from
  // par. Ben's 7 on a par 4 therefore reads 5 for the hole, but 7(+3) in total.
  for (const auto& row : rows)
    texts.push_back(row->userIDText->Text() + " " + row->parCounts[0]->Text() + " " + row->parTotal->Text());
  // A hole counts one over par at most, except when it wasn't finished.
  EXPECT_THAT(texts, ElementsAre("Ann 3 3(-1)", "Ben 5 7(+3)", "Cid 8 9(+5)"));
  EXPECT_EQ(view.parCountView->parTotal->Text(), "12");

  const auto left = Ptr<PinewickRTNetClass::NtLeaveRoomPlayerInGame>::Make();
  left->UID = Ben;
  match.ProcessPacketSystem(left);
  // Switching the board off and on makes it fill its rows anew. The leaver drops behind Cid
  // despite the better rank and loses the time.
  view.SetActive(false);
  view.SetActive(true);
  EXPECT_EQ(rows[1]->userIDText->Text(), "Cid");
  EXPECT_EQ(rows[2]->userIDText->Text(), "Ben");
  EXPECT_TRUE(rows[1]->holeOutTime->Object().IsActiveSelf());
  EXPECT_FALSE(rows[2]->holeOutTime->Object().IsActiveSelf());
  // The refill reuses the three rows; adding new ones would show here.
  EXPECT_EQ(rowsOf<SceneChangeResultUserView>(*view.layoutGroup).size(), 3u);

  // In the first round there are no standings yet, so the board switches itself off again when it
  // is activated.
  match.roomInfo->Round = 1;
  view.SetActive(false);
  view.SetActive(true);
  EXPECT_FALSE(view.IsActive());
}

// The rows between two rounds stay for the next ones, and for all matches to come.
TEST_F(ResultBoardsTest, AShortNameIsAsLargeAsEverAfterALongOne) {
  play(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  enter(8, "Maximilianus");
  auto& row = Copy(*Templates::Find("Result/RoundUser")).Get<SceneChangeResultUserView>().operator*();
  // The box is narrow enough that the long name has to shrink to fit.
  row.userIDText->Rect().SetSize({108, 32});
  const float size = row.userIDText->FontSize;
  row.InitNormalGameResult(result(8, 1, 3, 0));
  EXPECT_LT(row.userIDText->FontSize, size);
  // The same row is filled again. It must return to its first size, not start from the reduced
  // one.
  row.InitNormalGameResult(result(Cid, 1, 3, 0));
  EXPECT_EQ(row.userIDText->FontSize, size);
}

TEST_F(ResultBoardsTest, TheWayHomeTellsWhatWaitsThere) {
  auto& bubble = lobby.stage.Make<UiResultGoHomeButton>();
  bubble.CheckAlarm(true, 0);
  const auto answer = Ptr<PinewickGame::BattleResultLoadRes>::Make();
  // Both numbers are large, so that there are two things to tell.
  answer->TrophyMax = 1'000'000;
  answer->PinChest.Emplace().PinCount = 1000;
  NewsPlace news;
  // Only one piece of news has the place at a time. While the test holds it, the bubble has to
  // wait.
  EXPECT_TRUE(news.Take());
  lobby.network.WhenReceiveBattleResultLoadRes.Raise(answer);
  lobby.stage.Seconds(2);
  EXPECT_FALSE(bubble.bubbleObject->IsActive());
  news.Leave();
  // Once the place is free the first alarm appears almost at once, and the second takes its turn a
  // few seconds later.
  lobby.stage.Seconds(0.1);
  EXPECT_TRUE(bubble.alarmObjects[0]->IsActive());
  lobby.stage.Seconds(4);
  EXPECT_TRUE(bubble.alarmObjects[1]->IsActive());
  // After the pin chest has been collected, ten seconds are enough for a turn to come round again
  // if the first alarm were still due.
  lobby.network.WhenGetItemPinChest.Raise({});
  lobby.stage.Seconds(10);
  EXPECT_FALSE(bubble.alarmObjects[0]->IsActive());
}
