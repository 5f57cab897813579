/*
 * Plays the gifts for coming back: the monthly calendar and the special login event. Coming home
 * makes the client ask for the calendar first and for the event after that answer, so the tests
 * have to answer in this order. The last tests work on the two models without a view and check
 * that one board doesn't open upon another. Elsewhere a link keeps the view and its button, and
 * the tests look at what they show after an answer, a refusal or a wait.
 */
#include "bag/BagTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/rewards/MonthlyRewardView.hpp"
#include "screens/rewards/SpecialLoginEventPopupView.hpp"
#include "support/CurrentScene.hpp"
#include "ui/PopupManager.hpp"

using namespace PinewickGame;

namespace {

struct LoginRewardsTest : BagTest {
  LoginRewardsTest() {
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<PopupManager>();
  }
  // The frame after the event is needed for the question to be sent, so a test can answer it right
  // away.
  void comeHome() {
    TheModels().SafeResolve<UiMenu_HomeModel>()->WhenChangedDepth.Raise(UiMenu_HomeModel::SelectDepth::Start);
    lobby.stage.Frames();
  }
};

struct MonthlyRewardTest : LoginRewardsTest {
  MonthlyRewardViewLink& link = lobby.stage.Make<MonthlyRewardViewLink>();
  // Finds the view also when it is closed, which the tests need in order to check that it has
  // closed.
  MonthlyRewardView& view() const { return *SceneObject::FindAll<MonthlyRewardView>(true).front(); }

  // lastDay is the last day already received, so with canReceive the gift on offer is that of the
  // day after it.
  void answer(int lastDay, bool canReceive = true) {
    lobby.Answer<MonthlyLoginRewardInfoRes>([&](auto& answer) {
      answer.RewardGroupId = 1;
      answer.LastReceivedDayCount = std::uint8_t(lastDay);
      answer.CanReceiveDayReward = canReceive;
      answer.EndsRemainSec = 1'000'000;
      answer.NextRewardRemainSec = 3600;
    });
  }
  std::vector<bool> checks() const {
    std::vector<bool> days;
    for (const auto& cell : view().grid->All<MonthlyRewardElement>()) days.push_back(cell->checkObject->IsActive());
    return days;
  }
};

struct SpecialLoginEventTest : LoginRewardsTest {
  SpecialLoginEventPopupViewLink& link = lobby.stage.Make<SpecialLoginEventPopupViewLink>();
  SpecialLoginEventPopupView& view() const { return *SceneObject::FindAll<SpecialLoginEventPopupView>(true).front(); }

  // Sets up an event in its second step with the first one received: step 1 is done, step 2 can be
  // taken and step 3 is still to come. The steps can be chosen freely, as their numbers are the
  // keys of the rewards.
  void begin(std::initializer_list<int> steps = {1, 2, 3}) {
    comeHome();
    lobby.Answer<MonthlyLoginRewardInfoRes>([](auto&) {});  // the calendar comes first, and has nothing today
    lobby.Answer<SpecialLoginEventInfoRes>([steps](auto& answer) {
      answer.EventSeason = 3;
      answer.CurrentStep = 2;
      answer.RewardReceivedSteps = {1};
      answer.RewardsByStep.Emplace();
      for (const int step : steps) {
        PinewickCommon::SpecialLoginStepRewards rewards{step, {}, 1};
        rewards.RewardItems = {PinewickCommon::RewardItem{1, 0, 100 * step}};
        answer.RewardsByStep->Add(step, rewards);
      }
    });
  }
  std::vector<bool> receivable() const {
    std::vector<bool> steps;
    for (const auto& row : view().Object().All<SpecialLoginEventPopupElement>()) {
      steps.push_back(row->receiveButton->IsActive());
    }
    return steps;
  }
  void receive(int step) {
    // Steps are counted from 1 and rows from 0. This works as long as the steps run on without a
    // gap.
    view().Object().All<SpecialLoginEventPopupElement>()[std::size_t(step - 1)]->receiveButton->Tap();
    lobby.stage.Frames();
  }
};

}  // namespace

TEST_F(MonthlyRewardTest, OpensOnEachDayOnce) {
  comeHome();
  answer(1);
  // One day is received, so the first of the seven cells is checked.
  EXPECT_EQ(checks(), std::vector<bool>({true, false, false, false, false, false, false}));
  view().getButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<MonthlyLoginRewardItemReceiveReq>().RewardGroupId, 1);
  lobby.Answer<MonthlyLoginRewardItemReceiveRes>([](auto& answer) {
    answer.RewardGroupId = 1;
    answer.LastReceivedDayCount = 2;
    answer.EndsRemainSec = 1'000'000;
    answer.NextRewardRemainSec = 3600;
  });
  EXPECT_FALSE(view().IsActive());

  comeHome();
  // The answer to the claim said that the next gift comes in 3600 seconds, so coming home before
  // that asks nothing.
  EXPECT_FALSE(lobby.Waiting().As<MonthlyLoginRewardInfoReq>()) << "nothing can be new yet";
  Time::Pass({3600 * TimeSpan::TicksPerSecond});  // an hour in which the player does nothing
  lobby.stage.Frames();
  comeHome();
  // The view was filled once before. It has to be filled again with the second day, and not just
  // be shown as it was.
  answer(2);
  EXPECT_TRUE(checks()[1]) << "the board shows the new day";
}

