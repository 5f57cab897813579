#pragma once

#include <string>
#include <vector>

#include "window/Mark.hpp"

// What is wrong with the screens as they are drawn, one line for each thing, with its place among the objects:
//
// - a text that lies on another one, is covered, sticks out, found no room, or is smaller than one can read
// - a text that has too little contrast with its ground
// - a name in the place of a text or picture, or an unfilled place: "{0}"
// - a button that a thumb misses
// - a second green button, or one that isn't the last and widest of its row; gold without a price or a reward
// - buttons, rows of lists, badges and crosses that are larger or smaller than everywhere else, or too close together
// - a popup without its cross, one that is too high, and a card that is mostly empty
std::vector<std::string> FaultsOf(const Marks& marks);
