/*
 * Declares a component with a queue of achievements to announce; new ones join at the end, and
 * Waiting shows those still in line.
 */
#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "screens/progress/AchievementData.hpp"

// Announces achievements, one after the other.
class UiAchievementCheckPopup : public Component {
 public:
  void AddDirection(const Ptr<AchievementData>& achievement) { _waiting.push_back(achievement); }
  const std::vector<Ptr<AchievementData>>& Waiting() const { return _waiting; }

 private:
  std::vector<Ptr<AchievementData>> _waiting;
};
