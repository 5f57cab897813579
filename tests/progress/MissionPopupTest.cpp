/*
 * Plays the server's side for the mission popup and the badges that count its rewards. A test taps
 * a button or sends a request, lets a frame pass so that the request goes out, hands in an answer
 * and then looks at the widgets. The popup is opened before each test of the fixture, but it stays
 * hidden until the first AchievementInfoRes arrives, so a test answers that request before it
 * touches a row. Daily missions, combo missions and achievements share that one answer, and later
 * answers replace single missions in it.
 */
#include <gtest/gtest.h>

#include "engine/Time.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/AchievementManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Result.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/social/UiProfileImageChangeBoard.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ServerConnectingMask.hpp"
#include "ui/ViewModelContainer.hpp"

using namespace PinewickGame;
using PinewickCommon::DayWeekMission;

namespace {

// The members are built in the order of their declaration and before the constructor's body runs.
// So the lobby exists when the mask is made on its stage, and the mask exists when the popup
// opens.
struct MissionPopupTest : testing::Test {
  MissionPopupTest() {
    scene = SCENE_TYPE::HOME;
    lobby.stage.Make<CommonResourceContainer>();
    AchievementManager::Instance();  // made early, as the title scene does it
    lobby.stage.Make<PopupManager>();
    UiMissionPopup::Open();
    lobby.stage.Frames();
  }
  UiMissionPopup& popup() const { return *UiMissionPopup::Instance(); }
  // Answers the waiting request with a day that lasts another hour. The second number of the combo
  // counts from 1: a 4 there reads as "(3/3)" further down and a 1 as "(0/3)", so the default has
  // no step done.
  void answer(std::vector<Maybe<DayWeekMission>> missions, ComboMission combo = {1, 1, 0},
              std::vector<Maybe<Achievement>> achievements = {}) {
    lobby.Answer<AchievementInfoRes>([&](auto& answer) {
      answer.DailyMissions = missions;
      answer.DailyResetSec = 3600;
      answer.ComboMission = combo;
      answer.Achievements = achievements;
    });
  }
  // Searches the scene anew at each call, so a test sees the rows as they are after the latest
  // answer.
  static std::vector<Ref<UiMissionView>> rows() { return SceneObject::FindAll<UiMissionView>(); }

  Lobby lobby;
  ServerConnectingMask& mask = lobby.stage.Make<ServerConnectingMask>();
  CurrentScene scene;
};

}  // namespace

TEST_F(MissionPopupTest, TheScreenIsCoveredUntilTheFirstAnswerOpensIt) {
  EXPECT_TRUE(mask.maskObjects->IsActive());
  EXPECT_FALSE(popup().IsActive());
  // An answer without missions is enough to lift the mask and show the popup.
  answer({});
  EXPECT_FALSE(mask.maskObjects->IsActive());
  EXPECT_TRUE(popup().IsActive());
}

TEST_F(MissionPopupTest, ARewardIsTakenOnceAndTheDayEndsWithTheOtherMissions) {
  // A mission holds its slot, its id in the table, the progress and whether the reward was taken.
  // The first one here can still be collected, the second one is done with.
  answer({DayWeekMission{2, 2, 1000, false}, DayWeekMission{3, 3, 3, true}});
  // The rows are reached by index below, so the test has to stop here if there are fewer.
  ASSERT_EQ(rows().size(), 2u);
  EXPECT_TRUE(popup().dailyBoard->IsActive());
  rows()[0]->button->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<MissionDailyRewardReq>().SlotId, 2);
  lobby.Answer<MissionDailyRewardRes>([](auto& answer) {
    answer.Mission = DayWeekMission{2, 2, 1000, true};
    answer.Gold = 700;
  });
  EXPECT_EQ(TheUser().Gold, 700);
  // Both rows are covered now: the first by the reward just taken, the second because it came as
  // taken.
  for (const auto& row : rows()) EXPECT_TRUE(row->completeMask->IsActive());

  // The list is asked for again with nothing left to collect, and then the combo missions take the
  // place of the daily board. A single open mission keeps them away, as the test of the last
  // mission shows.
  ClientNetworkManager::SendAchievementInfoReq();
  lobby.stage.Frames();
  answer({DayWeekMission{2, 2, 1000, true}, DayWeekMission{3, 3, 3, true}});
  EXPECT_TRUE(popup().comboMission->IsActive());
}

