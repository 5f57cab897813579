/*
 * Builds the five bags of a player in layers and remembers which is in use. Init first gives all
 * bags a 0 for each basic club type, then lays over them what chosenBags accepts from the server's
 * list, completed with basic clubs from the inventory. SetEquipIndex then picks the bag that
 * CurrentEquipClubUids returns.
 */
#include "match/IngameEquipModel.hpp"

#include <algorithm>

#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::ZRBagItemInfo;
using PinewickRTNetClass::ZRPlayerInfo;

namespace {

std::string nameOf(const ZRPlayerInfo& player) {
  return player.UserDetail ? player.UserDetail->Nickname.OrEmpty() : std::string();
}

bool hasItem(const ZRPlayerInfo& player, std::int64_t uid) {
  return std::ranges::any_of(player.Inventory.OrEmpty(), [uid](auto& item) { return item && item->itemUID == uid; });
}

IngameEquipModel::Bag emptyBag(const ClubDatas& clubs) {
  IngameEquipModel::Bag bag;
  for (const auto& [index, club] : clubs) {
    if (club->IsBasicItem()) bag.Add(club->ClubType, 0);
  }
  return bag;
}

// Each text gets the same four values and picks by number: {0} name, {1} bag, {2} club type, {3}
// item.
void complain(std::string_view text, const ZRPlayerInfo& player, const ZRBagItemInfo& entry) {
  Log::Error(FormatText(text, nameOf(player), entry.BagIndex, CLUB_TYPE(entry.ClubType), entry.ItemUID));
}

// The bags that the server names, each with the clubs chosen for it. An entry that makes no sense doesn't count.
OrderedMap<std::int32_t, IngameEquipModel::Bag> chosenBags(const ZRPlayerInfo& player) {
  OrderedMap<std::int32_t, IngameEquipModel::Bag> bags;
  for (const auto& entry : player.BagItem.OrEmpty()) {
    if (!entry) continue;
    if (entry->BagIndex < 1 || entry->BagIndex > IngameEquipModel::BagCount) {
      complain("{0} has no bag {1}", player, *entry);
      continue;
    }
    // The bag comes into being before its entry is checked, so a bag with nothing but bad entries
    // still gets the basic clubs of the inventory in Init.
    IngameEquipModel::Bag& bag = bags[entry->BagIndex];
    if (entry->ClubType < 0 || entry->ClubType >= Number(CLUB_TYPE::TYPE_COUNT)) {
      complain("{0} 의 {1} 번째 가방에 알수 없는 클럽타입이 있음", player, *entry);
    } else if (!hasItem(player, entry->ItemUID)) {
      complain("{0} has no item {3} for the {2} of bag {1}", player, *entry);
    } else if (!bag.Add(CLUB_TYPE(entry->ClubType), entry->ItemUID)) {
      complain("{0} 의 {1} 번째 가방에 알수 없는 클럽타입이 중복 {2}", player, *entry);
    }
  }
  return bags;
}

}  // namespace

void IngameEquipModel::Init(const ZRPlayerInfo& player, std::int32_t bag) {
  const auto clubs = TheTables().ClubDatas();
  Equips.fill(clubs ? emptyBag(*clubs) : Bag());

  for (auto& [number, chosen] : chosenBags(player)) {
    for (const auto& item : player.Inventory.OrEmpty()) {
      const auto club = item && clubs ? clubs->TryGetValue(item->ItemID) : nullptr;
      // Add refuses a type that is already there, so a chosen club wins over the basic one.
      if (club && club->IsBasicItem()) chosen.Add(club->ClubType, item->itemUID);
    }
    // chosenBags lets only 1 to 5 through, so bag 5 lands in slot 4 and the index stays in range.
    for (const auto& [type, uid] : chosen) Equips[std::size_t(number - 1)][type] = uid;
  }
  SetEquipIndex(bag);
}

void IngameEquipModel::SetEquipIndex(std::int32_t bag) {
  if (bag > BagCount) return Log::Error(FormatText("there is no bag {0}", bag));
  // With 0 or less the bag in use stays, but listeners still get the number.
  if (bag > 0) _current = std::size_t(bag - 1);
  WhenChangedEquipIndex = bag;
}

const IngameEquipModel::Bag& IngameEquipModel::CurrentEquipClubUids() const {
  static const Bag none;
  // _current starts at 5, one past the last slot, which leads to the shared empty bag.
  return _current < Equips.size() ? Equips[_current] : none;
}
