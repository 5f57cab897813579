#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

namespace PinewickRTNetClass {
struct NtPlayComplete;
}

// How far the ball lies from the cup. Once the player is done with the hole: what he made of the par.
class UiHoleDistanceIndicator : public SingletonMono<UiHoleDistanceIndicator> {
 public:
  Ref<Label> distanceText;
  FIELDS(distanceText)

  void UpdateDistanceText(bool isHoleIn);
  void SetDistanceText(PinewickRTNetClass::ParResult result);
  void WhenReceivePlayComplete(const PinewickRTNetClass::NtPlayComplete& over);

  void OnWake() override;
  void OnFrame() override;

 private:
  Routine showResult();

  bool _isDone = false;
  RoutineSlot _result;
};

// The banner of a ball in the cup.
class UiHoleOutCanvas : public Component {
 public:
  void OnStart() override;
};
