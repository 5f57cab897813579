#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/game/Missions.hpp"

// What the missions ask for. Those that no function below counts are counted by the server alone.
ENUM(ComboMissionType, std::int32_t, GRADE_MISSION_ALL_CLEAR = 1, PERFECT_SHOT_COUNT, LONG_DRIVER, HOLE_OUT_SHOT_COUNT,
     ONGREEN_SHOT_COUNT, FAIRWAY_CHIPIN_COUNT, EARN_GOLD, EARN_TROPHY_COUNT, DUNKSHOT_COUNT, CLUB_UPGRADE_COUNT,
     CRITICAL_SHOT_COUNT, TOURNAMENT_ENTER_GRADE, TOURNAMENT_FINAL_RANK_OVER, BUY_SPECIAL_DEAL, PIN_CHEST_OPEN_COUNT,
     RUSHMODE_FIRST_RANK_COUNT, CLASSICMODE_FIRST_RANK_COUNT, STAR_CHEST_OPEN_COUNT, NEARPIN_HOLECUP_DISTANCE,
     CLASSICMODE_PLAY_COUNT, RUSHMODE_PLAY_COUNT, EARN_STAR_POINT_COUNT, RUSH_MODE_3HOLE_END_TIME,
     RUSH_MODE_NO_TIME_HOLE_OUT, HOLE_OUT_NO_B_R_H_O, TOURNAMENT_ADVANCE_OPENING_ROUND, TOURNAMENT_ADVANCE_FINAL_ROUND,
     CLASSIC_MODE_HOLE_OUT_SHOT_COUNT, CLASSIC_MODE_RANK_OVER_STREAK_COUNT, RUSH_MODE_RANK_OVER_STREAK_COUNT)

class BallTrajectoryData;
namespace golf {
struct ShotFlown;
struct TbComboMission;
}  // namespace golf

// Follows the missions that come one after the other. The game server keeps the progress; the count here runs ahead of
// it, so that the player hears of a cleared mission at once. Shots and upgrades it hears of by itself; whoever owns
// another event reports it here.
class ComboMissionManager : public Singleton<ComboMissionManager> {
 public:
  ComboMissionManager();
  ~ComboMissionManager() override;

  const Maybe<PinewickGame::ComboMission>& CurrentMissionServer() const { return _mission; }
  void SetCurrentMission(const Maybe<PinewickGame::ComboMission>& mission);
  bool IsCurrentMissionCleared() const;

  // A mission was cleared. With true the notice waits until the ball rests.
  Signal<PinewickGame::ComboMission, bool> WhenMissionCleared;
  // Tells it again if the current mission is cleared, unless the match is one in which that isn't announced.
  void ClearCheck(bool showWhenBallStop);

  // --- On the course
  void CheckHoleOut(const BallTrajectoryData& flight);  // a ball rests: first this one,
  void CheckOnGreen(const BallTrajectoryData& flight);  // then this one
  void CheckNearPinHoleDistance(float distance);
  void CheckRushModeMission();  // such a match has begun
  void CheckClassicModeMission();

  // --- In the lobby
  void CheckPinChestMission();
  void CheckTourChestMission(std::int32_t tour);
  void CheckSpecialDealBuyMission();
  void CheckTournamentEnterMission(std::int32_t grade);
  void CheckTournamentOpeningAdvanceMission(std::int32_t grade);
  void CheckTournamentFinalAdvanceMission(std::int32_t grade);
  void CheckTournamentFinalRank(std::int32_t grade, std::int32_t rank);

 protected:
  void OnInstance() override;

 private:
  // Whether the current mission is about this and not cleared yet.
  bool isAbout(ComboMissionType type) const;
  bool isAbout(ComboMissionType type, std::int32_t tour) const;
  void count(bool showWhenBallStop = false);
  void onShot(const golf::ShotFlown& shot);

  Maybe<PinewickGame::ComboMission> _mission;
  Ptr<golf::TbComboMission> _row;  // none for a mission that the table doesn't have
  Subscriptions _subscriptions;
};
