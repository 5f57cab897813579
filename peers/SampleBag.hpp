#pragma once

#include "protocol/battle/PlayerInfo.hpp"

class ClubDatas;

// Gives a player one club of each type, in the first bag: the one with that number within its type, at that level.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, const ClubDatas& clubs, int number, int level);
// Makes two players equals: the second one gets what the first one has in his bag.
void GiveClubsOf(const PinewickRTNetClass::ZRPlayerInfo& owner, PinewickRTNetClass::ZRPlayerInfo& player);
// One club of each type from the tables that the game has loaded.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, int number, int level);
