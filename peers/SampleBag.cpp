#include "peers/SampleBag.hpp"

#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"

using namespace PinewickRTNetClass;

void GiveClubs(ZRPlayerInfo& player, const ClubDatas& clubs, int number, int level) {
  constexpr int clubsOfAType = 100;
  player.SelectedBallIdx = TbBallEx::defaultBallIdx;
  auto& items = player.Inventory.Emplace();
  auto& bag = player.BagItem.Emplace();
  for (const auto& [index, club] : clubs) {
    if (index % clubsOfAType != number) continue;
    items.push_back(ZRUserItem{index, index, PinewickCommon::ZRItemType::CLUB, level, 1, 0});
    bag.push_back(ZRBagItemInfo{1, index, std::int16_t(Number(club->ClubType))});
  }
}

void GiveClubsOf(const ZRPlayerInfo& owner, ZRPlayerInfo& player) {
  if (owner.BagItem.OrEmpty().empty()) return;
  const std::int32_t bag = owner.GolfBagSlot.OrEmpty().SelectedSlot;
  auto& places = player.BagItem.Emplace();
  auto& items = player.Inventory.Emplace();
  for (const auto& place : *owner.BagItem) {
    if (!place || place->BagIndex != bag) continue;
    places.push_back(place);
    for (const auto& item : owner.Inventory.OrEmpty()) {
      if (item && item->itemUID == place->ItemUID) items.push_back(item);
    }
  }
  player.GolfBagSlot = owner.GolfBagSlot;
  player.ClubFittingOptions = owner.ClubFittingOptions;
}

void GiveClubs(ZRPlayerInfo& player, int number, int level) {
  if (const auto clubs = TheTables().ClubDatas()) GiveClubs(player, *clubs, number, level);
}
