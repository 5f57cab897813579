#pragma once

#include <cstdint>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Ptr.hpp"

// An achievement as the tracker holds it.
struct AchievementData {
  std::int32_t Index = 0;  // in the table
};

// Announces achievements, one after the other.
class UiAchievementCheckPopup : public Component {
 public:
  void AddDirection(const Ptr<AchievementData>& achievement) { _waiting.push_back(achievement); }
  const std::vector<Ptr<AchievementData>>& Waiting() const { return _waiting; }

 private:
  std::vector<Ptr<AchievementData>> _waiting;
};
