#pragma once

#include "engine/Fields.hpp"
#include "engine/cameras/VirtualCamera.hpp"

// Leaves some ground at the lower edge of the picture when a camera looks up to a high ball: nobody understands a
// picture of the sky alone. First the ball rises in it, then the camera sees more.
class GroundInView : public CameraCorrection {
 public:
  float strip = 8;       // degrees below the horizon that are seen
  float highest = 0.8f;  // how far the ball rises: 1 is the upper edge
  float widest = 84;     // degrees that are seen at most
  FIELDS(strip, highest, widest)

  void Correct(CameraPose& pose) const override;
};
