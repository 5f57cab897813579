#pragma once

#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/cameras/VirtualCamera.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/shows/Animator.hpp"

// The way from one camera to the next.
ENUM(BlendStyle, std::int32_t, Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom)
struct BlendDefinition {
  BlendStyle Style = BlendStyle::EaseInOut;
  float Time = 0;  // seconds
  Curve CustomCurve;
  FIELDS(Style, Time, CustomCurve)

  float Share(float seconds) const;  // of the new camera
};

// For a pair of cameras, by the names of their objects.
struct CustomBlend {
  static constexpr std::string_view AnyCamera = "**ANY CAMERA**";

  std::string From, To;
  BlendDefinition Blend;
  FIELDS(From, To, Blend)
};

// Gives a real camera the view that belongs to the state of an animator, and leads it over from one to the next.
class StateDrivenCamera : public CameraView {
 public:
  struct Instruction {
    std::string State;
    Ref<CameraView> Camera;
    FIELDS(State, Camera)
  };

  OptionalRef<Animator> States;
  OptionalRef<Camera> Output;
  std::vector<Instruction> Instructions;  // a state without one leaves the view as it is
  std::vector<CustomBlend> CustomBlends;
  BlendDefinition DefaultBlend;
  Maybe<BlendDefinition> NextBlend;  // of the coming change alone, whatever the others say
  FIELDS(States, Output, Instructions, CustomBlends, DefaultBlend)

  Ref<CameraView> Live() const { return _live; }
  // None for a state that has no camera.
  Ref<CameraView> CameraOf(std::string_view state) const;
  bool IsBlending() const { return _blendTime < _blend.Time; }
  // With the new one and the one before.
  Signal<Ref<CameraView>, Ref<CameraView>> Activated;

  void Refresh(float seconds) override;
  CameraPose Pose() const override;
  void OnLateFrame() override;

 private:
  void activate(CameraView& next);
  BlendDefinition blendTo(CameraView& next) const;

  Ref<CameraView> _live;
  CameraPose _from;     // the view when the blend began
  Quaternion _fromAim;  // how far that view looked past the new camera's target
  bool _keepsTarget = false;
  BlendDefinition _blend;
  float _blendTime = 0;
};
