#include "view3d/GroundInView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(GroundInView)
COMPONENT(StepAside)

static Ref<SceneObject> targetOf(const CameraCorrection& correction) {
  const Ref<VirtualCamera> camera = correction.Object().Get<VirtualCamera>();
  return camera ? camera->Target() : nullptr;
}

void StepAside::Correct(CameraPose& pose) const {
  const Ref<SceneObject> ball = targetOf(*this);
  const auto way = [&] { return Quaternion::LookRotation(ball->Position() - pose.Position); };
  if (!ball || Distance(ball->Position(), pose.Position) < 0.1f) return;
  const Quaternion before = way();
  pose.Position = pose.Position + pose.Rotation * Vector3{metres, 0, 0};
  pose.Rotation = way() * before.Inverse() * pose.Rotation;
}

void GroundInView::Correct(CameraPose& pose) const {
  const Ref<SceneObject> ball = targetOf(*this);
  const Vector3 ahead = pose.Rotation * Vector3::Forward();
  const float up = Math::Asin(std::clamp(ahead.y, -1.0f, 1.0f)) * Math::ToDegrees, half = pose.Lens.FieldOfView * 0.5f;
  if (!ball || up <= half - strip) return;
  const Vector3 way = (ball->Position() - pose.Position).Normalized();
  const float rise = Math::Asin(std::clamp(way.y, -1.0f, 1.0f)) * Math::ToDegrees;
  const float wide = std::clamp((rise + strip) / (1 + high), half, widest * 0.5f);
  const float raised = std::min(up, std::max(wide - strip, rise - wide * highest));
  const Vector3 turn = pose.Rotation.EulerAngles();
  pose.Rotation = Quaternion::Euler(-raised, turn.y, turn.z);
  pose.Lens.FieldOfView = 2 * wide;
}
