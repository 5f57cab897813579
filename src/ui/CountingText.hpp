#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Label.hpp"

// Counts an amount up or down to a new one, in ten steps at the most.
class CountingText : public Component {
 public:
  static constexpr int MostSteps = 10;

  Ref<Label> target;
  float startTime = 0.5f;  // before the counting begins
  FIELDS(target, startTime)

  void Show(std::int64_t amount);
  void Count(std::int64_t before, std::int64_t now);
  // Lets the icon beside the number beat while the number counts, after the same delay.
  static void Throb(SceneObject& place, float delay, Tween& motion);

 private:
  Routine count(std::int64_t before, std::int64_t now);
  RoutineSlot _counting;
};
