/*
 * Copies the target's position every frame; without a target it doesn't move.
 */
#include "ui/UiParticleEndPointSetter.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(UiParticleEndPointSetter)

void UiParticleEndPointSetter::OnFrame() {
  if (target) Object().SetPosition(target->Position());
}