TEST_F(MissionPopupTest, TheChestOfTheDayHasTheLidOfItsGrade) {
  constexpr std::int32_t countsTheOthers = 1;
  // Stays 0 if no chest is announced, so the comparison at the end also notices a missing event,
  // provided that the table's grade isn't 0.
  std::int32_t grade = 0;
  const Subscription listening = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->WhenGetChest.Subscribe(
      [&](const auto& chest) { grade = chest->Grade; });
  answer({DayWeekMission{1, countsTheOthers, 3, false}});
  rows()[0]->button->Tap();
  lobby.stage.Frames();
  lobby.Answer<MissionDailyRewardRes>([](auto& answer) {
    answer.Mission = DayWeekMission{1, countsTheOthers, 3, true};
    // The chest is left at its defaults. The grade that the listener must see is the one in the
    // mission table.
    answer.ChestItem.Emplace();
  });
  const auto mission = TheTables().TbDayweekMissionEx()->GetMissionTableById(countsTheOthers);
  // RewardSubtype is a chest's grade only for this type of reward. If the sample table gave
  // something else for the mission, the comparison below would mean nothing.
  ASSERT_EQ(REWARD_TYPE(mission->RewardType), REWARD_TYPE::ChestRandom);
  EXPECT_EQ(grade, mission->RewardSubtype);
}

TEST_F(MissionPopupTest, ARewardThatWasTakenBeforeBringsEverythingUpToDate) {
  answer({DayWeekMission{2, 2, 1000, false}});
  rows()[0]->button->Tap();
  lobby.stage.Frames();
  // The server refuses and sends no mission along, so the popup can't mend its row from this
  // answer and has to ask for the whole list.
  lobby.Answer<MissionDailyRewardRes>([](auto& answer) { answer.Result = Result::MissionRewardReceived; });
  EXPECT_EQ(lobby.Waiting()->ProtocolId, AchievementInfoReq::Id);
}

TEST_F(MissionPopupTest, AButtonOutsideTheMenuCountsTheWeekToo) {
  const UiMissionButtonRedDot& badge = lobby.stage.Make<UiMissionButtonRedDot>();
  // The fixture's own helper leaves the weekly missions out, so this answer is filled in by hand.
  // The daily mission with 1000 and the weekly one with 100 count, the daily one with 0 doesn't: 1
  // + 1 = 2.
  lobby.Answer<AchievementInfoRes>([](auto& answer) {
    answer.DailyMissions.Emplace() = {DayWeekMission{2, 2, 1000, false}, DayWeekMission{3, 3, 0, false}};
    answer.WeeklyMissions.Emplace() = {DayWeekMission{1, 101, 100, false}};
  });
  EXPECT_EQ(badge.redDot->reddotNum, 2);
  // Collected without the popup's button, since the badge has to follow the answer and not the
  // tap.
  ClientNetworkManager::RequestDailyMissionReward(2, false);
  lobby.stage.Frames();
  lobby.Answer<MissionDailyRewardRes>([](auto& answer) { answer.Mission = DayWeekMission{2, 2, 1000, true}; });
  EXPECT_EQ(badge.redDot->reddotNum, 1);
}

// Also when the player has never opened the missions.
TEST(MissionBadge, ForgetsTheRewardsOfADayThatIsOver) {
  Lobby lobby;
  const UiMissionRedDotManager& badge = lobby.stage.Make<UiMissionRedDotManager>();
  // Two frames let the badge send its request. The day it is told of ends in 300 seconds.
  const auto answer = [&](std::int32_t amount) {
    lobby.stage.Frames(2);
    lobby.Answer<AchievementInfoRes>([amount](auto& answer) {
      answer.DailyMissions.Emplace() = {DayWeekMission{2, 2, amount, false}};
      answer.DailyResetSec = 300;
    });
    return badge.redDot->reddotNum;
  };
  EXPECT_EQ(answer(1000), 1);
  // 302 seconds are just past the 300 of the answer. The test itself sends nothing after this, so
  // the next answer goes to a request that the badge made because the day was over.
  Time::Pass({302 * TimeSpan::TicksPerSecond});
  EXPECT_EQ(answer(0), 0);
}

