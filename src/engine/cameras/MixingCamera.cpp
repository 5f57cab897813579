/*
 * Mixes the poses of child cameras by weight. A child and its weight share an index, so both are
 * limited to MostChildren. Refresh has to run before Pose, which only reads what the children
 * show.
 */
#include "engine/cameras/MixingCamera.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(MixingCamera)

Ref<CameraView> MixingCamera::Child(int index) const {
  const Ref<SceneObject> child = index >= 0 && index < ChildCount() ? Object().Child(index) : nullptr;
  return child ? child->Get<CameraView>() : nullptr;
}

int MixingCamera::ChildCount() const { return std::min(Object().ChildCount(), MostChildren); }

float MixingCamera::GetWeight(int index) const {
  return index >= 0 && index < MostChildren ? Weights[static_cast<std::size_t>(index)] : 0;
}

void MixingCamera::SetWeight(int index, float weight) {
  if (index >= 0 && index < MostChildren) Weights[static_cast<std::size_t>(index)] = weight;
}

void MixingCamera::Select(int index) {
  for (int i = 0; i < MostChildren; ++i) SetWeight(i, i == index ? 1.0f : 0.0f);
}

int MixingCamera::Selected() const {
  const auto found = std::find_if(Weights.begin(), Weights.end(), [](float weight) { return weight >= 1; });
  return found != Weights.end() ? static_cast<int>(found - Weights.begin()) : 0;
}

void MixingCamera::Refresh(float seconds) {
  for (int i = 0; i < ChildCount(); ++i) {
    // Children without weight are refreshed too, so that their view is current when they get some.
    if (const Ref<CameraView> child = Child(i)) child->Refresh(seconds);
  }
}

CameraPose MixingCamera::Pose() const {
  CameraPose mixed{Object().Position(), Object().Rotation(), {}};
  float sum = 0;
  for (int i = 0; i < ChildCount(); ++i) {
    const Ref<CameraView> child = Child(i);
    const float weight = GetWeight(i);
    if (!child || !(weight > 0)) continue;
    sum += weight;
    // A running average: weights 1, 1 and 2 give shares of 1, 1/2 and 2/4, which leaves the
    // children 1/4, 1/4 and 1/2. The first share is 1 and replaces the object's own pose, which
    // remains only when no child counts.
    mixed = CameraPose::Between(mixed, child->Pose(), weight / sum);
  }
  return mixed;
}

Ref<SceneObject> MixingCamera::Target() const {
  // With weights of 0.5 and 0.5 no child is seen in full, and the target of child 0 is taken.
  const Ref<CameraView> seen = Child(Selected());
  return seen ? seen->Target() : nullptr;
}
