/*
 * Checks the nearpin challenge from the model's requests to the texts on its screens. Tests send
 * or await an info request, answer it through the lobby with chosen seconds and days, let the
 * stage run, and then look at the model, the view or whether another request is out. The answers
 * end up in the shared user data, which other tests fill directly to check rankings, weeks and
 * chances without a server.
 */
#include <gmock/gmock.h>

#include "engine/text/Text.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/Result.hpp"
#include "screens/competition/NearpinChallengeMode.hpp"
#include "screens/competition/NearpinRanking.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "support/PopupsAtHand.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

struct NearpinTest : testing::Test {
  Lobby lobby;
  Ptr<NearpinChallengePopupViewModel> model = TheModels().SafeResolve<NearpinChallengePopupViewModel>();
  PersonalUserData& user = TheUser();
};

}  // namespace

// Follows one chain of requests: the info answer says a reward is due, the reward is fetched, then
// the best players of the season before, and at last the info is answered again.
TEST_F(NearpinTest, ANewSeasonBeginsWithTheRewardOfTheOldOne) {
  int rewards = 0;
  const Subscription rewarded = model->WhenUpdateNearpinChallengeRankReward.Subscribe([&](const auto&) { ++rewards; });
  model->SendNearpinChallengeInfo();
  lobby.stage.Frames();
  lobby.Answer<NearpinChallengeInfoRes>([](auto& answer) {
    answer.Result = Result::NeedToReceiveNearpinChallengeRankReward;
    answer.CurrentSeason = 3;
  });
  lobby.Answer<NearpinChallengeRankRewardRes>([](auto& answer) { answer.Gem = 55; });
  EXPECT_EQ(rewards, 1);
  EXPECT_EQ(user.Gem, 55);
  // The current season is 3, so the best players asked for are those of the finished season, 3 - 1
  // = 2.
  EXPECT_EQ(lobby.Sent<NearpinChallengeBestPlayersReq>().Season, 2);
  lobby.Answer<NearpinChallengeBestPlayersRes>();
  // This second info has no reward result, and its countdowns start here: the update is due after
  // 10 seconds and the season closes after 20. The checks below look at 11 and at 21 seconds.
  lobby.Answer<NearpinChallengeInfoRes>([](auto& answer) {
    answer.CurrentSeason = 3;
    answer.UpdateRemainSeconds = 10;
    answer.SeasonCloseRemainSeconds = 20;
  });
  EXPECT_FALSE(model->IsUpdateTime());
  lobby.stage.Seconds(11);
  EXPECT_TRUE(model->IsUpdateTime());
  EXPECT_FALSE(model->IsSeasonClose());
  lobby.stage.Seconds(10);
  EXPECT_TRUE(model->IsSeasonClose());
  EXPECT_FALSE(model->SendNearpinChallengeBestPlayers());  // the best players are known already
}

TEST_F(NearpinTest, AnAnswerInTheLastSecondOfADayOpensTheScreen) {
  lobby.stage.Make<NearpinChallengeMode>();
  ASSERT_FALSE(model->Visible());
  model->SendNearpinChallengeInfo();
  lobby.stage.Frames();
  // UpdateRemainSeconds isn't set, while the season still has 20 seconds. The screen has to open
  // on such an answer, too.
  lobby.Answer<NearpinChallengeInfoRes>([](auto& answer) { answer.SeasonCloseRemainSeconds = 20; });
  EXPECT_TRUE(model->Visible());
}

TEST_F(NearpinTest, TheNextDayTakesThePlaceOfTheOneThatIsShown) {
  // The same view is kept for both days, so the second answer has to move a list that is already
  // shown.
  const NearpinChallengePopupView& view = *lobby.stage.Make<NearpinChallengeMode>().view;
  // Gives the index of the day in focus one second after the answer. Days count from 1 and indices
  // from 0, so day 2 is index 1.
  const auto open = [&](std::uint8_t day) {
    model->SendNearpinChallengeInfo();
    lobby.stage.Frames();
    lobby.Answer<NearpinChallengeInfoRes>([&](auto& answer) {
      answer.SeasonCloseRemainSeconds = 20;
      answer.CurrentDay = day;
    });
    lobby.stage.Seconds(1);
    return view.days->scrollPositionController->FocusedIndex().Get();
  };
  EXPECT_EQ(open(2), 1);  // from Monday on
  EXPECT_EQ(open(3), 2);
  EXPECT_EQ(view.freePlayText->Term(), "NEARPIN_PLAY_FREE");
  view.days->ScrollTo(0);
  lobby.stage.Seconds(1);
  EXPECT_EQ(view.freePlayText->Term(), "NEARPIN_PLAY_FREE_TODAY");  // where a tap leads
}