TEST_F(MissionPopupTest, AStarChestCountsBeforeTheServerIsAsked) {
  constexpr std::int32_t openAStarChest = 4;
  const UiMissionRedDotManager& badge = lobby.stage.Make<UiMissionRedDotManager>();
  // One answer for the popup, one for the badge.
  for (int i = 0; i < 2; ++i) answer({DayWeekMission{4, openAStarChest, 0, false}});
  // Opens a star chest with the given result. No new list of missions is handed in, so a change of
  // the badge can come only from counting on the client.
  const auto open = [this](Result result) {
    lobby.network.RequestProtocolToGameServer(GetItemTourStarChestReq());
    lobby.stage.Frames();
    lobby.Answer<GetItemTourStarChestRes>([result](auto& answer) { answer.Result = result; });
  };
  // A refused chest mustn't count, or the badge would promise a reward that the server won't give.
  open(Result::LackTourStar);
  EXPECT_EQ(badge.DailyMissionRedDotNum, 0);
  open(Result::OK);
  EXPECT_EQ(badge.DailyMissionRedDotNum, 1);
}

TEST_F(MissionPopupTest, MissionsComeOneAfterTheOther) {
  EXPECT_FALSE(popup().IsActive()) << "there is nothing to show yet";
  // The player is at the third step, so steps[1], the second one, already has its check mark.
  answer({}, {1, 3, 3});
  EXPECT_TRUE(popup().IsActive());
  popup().SelectTab(UiMissionPopup::TabType::ComboMission);
  const auto steps = SceneObject::FindAll<UiComboMissionView>();
  ASSERT_EQ(steps.size(), 3u) << "the fourth one is what they lead to";
  EXPECT_TRUE(steps[1]->checkIcon->IsActive());
  const auto board = SceneObject::FindFirst<UiComboMissionDescriptionBoard>();
  // The step is ready to be collected, and the button for gems is shut meanwhile.
  EXPECT_FALSE(board->useGemButton->IsInteractable());
  board->getRewardButton->Tap();
  lobby.stage.Frames();
  lobby.Answer<MissionComboRewardRes>([](auto& answer) {
    answer.RewardType = Number(REWARD_TYPE::GOLD);
    answer.RewardCount = 200;
    // The 4 lies beyond the three steps, so it is now the total that offers its reward.
    answer.Mission = ComboMission{1, 4, 1};
  });
  EXPECT_TRUE(popup().comboMission->total->getRewardButton->IsActive());
  EXPECT_EQ(popup().comboMission->total->progressText->Text(), "(3/3)");
}

TEST_F(MissionPopupTest, TheLastMissionCanBeCollectedBesideTheMissionsOfTheDay) {
  // The open daily mission keeps the combo view hidden, although all three steps are done. The
  // last mission has a button of its own for this case.
  answer({DayWeekMission{2, 2, 0, false}}, {1, 4, 1});
  ASSERT_FALSE(popup().comboMission->IsActive());
  popup().lastMission->getRewardButton->Tap();
  lobby.stage.Frames();
  lobby.Answer<MissionComboRewardRes>([](auto& answer) {
    answer.RewardType = Number(REWARD_TYPE::ProfileFrame);
    answer.RewardSubType = 2;
    // The next round begins at its first step, which the text shows as 1 - 1 = 0 of 3.
    answer.Mission = ComboMission{2, 1, 0};
  });
  EXPECT_EQ(popup().lastMission->progressText->Text(), "(0/3)");
  EXPECT_TRUE(SceneObject::FindFirst<UiProfileFrameGetDirection>());
}

TEST_F(MissionPopupTest, AchievementsWithARewardComeFirst) {
  // Achievement 5 comes second in the answer and has the higher number, so it can be in the first
  // cell only because its reward waits.
  answer({}, {1, 1, 0}, {Achievement{3, 0, 0}, Achievement{5, 1, 100'000}});
  popup().SelectTab(UiMissionPopup::TabType::Achievement);
  const auto cells = SceneObject::FindAll<UiAchievementBoardCell>();
  ASSERT_FALSE(cells.empty());
  EXPECT_EQ(cells[0]->Shown()->Index(), 5);
  cells[0]->requestRewardButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<AchievementRewardReq>().AchievementId, 5);
  lobby.Answer<AchievementRewardRes>([](auto& answer) {
    // The achievement moves on from 1 to 2 with no progress there, and the same cell has to hide
    // its button.
    answer.Achievement = Achievement{5, 2, 0};
    answer.Gem = 30;
  });
  EXPECT_EQ(TheUser().Gem, 30);
  EXPECT_FALSE(cells[0]->requestRewardButton->IsActive());
}
