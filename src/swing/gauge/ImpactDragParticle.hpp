#pragma once

#include <map>

#include "engine/Component.hpp"
#include "ui/ParticleObject.hpp"

class GaugeImpact;

// The sparks around the drawn-back ball: only a straight drag at full power or beyond strikes them.
class ImpactDragParticleView : public Component {
 public:
  // END for none.
  static ParticleType TypeFor(float power, float curl);

  void Follow(const GaugeImpact& gauge, const Component& ball);

 private:
  void play(ParticleType type);

  Ref<SceneObject> _ball;
  std::map<ParticleType, Ref<ParticleObject>> _particles;
  ParticleType _playing = ParticleType::END;
};
