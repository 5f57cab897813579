#pragma once

#include <vector>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "pictures/ChestParticleOption.hpp"
#include "screens/rewards/ParticleGoods.hpp"

// A chest that throws out what it holds.
class UiChestMeshObject : public Component {
 public:
  static constexpr float FallSeconds = 0.7f;

  Ref<Image> light;   // turns behind the chest, in the colour of what came out last
  Ref<Image> inside;  // of the lid, once that stands open
  Ref<Image> box, boxCover;
  Ref<Image> key;                                 // for the lock of a star chest
  std::vector<Sprite> boxes, boxCovers, insides;  // by grade
  std::vector<Sprite> nearpinBoxes, nearpinCovers;
  Ref<ParticleGoods> coinEffect;  // one burst at a time
  OptionalRef<SceneObject> coinEffectEndPos;
  std::vector<Sprite> rewardTextures;  // pictures of the goods that fly; chosen by their names
  ChestParticleOption chestParticleOption;
  FIELDS(light, inside, box, boxCover, key, boxes, boxCovers, insides, nearpinBoxes, nearpinCovers, coinEffect,
         coinEffectEndPos, rewardTextures, chestParticleOption)

  // Shows a closed chest that falls into its place. The first grade is 1. A grade without a chest looks like the
  // nearest one.
  void Initialize(std::int32_t chestGrade, bool nearpinChallenge);
  void MakeRoom();  // goes aside on a wide screen, where the cards stand beside it
  // The key comes from there and turns in the lock.
  void Unlock(const Ref<SceneObject>& keys);
  void Open();
  void FireRewardParticle(const Reward& reward);
  void StopAllCoinParticles() { coinEffect->SetActive(false); }

  void OnFrame() override;

 private:
  void swing(Image& part, float from, float to, float seconds, Ease ease, Callback<> then = {});

  bool _isOpen = false;
  float _age = 0;
  Tween _fall, _lid;
};
