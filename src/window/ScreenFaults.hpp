#pragma once

#include <string>
#include <vector>

#include "window/Mark.hpp"

// What is wrong with the screens as they are drawn, one line for each thing, with its place among the objects:
//
// - a text that lies on another one, is covered, sticks out, found no room, or is smaller than one can read
// - a text that has too little contrast with its ground
// - a name in the place of a text or picture, or an unfilled place: "{0}"
// - a button that a thumb misses, or of which another one takes the taps
// - a second green button, and a card that is mostly empty
// - outside a match, whatever ScreenRules tells
//
// During a match everything comes and goes, so that nothing but a board that somebody has opened may lie over others:
// no text, picture or panel.
std::vector<std::string> FaultsOf(const Marks& marks, bool isMatch = false);
