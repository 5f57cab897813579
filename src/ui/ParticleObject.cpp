/*
 * Plays a group of particle systems as one effect that can be used again. ActivateParticle places
 * the effect and starts it through PlayParticles; from then on OnFrame watches the systems, and a
 * PlayOnce effect is cleared and given back to its pool when none of them plays.
 */
#include "ui/ParticleObject.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(ParticleObject, "Particles/IMPACT_TIMING_CIRCLE", "Particles/IMPACT_DRAGED_BALL_GOOD_POWER",
          "Particles/IMPACT_DRAGED_BALL_SHOT", "Particles/HOLE_CUP_IN", "Particles/HOLE_CUP_CHECK",
          "Particles/EFF_HIT01", "Particles/CRITICAL_HIT", "Particles/NORMAL_HIT", "Particles/PERFACT_HIT",
          "Particles/BOUND_GRASS", "Particles/BOUND_SAND", "Particles/BOUDN_WATER",
          "Particles/IMPACT_DRAGED_BALL_OVER_POWER", "Particles/IMPACT_DRAGED_BALL_OVER_POWER_MAX",
          "Particles/UI_TOUCH", "Particles/GOLD_ARRIVED", "Particles/NORMAL_HIT_TEE", "Particles/NORMAL_HIT_ROUGH",
          "Particles/NORMAL_HIT_BUNKER", "Particles/PERFACT_HIT_TEE", "Particles/PERFACT_HIT_ROUGH",
          "Particles/PERFACT_HIT_BUNKER")

void ParticleObject::PlayParticles(bool, bool) {
  SetActive(true);
  for (const Ref<ParticleSystem>& system : particles) {
    system->SetActive(true);
    // TurnOffParticle leaves this false, so an effect from the pool would play without emitting.
    system->Emits = true;
    system->Play();
  }
}

void ParticleObject::ActivateParticle(bool startAtFirstFrame, const Ref<SceneObject>& parent) {
  PlayParticles(startAtFirstFrame, true);
  // Comes before the resets below, so that they count from the new parent.
  if (parent) Object().SetParent(parent.Get());
  Object().SetLocalPosition({});
  Object().SetLocalRotation({});
  Object().SetLocalScale(Vector3::One());
}

void ParticleObject::StopParticles() {
  for (const Ref<ParticleSystem>& system : particles) system->Stop();
}

void ParticleObject::TurnOffParticle() {
  for (const Ref<ParticleSystem>& system : particles) {
    system->Emits = false;
    system->Clear();
  }
}

void ParticleObject::OnFrame() {
  const auto plays = [](const Ref<ParticleSystem>& system) { return system && system->IsPlaying(); };
  // An empty list counts as finished, so such an effect goes back on its first frame.
  if (returnType != PoolReturnType::PlayOnce || std::any_of(particles.begin(), particles.end(), plays)) return;
  // Cleared before it goes back, or the next user would start with old particles.
  TurnOffParticle();
  ReturnToPool();
}
