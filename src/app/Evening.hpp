#pragma once

#include "app/Show.hpp"

// Plays as somebody does who has an evening: three matches, a chest, bag and shop, all of it by touching the
// screen. Tells of each step in a line. False when something doesn't go on.
bool PlayEvening(Show& show);
