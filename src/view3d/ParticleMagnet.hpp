#pragma once

#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"

// Pulls an effect to a point, faster and faster, and ends there.
class ParticleMagnet : public Component {
 public:
  float waitTime = 1;        // before the pull
  float endDistance = 0.1f;  // where the pull has arrived
  FIELDS(waitTime, endDistance)

  Callback<Vector3> whenParticleLastMove;

  void StartMagnet(Vector3 target, float moveTime, Callback<> moveEndCallBack, bool rotate);
  void OnEnable() override { StartRoutine(pull()); }

 private:
  Routine pull();

  Vector3 targetPos;
  float moveTime = 1;
  Callback<> moveEndCallBack;
};
