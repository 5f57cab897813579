/*
 * Numbers the scenes from 0; COUNT, 13, is their total.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

ENUM(SCENE_TYPE, std::int32_t, START, LOGIN, PRE_TITLE, TITLE, HOME, MATCHING, EMPTY, LOADING, GAME, RESULT,
     TUTORIAL_SINGLE, REPLAY, REPLAY_SELECT, COUNT)
