#pragma once

#include <functional>

#include "app/Show.hpp"

// Plays as somebody does who has an evening: three matches, a chest, bag and shop, all of it by touching the
// screen. Tells of each step in a line. False when something doesn't go on. The first match begins when the rival can
// come to it.
bool PlayEvening(Show& show, const std::function<bool()>& isRivalHome);
