#include "screens/rewards/UiChestMeshObject.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "screens/rewards/RewardLook.hpp"

COMPONENT(UiChestMeshObject)

void UiChestMeshObject::Initialize(std::int32_t chestGrade, bool nearpinChallenge) {
  const std::vector<Sprite>& looks = nearpinChallenge ? nearpinBoxes : boxes;
  const std::int32_t place = std::clamp(chestGrade - 1, 0, std::max(std::int32_t(looks.size()) - 1, 0));
  box->Sprite = looks.empty() ? Sprite() : looks[std::size_t(place)];
  StopAllCoinParticles();
}

void UiChestMeshObject::FireRewardParticle(const Reward& reward) {
  if (reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL) return StopAllCoinParticles();
  const bool isClub = reward.Type == REWARD_TYPE::CLUB;
  const std::string word =
      isClub ? EnumName(RewardLook::CLUBTYPE(RewardLook::ClubGrade(reward))) : EnumName(reward.Type);
  coinEffect->SetActive(true);
  coinEffect->Play(RewardLook::FindByWord(rewardTextures, word),
                   chestParticleOption.GetRewardAmount(reward.Type, reward.Amount), box->Object().Position(),
                   coinEffectEndPos);
}
