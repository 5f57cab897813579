/*
 * Tries how AchievementManager counts, when it counts and how it tells of a step. The table in the
 * fixture has one row for each way of counting, with steps at 10, 20, 30, 40 and 50. Updates
 * either go straight in or wait in queues until the ball is in the cup or has stopped. The manager
 * is a single shared instance, reached through achievements(), and progress() reads back what it
 * holds.
 */
#include <gtest/gtest.h>

#include "engine/ui/Layout.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "protocol/game/Missions.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "support/CurrentScene.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "tables/TableFiles.hpp"
#include "ui/AchievementData.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UiAchievementCheckPopup.hpp"

using enum AchievementType;
using PinewickGame::Achievement;

namespace {

// A dunk shot fills up step by step, a distance counts when it is long enough, victories count in a row.
struct AchievementManagerTest : testing::Test {
  TableFiles files;
  CurrentScene scene;

  AchievementManagerTest() {
    files.PutRows<golf::TbAchievement>({
        {Number(ACHIEVEMENT_DUNK_SHOT), row(Number(ACHIEVEMENT_DUNK_SHOT), 1)},
        {Number(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED), row(Number(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED), 3)},
        {Number(ACHIEVEMENT_CONSECUTIVE_VICTORIES), row(Number(ACHIEVEMENT_CONSECUTIVE_VICTORIES), 4)},
    });
    // Outside a match, so updates do not depend on a game mode until a test sets up a room.
    scene = SCENE_TYPE::HOME;
  }
  static golf::TbAchievement row(int index, int type) {
    golf::TbAchievement row;
    row.IdX = index;
    row.Type = type;
    row.OpenCheck = true;
    row.OutGame = 1;
    row.Level1 = 10, row.Level2 = 20, row.Level3 = 30, row.Level4 = 40, row.Level5 = 50;
    row.ApplyGameMode = "9,17";
    return row;
  }
  static AchievementManager& achievements() { return AchievementManager::Instance(); }
  static Achievement progress(AchievementType type) {
    // A type without progress yet reads as zeros, so tests may ask before the first update.
    return achievements().GetAchievementDataByIdx(Number(type)).OrEmpty();
  }
};

}  // namespace

TEST_F(AchievementManagerTest, EachSortCountsInItsWay) {
  achievements().UpdateAchievementData(ACHIEVEMENT_DUNK_SHOT, 8);
  EXPECT_EQ(achievements().RedDotNum, 0);
  // 8 and 5 make 13: the first step takes 10 and 3 are left over for the next.
  achievements().UpdateAchievementData(ACHIEVEMENT_DUNK_SHOT, 5);
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).RewardStep, 1);
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).TotalAmount, 3);
  EXPECT_EQ(achievements().RedDotNum, 1) << "a reward can be taken";

  // The sum rises to 2, falls back to 0 with the defeat and ends at 1.
  for (const int victory : {1, 1, 0, 1}) {
    achievements().UpdateAchievementData(ACHIEVEMENT_CONSECUTIVE_VICTORIES, victory);
  }
  EXPECT_EQ(progress(ACHIEVEMENT_CONSECUTIVE_VICTORIES).TotalAmount, 1);

  achievements().UpdateAchievementData(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, 12);
  // Far enough for the second step, but the first reward, earned with 12, has not been taken yet,
  // so the step stays.
  achievements().UpdateAchievementData(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, 99);
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).RewardStep, 1) << "its reward waits";
  const auto reward = Ptr<PinewickGame::AchievementRewardRes>::Make();
  reward->Achievement = Achievement{Number(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED), 1, 12};
  TheNetwork().WhanReceiveAchievementReward.Raise(reward);
  // With the reward taken, 99 counts. It is beyond all five steps and still moves only one.
  achievements().UpdateAchievementData(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, 99);
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).RewardStep, 2);
}

TEST_F(AchievementManagerTest, OnlySomeMatchesCount) {
  const auto room = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  TheMatch().roomInfo = room;
  scene = SCENE_TYPE::GAME;
  const struct {
    PinewickCommon::ZRGameMode Mode;
    // The total after this mode, not what the mode adds: it is carried from case to case, so the 1
    // that stays after the first case means that the others add nothing.
    int Counted;
  } cases[] = {{PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE, 1},
               {PinewickCommon::ZRGameMode::ONE_VS_ONE, 1},
               {PinewickCommon::ZRGameMode::PRACTICE, 1}};
  for (const auto& one : cases) {
    // Reaches the match too, as both hold the same room.
    room->byGameMode = one.Mode;
    achievements().UpdateAchievementData(ACHIEVEMENT_DUNK_SHOT, 1);
    EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).TotalAmount, one.Counted) << EnumName(one.Mode);
  }
}

