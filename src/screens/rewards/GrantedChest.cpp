/*
 * Passes a granted chest on to the reward display and works out whether the player must be led to
 * his bag. The league grade and the chest grade go to the display before the chest itself is
 * raised, so they are in place when listeners react.
 */
#include "screens/rewards/GrantedChest.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

// The grade of the chest to show. A random chest fits every tour, and its index is its grade.
static Maybe<std::int32_t> gradeOf(const Reward& reward) {
  if (reward.Type != REWARD_TYPE::BOX) return reward.Index;
  const auto row = TheTables().ChestDatas.Find(reward.Index);
  return row ? Maybe<std::int32_t>(row->ChestGrade) : Maybe<std::int32_t>();
}

bool GrantedChest::Show(const Maybe<PinewickCommon::ChestItem>& chest, const Reward& reward, std::int32_t leagueGrade) {
  if (!chest) return false;
  const auto display = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  display->ReserveLeagueGrade(leagueGrade);
  // For a BOX the grade comes from its table row. Without that row the display is told no grade,
  // but the chest is still raised.
  if (const auto grade = gradeOf(reward)) display->OnRecvUsedChestGrade(std::int16_t(*grade));
  TheNetwork().WhenGetItemFromChest.Raise(chest);

  const bool isHome = SceneControler::IsIn(SCENE_TYPE::HOME);
  const bool knowsBag = TheUser().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_MOVEBAGMENU_CLEAR);
  return isHome && !knowsBag && !chest->Club.OrEmpty().empty();
}
