#pragma once

#include <array>

#include "engine/maths/Geometry.hpp"
#include "engine/ui/Camera.hpp"
#include "window/Matrix.hpp"

// What a camera sees, on a picture of some size.
struct WorldView {
  WorldView() = default;
  WorldView(const Camera& camera, Vector2 size);
  // Of what is so many metres ahead, from 0 to 1.
  float DepthOf(float metres) const;

  Vector3 Eye;
  Quaternion Turn;
  Vector2 Half{1, 1};  // of what is seen at the distance 1, or always without perspective
  Vector2 Aside;       // where the middle of the picture is, there
  Matrix ToClip;
  float Pixels = 1;     // of one metre at the distance 1
  unsigned Mask = ~0U;  // of the layers that are seen
  bool UsesAllLights = false;
};

// Tells what can't be on the picture, by the box around it.
class Frustum {
 public:
  // From the places of the boxes.
  explicit Frustum(const Matrix& toClip);
  bool Reaches(const Bounds& box) const;

 private:
  struct Side {
    Vector3 Inwards;
    float Away;
  };
  std::array<Side, 5> _sides;  // all but the farthest
};
