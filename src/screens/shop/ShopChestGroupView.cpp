/*
 * Fills the chest shelf for the player's band of tours and finds the chest row behind a shop item.
 * OnWake takes the band's first tour, drops the rows that don't belong to it and gives the others
 * a card. A tap on a card goes through TryGetTbChest, which turns the item's first reward into a
 * tour and a grade, and opens the chest popup with the result.
 */
#include "screens/shop/ShopChestGroupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopChestGroupView, "Shop/Chests")

using PinewickCommon::ShopCategory;

// --- Which chest it is

Ptr<golf::TbChest> ShopChestGroupView::TryGetTbChest(std::int32_t shopIndex, bool useBonus) {
  const auto chests = TheTables().ChestDatas();
  const auto item = ShopGoods::Find(shopIndex);
  if (!item || !chests || item->Category != ShopCategory::Chest) return nullptr;
  const std::vector<Reward> goods = ShopGoods::Of(*item);
  if (goods.empty()) return nullptr;
  // The reward's type decides the tour and its index is the grade; together they are the key into
  // the chest table.
  const std::int32_t tour = GetMaxTourByRewardType(goods.front().Type), grade = goods.front().Index;
  return useBonus ? chests->TryGetBonusValue(tour, grade) : chests->TryGetValue(tour, grade);
}

std::int32_t ShopChestGroupView::GetMaxTourByRewardType(REWARD_TYPE type) {
  const std::int32_t tour = TheUser().GetMaxUnLockTour();
  // With tour 5 unlocked and 8 tours open, this type gives 6, other types 5. With tour 8 unlocked
  // it stays at 8, since no later tour is open.
  return type == REWARD_TYPE::ChestRandomUpTour ? std::min(tour + 1, TbTourEx::GetMaxOpenTour()) : tour;
}

std::int32_t ShopChestGroupView::GetMaxTourForChestRandomUpTour() {
  // The limit stays one below the last open tour. With 8 tours unlocked and open it is 7, so of
  // chests shown from tours 1, 4 and 8 the band begins at 4.
  const std::int32_t limit = std::min(TheUser().GetMaxUnLockTour(), TbTourEx::GetMaxOpenTour() - 1);
  std::int32_t tour = 0;
  for (const auto& item : ShopGoods::OnSale(ShopCategory::Chest)) {
    if (item->DisplayUnlockTour() <= limit) tour = std::max(tour, item->DisplayUnlockTour());
  }
  return tour;
}

std::int32_t ShopChestGroupView::BonusTour(const golf::TbChest& chest) {
  const auto clubs = TheTables().ClubDatas();
  std::int32_t highest = 0;
  if (clubs) {
    for (const auto& [index, club] : *clubs) highest = std::max(highest, club->TourGradeIdX);
  }
  // Capped by the highest tour that has clubs: a chest that names tour 9 gives 7 when the clubs
  // end at 7. Without a club table the result is 0.
  return std::min(highest, chest.BonusTourClubTour);
}

std::string ShopChestGroupView::BonusText(const golf::TbChest& chest) {
  if (chest.BonusTourClubCnt < 1) return "";
  return FormatText(GameText("SHOP_CHEST_BONUS"), chest.BonusTourClubCnt, BonusTour(chest));
}

// --- The shelf

void ShopChestGroupView::OnWake() {
  const std::int32_t tour = GetMaxTourForChestRandomUpTour();
  Rows<ShopData> items = itemsOf(ShopCategory::Chest);
  // Rows without goods must go here, as the loop below takes the first reward of the rest
  // unchecked.
  std::erase_if(items, [&](const auto& item) {
    const std::vector<Reward> goods = ShopGoods::Of(*item);
    return item->DisplayUnlockTour() != tour || goods.empty() || goods.front().Type != REWARD_TYPE::ChestRandomUpTour;
  });
  const auto& shown = cards(items.size());
  for (std::size_t i = 0; i < items.size(); ++i) {
    shown[i]->SetItem(items[i]->TbShop, ShopGoods::Of(*items[i]).front());
  }
}

void ShopChestGroupView::whenClicked(const ShopItemView& card) {
  const std::int32_t shopIndex = card.TbShop()->ShopIdX;
  const auto withBonus = TryGetTbChest(shopIndex, true);
  // Falls back to the plain chest when there is no bonus one. If both are missing, the popup isn't
  // opened.
  const auto chest = withBonus ? withBonus : TryGetTbChest(shopIndex, false);
  const auto popup = TheModels().SafeResolve<ShopChestPopupViewModel>();
  if (chest) popup->SetChest(card.TbShop(), chest);
}
