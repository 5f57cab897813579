/*
 * Plays the roulette popup against a faked game server and checks when prizes are asked for, shown
 * and paid out. The fixture sets up the popup with 100 gems, open() answers the first request with
 * two prizes, and win() answers a spin. The price of a spin is booked with the answer, but the
 * goods wait until the wheel stops or the popup is hidden. Most tests therefore move the stage's
 * clock between a tap and its check, and each answer needs a request that has been sent before.
 */
#include <algorithm>

#include "bag/BagTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Roulette.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/TourRoulettePopupView.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using namespace PinewickGame;

namespace {

struct TourRouletteTest : BagTest {
  TourRouletteTest() {
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<PopupManager>();
    lobby.stage.Make<TourRoulettePopupViewLink>();
    load({item(Driver)}, {inBag(1, Driver)});
    TheUser().Gem = 100;
  }
  Ptr<TourRoulettePopupViewModel> roulette = TheModels().SafeResolve<TourRoulettePopupViewModel>();
  TourRoulettePopupView& view() const { return *SceneObject::FindAll<TourRoulettePopupView>(true).front(); }

  // The id is what a cell later gives back through GetId(). RewardItem takes the subtype before
  // the value, the other way round than the parameters here.
  static TourRoulettePopupView::Item prize(int id, REWARD_TYPE type, int value, int subtype = 0) {
    return {id, 0, PinewickCommon::RewardItem{Number(type), subtype, value}};
  }
  void open() {
    roulette->Show(1);
    lobby.stage.Frames();
    EXPECT_TRUE(lobby.Sent<TourRouletteInfoReq>().NeedRewardsInfo);
    lobby.Answer<TourRouletteInfoRes>([](auto& answer) {
      answer.Tour = 1;
      answer.Pin = 2;
      // A hundred seconds are more than any test lets pass after this answer, so neither countdown
      // runs out on its own.
      answer.ResetRemainSec = answer.ShowRewardResetRemainSec = 100;
      answer.NeedRewardsInfo = false;
      answer.RewardItems = std::vector<Maybe<TourRoulettePopupView::Item>>{prize(11, REWARD_TYPE::GOLD, 500),
                                                                           prize(12, REWARD_TYPE::GEM, 5)};
    });
    view().shuffleButton->Tap();
    lobby.stage.Frames();
    EXPECT_FALSE(lobby.IsAsked()) << "that tap was meant for what stood there before";
    // Lets the time pass in which taps are ignored, so that the first tap of a test counts.
    lobby.stage.Seconds(1);
  }
  void win(const TourRoulettePopupView::Item& item, bool usePin = false) {
    // The tap's request goes out with this frame; only then can it be answered.
    lobby.stage.Frames();
    lobby.Answer<TourRoulettePlayRes>([&](auto& answer) {
      answer.Tour = 1;
      answer.UsePin = usePin;
      answer.RewardItem = item;
      answer.CurrentTryCount = 12;
      // These are totals after the spin and not differences: gold goes from 1000 to 1500 and gems
      // from 100 to 90, whatever prize is passed in.
      answer.CurrencyResult = PinewickCommon::GameCurrencyResult{{}, 1500, 90};
    });
  }
};

bool isActive(const Ref<ParticleGoods>& burst) { return burst->IsActive(); }

}  // namespace

TEST_F(TourRouletteTest, GoodsCountOnceTheWheelHasStoppedOnThem) {
  open();
  EXPECT_EQ(view().rouletteCells[0]->rewardCountText->Text(), "500");
  view().spinByGem->Tap();
  win(prize(12, REWARD_TYPE::GEM, 5));
  EXPECT_EQ(TheUser().Gem, 90) << "the price";
  // While the wheel turns, the close button does nothing. The same tap closes the popup further
  // down, once the wheel has stopped.
  view().closeButton->Tap();
  EXPECT_TRUE(roulette->Visible());
  EXPECT_EQ(TheUser().Gold, 1000);
  lobby.stage.Seconds(5.1f);
  EXPECT_EQ(TheUser().Gold, 1500);
  // The 12 tries from win() are enough for the first step, which can be claimed now.
  EXPECT_TRUE(view().trycountRewards[0]->CanReceive());
  EXPECT_GT(view().rouletteCells[1]->Object().LocalScale().x, 1) << "the one that is lit";
  view().closeButton->Tap();
  EXPECT_FALSE(roulette->Visible());
}

TEST_F(TourRouletteTest, ALeftWheelPaysAllTheSame) {
  open();
  view().spinByGem->Tap();
  win(prize(11, REWARD_TYPE::GOLD, 500));
  // Hides the popup past its close button, which would refuse. No frame follows, so hiding itself
  // has to book the gold.
  roulette->SetVisible(false);
  EXPECT_EQ(TheUser().Gold, 1500);
}

TEST_F(TourRouletteTest, AnAcceptedInvitationLeavesATurningWheelForGood) {
  // Shows the popup again and answers with a single prize, whose id tells later which answer the
  // cells were filled from.
  const auto renew = [this](int id) {
    roulette->Show(1);
    lobby.stage.Frames();
    lobby.Answer<TourRouletteInfoRes>([id](auto& answer) {
      answer.Tour = 1;
      answer.ResetRemainSec = 100;
      answer.RewardItems = std::vector<Maybe<TourRoulettePopupView::Item>>{prize(id, REWARD_TYPE::GOLD, 500)};
    });
  };
  open();
  view().spinByGem->Tap();
  win(prize(11, REWARD_TYPE::GOLD, 500));
  renew(21);  // waits until the wheel has stopped
  // Closes the popup in the middle of the spin, while the prizes of answer 21 are still held back.
  FriendsViewController::Instance().OnNowButtonClick();
  EXPECT_FALSE(roulette->Visible());

  renew(31);
  lobby.stage.Seconds(1);
  view().spinByGem->Tap();
  win(prize(31, REWARD_TYPE::GOLD, 500));
  // Longer than a spin takes. Had the abandoned wheel kept its held answer, 21 could turn up here
  // in place of 31.
  lobby.stage.Seconds(9);
  EXPECT_EQ(view().rouletteCells[0]->GetId(), 31) << "the newest prizes";
}

