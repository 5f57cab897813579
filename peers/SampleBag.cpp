#include "peers/SampleBag.hpp"

#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"

using namespace PinewickRTNetClass;

void GiveClubs(ZRPlayerInfo& player, int number, int level) {
  constexpr int clubsOfAType = 100;
  const auto clubs = TableManager::Instance().ClubDatas();
  if (!clubs) return;
  auto& items = player.Inventory.Emplace();
  auto& bag = player.BagItem.Emplace();
  for (const auto& [index, club] : *clubs) {
    if (index % clubsOfAType != number) continue;
    items.push_back(ZRUserItem{index, index, PinewickCommon::ZRItemType::CLUB, level, 1, 0});
    bag.push_back(ZRBagItemInfo{1, index, std::int16_t(Number(club->ClubType))});
  }
}
