#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "screens/rewards/ParticleGoods.hpp"
#include "startup/ChestParticleOption.hpp"

// A chest that throws out what it holds.
class UiChestMeshObject : public Component {
 public:
  Ref<Image> box;
  std::vector<Sprite> boxes, nearpinBoxes;  // by grade
  Ref<ParticleGoods> coinEffect;            // one at a time
  OptionalRef<SceneObject> coinEffectEndPos;
  std::vector<Sprite> rewardTextures;  // what flies; chosen by their names
  ChestParticleOption chestParticleOption;
  FIELDS(box, boxes, nearpinBoxes, coinEffect, coinEffectEndPos, rewardTextures, chestParticleOption)

  // The first grade is 1. A grade without a chest looks like the nearest one.
  void Initialize(std::int32_t chestGrade, bool nearpinChallenge);
  void FireRewardParticle(const Reward& reward);
  void StopAllCoinParticles() { coinEffect->SetActive(false); }
};
