#pragma once

#include "protocol/PremiumPassState.hpp"

namespace PinewickGame {
struct PremiumPassSeasonRes;
}

// The board of the premium pass.
class UiPremiumPassBoard {
 public:
  static PremiumPassState GetPremiumPassState(const PinewickGame::PremiumPassSeasonRes& answer);
};