TEST_F(AchievementManagerTest, ADriveCountsOnceAndOnlyWhenItWasSeen) {
  achievements();  // hears of shots as soon as it is there
  const auto drive = [](float metres, bool isNew = true) {
    PinewickRTNetClass::NtTakeShotComplete packet;
    packet.Data = Ptr<PinewickRTNetClass::SwingInfo>::Make();
    packet.Data->resultPos = {0, 0, metres};
    golf::ShotNews::Instance().WhenShotFlown.Raise({packet, BallTrajectoryData(), isNew});
  };
  drive(9);  // the player leaves the match before this ball rests
  // Replaces the 9 that still waits, so only 5 is counted when a ball stops.
  drive(5);
  achievements().WhenBallStop();
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).TotalAmount, 5);

  // Farther than 5, so it would show in the total if a shot that is not new were counted.
  drive(7, false);
  achievements().WhenBallStop();
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).TotalAmount, 5) << "a replay";
}

TEST_F(AchievementManagerTest, NoticesOfAShotFollowEachOther) {
  // Queued as two entries of 1, to be counted one by one and not as 2 at once.
  for (int i = 0; i < 2; ++i) achievements().AddHoleInQueue(ACHIEVEMENT_DUNK_SHOT, 1);
  achievements().AddBallStopQueue(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, 7);
  achievements().WhenHoleCupIn();
  // Only the first entry is counted at once, the others wait for their turn.
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).TotalAmount, 1);
  files.OnStage.Seconds(7.4f);
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).TotalAmount, 1);
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).TotalAmount, 0);
  // The second dunk and the distance follow between 7.4 s and 7.6 s, and no call of WhenBallStop
  // is needed for it.
  files.OnStage.Seconds(0.2f);
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).TotalAmount, 2);
  EXPECT_EQ(progress(ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED).TotalAmount, 7);
}

TEST_F(AchievementManagerTest, ABallThatTouchesNothingIsADunkOnlyInTheHole) {
  PinewickRTNetClass::SwingInfo shot;
  shot.directHoleOut = 1;
  EXPECT_TRUE(AchievementManager::CountsOf(shot).AtHoleIn.empty()) << "the next ball that falls would bring it";
  shot.holeIn = true;
  // With an empty list at() throws and the test fails, where an index would read past the end.
  EXPECT_EQ(AchievementManager::CountsOf(shot).AtHoleIn.at(0).first, ACHIEVEMENT_DUNK_SHOT);
}

TEST_F(AchievementManagerTest, StepsThatAreTakenWhileNoNoticeHasRoomAreToldOnce) {
  const PopupManager& popups = files.OnStage.Make<PopupManager>();
  // As long as this object is active, no notice finds room.
  NewsPlace::WaitWhileActive(SceneObject::Create("shot"));
  // Each 100 is more than any step asks for but moves only one, so two updates give step 2. The
  // notices for both are merged into one.
  for (int i = 0; i < 2; ++i) achievements().UpdateAchievementData(ACHIEVEMENT_DUNK_SHOT, 100);
  EXPECT_EQ(progress(ACHIEVEMENT_DUNK_SHOT).RewardStep, 2);
  EXPECT_EQ(popups.uiAchievementCheckPopup->Waiting().size(), 1u);
}

TEST_F(AchievementManagerTest, ANoticeThatAShotHidesComesBackForTheRestOfItsTime) {
  const PopupManager& popups = files.OnStage.Make<PopupManager>();
  const SceneObject& card = popups.uiAchievementCheckPopup->banner->Object();
  SceneObject& shot = SceneObject::Create("shot");
  NewsPlace::WaitWhileActive(shot);
  // Lets 3 s pass with the shot shown or hidden, then tells whether the card is seen. Calls build
  // on each other, since the time of the notice runs on between them.
  const auto isSeen = [&](bool isShot) {
    shot.SetActive(isShot);
    files.OnStage.Seconds(3);
    return card.IsActive();
  };
  // Exactly the 10 of the first step, which brings a single notice.
  achievements().UpdateAchievementData(ACHIEVEMENT_DUNK_SHOT, 10);
  EXPECT_TRUE(isSeen(false));
  EXPECT_FALSE(isSeen(true));
  SceneObject& popup = SceneObject::Create("MailPopup", &popups.mCanvas->Object());
  Layout::Place(popup, "center 0 0 400 500");
  // Gives the popup its rectangle now, before the notice looks for free room.
  Layout::Arrange();
  EXPECT_FALSE(isSeen(false)) << "not over a popup";
  popup.SetActive(false);
  // Seen for 3 s at first and for 3 s here; the 6 s hidden in between are not taken from its time.
  EXPECT_TRUE(isSeen(false));
  EXPECT_FALSE(isSeen(true));
  // This would bring it to 9 s, by which its time has run out.
  EXPECT_FALSE(isSeen(false));
}
