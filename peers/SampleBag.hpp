#pragma once

#include "protocol/battle/PlayerInfo.hpp"

// Gives a player one club of each type, in the first bag, as the game's tables have them: the one with that number
// within its type, at that level.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, int number, int level);
