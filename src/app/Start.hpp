#pragma once

#include <functional>
#include <string>

#include "app/Show.hpp"

// Leads the player from the first scene home, or into the match that he was in. `gateUrl` is asked for the way to the
// servers when the configuration names none. Where nobody looks the game goes there by itself. False when that takes
// too long, or the player has closed the window.
bool ComeHome(Show& show, bool byItself, const std::function<std::string()>& gateUrl);
