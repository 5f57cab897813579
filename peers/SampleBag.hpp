#pragma once

#include "protocol/battle/PlayerInfo.hpp"

class ClubDatas;

// Gives a player one club of each type, in the first bag: the one with that number within its type, at that level.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, const ClubDatas& clubs, int number, int level);
// The same from the tables that the game has loaded.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, int number, int level);
