/*
 * Covers what the player gets for nothing or nearly so: the base reward, the reward videos, the
 * bonus of a pass, and the keys that refill or are sold. The server reports its waits in seconds,
 * the client counts them down on its own clock, and the tests move that clock with Time::Pass or
 * with stage time. Most of them first call tell(), which plays the server and sets who has to wait
 * and which videos are taken.
 */
#include "bag/BagTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/PremiumPassState.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/KeyBuyPopupView.hpp"
#include "screens/rewards/UiFreeRewardPopup.hpp"
#include "sdk/RewardedVideos.hpp"
#include "ui/PopupManager.hpp"

using namespace PinewickGame;
using FreeRewards::Kind;

namespace {

struct FreeRewardsTest : BagTest {
  FreeRewardsTest() {
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<PopupManager>();
  }
  // Answers every question about the state of the free rewards.
  void tell(int baseSec, int videoSec, int videosTaken = 0, int keySec = 0) {
    lobby.stage.Frames();
    // An answer may lead to another question, so they are answered until none is waiting. The
    // limit of five keeps a client that goes on asking from hanging the test.
    while (lobby.Waiting().As<FreeRewardCountReq>() && questions < 5) {
      ++questions;
      lobby.Answer<FreeRewardCountRes>([&](auto& answer) {
        answer.ResetRemainSecBySubTypes.Emplace();
        const auto add = [&](Kind kind, int seconds) {
          if (seconds > 0) answer.ResetRemainSecBySubTypes->Add(Number(kind), seconds);
        };
        add(Kind::BaseReward, baseSec);
        add(Kind::AdReward, videoSec);
        add(Kind::KeyAdReward, keySec);
        answer.Rewards.Emplace();
        int place = 0;
        for (const auto& row : FreeRewards::RowsOf(Kind::AdReward)) {
          answer.Rewards->push_back(FreeRewardCount{row->FreeRewardId, Kind::AdReward, place++ < videosTaken, 1});
        }
      });
    }
    questions = 0;
  }
  int questions = 0;
};

}  // namespace

// The second number limits how many units are written, beginning with the largest that applies:
// 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds, and two units give "1d 02h ". The
// trailing spaces belong to the text. Hours of zero are written after a day, but minutes of zero
// are left out after an hour. No units or a negative time give an empty text.
TEST_F(FreeRewardsTest, TimeIsWrittenInSomeUnits) {
  const struct {
    std::int64_t Seconds;
    int Units;
    const char* Text;
  } cases[] = {{0, 1, "00s"},          {125, 1, "02m "},           {125, 2, "02m 05s"}, {3600, 2, "01h "},
               {3700, 1, "01h "},      {3700, 2, "01h 01m "},      {86'400, 1, "1d"},   {86'400, 2, "1d 00h "},
               {93'784, 2, "1d 02h "}, {93'784, 3, "1d 02h 03m "}, {59, 0, ""},         {-1, 3, ""}};
  for (const auto& [seconds, units, text] : cases) EXPECT_EQ(BoxViewModel::TimeToString(seconds, units), text);
}

TEST_F(FreeRewardsTest, TheHomeButtonSaysWhenSomethingIsThere) {
  const UiFreeRewardButton& home = lobby.stage.Make<UiFreeRewardButton>();
  const int videos = int(FreeRewards::RowsOf(Kind::AdReward).size());
  // With every video taken the base reward alone decides what the button says.
  tell(0, 7200, videos);
  EXPECT_TRUE(home.uiBasicRedDot->IsActive());
  const std::string ready = home.timerText->Text();
  const Color readyColor = home.btnImage->Color;
  FreeRewards::Claim(1);
  lobby.stage.Frames();
  lobby.Answer<GetFreeBaseRewardRes>([](auto& answer) {
    answer.RemainResetSec = 3600;
    answer.FreeRewardCount = FreeRewardCount{1, Kind::BaseReward, 1, 1};
  });
  EXPECT_NE(home.timerText->Text(), ready) << "nothing is left for an hour";
  EXPECT_NE(home.btnImage->Color, readyColor);
  EXPECT_FALSE(home.uiBasicRedDot->IsActive());
  // The hour of the base reward is over, while the videos still wait for their 7200 seconds, so it
  // is the base reward that brings the first look back.
  Time::Pass({3601 * TimeSpan::TicksPerSecond});
  lobby.stage.Frames();
  EXPECT_EQ(home.timerText->Text(), ready);
  EXPECT_EQ(home.btnImage->Color, readyColor);
}

