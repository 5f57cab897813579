/*
 * Tests two kinds of events that run against the clock: gold buffs and rewards for spent gems. For
 * the buffs an answer lists current and coming ones, the model announces a new one when no greater
 * news is in the way, and it asks again when the nearest end or start has passed. For the gems the
 * model adds what the player spends to the server's last total, so steps are reached before the
 * server confirms them.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Events.hpp"
#include "screens/progress/GemUseEventModel.hpp"
#include "screens/progress/GoodsBuffViewModel.hpp"
#include "screens/progress/UiBuffIcon.hpp"
#include "screens/progress/UiGemUseEventPopup.hpp"
#include "support/Lobby.hpp"

using namespace PinewickGame;
using PinewickCommon::GolfBuff;

namespace {

struct GoodsBuffTest : testing::Test {
  // Lets a frame pass first, so that the model's request is out before it is answered.
  void answer(std::vector<Maybe<GolfBuff>> current, std::vector<Maybe<GolfBuff>> next = {}) {
    lobby.stage.Frames();
    lobby.Answer<BuffInfosRes>([&](auto& answer) {
      answer.CurrentBuffs = current;
      answer.NextBuffs = next;
    });
  }
  // The same seconds serve as the time to the end and to the start, so one helper makes both
  // current and coming buffs. The start date is what tells two buffs apart.
  static GolfBuff buff(int start, int seconds = 60) {
    GolfBuff buff;
    buff.BuffType = PinewickCommon::BuffType::GoldBuff;
    buff.BuffValue = 10;
    buff.BuffEndRemainSec = buff.BuffStartRemainSec = seconds;
    buff.StartTime = DateTime::FromDate(2026, 1, start);
    return buff;
  }
  Lobby lobby;
};

}  // namespace

TEST_F(GoodsBuffTest, IsAnnouncedOnceForEachStart) {
  const auto isAnnounced = [this](const GolfBuff& buff) {
    // The model is new in each call, so what was announced has to be remembered outside of it.
    GoodsBuffViewModel model;  // such a model is made whenever the player comes home
    answer({buff});
    EXPECT_FALSE(model.Visible());  // the player's data may tell more important news
    TheUser().WhenUpdateUserData.Raise();
    lobby.stage.Seconds(1);  // there is a pause between two pieces of news
    return model.Visible();
  };
  EXPECT_TRUE(isAnnounced(buff(1)));
  EXPECT_FALSE(isAnnounced(buff(1)));
  EXPECT_TRUE(isAnnounced(buff(2)));
}

TEST_F(GoodsBuffTest, IsNotAnnouncedAnyMoreWhenItIsOver) {
  // Holds the announcement back for longer than the buff lasts: 5 seconds pass, and the buff has
  // 3. When the way is free at last, it must not appear.
  TheUser().HasLeagueChange = true;  // greater news
  GoodsBuffViewModel model;
  answer({buff(1, 3)});
  TheUser().WhenUpdateUserData.Raise();
  lobby.stage.Seconds(5);
  answer({});
  TheUser().HasLeagueChange = false;
  lobby.stage.Seconds(1);
  EXPECT_FALSE(model.Visible());
}

TEST_F(GoodsBuffTest, HasNoSignInPractice) {
  UiBuffIcon& sign = lobby.stage.Make<UiBuffIcon>();
  answer({buff(1)});
  for (const auto mode : {PinewickCommon::ZRGameMode::PRACTICE, PinewickCommon::ZRGameMode::ONE_VS_ONE}) {
    TheNetwork().gameMode = mode;
    // The sign looks at the mode when it is switched on, so it is turned off and on again for each
    // mode.
    sign.SetActive(false);
    sign.SetActive(true);
    EXPECT_EQ(sign.button->IsActive(), mode != PinewickCommon::ZRGameMode::PRACTICE);
  }
}

TEST_F(GoodsBuffTest, TheServerIsAskedWhenItEndsOrTheNextOneStarts) {
  GoodsBuffViewModel model;
  answer({buff(1, 3)});
  lobby.stage.Seconds(3);
  EXPECT_FALSE(lobby.IsAsked());
  // 4.5 seconds have passed since the answer, so the end at 3 is over by a short margin.
  lobby.stage.Seconds(1.5f);
  ASSERT_TRUE(lobby.IsAsked());
  // The nearer start is the second in the list. Nothing may be asked at 1799 seconds, but at 1801
  // it must be, long before the 3600 of the first.
  answer({}, {buff(2, 3600), buff(3, 1800)});
  EXPECT_FALSE(model.BuffState);
  lobby.stage.Seconds(1799);
  EXPECT_FALSE(lobby.IsAsked());
  lobby.stage.Seconds(2);
  EXPECT_EQ(lobby.Sent<BuffInfosReq>().ProtocolId, BuffInfosReq::Id);
}

TEST_F(GoodsBuffTest, NothingIsAskedOnceItsSceneIsLeft) {
  GoodsBuffViewModel model;
  answer({}, {buff(2, 10)});
  // 20 seconds are twice the time to the start, so a timer that survived this would have asked.
  model.Dispose();
  lobby.stage.Seconds(20);
  EXPECT_FALSE(lobby.IsAsked());
}

TEST(GemUseEvent, SpentGemsReachStepsAheadOfTheServer) {
  Lobby lobby;
  // Set before the model is made, so that the spending below is measured from 1000.
  TheUser().Gem = 1000;
  GemUseEventModel model;
  lobby.stage.Frames();
  lobby.Answer<GemUseEventInfosRes>([](auto& answer) {
    GemUseEvent event;
    event.TotalUseGem = 350;
    event.RemainEndSec = 100;
    event.RewardsReceived = std::vector<std::int32_t>{100};
    event.RewardsByUseGem.Emplace();
    // Naming a key is enough to add a step with an empty reward.
    for (const int gems : {100, 300, 500}) (*event.RewardsByUseGem)[gems];
    answer.GemUseEvent = event;
  });
  // 350 gems reach the steps 100 and 300. The first was received, so one is left, at index 1.
  EXPECT_EQ(model.RedDotCount, 1);
  EXPECT_EQ(model.FirstRewardIndexCanGet, 1);
  // Not the plain share of 350 in 500, which would be 0.7.
  EXPECT_NEAR(UiGemUseEventPopup::Filled(*model.gemUseEventData), 0.747f, 1e-4f);
  // The drop by 200 makes 350 + 200 = 550. The rise by 100 afterwards is income and isn't
  // subtracted, so the steps 300 and 500 both wait.
  TheUser().Gem = 800;
  TheUser().Gem = 900;
  EXPECT_EQ(model.UsedGemCount, 550);
  EXPECT_EQ(model.RedDotCount, 2);
}
