/*
 * Feeds shots and other match events to the current combo mission and checks which of them
 * complete it. A check first puts a mission in place that lacks one event, then raises a shot
 * through the shot news or calls one of the manager's check methods, and asks whether the mission
 * is cleared. The match, the manager and the shot news are reached through global accessors, so a
 * test has to set the state it relies on.
 */
#include <gtest/gtest.h>

#include "match/ComboMissionManager.hpp"
#include "match/MatchManager.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "support/CurrentScene.hpp"
#include "tables/TableFiles.hpp"
#include "tables/lookups/Missions.hpp"

using enum ComboMissionType;
using PinewickGame::ComboMission;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

struct ComboMissionManagerTest : testing::Test {
  TableFiles files;
  CurrentScene scene;
  MatchManager& match = TheMatch();
  ComboMissionManager& missions = ComboMissionManager::Instance();
  int cleared = 0;
  // The handler ignores its arguments and just counts. As the last member it is destroyed first,
  // before the counter that it increments.
  Subscription notices = missions.WhenMissionCleared.Subscribe([this](const auto&, bool) { ++cleared; });

  ComboMissionManagerTest() { match.tourIdx = 3; }

  // Makes a mission of this type the current one. One event is left until it is done.
  void ask(ComboMissionType type, double first = 0, double second = 0, int tour = -1) {
    golf::TbComboMission row;
    row.ComboMissionGrade = 1;
    row.ActiveCheck = true;
    row.DisplayOrder = 2;
    row.ComboMissionType = Number(type);
    row.CompLeteCondition01 = first;
    row.CompLeteCondition02 = second;
    row.CompLeteConditionTour = tour;
    row.CompLeteCount = 2;
    // The row goes in under key 1 again at each call, so the lookup is loaded after it. Otherwise
    // it could still answer from the row of an earlier call.
    files.PutRows<golf::TbComboMission>({{1, row}});
    TheTables().TbComboMissionEx.Load();
    // 1 and 2 repeat the grade and the display order of the row, and the last 1 is the count so
    // far, out of the 2 that the row asks for.
    missions.SetCurrentMission(ComboMission{1, 2, 1});
  }
  bool isDone() { return missions.IsCurrentMissionCleared(); }

  void shoot(const std::function<void(PinewickRTNetClass::SwingInfo&)>& how, bool isNew = true) {
    PinewickRTNetClass::NtTakeShotComplete packet;
    packet.Data = Ptr<PinewickRTNetClass::SwingInfo>::Make();
    how(*packet.Data);
    golf::ShotNews::Instance().WhenShotFlown.Raise({packet, BallTrajectoryData(), isNew});
  }
};

}  // namespace

TEST_F(ComboMissionManagerTest, AShotCountsForTheMissionThatAsksForIt) {
  const auto perfectDrive = [](auto& shot) {
    shot.shotPerfectType = 1;
    shot.resultPos = {0, 0, 200};
  };
  // The match is in tour 3 and the shot lands at 200. A tour of -1 admits any tour, and
  // PERFECT_SHOT_COUNT refuses tour 4, but LONG_DRIVER counts in spite of it. Its distance is an
  // inclusive least value: 200 is enough for 200 and not for 201.
  const struct {
    ComboMissionType Type;
    double Condition;
    int Tour;
    bool Counts;
  } cases[] = {
      {PERFECT_SHOT_COUNT, 0, -1, true}, {PERFECT_SHOT_COUNT, 0, 3, true}, {PERFECT_SHOT_COUNT, 0, 4, false},
      {LONG_DRIVER, 200, 4, true},       {LONG_DRIVER, 201, -1, false},    {CRITICAL_SHOT_COUNT, 0, -1, false},
      {DUNKSHOT_COUNT, 0, -1, false},    {EARN_GOLD, 0, -1, false},
  };
  for (const auto& one : cases) {
    ask(one.Type, one.Condition, 0, one.Tour);
    // If this shot counted, the mission would go from 1 to 2 and be done before the new shot
    // comes.
    shoot(perfectDrive, false);
    EXPECT_FALSE(isDone()) << "a shot that is seen again";
    shoot(perfectDrive);
    EXPECT_EQ(isDone(), one.Counts) << EnumName(one.Type) << " " << one.Condition << " " << one.Tour;
  }
  // One notice for each of the three rows above that count.
  EXPECT_EQ(cleared, 3);
}

TEST_F(ComboMissionManagerTest, OtherEventsMeetTheirConditions) {
  ask(TOURNAMENT_FINAL_RANK_OVER, 2, 10);
  // Neither a pair below both conditions nor one above both completes the mission. The pair that
  // equals them does.
  missions.CheckTournamentFinalRank(1, 1);
  missions.CheckTournamentFinalRank(3, 11);
  EXPECT_FALSE(isDone());
  missions.CheckTournamentFinalRank(2, 10);
  EXPECT_TRUE(isDone());

  ask(STAR_CHEST_OPEN_COUNT, 0, 0, 5);
  // The tour is taken from the argument and not from the match, which stays in tour 3 throughout.
  missions.CheckTourChestMission(4);
  EXPECT_FALSE(isDone());
  missions.CheckTourChestMission(5);
  EXPECT_TRUE(isDone());

  ask(NEARPIN_HOLECUP_DISTANCE, 1.5);
  // The distance is an inclusive upper bound. 1.5 is exact as a float, so comparing it with the
  // double in the row brings no rounding error.
  missions.CheckNearPinHoleDistance(1.6f);
  EXPECT_FALSE(isDone());
  missions.CheckNearPinHoleDistance(1.5f);
  EXPECT_TRUE(isDone());
}

TEST_F(ComboMissionManagerTest, PracticeCountsWithoutANotice) {
  ask(PERFECT_SHOT_COUNT);
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = PinewickCommon::ZRGameMode::PRACTICE;
  scene = SCENE_TYPE::GAME;
  // The first shot takes the count from 1 to 2 and clears the mission. The second finds it cleared
  // and leaves the count at 2.
  for (int i = 0; i < 2; ++i) shoot([](auto& shot) { shot.shotPerfectType = 1; });
  EXPECT_EQ(missions.CurrentMissionServer()->MissionCount, 2) << "a cleared mission counts no further";
  EXPECT_EQ(cleared, 0);
}

TEST_F(ComboMissionManagerTest, AMissionThatTheTableLacksIsLeftToTheServer) {
  ask(PERFECT_SHOT_COUNT);
  // Replaces the mission that ask() has just set. The table still holds that one row of grade 1,
  // so nothing says how many events this mission needs, and its count stays at 5.
  missions.SetCurrentMission(ComboMission{7, 1, 5});
  shoot([](auto& shot) { shot.shotPerfectType = 1; });
  EXPECT_EQ(missions.CurrentMissionServer()->MissionCount, 5);
  EXPECT_FALSE(isDone());
}
