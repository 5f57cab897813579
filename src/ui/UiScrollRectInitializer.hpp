#pragma once

#include "engine/ui/ScrollView.hpp"

// Puts a list back to its start whenever it is shown.
class UiScrollRectInitializer : public Component {
 public:
  bool useScrollRectVelocityReset = false;  // also stops it
  Ref<ScrollView> scrollRect;
  FIELDS(useScrollRectVelocityReset, scrollRect)

  void OnWake() override { initPosit = Object().LocalPosition(); }
  void OnEnable() override;

 protected:
  // The place to go back to; only y comes from the start.
  virtual Vector3 start(Vector3 now) const { return {now.x, initPosit.y, now.z}; }
  Vector3 initPosit;
};
class UiScrollRectInitializerX : public UiScrollRectInitializer {
  Vector3 start(Vector3 now) const override { return {initPosit.x, now.y, now.z}; }
};
