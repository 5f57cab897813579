/*
 * Picks a camera by the animator's state and writes its view, or a blend towards it, to the
 * output. Each late frame runs Refresh, which calls activate when the state wants another camera
 * and then applies Pose. A blend goes from a view frozen at the change to the new camera, which
 * keeps moving; the old camera is no longer refreshed here.
 */
#include "engine/cameras/StateDrivenCamera.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Camera.hpp"

COMPONENT(StateDrivenCamera)

float BlendDefinition::Share(float seconds) const {
  // Also keeps a time of zero out of the division.
  if (Style == BlendStyle::Cut || Time <= 0) return 1;
  const float share = Math::Clamp01(seconds / Time);
  switch (Style) {
    case BlendStyle::EaseInOut:
      // In and Out of a style mean arriving at the new camera and leaving the old one. EaseIn
      // therefore slows down at the end, which is an Out curve, while HardIn arrives at full
      // speed.
      return Eased(Ease::InOutSine, share);
    case BlendStyle::EaseIn:
      return Eased(Ease::OutSine, share);
    case BlendStyle::EaseOut:
      return Eased(Ease::InSine, share);
    case BlendStyle::HardIn:
      return Eased(Ease::InCubic, share);
    case BlendStyle::HardOut:
      return Eased(Ease::OutCubic, share);
    case BlendStyle::Custom:
      return CustomCurve.Evaluate(share);
    default:
      return share;
  }
}

// The entry that names most of the two cameras; the first of equals.
BlendDefinition StateDrivenCamera::blendTo(CameraView& next) const {
  const auto fit = [](const std::string& name, const Ref<CameraView>& camera) {
    return camera && name == camera->Name() ? 1 : name == CustomBlend::AnyCamera ? 0 : -1;
  };
  const CustomBlend* best = nullptr;
  int most = -1;
  for (const CustomBlend& one : CustomBlends) {
    // An exact name counts 1 and AnyCamera 0. From A to B, an entry for A and any camera gets 1
    // and loses to one for A and B with 2, wherever they stand in the list.
    const int from = fit(one.From, _live), into = fit(one.To, next);
    if (from < 0 || into < 0 || from + into <= most) continue;
    most = from + into;
    best = &one;
  }
  return best != nullptr ? best->Blend : DefaultBlend;
}

Ref<CameraView> StateDrivenCamera::CameraOf(std::string_view state) const {
  const auto found =
      std::find_if(Instructions.begin(), Instructions.end(), [&](auto& one) { return one.State == state; });
  return found != Instructions.end() ? found->Camera : nullptr;
}

namespace {

Quaternion wayTo(Vector3 target, const CameraPose& from) {
  const Vector3 way = target - from.Position;
  return way.SqrMagnitude() < 1e-10f ? from.Rotation : Quaternion::LookRotation(way);
}

// A camera's rotation as seen along the way to something.
Quaternion aim(const CameraPose& from, const SceneObject& target) {
  return wayTo(target.Position(), from).Inverse() * from.Rotation;
}

bool isSameSide(Vector3 target, const CameraPose& a, const CameraPose& b) {
  const Vector3 first = target - a.Position, second = target - b.Position;
  // Compares directions on the ground: the sum is positive when the two cameras see the target
  // from less than 90 degrees apart. Cameras facing each other across it fail.
  return first.x * second.x + first.z * second.z > 0;
}

// Between two rotations without a roll in between.
Quaternion upright(const Quaternion& from, const Quaternion& to, float share) {
  const Vector3 a = from.EulerAngles(), b = to.EulerAngles();
  return Quaternion::Euler(Math::LerpAngle(a.x, b.x, share), Math::LerpAngle(a.y, b.y, share),
                           Math::LerpAngle(a.z, b.z, share));
}

}  // namespace

void StateDrivenCamera::activate(CameraView& next) {
  const Ref<CameraView> before = _live;
  // Has to come before the blend and `_live` change: in the middle of a blend this is the mixed
  // view, so the next one starts without a jump. blendTo needs the old `_live` too.
  _from = Pose();
  _blend = !before ? BlendDefinition{BlendStyle::Cut, 0, {}} : NextBlend ? *NextBlend : blendTo(next);
  NextBlend.Reset();
  // IsBlending looks at the time alone, so a cut that came with a time must lose it.
  if (_blend.Style == BlendStyle::Cut) _blend.Time = 0;
  _blendTime = 0;
  _live = next;
  _live->Refresh(AtOnce);  // without damping, since the view jumps and doesn't travel
  const Ref<SceneObject> target = _live->Target();
  // Needs the refreshed pose of the new camera, so it can't move above Refresh.
  _keepsTarget = target && isSameSide(target->Position(), _from, _live->Pose());
  if (_keepsTarget) _fromAim = aim(_from, *target);
  Activated.Raise(_live, before);
}

void StateDrivenCamera::Refresh(float seconds) {
  // Negative seconds don't turn the blend back. A change below starts the time again at 0, so its
  // first frame still shows the old view unless it is a cut.
  _blendTime += std::max(seconds, 0.0f);
  const Ref<CameraView> wanted = States ? CameraOf(States->CurrentState()) : nullptr;
  if (wanted && wanted != _live) {
    activate(*wanted);
  } else if (_live) {
    // Also runs when the state has no camera; the last one then stays live.
    _live->Refresh(seconds);
  } else {
    // Without a first camera the output keeps its own view.
    return;
  }
  if (Output) Pose().ApplyTo(*Output);
}

CameraPose StateDrivenCamera::Pose() const {
  if (!_live) return Output ? CameraPose::Of(*Output) : CameraPose{};
  const CameraPose next = _live->Pose();
  if (!IsBlending()) return next;
  const float share = _blend.Share(_blendTime);
  CameraPose mixed = CameraPose::Between(_from, next, share);
  // Asked for again each time, since the target may be gone by now; then the rotations are mixed
  // directly. Otherwise the aims at both ends are mixed and put on the way from the mixed place to
  // the target, so at a share of 1 the result is the new camera's own rotation.
  const Ref<SceneObject> target = _keepsTarget ? _live->Target() : nullptr;
  // While it changes over, the camera keeps looking at what both ends of the way show; a camera that flies over its
  // target would whirl around.
  mixed.Rotation = target ? wayTo(target->Position(), mixed) * Quaternion::Slerp(_fromAim, aim(next, *target), share)
                          : upright(_from.Rotation, next.Rotation, share);
  return mixed;
}

void StateDrivenCamera::OnLateFrame() { Refresh(Time::Delta()); }
