/*
 * Checks tournaments from single rules up to seasons played against the server. The
 * TournamentsTest cases build a record with TournamentCalendar at a chosen moment, wrap it in
 * TournamentEx and look at texts, buttons, rankings and the course gate. The HomeTest cases move
 * the beginning of the season back instead of waiting for days, open the game with that player and
 * compare what the screen says with what the server has kept. In both, a stage is a day whose last
 * 600 seconds are for counting results.
 */
#include <gmock/gmock.h>

#include "competition/TournamentCalendar.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "home/HomeTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/ModeCells.hpp"
#include "screens/competition/TournamentRanking.hpp"
#include "screens/competition/UiTournament.hpp"
#include "screens/competition/UiTournamentCurrentState.hpp"
#include "screens/competition/UiTournamentReset.hpp"
#include "support/Lobby.hpp"
#include "tables/lookups/tblStringEx.hpp"

using namespace PinewickCommon;
using testing::ElementsAre;

namespace {

struct TournamentsTest : testing::Test {
  Lobby lobby;
};

}  // namespace

TEST_F(TournamentsTest, OnEachDayThePlayerSeesWhatHeCanDo) {
  struct Case {
    double Days;  // since the season began
    TournamentGrade Player;
    bool HasPassed;
    const char* Text;
    bool IsEntryShown;
  };
  // The figures are season, grade, step and round. A player who has joined nothing keeps the
  // default grade of 0.
  const TournamentGrade nobody, inFirst{7, 1, 1, 1}, inSecond{7, 1, 1, 2}, inSemiFinal{7, 1, 2, 1}, inFinal{7, 1, 3, 1},
      of1stSeason{1, 1, 1, 3};
  // Halves lie in the middle of a stage: 0.5 to 2.5 are the preliminary rounds, 3.5 the
  // semi-final, 4.5 the final. At .999 only 0.001 * 86400 = 86.4 seconds of the day are left,
  // which is within the 600 seconds of counting.
  const Case cases[] = {
      {0.5, nobody, false, "TOURNAMENT_MODEVIEW_REGISTER_QUALIFYING", true},
      {0.5, inFirst, false, "TOURNAMENT_MODEVIEW_PROGRESS", false},
      {0.999, inFirst, false, "TOURNAMENT_MODEVIEW_CHECKING", true},
      {1.5, inFirst, false, "TOURNAMENT_MODEVIEW_PARTICIPATE_QUALIFYING", true},
      {1.5, inSecond, false, "TOURNAMENT_MODEVIEW_PROGRESS", false},
      {1.5, inFirst, true, "TOURNAMENT_MODEVIEW_PASS_PRELIMINARY", false},
      {3.5, nobody, false, "TOURNAMENT_MODEVIEW_CANT_JOIN_TOURNAMENT", true},
      {3.5, inFirst, false, "TOURNAMENT_FAIL_ADVANCE", false},
      {3.5, inSemiFinal, true, "TOURNAMENT_PROCESS_OPENING", false},
      {4.5, inFinal, true, "TOURNAMENT_PROCESS_FINAL", false},
      {4.999, inFinal, true, "TOURNAMENT_MODEVIEW_COMING_SOON", true},
      {0.5, of1stSeason, false, "TOURNAMENT_MODEVIEW_PROGRESS", false},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(FormatText("day {0}, step {1}, round {2}", one.Days, one.Player.Step, one.Player.Round));
    Tournament record = TournamentCalendar(7, one.Days);
    record.Grade = one.Player;
    // Without a grade there is no pass record at all, which differs from one that says he hasn't
    // passed.
    if (one.Player.Grade != 0) record.PassTournament = TournamentPass{one.HasPassed};
    const TournamentEx state(record);
    EXPECT_STREQ(UiTournamentCurrentState::ViewOf(state).Text, one.Text);
    EXPECT_EQ(UiTournament::IsEntryShown(state), one.IsEntryShown);
  }
}

