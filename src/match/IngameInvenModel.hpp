#pragma once

#include <cstdint>

#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "protocol/common/Items.hpp"

struct TbBallEx;
struct TbClubStatusEx;
namespace PinewickRTNetClass {
struct ZRPlayerInfo;
}

// The clubs and balls that a player has brought to a match.
class IngameInvenModel {
 public:
  void Init(const PinewickRTNetClass::ZRPlayerInfo& player);

  OrderedMap<std::int64_t, Ptr<TbClubStatusEx>> clubs;  // by item
  OrderedMap<std::int32_t, Ptr<TbBallEx>> balls;        // by the ball's index
  PinewickCommon::ClubFittingOptionMap clubFittingOptions;

  // What the fitting options of one type add up to on a club.
  float FittingValue(std::int32_t club, std::int32_t optionType) const;
};
