/*
 * Sorts the inventory of a player into clubs and balls and joins each with its table data, so that
 * the match can look them up without the tables. Each Init starts from empty maps.
 */
#include "match/IngameInvenModel.hpp"

#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"

using PinewickCommon::ZRItemType;
using PinewickRTNetClass::ZRUserItem;

namespace {

void complain(std::string_view text, const ZRUserItem& item) {
  Log::Error(FormatText(text, item.ItemID, item.upgradeLevel, item.itemUID, item.ItemType));
}

}  // namespace

void IngameInvenModel::Init(const PinewickRTNetClass::ZRPlayerInfo& player) {
  clubs.clear();
  balls.clear();
  clubFittingOptions = player.ClubFittingOptions;
  for (const auto& item : player.Inventory.OrEmpty()) {
    if (!item) continue;
    if (item->ItemType == ZRItemType::CLUB) {
      const auto club = TheTables().ClubStatusDatas.Find(item->ItemID, item->upgradeLevel);
      // A club without table data is reported but still entered, so a lookup by its id can give
      // null.
      if (!club) complain("찾을 수 없는 클럽 정보 idx[{0}] level[{1}] uid[{2}] type[{3}]", *item);
      if (!clubs.Add(item->itemUID, club)) complain("two items have one id: idx[{0}] level[{1}] uid[{2}]", *item);
    }
    // Clubs go by the id of the single item, balls by their kind: two equal clubs can both be
    // there, while a second stack of one ball is reported and left out.
    const auto ball = TheTables().BallDatas.Find(item->ItemID);
    if (ball && !balls.Add(item->ItemID, Ptr<TbBallEx>::Make(*ball, item->quantity))) {
      complain("a ball is there twice: idx[{0}] level[{1}] uid[{2}]", *item);
    }
  }
}

float IngameInvenModel::FittingValue(std::int32_t club, std::int32_t optionType) const {
  const auto* options = clubFittingOptions.OrEmpty().Find(club);
  return options ? PersonalUserData::SumOfFittingOptions(*options, optionType) : 0;
}