TEST_F(MonthlyRewardTest, ClosesHoweverTheClaimEnds) {
  comeHome();
  answer(0);
  view().getButton->Tap();
  lobby.stage.Frames();
  // The refusal means that the client's state is out of date, so besides closing the board it has
  // to ask for the calendar again.
  lobby.Refuse(Result::MonthlyLoginRewardNeedRefresh);
  EXPECT_FALSE(view().IsActive());
  EXPECT_TRUE(lobby.Waiting().As<MonthlyLoginRewardInfoReq>());
}

TEST_F(SpecialLoginEventTest, StaysOpenUntilAllIsReceived) {
  begin();
  EXPECT_EQ(receivable(), std::vector<bool>({false, true, false}));
  receive(2);
  EXPECT_EQ(lobby.Sent<SpecialLoginRewardReq>().RewardStep, 2);
  // The refused step must remain on offer, or the player couldn't try again.
  lobby.Refuse(Result::LackGold);
  EXPECT_EQ(receivable(), std::vector<bool>({false, true, false})) << "a failure gives nothing";
  // Time for the button to be ready for another tap.
  lobby.stage.Seconds(1);
  receive(2);
  lobby.Answer<SpecialLoginRewardRes>([](auto& answer) { answer.RewardStep = answer.CurrentStep = 2; });
  // Steps 1 and 2 are received and step 3 isn't due yet, so the board closes. The event itself
  // goes on, so its button stays, without the red dot.
  EXPECT_FALSE(view().IsActive());
  EXPECT_TRUE(link.eventButton->IsActive());
  EXPECT_FALSE(link.redDotObj->IsActive());
}

TEST_F(SpecialLoginEventTest, MakesNoMoreRowsThanThereAreSteps) {
  // Rows are made for the entries of the answer, not for the numbers up to the highest step, which
  // here would be ten million.
  begin({1, 10'000'000});
  EXPECT_EQ(receivable().size(), 2u);
}

TEST_F(SpecialLoginEventTest, IsGoneOnceTheServerHasClosedIt) {
  begin();
  receive(2);
  // This refusal ends the event for the client, unlike one for lack of gold, which leaves it
  // running.
  lobby.Refuse(Result::SpecialLoginEventClosed);
  EXPECT_FALSE(link.eventButton->IsActive());
}

TEST_F(SpecialLoginEventTest, ItsEndTakesNothingFromWhoeverLooksAtIt) {
  begin();
  comeHome();
  lobby.Answer<MonthlyLoginRewardInfoRes>([](auto&) {});
  // The empty answer takes the button away, but the board that is already open stays until the
  // player closes it.
  lobby.Answer<SpecialLoginEventInfoRes>([](auto&) {});  // no event runs any more
  EXPECT_FALSE(link.eventButton->IsActive());
  EXPECT_TRUE(view().IsActive());
}

// Both open by themselves, but not upon each other.
TEST_F(LoginRewardsTest, OneGiftAfterTheOther) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  auto& daily = *TheModels().SafeResolve<MonthlyRewardViewModel>();
  auto& event = *TheModels().SafeResolve<SpecialLoginEventPopupViewModel>();
  comeHome();
  lobby.Answer<MonthlyLoginRewardInfoRes>([](auto& answer) { answer.CanReceiveDayReward = true; });
  // Both gifts are on offer at this moment. The calendar is already open, so the event has to
  // wait, and it opens within a second after the calendar is closed.
  lobby.Answer<SpecialLoginEventInfoRes>([](auto& answer) { answer.EventSeason = answer.CurrentStep = 1; });
  EXPECT_TRUE(daily.Visible());
  EXPECT_FALSE(event.Visible());
  daily.SetVisible(false);
  lobby.stage.Seconds(1);
  EXPECT_TRUE(event.Visible());
}

// The board of a season is still being asked for, so nothing is open yet. The calendar must wait, or the board would
// come upon it.
TEST_F(LoginRewardsTest, TheCalendarWaitsForTheNewsOfASeason) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  const auto& daily = *TheModels().SafeResolve<MonthlyRewardViewModel>();
  comeHome();
  // Has to be set before the answer, because an answer with a gift opens the calendar at once when
  // nothing stands in its way.
  TheUser().HasLeagueChange = true;
  lobby.Answer<MonthlyLoginRewardInfoRes>([](auto& answer) { answer.CanReceiveDayReward = true; });
  lobby.stage.Seconds(1.5f);
  EXPECT_FALSE(daily.Visible());
  TheUser().HasLeagueChange = false;
  // The calendar isn't given up while it waits: it opens by itself once the flag is gone, without
  // another question to the server.
  lobby.stage.Seconds(1.5f);
  EXPECT_TRUE(daily.Visible());
}