TEST_F(NearpinTest, AsksOnceForTheNewDayWhenTheOldOneEndsOnTheScreen) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  NearpinChallengeMode& screen = lobby.stage.Make<NearpinChallengeMode>();
  lobby.stage.Frames();
  // Answers with a season that is far from closing, so that only the end of the day can cause a
  // new request.
  const auto tell = [&](std::uint8_t day, std::int32_t left) {
    lobby.Answer<NearpinChallengeInfoRes>([&](auto& answer) {
      answer.SeasonCloseRemainSeconds = 100'000;
      answer.UpdateRemainSeconds = left;
      answer.CurrentDay = day;
    });
  };
  const auto isAskedWithin = [&](float seconds) {
    lobby.stage.Seconds(seconds);
    return lobby.IsAsked();
  };
  tell(2, 10);
  // With 10 seconds left nothing may go out after 10.5 seconds, but a request must be there after
  // 11.5.
  EXPECT_FALSE(isAskedWithin(10.5f));
  ASSERT_TRUE(isAskedWithin(1));
  // The answer names the same day again with one second left. Asking at each such end would flood
  // a server whose day hasn't turned yet, so the screen stays quiet.
  tell(2, 1);
  EXPECT_FALSE(isAskedWithin(5)) << "a server whose clock is late";

  model->SendNearpinChallengeInfo();
  lobby.stage.Frames();
  tell(3, 10);
  screen.SetActive(false);
  EXPECT_FALSE(isAskedWithin(15)) << "the player is elsewhere";
  screen.SetActive(true);
  lobby.stage.Frames();
  // No info is sent by hand before this answer, unlike the one for day 3: the screen has just
  // become active again.
  tell(4, 10);
  scene = SCENE_TYPE::MATCHING;
  EXPECT_FALSE(isAskedWithin(15)) << "his try is about to begin";
}

TEST_F(NearpinTest, TakesNoTicketForATryThatWasChosenBeforeMidnight) {
  const PopupManager& popups = lobby.stage.Make<PopupManager>();
  lobby.stage.Make<CommonResourceContainer>();
  lobby.stage.Add<GlobalConfig>().Execute.isCourseBundle = false;
  const NearpinChallengePopupView& view = *lobby.stage.Make<NearpinChallengeMode>().view;
  user.NearpinChallengeClientCurrentLevel = 1;
  // Both prices of a try are set here: freeTries may be 0, while one bought ticket is always
  // there.
  const auto tell = [&](std::uint8_t day, std::int16_t freeTries) {
    lobby.stage.Frames();
    lobby.Answer<NearpinChallengeInfoRes>([&](auto& answer) {
      answer.SeasonCloseRemainSeconds = answer.UpdateRemainSeconds = 100'000;
      answer.CurrentSeason = 2;
      answer.CurrentDay = day;
      answer.FreeTicketCount = freeTries;
      answer.BuyTicketCount = 1;
      answer.LevelInfos.Emplace()[1].Emplace().DayInfos.Emplace()[2].Emplace();  // he has won all there is on Tuesday
    });
    lobby.stage.Seconds(1);
  };
  // Day 2 has no free try left, only the bought ticket, so the tap on payPlay brings up a question
  // first.
  tell(2, 0);
  view.payPlay->Tap();
  const auto question = popups.mCanvas->Object().First<YesNoPopup>();
  ASSERT_TRUE(question);
  // The day changes while the question is still open. The yes below belongs to day 2, but day 3
  // has three free tries, so no request may go out that would spend the ticket.
  model->SendNearpinChallengeInfo();
  tell(3, 3);
  question->yesButton->Tap();
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.IsAsked());
}

// Chests of the same name hold more on the tours.
TEST_F(NearpinTest, TheChancesAreThoseOfItsOwnChests) {
  const NearpinChallengePopupView& view = *lobby.stage.Make<NearpinChallengeMode>().view;
  PopupsAtHand told;
  // Reward group and level are both set before the tap, since the help text is put together for
  // them.
  user.NearpinChallengeInfoRes->RewardGroup = 1;
  user.NearpinChallengeClientCurrentLevel = 1;
  view.helpButton->Clicked.Raise();
  EXPECT_THAT(told.Read(), testing::HasSubstr("Gold chest: 10 cards"));
}

