#pragma once

#include <cstdint>

#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/common/Items.hpp"

struct TbBallEx;
struct TbClubStatusEx;
namespace PinewickRTNetClass {
struct ZRPlayerInfo;
}

// The kinds of fitting options, as they travel.
ENUM(CLUB_FITTING_OPTION_TYPE, std::int32_t, NONE, POWER, ACCURACY, IMPACT, GUIDE, TOP_SPIN, BACK_SPIN, CURL,
     PERFECT_SHOT_DEGREE = 101, WIND_RESISTANCE, LUCKY_SHOT = 201, FULL_GUIDE)

// The clubs and balls that a player has brought to a match.
class IngameInvenModel {
 public:
  void Init(const PinewickRTNetClass::ZRPlayerInfo& player);

  OrderedMap<std::int64_t, Ptr<TbClubStatusEx>> clubs;  // by item
  OrderedMap<std::int32_t, Ptr<TbBallEx>> balls;        // by the ball's index
  PinewickCommon::ClubFittingOptionMap clubFittingOptions;

  // What the options of a club add up to, at most as much as counts.
  float FittingValue(std::int32_t club, CLUB_FITTING_OPTION_TYPE type) const;
  // 0 for an ability that no option improves.
  float FittingValue(std::int32_t club, CLUB_ABIL_TYPE ability) const;
};
