#pragma once

#include <cstdint>

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/PlatformAchievementType.hpp"

// Unlocks the achievements of the platform's games service once gold or trophies reach their thresholds. The service
// ignores those that are unlocked already.
class PlatformAchievementManager : public Singleton<PlatformAchievementManager> {
 public:
  void ReportAchievement(PlatformAchievementType type, std::int64_t reportValue);

 protected:
  void OnInstance() override;

 private:
  Subscription _gold;
};
