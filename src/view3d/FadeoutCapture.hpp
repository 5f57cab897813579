#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"

// Lies over the course when the camera jumps to another player's shot or the next turn: what was seen last fades away.
class FadeoutCapture : public Component {
 public:
  Ref<RawImage> image;
  float mDuration = 0.35f;  // seconds
  Curve mAlphaCurve = Curve::EaseInOut(0, 1, 1, 0);
  FIELDS(image, mDuration, mAlphaCurve)

  void StartFadeOut();

  void OnStart() override;

 private:
  Routine fade();

  Ref<Camera> _cameras;  // takes the picture
  RoutineSlot _fading;
};
