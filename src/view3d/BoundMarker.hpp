#pragma once

#include "engine/SceneObject.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "protocol/SimEnums.hpp"

// Marks where a ball has bounced: a cube on the ground, or the direction in which an object has thrown it back.
class BoundMarker : public Component {
 public:
  Ref<TrailRenderer> mNormal;
  float mLineScale = 5;  // length of the line in metres
  float size = 0.5f;     // of the cube
  FIELDS(mNormal, mLineScale, size)

  void Show(Vector3 position, bool rotated);
  void Show(Vector3 position, BOUND_RESULT result, Vector3 normal);
  void SetNormal(Vector3 normal);
  void Hide();

  void OnWake() override;

 private:
  Ref<SceneObject> _cube;
};
