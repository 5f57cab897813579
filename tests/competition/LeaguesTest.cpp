/*
 * Checks how league lists are built and how a league season runs out. The list tests hand ranks to
 * the ListOf functions and fold the rows into a short string, so that a misplaced line or gap
 * shows in one comparison. The others put a season or ranks into a LeagueModel, let the stage or
 * the clock run on, and look at the seconds left, the rows or the waiting request. The shared
 * model behind TheUser() is filled before a board is made or enabled.
 */
#include <gmock/gmock.h>

#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/UiLeagueBoard.hpp"
#include "support/Lobby.hpp"
#include "tables/rows/Leagues.hpp"

using PinewickCommon::GlobalPlayerRank;
using PinewickCommon::UserSocialDetail;
using PinewickGame::LeaguePlayerRank;

namespace {

struct LeaguesTest : testing::Test {
  // Ranks run from 1 to players, and suid equals the rank, so index i holds player i + 1.
  static UiLeagueCellData::Ranks division(int players) {
    UiLeagueCellData::Ranks ranks;
    ranks.Emplace();
    for (int i = 1; i <= players; ++i) ranks->push_back(LeaguePlayerRank{i, 0, 0, i, UserSocialDetail()});
    return ranks;
  }

  Lobby lobby;
};

}  // namespace

TEST_F(LeaguesTest, LinesPartThoseWhoRiseAndFall) {
  const golf::TbLeague league{.TotalPlayer = 100, .Promotion = 2, .Demotion = 96};
  // Digits are ranks, "^" is the line below those who rise and "v" the line above those who fall.
  // With isNextOpen false the "^" is left out but the "v" stays.
  const auto list = [&](int players, bool isNextOpen) {
    std::string shown;
    for (const auto& one : UiLeagueCellData::ListOf(division(players), league, isNextOpen, 1)) {
      using enum UiLeagueCellData::RankViewState;
      shown += one->state == RankView ? std::to_string(one->Player.rank) : one->state == Promotion ? "^" : "v";
    }
    return shown;
  };
  EXPECT_EQ(list(6, true), "12^34v56");
  EXPECT_EQ(list(6, false), "1234v56");
  // Both players rise here, so the list ends with the upper line and has no lower one.
  EXPECT_EQ(list(2, true), "12^");
  EXPECT_EQ(LeagueZones::Of({}).FirstFalling, 0);
  EXPECT_EQ(LeagueZones::Of({.TotalPlayer = 100, .Promotion = 53}).LastRising, 52);  // the servers round down here
}

TEST_F(LeaguesTest, OfTheWorldItShowsTheBestAndThoseAroundThePlayer) {
  PinewickGame::GetGlobalRankRes answer;
  const auto add = [](auto& list, std::int32_t rank, std::int64_t player) {
    if (!list) list.Emplace();
    list->push_back(GlobalPlayerRank{player, rank, 0, UserSocialDetail()});
  };
  const auto list = [&] {
    std::string shown;
    for (const auto& one : UiLeagueGlobalCellData::ListOf(answer)) {
      shown += one->positionDistance > 0 ? FormatText("({0}) ", one->positionDistance)
                                         : FormatText("{0}{1} ", one->Player.Rank, one->isMyView ? "!" : "");
    }
    return shown;
  };
  EXPECT_EQ(list(), "");
  for (std::int32_t rank = 1; rank <= 3; ++rank) add(answer.TopRanks, rank, rank);
  // Rank 3 is now in both lists but may be shown only once. Player 77 counts as the player himself
  // and gets the "!".
  add(answer.AroundRanks, 3, 3);
  add(answer.AroundRanks, 4, 77);
  EXPECT_EQ(list(), "1 2 3 4! ");
  answer.AroundRanks.Emplace();
  add(answer.AroundRanks, 99, 5);
  add(answer.AroundRanks, 100, 77);
  // The number in brackets is how many ranks are skipped: 99 - 3 - 1 = 95.
  EXPECT_EQ(list(), "1 2 3 (95) 99 100! ");
}

TEST_F(LeaguesTest, TheSeasonEndsThoughNobodyAsksTheServerAgain) {
  LeagueModel league;
  league.SetSeason(PinewickGame::LeagueSeason{1, 7200});
  Time::Pass(TimeSpan::FromSeconds(5400));
  EXPECT_EQ(league.GetLeagueRemainSecond(), 1800);
}

TEST_F(LeaguesTest, AListOfThousandsHasOnlyTheRowsThatAreSeen) {
  lobby.stage.Make<CommonResourceContainer>();
  PersonalUserData& user = TheUser();
  user.leagueModel.LGrade.Grade = 1;
  auto& board = lobby.stage.Make<UiMyLeagueInfoBoard>();
  RecyclingList& rows = *board.leagueInfoScrollView;
  rows.RowHeight = 76;
  // By default player 77 sits at index 76. That entry is cleared and the id is moved to index
  // 4'999, so the player is found once, at rank 5'000.
  user.leagueModel.rankData = division(10'000);
  (*user.leagueModel.rankData)[76]->suid = 0;
  (*user.leagueModel.rankData)[4'999]->suid = 77;
  board.OnEnable();
  EXPECT_GT(rows.Rows().size(), 3u);
  EXPECT_LT(rows.Rows().size(), 40u);
  EXPECT_NEAR(rows.First(), 4'998, 5);  // the list begins at the player
}

TEST_F(LeaguesTest, ARankingMakesWayForTheOutcomeOfItsSeason) {
  lobby.stage.Make<CommonResourceContainer>();
  TheUser().leagueModel.SetSeason(PinewickGame::LeagueSeason{1, 30});
  const UiLeagueBoard& board = lobby.stage.Make<UiLeagueBoard>();
  lobby.stage.Seconds(29);
  EXPECT_TRUE(board.IsActive());
  EXPECT_FALSE(lobby.IsAsked());
  // That makes 32 seconds in all, two past the end of the season.
  lobby.stage.Seconds(3);
  EXPECT_FALSE(board.IsActive());
  EXPECT_EQ(lobby.Waiting()->ProtocolId, PinewickGame::UserDataLoadReq::Id);
}

// Nobody else at home has asked what comes after it.
TEST_F(LeaguesTest, ARankingThatIsOpenedAfterItsSeasonMakesWayAtOnce) {
  lobby.stage.Make<CommonResourceContainer>();
  TheUser().leagueModel.SetSeason(PinewickGame::LeagueSeason{1, 0});
  const UiLeagueBoard& board = lobby.stage.Make<UiLeagueBoard>();
  lobby.stage.Seconds(2);
  EXPECT_FALSE(board.IsActive());
}