TEST_F(FreeRewardsTest, TheHomeButtonCountsVideosOnlyWhereTheyCanBeSeen) {
  struct : RewardedVideos {
    bool IsAvailable() const override { return isThere; }
    bool isThere = false;
  } videos;
  const UseHost<RewardedVideos> use(videos);
  const UiFreeRewardButton& home = lobby.stage.Make<UiFreeRewardButton>();
  // The videos need no wait, but can't be shown, so the button counts the 3700 seconds of the base
  // reward.
  tell(3700, 0);
  EXPECT_EQ(home.timerText->Text(), "1h 1m");
  videos.isThere = true;
  // Nobody tells the button that videos have become available. It has to notice by itself within
  // these two seconds.
  lobby.stage.Seconds(2);
  EXPECT_EQ(home.timerText->Text(), "Free!");
}

TEST_F(FreeRewardsTest, VideosAreRewardedOneAfterTheOther) {
  const UiFreeRewardPopup& popup = lobby.stage.Make<UiFreeRewardPopup>();
  // One video is taken and its group begins anew in 600 seconds, so the second can be had at once.
  tell(0, 600, 1);
  const auto cells = popup.uiFreeAdRewardManager->freeAdRewardButtonParent->All<UiFreeAdRewardButton>();
  ASSERT_GE(cells.size(), 2u);
  EXPECT_TRUE(cells[0]->collectedObject->IsActive());
  EXPECT_TRUE(cells[1]->receiveButton->IsInteractable());
  Time::Pass({601 * TimeSpan::TicksPerSecond});
  lobby.stage.Frames();
  EXPECT_TRUE(cells[0]->receiveButton->IsInteractable()) << "they begin anew";
  constexpr std::int32_t last = std::numeric_limits<std::int32_t>::max();
  // Adding the present time to the largest number would overflow, so the result stays at that
  // limit.
  EXPECT_EQ(FreeRewards::After(last), last) << "whatever a server says";
}

TEST_F(FreeRewardsTest, GoldOfAPassIsCountedTheSameEverywhere) {
  golf::TbFreeReward row;
  row.RewardType = Number(REWARD_TYPE::GOLD);
  row.RewardValueTour01 = 100;
  row.RewardValueTour12 = 300;
  PersonalUserData& user = TheUser();
  user.PremiumPassState = PremiumPassState::Open;
  user.PremiumPassType = PinewickCommon::ePrimiumPassType::GOLD;
  const int bonus = FreeRewards::PassBonusPercent();
  EXPECT_GT(bonus, 0);
  // The bonus is a percentage of the amount, so with a base of 100 it can be added directly. Tour
  // 0 takes the value of RewardValueTour01, and a tour as high as 99 that of RewardValueTour12,
  // 300, hence three times as much.
  EXPECT_EQ(FreeRewards::Amount(row, 0), 100 + bonus);
  EXPECT_EQ(FreeRewards::Amount(row, 99), 3 * (100 + bonus));
}

TEST_F(FreeRewardsTest, KeysAreSoldUntilThePlayerHasPlenty) {
  // The model has to be bound before the view is made, since the view is used through its Model
  // right after.
  TheModels().Bind<KeyBuyPopupViewModel>();
  const auto view = MakeView<KeyBuyPopupView>("Popup/KeyBuyPopup", SceneObject::Create("home"));
  view->Model->SetVisible(true);
  const KeyBuyPopup& popup = *view->Frame()->Get<KeyBuyPopup>();
  tell(0, 0);
  PersonalUserData& user = TheUser();
  user.Gem = 100;
  EXPECT_EQ(popup.packages[1]->itemAmount->Text(), "X10");
  // 30 keys are plenty, so the tap must not send a purchase, though the gems are there. With 2
  // keys the same button sends it and the popup closes.
  user.KeyCount = 30;
  popup.packages[1]->buyButton->Tap();
  lobby.stage.Seconds(1);
  EXPECT_FALSE(lobby.Waiting().As<ShopProductBuyReq>());
  user.KeyCount = 2;
  popup.packages[1]->buyButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<ShopProductBuyReq>().ShopIdx, 14002);
  EXPECT_FALSE(view->IsVisible());
}

TEST_F(FreeRewardsTest, KeysComeBackByThemselves) {
  const auto timer = TheModels().SafeResolve<KeyTimerModel>();
  PersonalUserData& user = TheUser();
  PinewickCommon::TourStarChestKey key;
  key.Count = 3;
  key.NextRefreshRemainSec = 60;
  user.UpdateChestKey(key);
  EXPECT_TRUE(timer->Visible());
  // 360 seconds pass at once: the first 60 bring the fourth key, and the other 300 count towards
  // the fifth. A key takes 7200 seconds, so 6900 remain.
  Time::Pass({360 * TimeSpan::TicksPerSecond});
  lobby.stage.Frames();
  EXPECT_EQ(user.KeyCount, 4);
  EXPECT_EQ(timer->RemainSec, 6900) << "the next one is on its way for five minutes";
  Time::Pass({6901 * TimeSpan::TicksPerSecond});
  lobby.stage.Frames();
  // Five keys are the limit for refilling, so the timer stops and hides.
  EXPECT_EQ(user.KeyCount, 5);
  EXPECT_FALSE(timer->Visible()) << "there is room for no more";
}
