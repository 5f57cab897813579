/*
 * Starts all particle systems of an effect together and, for PlayOnce, gives the effect back to
 * its pool once none of them plays. It is turned off before the return, so that the next use does
 * not begin with old particles.
 */
#include "view3d/ParticleObject.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"

COMPONENT(ParticleObject)

void ParticleObject::PlayParticles(bool, bool) {
  SetActive(true);
  for (const Ref<ParticleSystem>& system : particles) {
    system->SetActive(true);
    system->Emits = true;
    system->Play();
  }
}

void ParticleObject::TurnOffParticle() {
  for (const Ref<ParticleSystem>& system : particles) {
    system->Emits = false;
    system->Clear();
  }
}

void ParticleObject::OnFrame() {
  const auto plays = [](const Ref<ParticleSystem>& system) { return system && system->IsPlaying(); };
  if (returnType != PoolReturnType::PlayOnce || std::any_of(particles.begin(), particles.end(), plays)) return;
  TurnOffParticle();
  ReturnToPool();
}
