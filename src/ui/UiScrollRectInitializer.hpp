#pragma once

#include "engine/ui/ScrollView.hpp"

// Puts a list back to its start whenever it is shown.
class UiScrollRectInitializer : public Component {
 public:
  bool isHorizontal = false;                // only that way; otherwise only up and down
  bool useScrollRectVelocityReset = false;  // back in both directions, and a list that still rolls stops
  Ref<ScrollView> scrollRect;
  FIELDS(isHorizontal, useScrollRectVelocityReset, scrollRect)

  void OnWake() override { _initialPosition = Object().LocalPosition(); }
  void OnEnable() override;

 private:
  Vector3 start(Vector3 now) const;
  Vector3 _initialPosition;
};
