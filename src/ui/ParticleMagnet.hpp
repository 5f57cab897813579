#pragma once

#include <vector>

#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"

// Pulls particles to a point, faster and faster; each one goes out where it arrives. The particles are the objects
// right below it.
class ParticleMagnet : public Component {
 public:
  float waitTime = 1;        // before the pull
  float endDistance = 0.1f;  // from the point at which a particle has arrived
  FIELDS(waitTime, endDistance)

  Callback<Vector3> whenParticleLastMove;  // the first one has arrived

  void StartMagnet(Vector3 target, float moveTime, Callback<> moveEndCallBack, bool rotate);
  void OnEnable() override { StartRoutine(pull()); }

 private:
  struct Particle {
    Ref<SceneObject> Object;
    Vector3 Start;
  };
  Routine pull();
  void move(std::vector<Particle>& particles, float way);

  Vector3 _targetPos;
  float _moveTime = 1;
  Callback<> _moveEndCallBack;
};
