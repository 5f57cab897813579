/*
 * Keeps one pool of effects for each particle type that has a template, and hands effects out of
 * it. OnWake fills the map from the templates under "Particles"; the calls that activate an effect
 * only look the type up there, and return null when it has no pool.
 */
#include "view3d/ParticleManager.hpp"

#include "engine/Template.hpp"

COMPONENT(ParticleManager)

void ParticleManager::OnWake() {
  for (const Ref<SceneObject>& drawn : Templates::In("Particles")) {
    const Ref<ParticleObject> effect = drawn->Get<ParticleObject>();
    if (!effect) continue;
    // END marks a template whose type is not set; its name is then tried as the name of the type.
    // If that leaves END, the template gets no pool.
    if (effect->ParticleType == ParticleType::END) TryParseEnum(drawn->Name(), effect->ParticleType);
    // The first template of a type wins, and a later one of the same type is skipped.
    if (effect->ParticleType == ParticleType::END || _particleContainer.contains(effect->ParticleType)) continue;
    _particleContainer[effect->ParticleType] =
        std::make_unique<ObjectPool<ParticleObject>>(effect, effect->InitNum(), Object());
  }
}

Ref<ParticleObject> ParticleManager::ActivateParticle(ParticleType type, bool startAtFirstFrame,
                                                      const Ref<SceneObject>& parent, PoolReturnType returnType) {
  const auto pool = _particleContainer.find(type);
  if (pool == _particleContainer.end()) return nullptr;
  ParticleObject& effect = pool->second->GetItem(returnType);
  effect.ActivateParticle(startAtFirstFrame, parent);
  return effect;
}

Ref<ParticleObject> ParticleManager::ActiveParicleAtPosition(ParticleType type, Vector3 position,
                                                             bool startAtFirstFrame, const Ref<SceneObject>& parent,
                                                             PoolReturnType returnType) {
  const Ref<ParticleObject> effect = ActivateParticle(type, startAtFirstFrame, parent, returnType);
  // The position is set after the activation, so that it has the last word over the place the
  // parent gives.
  if (effect) effect->Object().SetPosition(position);
  return effect;
}

Ref<ParticleObject> ParticleManager::Play(ParticleType type, const Ref<SceneObject>& parent,
                                          PoolReturnType returnType) {
  const auto manager = Instance();
  return manager ? manager->ActivateParticle(type, true, parent, returnType) : nullptr;
}
