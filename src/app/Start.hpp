#pragma once

#include <functional>
#include <string>

#include "app/Show.hpp"

struct Options;

// Leads the player from the first scene home, or into the match that he was in. `gateUrl` is asked for the way to the
// servers when the configuration names none. The robot goes there by itself, also where nobody looks. False when that
// takes too long, or the player has closed the window.
bool ComeHome(Show& show, const Options& options, const std::function<std::string()>& gateUrl);
