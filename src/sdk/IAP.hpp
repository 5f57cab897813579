#pragma once

#include "protocol/norvik/Enums.hpp"

namespace Norvik {

// Purchases with real money.
class IAP {
 public:
  // The store that this build belongs to.
  static MarketType GetMarketType() { return MarketType::GooglePlay; }
};

}  // namespace Norvik
