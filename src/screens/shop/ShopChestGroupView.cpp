#include "screens/shop/ShopChestGroupView.hpp"

#include <algorithm>

#include "gameclient/PersonalUserData.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"

Ptr<golf::TbChest> ShopChestGroupView::TryGetTbChest(std::int32_t shopIndex, bool useBonus) {
  TableManager& tables = TableManager::Instance();
  const auto items = tables.ShopDatas();
  const auto packages = tables.ShopPackageDatas();
  const auto chests = tables.ChestDatas();
  const auto item = items ? items->TryGetValue(shopIndex) : nullptr;
  if (!item || !packages || !chests || item->Category != PinewickCommon::ShopCategory::Chest) return nullptr;
  const auto package = packages->TryGetValue(item->GoodsIndex());
  if (!package || package->Rewards().empty()) return nullptr;
  const Reward& reward = package->Rewards().front();
  const std::int32_t tour = GetMaxTourByRewardType(reward.Type);
  return useBonus ? chests->TryGetBonusValue(tour, reward.Index) : chests->TryGetValue(tour, reward.Index);
}

std::int32_t ShopChestGroupView::GetMaxTourByRewardType(REWARD_TYPE type) {
  const std::int32_t tour = PersonalUserData::Instance().GetMaxUnLockTour();
  return type == REWARD_TYPE::ChestRandomUpTour ? std::min(tour + 1, TbTourEx::GetMaxOpenTour()) : tour;
}
