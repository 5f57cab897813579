#include "screens/rewards/GrantedChest.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

bool GrantedChest::Show(const Maybe<PinewickCommon::ChestItem>& chest, std::int32_t chestIndex,
                        std::int32_t leagueGrade) {
  if (!chest) return false;
  const auto display = ViewModelContainer::Instance().SafeResolve<OpenBoxRewardItemsViewModel>();
  display->ReserveLeagueGrade(leagueGrade);
  const auto row = TableManager::Instance().ChestDatas.Find(chestIndex);
  if (row) display->OnRecvUsedChestGrade(std::int16_t(row->ChestGrade));
  ClientNetworkManager::Instance().WhenGetItemFromChest.Raise(chest);

  const bool isHome = SceneControler::IsIn(SCENE_TYPE::HOME);
  const bool knowsBag = PersonalUserData::Instance().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_MOVEBAGMENU_CLEAR);
  return isHome && !knowsBag && !chest->Club.OrEmpty().empty();
}
