#pragma once

#include <cstdint>
#include <string>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/ComboMissionType.hpp"
#include "protocol/game/MissionRecords.hpp"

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
  static std::string Describe(const golf::TbComboMission& mission);  // what the mission asks for
  std::string CurrentMissionText() const { return _row ? Describe(*_row) : ""; }

  // A mission was cleared. With true the notice waits until the ball rests.
  Signal<PinewickGame::ComboMission, bool> WhenMissionCleared;
  // Tells again that the current mission is cleared, if it is, and if the match announces missions at all.
  void ClearCheck(bool showWhenBallStop);

  // --- On the course
  void CheckHoleOut(const BallTrajectoryData& flight);  // both when a ball rests: first this one,
  void CheckOnGreen(const BallTrajectoryData& flight);  // then this one
  void CheckNearPinHoleDistance(float distance);
  void CheckRushModeMission();  // a match in rush mode has begun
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
