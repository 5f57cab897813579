#pragma once

#include <array>

#include "engine/maths/Geometry.hpp"
#include "engine/ui/Camera.hpp"
#include "window/Matrix.hpp"

// The view of a camera, on a picture of some size.
struct WorldView {
  WorldView() = default;
  WorldView(const Camera& camera, Vector2 size);
  // The depth of a thing that is so many metres ahead, from 0 to 1.
  float DepthOf(float metres) const;

  Vector3 Eye;
  Quaternion Turn;
  Vector2 Half{1, 1};  // half of what is seen at the distance 1, or at all distances without perspective
  Vector2 Aside;       // the middle of the picture, measured in the same way
  Matrix ToClip;
  float Pixels = 1;     // pixels of one metre at the distance 1
  unsigned Mask = ~0U;  // layers that are seen
  bool UsesAllLights = false;
};

// Tells which things can't be on the picture, by the box around each.
class Frustum {
 public:
  // `toClip` leads from the places of the boxes to the picture.
  explicit Frustum(const Matrix& toClip);
  bool Reaches(const Bounds& box) const;

 private:
  struct Side {
    Vector3 Inwards;
    float Away;
  };
  std::array<Side, 5> _sides;  // all sides but the farthest
};
