#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/Ptr.hpp"

namespace golf {
struct TbChest;
}

// Texts for a player who asks how likely something is, made from the tables.
namespace Chances {
using NamedChest = std::pair<std::string, Ptr<golf::TbChest>>;
std::string In(const std::vector<NamedChest>& chests);  // also tells of the bonuses of a fitting
std::string InChests();                                 // in those of the player's tour
std::string OfLuckyBalls();
std::string OfTheWheel();
}  // namespace Chances
