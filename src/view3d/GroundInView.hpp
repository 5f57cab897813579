#pragma once

#include "engine/Fields.hpp"
#include "engine/cameras/VirtualCamera.hpp"

// Leaves some ground at the lower edge of the picture when a camera looks up to a high ball: nobody understands a
// picture of the sky alone. First the ball rises in it, then the camera sees more.
class GroundInView : public CameraCorrection {
 public:
  float strip = 8;       // degrees below the horizon that are seen
  float high = 0.3f;     // how far the ball rises: 1 is the upper edge. Words stand above that
  float highest = 0.8f;  // where the camera can't see more
  float widest = 84;     // degrees that are seen at most
  FIELDS(strip, high, highest, widest)

  void Correct(CameraPose& pose) const override;
};

// Sees so much more that the flag is in the picture when it stands above the ball: up a slope, and nothing hides it.
// The ball stays where it is on the screen.
class FlagInView : public CameraCorrection {
 public:
  float height = 2;      // metres of the flagstick that are to be seen
  float farthest = 120;  // metres; beyond that nobody aims at the flag
  float widest = 66;     // degrees
  FIELDS(height, farthest, widest)

  void Correct(CameraPose& pose) const override;
};

// Lifts a camera that follows something into a hill or the wall of a bunker, and still looks at the ball.
class OverGround : public CameraCorrection {
 public:
  float height = 0.7f;  // metres over the ground, at least
  FIELDS(height)

  void Correct(CameraPose& pose) const override;
};

// Goes a part of the way to what the camera looks at, which grows where it is in the picture.
class StepNearer : public CameraCorrection {
 public:
  float distance = 1;  // what is left of it
  FIELDS(distance)

  void Correct(CameraPose& pose) const override;
};

// Steps aside, and still looks at the ball: what stands right before the camera would hide it.
class StepAside : public CameraCorrection {
 public:
  float metres = 0;  // to the right
  FIELDS(metres)

  void Correct(CameraPose& pose) const override;
};
