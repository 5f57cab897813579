#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"

// Lies over the course when the camera jumps: what was seen last fades away over another player's shot, and between two
// turns the picture is black for a moment.
class FadeoutCapture : public Component {
 public:
  Ref<RawImage> image;
  Ref<Image> black;
  float mDuration = 0.35f;  // seconds
  Curve mAlphaCurve = Curve::EaseInOut(0, 1, 1, 0);
  FIELDS(image, black, mDuration, mAlphaCurve)

  void StartFadeOut();

  void OnStart() override;

 private:
  Routine fade();

  Ref<Camera> _cameras;  // takes the picture
  RoutineSlot _fading;
};
