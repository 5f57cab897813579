#pragma once

#include "protocol/battle/PlayerInfo.hpp"

class ClubDatas;

// Puts one club of each type into a player's first bag: the one with that number within its type, at that level.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, const ClubDatas& clubs, int number, int level);
// Makes two players equals: the second one gets what the first one has in his bag.
void GiveClubsOf(const PinewickRTNetClass::ZRPlayerInfo& owner, PinewickRTNetClass::ZRPlayerInfo& player);
// The same with the tables that the game has loaded.
void GiveClubs(PinewickRTNetClass::ZRPlayerInfo& player, int number, int level);
