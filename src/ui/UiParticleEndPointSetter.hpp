#pragma once

#include "engine/Component.hpp"

// Stays where its target is.
class UiParticleEndPointSetter : public Component {
 public:
  OptionalRef<SceneObject> target;
  FIELDS(target)
  void SetTarget(Ref<SceneObject> object) { target = object; }
  void OnFrame() override;
};
