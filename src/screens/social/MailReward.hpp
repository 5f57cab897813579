#pragma once

#include <string>

#include "engine/ui/Sprite.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/MailRecords.hpp"

// What a mail brings: the first thing in it, whatever else there is.
namespace MailReward {
Reward Of(const PinewickGame::Mail& mail);  // a MESSAGE brings nothing
// The reward to show when the player wants to know more: a chest first, also among other things.
Reward ToLookInto(const PinewickGame::Mail& mail);
Sprite Picture(const PinewickGame::Mail& mail);
std::string AmountText(const PinewickGame::Mail& mail);
std::string Name(const PinewickGame::Mail& mail);
}  // namespace MailReward
