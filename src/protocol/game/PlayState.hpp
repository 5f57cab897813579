/*
 * Numbers a player's states: None is 0, Lobby 1 and InGame 2.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace PinewickGame {

ENUM(PlayState, std::int32_t, None, Lobby, InGame)

}  // namespace PinewickGame
