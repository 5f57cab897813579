#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "protocol/CommonEnums.hpp"

namespace PinewickGame {
struct Protocol;
}

// Asks the game server for an item of the shop, each category in its own way.
class ShopPurchasePacketSender {
 public:
  // None for a category whose items aren't bought by such a request.
  static Ptr<PinewickGame::Protocol> RequestFor(PinewickCommon::ShopCategory category, std::int32_t shopIndex);
  // False when there is no such request.
  static bool Send(PinewickCommon::ShopCategory category, std::int32_t shopIndex);
};
