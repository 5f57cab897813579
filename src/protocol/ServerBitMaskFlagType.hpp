#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// What the server remembers that a player has seen or done, as bits.
ENUM(ServerBitMaskFlagType, std::int32_t, NONE, TUTORIAL_SINGLE_CLEAR = 2, TUTORIAL_AI_EIGHTBATTLE_CLEAR = 4,
     TUTORIAL_CHESTOPEN_CLEAR = 8, TUTORIAL_MOVEBAGMENU_CLEAR = 16, TUTORIAL_RESULT_FOCUSING = 32,
     NORMAL_RESULT_FOCUSING = 64, CHLLENGE = 128, TOURNAMENT = 256, FRIEND = 512, RUSHMODE = 1024, REVIEWPOPUP = 2048,
     ALLOWCLANINVITE = 4096)
