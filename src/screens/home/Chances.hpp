#pragma once

#include <string>

// Texts for a player who asks how likely something is, made from the tables.
namespace Chances {
std::string InChests();  // also tells of the bonuses of a fitting
std::string OfLuckyBalls();
std::string OfTheWheel();
}  // namespace Chances