TEST_F(NearpinTest, RankingsShowGapsTiesAndTheShareThatCounts) {
  user.NearpinChallengeInfoRes->RewardGroup = 1;
  NearpinChallengeRanksRes answer;
  answer.TotalPlayerCount = 200;
  // The list is created with the first entry, as an answer without ranks has none at all.
  const auto add = [&](std::int32_t rank, std::int64_t player, float total, std::int32_t holesInOne) {
    if (!answer.Ranks) answer.Ranks.Emplace();
    UserSocialDetail card;
    card.Suid = player;
    answer.Ranks->push_back(NearpinChallengeRank{card, NearpinChallengeRankSummary{rank, total, holesInOne}});
  };
  add(1, 1, 4, 1);
  add(2, 2, 4, 0);
  add(3, 3, 5, 0);
  // Player 77 is the player himself, far below the others.
  add(120, 77, 50, 0);
  std::string list;
  for (const auto& row : UiNearpinChallengeCellData::ListOf(answer, 1)) {
    list += row->gap > 0
                ? FormatText("({0}) ", row->gap)
                : FormatText("{0}{1}{2}💎{3} ", row->Record.Rank, row->percent, row->isTied ? "=" : "", row->gemCount);
  }
  // Ranks 1 and 2 share a total of 4, so both carry "=" although a hole in one separates them;
  // rank 3 has 5 and stands alone. The gap is 120 - 3 - 1 = 116, and 120 of 200 players make 60%.
  EXPECT_EQ(list, "1=💎50 2=💎30 3💎30 (116) 120(60%)💎2 ");
}

// Of the days that count together only the best one is marked.
TEST_F(NearpinTest, AWeekMarksTheBestDayOfEachGroup) {
  user.NearpinChallengeInfoRes->CurrentSeason = 2;
  user.NearpinChallengeInfoRes->CurrentDay = 4;
  NearpinChallengePlayerRecordRes record;
  record.Season = 2;
  record.ChallengeLevel = 1;
  record.Records.Emplace();
  record.Records->Add(
      1, std::vector<Maybe<NearpinChallengeRecord>>{NearpinChallengeRecord{1, 9}, NearpinChallengeRecord{2, 4}});
  record.Records->Add(2, std::vector<Maybe<NearpinChallengeRecord>>{NearpinChallengeRecord{3, 7}});
  std::string week;
  for (const auto& day : NearpinChallengeUserInfoPopup::WeekOf(record)) {
    week += !day.IsThere ? "-" : day.IsWaiting ? "?" : FormatText("{0}{1}", day.Distance, day.IsBest ? "!" : "");
    week += " ";
  }
  // A day stands at the index of its own number, so index 0 stays empty. Days 1 and 2 form a group
  // in which 4 beats 9, and day 3 is alone in its group and thus its best. Day 4 is today and has
  // no record yet, hence "?", and later days aren't there.
  EXPECT_EQ(week, "- 9 4! 7! ? - - ");
}

TEST_F(NearpinTest, AWeekTellsTheDistancesThatTheResultsTold) {
  user.NearpinChallengeInfoRes->CurrentSeason = 2;
  user.NearpinChallengeInfoRes->CurrentDay = 2;
  NearpinChallengePlayerRecordRes record;
  record.Season = 2;
  record.ChallengeLevel = 1;
  record.Records.Emplace()[1] =
      std::vector<Maybe<NearpinChallengeRecord>>{NearpinChallengeRecord{1, 5.2f}, NearpinChallengeRecord{2, 5.917f}};
  NearpinChallengeUserInfoPopup& popup = lobby.stage.Make<NearpinChallengeUserInfoPopup>();
  popup.SetData(record);
  // As a float 5.2 lies slightly below 5.2, so plainly cutting it after two digits could give
  // 5.19.
  EXPECT_THAT(popup.textDays[0]->Text(), testing::HasSubstr("5.20 m"));
  // Distances are cut, not rounded: 5.917 would round to 5.92. Here textDays begins with day 1 at
  // index 0, unlike the list of WeekOf.
  EXPECT_THAT(popup.textDays[1]->Text(), testing::HasSubstr("5.91 m"));
}
