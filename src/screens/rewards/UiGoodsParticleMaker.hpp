#pragma once

#include <memory>

#include "engine/Template.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/Reward.hpp"
#include "screens/rewards/ParticleGoods.hpp"

// Lets goods fly from where they were earned to where they are counted, and answers every gem that the player spends.
// Whoever lets them fly adds them to the player's state himself. Positions are those of the UI's world.
class UiGoodsParticleMaker : public SingletonMono<UiGoodsParticleMaker> {
 public:
  Template<ParticleGoods> goodsParticleTemplate;
  FIELDS(goodsParticleTemplate)

  // Does nothing in a scene that has no maker.
  static void Fly(const Reward& reward, const SceneObject& from);

  // `idx` is the Index of a Reward. Outside the home screen the goods only burst out.
  void SpawnGetItemParticle(Vector3 spawnPosit, REWARD_TYPE type, std::int32_t rewardAmount, std::int32_t idx);
  void SpawnBustParticle(Vector3 spawnPosit, REWARD_TYPE type, std::int32_t rewardAmount, std::int32_t idx);
  // Lets a picture of the caller's fly to a place of his. It can spin on its way.
  void SpawnItemParticle(Vector3 spawnPos, Ref<SceneObject> targetTr, const Sprite& picture, std::int32_t rewardAmount,
                         bool useAni, bool userStarSound);

  // Where goods of a kind are counted; none where that isn't on the screen.
  static Ref<SceneObject> GetTargetTransform(REWARD_TYPE type);
  static void PlaySound(REWARD_TYPE type, std::int32_t idx);

  void OnWake() override;
  void OnDestroyed() override;

 private:
  void spawn(const Sprite& picture, std::int32_t amount, Vector3 from, Ref<SceneObject> target, Vector3 turn);
  void whenGemUsed();

  Ref<SceneObject> _sky;  // holds the flying pictures
  std::unique_ptr<ObjectPool<ParticleGoods>> _pool;
  Vector2 _lastTouch;  // of the touch that made the last request
};
