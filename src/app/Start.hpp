#pragma once

#include <string>

#include "app/Show.hpp"

// Leads the player from the first scene home. Off-screen it goes there by itself. False when that takes too long, or
// the player has closed the window.
bool ComeHome(Show& show, const std::string& gateUrl);
