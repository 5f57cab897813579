#pragma once

#include "protocol/Reward.hpp"

namespace PinewickCommon {
struct GameCurrencyResult;
}

namespace RewardDetails {
// Tells more of what can be won, once the player taps it: a club, a ball, a chest, a ticket. Nothing for other goods.
void Show(const Reward& reward);
// The cells of the calendars are many and small: a finger that hits twice is heard once.
bool AcceptTap();
}  // namespace RewardDetails

namespace PlayerGoods {
// Takes over what the player owns after a purchase or a prize, for his state and for all screens.
void Take(const PinewickCommon::GameCurrencyResult& totals);
}  // namespace PlayerGoods
