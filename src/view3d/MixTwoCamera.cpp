/*
 * Splits a weight of 1 between two cameras by a curve; the value is kept even without a mixing
 * camera.
 */
#include "view3d/MixTwoCamera.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(MixTwoCamera)

void MixTwoCamera::SetMix(float value) {
  _mix = value;
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  if (!cameras) return;
  const float first = mixCurve.Evaluate(value);
  cameras->SetWeight(0, first);
  cameras->SetWeight(1, 1 - first);
}
