#pragma once

#include <string>

#include "protocol/Reward.hpp"
#include "protocol/game/Mail.hpp"

// What a mail brings: the first thing in it, whatever else there is.
namespace MailReward {
Reward Of(const PinewickGame::Mail& mail);  // a MESSAGE brings nothing
std::string AmountText(const PinewickGame::Mail& mail);
std::string Name(const PinewickGame::Mail& mail);
}  // namespace MailReward
