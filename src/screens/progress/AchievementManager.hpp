/*
 * Keeps a running sum for each type of achievement, and two lists of counts that have to wait for
 * the ball. UpdateAchievementData adds to the sums at once, while the queue methods only append
 * and leave Progress as it is. The private countShot feeds all three from the shots that the
 * subscription brings.
 */
#pragma once

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// The numbers run on from 1, so ACHIEVEMENT_PERFECT_SHOT is 5. A type put in between would shift
// all that follow it.
ENUM(AchievementType, std::int32_t, ACHIEVEMENT_TRY_BIRDIE = 1, ACHIEVEMENT_TRY_EAGLE, ACHIEVEMENT_TRY_ALBATROSS,
     ACHIEVEMENT_TRY_HOLE_IN_ONE, ACHIEVEMENT_PERFECT_SHOT, ACHIEVEMENT_PERFECT_PUTTING, ACHIEVEMENT_PERFECT_OVER_POWER,
     ACHIEVEMENT_ROUGH_ESCAPE, ACHIEVEMENT_BUNKER_ESCAPE, ACHIEVEMENT_CHIP_IN_SUCCESS, ACHIEVEMENT_PUTTING_SUCCESS,
     ACHIEVEMENT_DUNK_SHOT, ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, ACHIEVEMENT_LONG_PUTTING_SUCCESS,
     ACHIEVEMENT_TRY_SPIN, ACHIEVEMENT_CONSECUTIVE_VICTORIES, ACHIEVEMENT_2P_BATTLE_VICTORIES,
     ACHIEVEMENT_4P_BATTLE_VICTORIES, ACHIEVEMENT_NEAR_PIN_VICTORIES, ACHIEVEMENT_TROPHY_ACQUISITION,
     ACHIEVEMENT_GOLD_ACQUISITION, ACHIEVEMENT_CHEST_OPEN, ACHIEVEMENT_CLUB_UPGRADE, ACHIEVEMENT_SCREW_FITTING,
     ACHIEVEMENT_USE_SPECIAL_BALLS, ACHIEVEMENT_TOURNAMENT_PARTICIPATION, ACHIEVEMENT_CHALLENGE,
     ACHIEVEMENT_INVITE_FRIENDS, ACHIEVEMENT_FRIENDS_BATTLE, ACHIEVEMENT_REMATCH)

namespace golf {
struct ShotFlown;
}

// Counts what the player achieves.
class AchievementManager : public Singleton<AchievementManager> {
 public:
  using Update = std::pair<AchievementType, int>;

  // A type that is not in the map yet starts at 0, so no entry has to be made beforehand.
  void UpdateAchievementData(AchievementType type, int value) { Progress[type] += value; }
  // These count when the ball is holed, and when it comes to rest.
  void AddHoleInQueue(AchievementType type, int value) { HoleInQueue.push_back({type, value}); }
  void AddBallStopQueue(AchievementType type, int value) { BallStopQueue.push_back({type, value}); }

  std::map<AchievementType, int> Progress;
  std::vector<Update> HoleInQueue;
  std::vector<Update> BallStopQueue;

  AchievementManager();
  ~AchievementManager() override;

 protected:
  void OnInstance() override;

 private:
  void countShot(const golf::ShotFlown& shot);

  // Its callback holds a plain this, so it must not outlive the manager.
  Subscription _shots;
};