TEST_F(TournamentsTest, NobodyPaysForARoundThatEndsWhileHeReadsAboutIt) {
  lobby.stage.Make<CommonResourceContainer>();
  auto& tournament = TheUser().tournamentData;
  tournament = Ptr<TournamentEx>::Make(TournamentCalendar(7, 0.5));
  UiTournamentEnter& entry = lobby.stage.Make<UiTournamentEnter>();
  entry.SelectTab(1);
  EXPECT_TRUE(entry.uiTournamentEnterPopup->enterButton->IsActive());
  // The round goes into its counting while the entry screen is open. SetUp has to read the new
  // data and take the button away, or the fee could still be paid.
  tournament = Ptr<TournamentEx>::Make(TournamentCalendar(7, 0.999));
  entry.SetUp();
  EXPECT_FALSE(entry.uiTournamentEnterPopup->enterButton->IsActive());
}

TEST_F(TournamentsTest, WhoWaitsForTheSemiFinalIsLedOnWhenTheRoundEnds) {
  lobby.stage.Make<CommonResourceContainer>();
  constexpr double secondsLeft = 5, day = 24 * 60 * 60, counting = 600;
  // This is 605 seconds before the end of the third day, and 600 of them are for counting, so the
  // last preliminary round closes in 5 seconds.
  Tournament record = TournamentCalendar(7, 3 - (counting + secondsLeft) / day);
  record.Grade = TournamentGrade{7, 1, 1, 1};
  record.PassTournament = TournamentPass{true};
  TheUser().tournamentData = Ptr<TournamentEx>::Make(record);
  UiTournamentRound& round = lobby.stage.Make<UiTournamentRound>();
  int ends = 0;
  const Subscription listening = round.WhenTimeIsUp.Subscribe([&] { ++ends; });
  round.Initialize(false);
  // Three seconds more than needed show that the event is raised once and isn't repeated while the
  // time stays at its end.
  lobby.stage.Seconds(secondsLeft + 3);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(round.remainTimeText->Text(), GameText("TOURNAMENT_MODEVIEW_PASS_PRELIMINARY"));
}

TEST_F(TournamentsTest, HolesThatCountNowhereAreNotInTheSum) {
  UiTournamentGrid& grid = lobby.stage.Make<UiTournamentGrid>();
  // Only the first 3 holes count: -1 + 4 + 0 = 3. With all five the sum would be 1.
  grid.InitShotList({-1, 4, 0, -1, -1}, 3);
  EXPECT_EQ(grid.frontSum->result->Text(), "3");
}

TEST_F(TournamentsTest, WhoAdvancesStandsFirstAndWhoHasPlayedTooLittleLast) {
  std::vector<Maybe<TournamentPlayerRank>> ranks;
  for (std::int32_t i = 1; i <= 53; ++i) {
    TournamentPlayerRank rank;
    rank.Suid = i;
    rank.Step = Number(TournamentStepType::Preliminary);
    rank.Rank = i;
    // Player 3 has played one hole where the others have three, so his good rank doesn't help him.
    rank.QualifyingHole = i == 3 ? 1 : 3;
    ranks.emplace_back(rank);
  }
  std::string list;
  for (const auto& row : TournamentRankRow::ListOf(ranks, 1, false)) {
    // Rows without a rank are the dividing lines and become "|". Ranks up to 48 shrink to a dot,
    // except 3, whose place is what matters.
    list +=
        row->Rank ? row->Rank->Rank > 48 || row->Rank->Rank == 3 ? std::to_string(row->Rank->Rank) + " " : "." : "| ";
  }
  // The first line comes after rank 50. Rank 51 doesn't move up although rank 3 is missing above,
  // so 49 players stand before that line. Rank 3 comes last, behind a line of its own.
  EXPECT_THAT(list, testing::EndsWith(".49 50 | 51 52 53 | 3 "));
  EXPECT_EQ(TournamentRankRow::ListOf({}, 1, false).size(), 0u);
}

TEST_F(TournamentsTest, TheFirstFigureThatDiffersTellsWhyOneIsBefore) {
  TournamentPlayerRank above, below;
  above.UserDetail.Emplace().Nickname = "<Ann>";
  below.UserDetail.Emplace().Nickname = "Bo";
  above.Rank = 1;
  below.Rank = 2;
  // The row is built anew at each call from copies or views of the two players as they are then,
  // so the changes below take effect. The lower player comes first and the one before him second.
  const auto reason = [&] { return TournamentRankRow{below, above}.TieText(); };
  // The players have different ranks but no figure that differs, so there is nothing to tell.
  EXPECT_EQ(reason(), "");
  above.QualifyingEagle = 4;
  above.OpeningShotCount = -3;
  // Eagles and opening shots both differ now, but the text has to give the opening shots, -3
  // against 0.
  EXPECT_THAT(reason(), testing::AllOf(testing::HasSubstr(" : -3 \n"), testing::HasSubstr(" : 0")));
  above.RoundRank = 1;
  below.RoundRank = 2;  // the ranks differ, so there is no tie to explain
  EXPECT_EQ(reason(), "");
}

