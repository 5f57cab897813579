#pragma once

#include <string>

// How likely is what, as the tables say, for who asks in the game.
namespace Chances {
std::string InChests();  // and of the bonuses of a fitting
std::string OfLuckyBalls();
std::string OfTheWheel();
}  // namespace Chances
