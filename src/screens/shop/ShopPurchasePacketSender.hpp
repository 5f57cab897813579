#pragma once

#include <cstdint>

#include "protocol/CommonEnums.hpp"

// Asks the game server for an item of the shop, each category in its own way.
class ShopPurchasePacketSender {
 public:
  // False for a category in which nothing is bought like this.
  static bool Send(PinewickCommon::ShopCategory category, std::int32_t shopIndex);
};