TEST_F(TournamentsTest, ACourseThatHasArrivedIsToldAboveWhatIsOpen) {
  SceneObject& home = SceneObject::Create("home");
  // The notice is made before the screen, so it starts with the lower index among the children of
  // home. It has to move behind the screen by itself to be seen above it.
  const auto& notice = lobby.stage.Make<UiDownloadAlarm>(&home);
  const SceneObject& screen = SceneObject::Create("screen", &home);
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  patch->WhenAllComplete.Raise();
  EXPECT_FALSE(notice.root->IsActive());  // the courses were there, so nothing is told
  patch->TotalDownload = 5;
  patch->WhenAllComplete.Raise();
  EXPECT_TRUE(notice.root->IsActive());
  EXPECT_GT(notice.Object().Index(), screen.Index());
}

TEST_F(TournamentsTest, CoursesLeadOnlyThoseInWhoStillSeeTheButtonThatTheyPressed) {
  const Ref<Button> play = lobby.stage.Make<Button>();
  // The gate cares whether the button can still be seen, so it gets a place in the middle and a
  // real size.
  play->Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  play->Rect().SetSize({100, 100});
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Each call uses a new gate, but the model is shared. Zero bytes stand for courses that were all
  // there already, and that way must also lead in only while the button is visible.
  const auto leadsInAfter = [&](std::int64_t bytes) {
    CourseGate courses;
    bool isIn = false;
    courses.Open(
        1, play, [&] { isIn = true; }, true);
    patch->TotalDownload = bytes;
    patch->WhenAllComplete.Raise();
    return isIn;
  };
  EXPECT_TRUE(leadsInAfter(5));
  EXPECT_TRUE(leadsInAfter(0));
  play->SetActive(false);
  EXPECT_FALSE(leadsInAfter(5));
  EXPECT_FALSE(leadsInAfter(0)) << "he has left before it was known that nothing is missing";
}

// On a slow line a player may have gone on to something else before it is known that no course is missing.
TEST_F(TournamentsTest, OnlyTheLastWayThatWaitsForItsCoursesIsGone) {
  std::string ways;
  const Ref<Button> button = lobby.stage.Make<Button>();
  // Two gates wait on the same TourPatchModel, so one completion reaches both. The later Open has
  // to displace the earlier one, or the player would be led into two places at once.
  CourseGate tournament, challenge;
  tournament.Open(1, button, [&] { ways += "tournament "; });
  challenge.Open(1, button, [&] { ways += "challenge "; });
  TheModels().SafeResolve<TourPatchModel>()->WhenAllComplete.Raise();
  EXPECT_EQ(ways, "challenge ");
  // The displaced gate isn't left waiting, so it can be opened again.
  EXPECT_FALSE(tournament.IsBusy());
}

TEST(TournamentResets, CountsThemByStep) {
  // The figures are summed: 0 + 1 + 2 + 0 = 3. The step is also the index, so adding for step 2
  // raises the third figure from 2 to 3.
  EXPECT_EQ(TournamentResets::Used("0|1|2|0"), 3);
  EXPECT_EQ(TournamentResets::Add("0|1|2|0", 2), "0|1|3|0");
  // A missing text, too few figures and figures that aren't numbers count as no resets, and Add
  // hands them back unchanged rather than inventing a count.
  for (const Maybe<std::string>& odd :
       {Maybe<std::string>(), Maybe<std::string>("1|2"), Maybe<std::string>("a|b|c|d")}) {
    EXPECT_EQ(TournamentResets::Used(odd), 0);
    EXPECT_EQ(TournamentResets::Add(odd, 1), odd);
  }
}