TEST_F(TourRouletteTest, EveryRefusalLeavesTheWheelFree) {
  open();
  for (const Result result : {Result::LackGem, Result::TourRouletteNeedToRefresh, Result::WrongClubLevel}) {
    view().spinByGem->Tap();
    lobby.stage.Frames();
    // This is also the proof that the refusal of the round before has freed the wheel: a locked
    // one would send nothing on the tap.
    EXPECT_FALSE(lobby.Sent<TourRoulettePlayReq>().UsePin);
    lobby.Refuse(result);
  }
  view().spinByFlag->Tap();
  EXPECT_TRUE(view().sufficientPinNotiText->IsActive()) << "2 of 5 pins";
}

// A friend's match may begin before the player has read the notice.
TEST_F(TourRouletteTest, ItsNoticeAsksForNoPrizesWhenHomeIsGone) {
  open();
  view().spinByGem->Tap();
  lobby.stage.Frames();
  lobby.Refuse(Result::TourRouletteNeedToRefresh);
  // The link goes first, then the binding, then the fixture's own pointer, so that only the notice
  // is left when its button is tapped. The pointer must not be used after this.
  SceneObject::FindFirst<TourRoulettePopupViewLink>()->Object().Destroy();
  TheModels().UnBind<TourRoulettePopupViewModel>();
  roulette.Reset();
  lobby.stage.Frames(3);
  SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()->confirmButton->Tap();
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.IsAsked());
}

TEST_F(TourRouletteTest, AsksForPrizesOnlyWhenTheyAreNew) {
  open();
  roulette->Show(1);
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.Sent<TourRouletteInfoReq>().NeedRewardsInfo);
  // The answer doesn't say when there are other prizes.
  lobby.Answer<TourRouletteInfoRes>([](auto& answer) { answer.Tour = 1; });
  // The answer brought no prizes, so the cells keep those of open(). It brought no remaining time
  // either, which is why the next request follows soon.
  EXPECT_EQ(view().rouletteCells[0]->GetId(), 11);
  lobby.stage.Seconds(4.8f);
  EXPECT_FALSE(lobby.Sent<TourRouletteInfoReq>().NeedRewardsInfo) << "not without a pause";
  // 4.8 and 0.4 make 5.2 seconds, so the request for prizes has to fall between the two checks,
  // around the fifth second.
  lobby.stage.Seconds(0.4f);
  EXPECT_TRUE(lobby.Sent<TourRouletteInfoReq>().NeedRewardsInfo);
}

TEST_F(TourRouletteTest, AsksForItsMarksOnceTheyAreOld) {
  PersonalUserData& user = TheUser();
  // The marks are good for 60 seconds: after 59 nothing is asked, after 61 the request must be
  // out.
  user.TourRouletteRedDotInfo = PinewickCommon::TourRouletteRedDotInfo{std::set<std::int32_t>{1}, 60};
  user.WhenUpdateUserData.Raise();
  lobby.stage.Seconds(59);
  EXPECT_FALSE(lobby.IsAsked());
  lobby.stage.Seconds(2);
  lobby.Sent<TourRouletteRedDotInfoReq>();
}

TEST_F(TourRouletteTest, AStepBurstsWhenItIsClaimedAndNotWhenItIsShown) {
  lobby.stage.Make<UiGoodsParticleMaker>();
  const SceneObject& sky = *SceneObject::Find("FlyingGoods");
  // Goods that lie ready but inactive are found as well, so only the active ones are counted.
  const auto bursts = [&] { return std::ranges::count_if(sky.All<ParticleGoods>(true), isActive); };
  open();
  UiStepGaugedReward& step = *view().trycountRewards[0];
  // Serves both answers below, since they share these three fields. It reports the step as reached
  // and as already received.
  const auto tell = [&](auto& answer) {
    answer.Tour = 1;
    answer.CurrentTryCount = step.Step();
    answer.ReceivedTryCountRewards = std::vector<std::int32_t>{step.Step()};
  };
  roulette->Show(1);
  lobby.stage.Frames();
  lobby.Answer<TourRouletteInfoRes>(tell);
  EXPECT_TRUE(step.IsReceived());
  EXPECT_EQ(bursts(), 0);
  // Sets the step back to reached but not received; otherwise there would be nothing left to claim
  // with the tap.
  step.CheckStep(step.Step(), false);
  step.speechBubble->Tap();
  lobby.stage.Frames();
  lobby.Answer<TourRouletteGetTryRewardRes>(tell);
  EXPECT_EQ(bursts(), 1);
}

TEST_F(TourRouletteTest, AChestGoesToTheQueue) {
  const auto chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  int shows = 0;
  const Subscription heard = chests->WhenGetChest.Subscribe([&](const auto&) { ++shows; });
  open();
  view().spinByGem->Tap();
  win(prize(11, REWARD_TYPE::BOX, 1, TheTables().ChestDatas()->ChestsByIndex().begin()->Key));
  // Applies the answer by hand instead of waiting for the wheel. The chest must be announced
  // exactly once.
  roulette->ApplyTourRoulettePlayRes();
  EXPECT_EQ(shows, 1);
}
