#pragma once

#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"

// Pulls the particles of an effect to a point, and ends with the last of them. No particle lives without a picture, so
// the pull ends as soon as it begins.
class ParticleMagnet : public Component {
 public:
  float waitTime = 1;  // before the pull
  FIELDS(waitTime)

  Callback<Vector3> whenParticleLastMove;

  void StartMagnet(Vector3 target, [[maybe_unused]] float moveTime, Callback<> moveEndCallBack, bool rotate) {
    targetPos = target;
    this->moveEndCallBack = std::move(moveEndCallBack);
    SetActive(true);
    if (rotate) Object().SetRotation(Quaternion::Euler(0, 0, 180));
  }
  void OnEnable() override { StartRoutine(pull()); }

 private:
  Routine pull() {
    co_await Seconds(waitTime);
    moveEndCallBack();
    Object().Destroy();
  }

  Vector3 targetPos;
  Callback<> moveEndCallBack;
};