// Plays through the lobby, on the clock of the server.
TEST_F(HomeTest, APlayerLivesThroughASeasonOfTournaments) {
  KeptPlayer player;
  player.TrophyMax = 500;
  // Takes the player as the server has him now, so results and entries are kept, and makes his
  // season older by the given days. Opening the game again then loads the new stage. The days add
  // up over the test: 1, 3, 4 and 5.
  const auto comeAfterDays = [&](int days) {
    player = server.Player();
    player.Competitions.Begun -= days * 24 * 60 * 60;
    open(player);
    tab().SelectOrder(SelectDepth::Tournament, false);
    stage.Seconds(3);
  };
  // Starts a tournament match and ends three holes at -3 each, enough to count as a complete
  // round.
  const auto play = [&] {
    PinewickGame::BattleConnectReq match;
    match.TourIdx = Number(ZRTourType::TOURNAMENT_ROOKIE_QUALIFYING);
    match.GameMode = ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
    network.RequestProtocolToGameServer(match);
    stage.Seconds(1);
    for (int hole = 0; hole < 3; ++hole) server.EndHole(user.UID(), -3);
  };
  open(player);
  tab().SelectOrder(SelectDepth::Tournament, false);
  stage.Seconds(3);
  // Read before the entry, as the fee of 100 is measured against it.
  const std::int64_t gold = user.Gold;
  tap("Join");
  tap("Rookie");
  tap("enterButton");
  EXPECT_EQ(user.Gold, gold - 100);
  stage.Seconds(1);
  const auto isRankingShown = [] { return ScreenText().find("holes \"Holes: 3\"") != std::string::npos; };
  EXPECT_FALSE(isRankingShown()) << "he is welcomed first";
  tap("okButton");
  stage.Seconds(1);
  EXPECT_TRUE(isRankingShown()) << "nobody is ranked";
  EXPECT_EQ(user.tournamentData->GetMyPreliminaryRound(), 1);
  play();
  comeAfterDays(1);
  EXPECT_TRUE(user.tournamentData->HasPassedPreliminary()) << ScreenText();
  tap("cardButton");
  stage.Seconds(1);
  EXPECT_THAT(ScreenText(), testing::HasSubstr("You have played all holes")) << "he waits for the next step";
  // Two days skip the remaining preliminary rounds. He has passed in the first one, so he needs no
  // others and is now in the semi-final.
  comeAfterDays(2);
  EXPECT_TRUE(user.tournamentData->IsMyPlayerParticipateCurrentStep());
  tap("gamePlayButton");
  EXPECT_TRUE(SceneObject::FindFirst<UiTournamentRoundUserView>()) << ScreenText();
  play();
  comeAfterDays(1);
  EXPECT_EQ(user.tournamentData->GetMyTournamentStep(), 3);
  play();
  // The fifth day is over and the next season has begun, so he has no grade there. The old
  // tournament must have moved to LastTournament with its reward given.
  comeAfterDays(1);
  EXPECT_EQ(user.tournamentData->GetCurrentTournamentGrade(), 0);
  const KeptTournament last = server.Player().Competitions.LastTournament;
  EXPECT_TRUE(last.IsRewarded);
}

TEST_F(HomeTest, TheModesSayNoLongerThatATournamentIsOnWhenItHasEnded) {
  constexpr std::int64_t season = std::int64_t{5} * 24 * 60 * 60, counting = 600, left = 10;
  KeptPlayer player;
  player.TrophyMax = 500;
  // The final closes in 10 seconds: of the 432000 seconds of a season, 600 are for counting and 10
  // are left.
  player.Competitions.Begun = now - (season - counting - left);
  open(player);
  tab().SelectOrder(SelectDepth::ModeSelect, false);
  stage.Seconds(2);
  const auto isOn = [this] { return sees(GameText("TOURNAMENT_BANNER")) && sees(GameText("TOURNAMENT_RUNNING")); };
  EXPECT_TRUE(isOn());
  // The server's time is moved by hand and the stage runs separately. One second past the end
  // makes sure that the server, too, considers the final over.
  PlayerServer::StoppedAt += left + 1;
  stage.Seconds(left);
  EXPECT_FALSE(isOn());
}

