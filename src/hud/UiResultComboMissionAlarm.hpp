#pragma once

#include <cstdint>
#include <queue>
#include <string>

#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/NewsPlace.hpp"

// A banner that comes down when a combo mission is cleared, in a match or after it. It tells each one once.
class UiResultComboMissionAlarm : public SingletonMono<UiResultComboMissionAlarm> {
 public:
  Ref<SceneObject> topObject, bottomObject;  // where the banner is hidden, and where it is seen
  Ref<SceneObject> rootObject;
  Ref<Label> description;
  FIELDS(topObject, bottomObject, rootObject, description)

  // Both take the mission's place in its grade. The first one only keeps the mission for ShowAlarm.
  void AddDirectionOnly(std::int32_t order);
  void AddDirection(std::int32_t order);
  void ShowAlarm();

  void OnStart() override;

 private:
  Routine showAll();

  std::queue<std::string> _comboMissionPopupQueue;
  RoutineHandle _directionRoutine;
  NewsPlace _turn;
};
