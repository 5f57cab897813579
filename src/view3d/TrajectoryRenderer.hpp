#pragma once

#include "engine/SceneObject.hpp"

class BallTrajectoryData;
struct Mesh;

// Shows a whole flight as a tube.
class TrajectoryRenderer : public Component {
 public:
  int mExtractCount = 100;    // points along the flight
  int mMeshDensity = 6;       // corners around the tube
  float mMeshRadius = 0.25f;  // metres
  FIELDS(mExtractCount, mMeshDensity, mMeshRadius)

  void MakeTrajectory(const BallTrajectoryData& data);
  void Show(bool show);

  void OnWake() override;

 private:
  Ref<SceneObject> _tube;
};
