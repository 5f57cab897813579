#include "match/IngameInvenModel.hpp"

#include <algorithm>
#include <limits>

#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"

using enum CLUB_FITTING_OPTION_TYPE;
using PinewickCommon::ZRItemType;
using PinewickRTNetClass::ZRUserItem;

namespace {

void complain(std::string_view text, const ZRUserItem& item) {
  Log::Error(FormatText(text, item.ItemID, item.upgradeLevel, item.itemUID, item.ItemType));
}

float mostOf(CLUB_FITTING_OPTION_TYPE type) {
  switch (type) {
    case ACCURACY:
    case IMPACT:
    case TOP_SPIN:
    case BACK_SPIN:
    case CURL:
    case WIND_RESISTANCE:
      return 100;
    case GUIDE:
      return 5;
    default:
      return std::numeric_limits<float>::max();
  }
}

CLUB_FITTING_OPTION_TYPE optionOf(CLUB_ABIL_TYPE ability) {
  switch (ability) {
    case CLUB_ABIL_TYPE::POWER:
      return POWER;
    case CLUB_ABIL_TYPE::ACCURACY:
      return ACCURACY;
    case CLUB_ABIL_TYPE::IMPACT:
      return IMPACT;
    case CLUB_ABIL_TYPE::TOP_SPIN:
      return TOP_SPIN;
    case CLUB_ABIL_TYPE::BACK_SPIN:
      return BACK_SPIN;
    case CLUB_ABIL_TYPE::CURL:
      return CURL;
    case CLUB_ABIL_TYPE::BALL_GUIDE:
      return GUIDE;
    case CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE:
      return PERFECT_SHOT_DEGREE;
    case CLUB_ABIL_TYPE::WIND_RESISTANCE:
      return WIND_RESISTANCE;
    default:
      return NONE;
  }
}

}  // namespace

void IngameInvenModel::Init(const PinewickRTNetClass::ZRPlayerInfo& player) {
  clubs.clear();
  balls.clear();
  clubFittingOptions = player.ClubFittingOptions;
  const auto clubRows = TableManager::Instance().ClubStatusDatas();
  const auto ballRows = TableManager::Instance().BallDatas();
  for (const auto& item : player.Inventory.OrEmpty()) {
    if (!item) continue;
    if (item->ItemType == ZRItemType::CLUB) {
      const auto club = clubRows ? clubRows->TryGetValue(item->ItemID, item->upgradeLevel) : nullptr;
      if (!club) complain("찾을 수 없는 클럽 정보 idx[{0}] level[{1}] uid[{2}] type[{3}]", *item);
      if (!clubs.Add(item->itemUID, club)) complain("two items have one id: idx[{0}] level[{1}] uid[{2}]", *item);
    }
    const auto ball = ballRows ? FindRow(*ballRows, item->ItemID) : nullptr;
    if (ball && !balls.Add(item->ItemID, Ptr<TbBallEx>::Make(*ball, item->quantity))) {
      complain("a ball is there twice: idx[{0}] level[{1}] uid[{2}]", *item);
    }
  }
}

float IngameInvenModel::FittingValue(std::int32_t club, CLUB_FITTING_OPTION_TYPE type) const {
  const auto* options = clubFittingOptions.OrEmpty().Find(club);
  if (options == nullptr) return 0;
  float sum = 0;
  for (const auto& option : options->OrEmpty()) {
    if (option && option->OptionType == Number(type)) sum += option->EffectValue;
  }
  return std::min(sum, mostOf(type));
}

float IngameInvenModel::FittingValue(std::int32_t club, CLUB_ABIL_TYPE ability) const {
  const CLUB_FITTING_OPTION_TYPE type = optionOf(ability);
  return type == NONE ? 0 : FittingValue(club, type);
}
