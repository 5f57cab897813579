#pragma once

#include <map>
#include <memory>

#include "foundation/SingletonMono.hpp"
#include "ui/ParticleObject.hpp"

// Hands out short effects of every kind, and takes them back.
class ParticleManager : public SingletonMono<ParticleManager> {
 public:
  // Plays an effect at its parent, or where it was last. None for a kind without a template.
  Ref<ParticleObject> ActivateParticle(ParticleType type, bool startAtFirstFrame, const Ref<SceneObject>& parent,
                                       PoolReturnType returnType);
  Ref<ParticleObject> ActiveParicleAtPosition(ParticleType type, Vector3 position, bool startAtFirstFrame,
                                              const Ref<SceneObject>& parent, PoolReturnType returnType);
  // The same from the first frame on, and none where there is no manager.
  static Ref<ParticleObject> Play(ParticleType type, const Ref<SceneObject>& parent, PoolReturnType returnType);

  void OnWake() override;

 private:
  std::map<ParticleType, std::unique_ptr<ObjectPool<ParticleObject>>> _particleContainer;
};