TEST_F(HomeTest, AServerThatCountsForLongerThanItSaidIsntAskedEachSecond) {
  KeptPlayer player;
  player.Competitions.Begun = now - std::int64_t{24} * 60 * 60;  // 0 seconds are left until the next round
  open(player);
  int loads = 0;
  // Subscribed after the game is opened, so only loads that come while waiting are counted.
  const Subscription counting = Replies<PinewickGame::UserDataLoadRes>().Subscribe([&](const auto&) { ++loads; });
  stage.Seconds(30);
  EXPECT_GT(loads, 0) << "home would never tell of the next round";
  tab().SelectOrder(SelectDepth::Tournament, false);  // a card that counts the time, too
  stage.Seconds(2);
  // The loads caused by opening the tab are dropped. A request each second would give about 30 in
  // the time below, so fewer than 10 proves that the waits are longer.
  loads = 0;
  stage.Seconds(30);
  EXPECT_LT(loads, 10);
}

TEST_F(HomeTest, NobodyPaysForARoundWhoseResultsAreBeingCounted) {
  for (const std::int64_t day : {1, 5}) {  // the second one ends a pre-season
    KeptPlayer player;
    player.Gold = 1'000;
    // For day 1 this is (1440 - 10) * 60 = 85800 seconds, exactly when the 600 seconds of counting
    // begin; for day 5 it is 431400.
    player.Competitions.Begun = now - (day * 24 * 60 - 10) * 60;  // it has ended in this second
    open(player);
    // The counting after the final isn't reported as collecting, so that case can't rely on this
    // flag and the join below must be refused all the same.
    EXPECT_EQ(user.tournamentData->NowServerCollectingResult(), day == 1);
    PinewickGame::TournamentJoinReq late;
    late.Grade = 1;
    late.IsPreSeason = day == 5;
    // The request goes past the screens, so it is the server that has to refuse it and leave the
    // gold alone.
    network.RequestProtocolToGameServer(late);
    stage.Seconds(1);
    EXPECT_EQ(server.Player().Gold, 1'000);
  }
}

TEST_F(HomeTest, WhoHasntAdvancedReadsSoAndThenEntersThePreSeasonOnce) {
  KeptPlayer player;
  player.Competitions.Begun = server.Player().Competitions.Begun - 3 * 24 * 60 * 60;  // the semi-final is being played
  KeptTournament& mine = player.Competitions.Tournament;
  mine.Season = 2;
  mine.Grade = mine.Round = 1;
  // Three holes at 4 over par make a sum of 12, too poor to advance. The same 12 is looked for in
  // the history at the end.
  mine.Results.assign(3, {.Step = 1, .Round = 1, .ParResult = 4});
  open(player);
  tab().SelectOrder(SelectDepth::Tournament, false);
  stage.Seconds(1);
  EXPECT_TRUE(sees(GameText("TOURNAMENT_RESULT_FAIL")));
  ClientNetworkManager::RequestUserDataLoad();
  stage.Seconds(1);
  // A load while the popup is still open must not enter him into the pre-season.
  EXPECT_EQ(server.Player().Competitions.Tournament.PreGrade, 0);
  open(server.Player());  // he has closed the game instead of the popup
  tab().SelectOrder(SelectDepth::Tournament, false);
  // Replies come late now, so both loads are under way together and each could set off an entry.
  // Only one may be sent, since the server answers a second with a refusal that would show as a
  // ConfirmPopup.
  http.Delay = 1;
  for (int loads = 0; loads < 2; ++loads) ClientNetworkManager::RequestUserDataLoad();
  stage.Seconds(5);
  EXPECT_TRUE(sees(GameText("TOURNAMENT_PRESEASON_ENTER_DESCRIPTION")));
  EXPECT_FALSE(SceneObject::Find("ConfirmPopup")) << "a second entry is refused";
  tap("okButton");
  tap("btnPreSeasonHistory");
  stage.Seconds(3);
  EXPECT_EQ(SceneObject::FindFirst<UiTournamentMyInfo>()->grid->frontSum->result->Text(), "12");
}

TEST_F(HomeTest, APreSeasonEndsWithPrizesToo) {
  KeptPlayer player;
  player.TrophyMax = 500;
  constexpr std::int64_t day = 24 * 60 * 60;
  player.Competitions.Begun = server.Player().Competitions.Begun - 3 * day;  // the semi-final is being played
  KeptTournament& mine = player.Competitions.Tournament;
  mine.Season = 2;
  mine.Grade = mine.PreGrade = mine.Round = 1;
  mine.Match = 2;  // a match of the preliminary
  mine.Stars = 40;
  player.Mode = ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  open(player);
  // The match was begun in the preliminary but the semi-final is on, so this hole belongs to no
  // current round.
  server.EndHole(user.UID(), -3);
  EXPECT_TRUE(server.Player().Competitions.Tournament.PreResults.empty()) << "a late hole counts nowhere";
  const auto ask = [this](const PinewickGame::Protocol& request) {
    network.RequestProtocolToGameServer(request);
    stage.Seconds(1);
  };
  PinewickGame::BattleConnectReq match;
  match.GameMode = player.Mode;
  ask(match);
  // These holes belong to the match just requested, so they count for the pre-season.
  for (int hole = 0; hole < 3; ++hole) server.EndHole(user.UID(), -3);
  PinewickGame::TournamentRewardReq stars;
  stars.TournamentStarCount = 10;
  ask(stars);
  EXPECT_EQ(server.Player().Competitions.Tournament.StarRewards.size(), 1u);

  player = server.Player();
  // With the 3 days from above the season is now 5 days old and over.
  player.Competitions.Begun -= 2 * day;
  // Numbers the weeks so that they turn on Mondays: the epoch began on a Thursday, three days
  // after a Monday. If the season began in the week of now, the league season becomes 2, and each
  // Monday in between adds one.
  const auto weekOf = [](std::int64_t time) { return std::int32_t((time + 3 * day) / (7 * day)); };
  // The league's season runs on.
  player.Competitions.League.Season = weekOf(now) - weekOf(player.Competitions.Begun) + 2;
  open(player);
  stage.Seconds(3);
  player = server.Player();
  EXPECT_TRUE(player.Competitions.LastTournament.IsRewarded);
  EXPECT_EQ(player.Mails.back().Name, "TOURNAMENT") << "the second step was not fetched";
  EXPECT_EQ(player.Mails.back().Gold, 400);
  // The regular season and the pre-season each have a result to show, and closing one mustn't lose
  // the other.
  for (int season = 0; season < 2; ++season) {
    EXPECT_TRUE(SceneObject::Find("rankOkButton")) << ScreenText();
    tap("rankOkButton");
    stage.Seconds(4);
    open(server.Player());  // one season after the other, each when the player comes home
    stage.Seconds(3);
  }
  player = server.Player();
  EXPECT_TRUE(player.Competitions.LastTournament.IsPreRewarded);
  EXPECT_GT(player.Gold, 1'000);  // the prize of the winner
}

TEST_F(HomeTest, TheThirdOfATournamentGetsAsManyCardsAsAreAnnounced) {
  KeptPlayer player;
  player.Competitions.Begun = server.Player().Competitions.Begun - std::int64_t{5} * 24 * 60 * 60;  // it is over
  KeptTournament& his = player.Competitions.Tournament;
  his.Season = 2;
  his.Grade = his.Round = 1;
  for (const std::uint8_t step : {1, 2, 3}) {
    for (const std::uint8_t hole : {1, 2, 3}) {
      // Gives 0, 0, -1 in the preliminary and the final, a sum of -1, and -1 on each hole of the
      // semi-final, a sum of -3. That takes him to the final but only to third place there.
      const std::int32_t score = step == 2 || hole == 3 ? -1 : 0;
      his.Results.push_back({.Step = step, .Round = 1, .Hole = hole, .ParResult = score});
    }
  }
  std::int32_t rank = 0, cards = 0;
  // Listens before the game is opened, as the reward is fetched while it loads. Without a reply
  // both values stay 0 and the comparison fails.
  const Subscription prize = Replies<PinewickGame::TournamentRankRewardRes>().Subscribe([&](const auto& reply) {
    const TournamentRewardSeason& season = *reply.Message->TournamentRankReward->RegularSeason;
    rank = season.Rank->Rank;
    // Missing rewards or clubs count as empty lists, so a prize without cards gives 0 and not an
    // error.
    for (const auto& club : season.Reward.OrEmpty().Club.OrEmpty()) cards += club->Amount;
  });
  open(player);
  stage.Seconds(3);
  EXPECT_EQ(std::pair(rank, cards), std::pair(3, 8));
}
