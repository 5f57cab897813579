#include "view3d/GroundInView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(GroundInView)

void GroundInView::Correct(CameraPose& pose) const {
  const Ref<VirtualCamera> camera = Object().Get<VirtualCamera>();
  const Ref<SceneObject> ball = camera ? camera->Target() : nullptr;
  const Vector3 ahead = pose.Rotation * Vector3::Forward();
  const float up = Math::Asin(std::clamp(ahead.y, -1.0f, 1.0f)) * Math::ToDegrees, half = pose.Lens.FieldOfView * 0.5f;
  if (!ball || up <= half - strip) return;
  const Vector3 way = (ball->Position() - pose.Position).Normalized();
  const float rise = Math::Asin(std::clamp(way.y, -1.0f, 1.0f)) * Math::ToDegrees;
  const float wide = std::clamp((rise + strip) / (1 + highest), half, widest * 0.5f);
  const float raised = std::min(up, std::max(wide - strip, rise - wide * highest));
  const Vector3 turn = pose.Rotation.EulerAngles();
  pose.Rotation = Quaternion::Euler(-raised, turn.y, turn.z);
  pose.Lens.FieldOfView = 2 * wide;
}
