#pragma once

#include "engine/maths/Curve.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"

// Lies over the course when the camera jumps: what was seen last fades away over another player's shot, and between two
// turns it is dark for a moment.
class FadeoutCapture : public Component {
 public:
  Ref<RawImage> image;
  Ref<Image> dark;
  float mDuration = 0.35f;  // seconds
  Curve mAlphaCurve = Curve::EaseInOut(0, 1, 1, 0);
  FIELDS(image, dark, mDuration, mAlphaCurve)

  void StartFadeOut();

  void OnStart() override;

 private:
  Routine fade();

  Ref<Camera> mCameras;  // takes the picture
};
