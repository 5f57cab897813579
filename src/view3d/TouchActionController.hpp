#pragma once

#include <memory>

#include "engine/ui/Camera.hpp"
#include "foundation/ObjectPool.hpp"
#include "ui/ParticleObject.hpp"

// Answers taps on all that takes input with a spark, outside a match, and those on buttons and toggles with a click.
class TouchActionController : public Component {
 public:
  Template<ParticleObject> touchParticle;
  Ref<Camera> cam;                    // sees the sparks
  float soundActiveMinDistance = 10;  // pixels; a finger that moves farther drags
  FIELDS(touchParticle, cam, soundActiveMinDistance)

  void OnStart() override;
  void OnFrame() override;

 private:
  void answer() const;

  std::unique_ptr<ObjectPool<ParticleObject>> _particlePool;
  Vector2 _firstPos;
  bool _isOnControl = false;
  bool _clicks = false;  // whether the control has no sound of its own
};
