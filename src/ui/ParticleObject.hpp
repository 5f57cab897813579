#pragma once

#include <cstdint>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "foundation/ObjectPool.hpp"

ENUM(ParticleType, std::int32_t, IMPACT_TIMING_CIRCLE, IMPACT_DRAGED_BALL_GOOD_POWER, IMPACT_DRAGED_BALL_SHOT,
     HOLE_CUP_IN, HOLE_CUP_CHECK, EFF_HIT01, CRITICAL_HIT, NORMAL_HIT, PERFACT_HIT, BOUND_GRASS, BOUND_SAND,
     BOUDN_WATER, IMPACT_DRAGED_BALL_OVER_POWER, IMPACT_DRAGED_BALL_OVER_POWER_MAX, UI_TOUCH, NORMAL_HIT_TEE,
     NORMAL_HIT_ROUGH, NORMAL_HIT_BUNKER, PERFACT_HIT_TEE, PERFACT_HIT_ROUGH, PERFACT_HIT_BUNKER, END = 2147483647)

// Particle systems that are played together and used again.
class ParticleObject : public PoolItem {
 public:
  ::ParticleType ParticleType = ::ParticleType::END;
  std::vector<Ref<ParticleSystem>> particles{1};
  FIELDS_OF(PoolItem, ParticleType, particles)

  void PlayParticles(bool startAtFirstFrame, bool usePlayFunc);
  // Plays the effect below a parent, or where it stands without one.
  void ActivateParticle(bool startAtFirstFrame, const Ref<SceneObject>& parent);
  void TurnOffParticle();
  void StopParticles();

  // For an effect that is taken once and then switched.
  void PlayParticlesByObject() { SetActive(true); }
  void TurnOffParticlesByObject() { SetActive(false); }

  // An effect that plays once goes back to its pool when nothing of it plays any more.
  void OnFrame() override;
};
