#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// States of a flight and of the ground under it. The first ones are stored with every sample of a trajectory.
ENUM(BALL_STATE, std::int32_t, ROLL, FLY, STOP, BOUND, COUNT)

ENUM(BOUND_RESULT, std::int32_t, DOWN, FRONT, OBJECT_DOWN, OBJECT_FRONT, NOTHING)

ENUM(HOLE_TERRAIN_TYPE, std::int32_t, OUT_HOLE, IN_WALL, OUT_WALL, CENTER, NONE)

ENUM(PHYSICS_TYPE, std::int32_t, REF, REF2, CARRY, PARABOLA, COUNT)

ENUM(TERRAIN_MODEL, std::int32_t, BASE, FLAT, REF, FLAT_NORMAL, NO_HOLE, COUNT)

// The full-screen view, or the one that is rendered into a small picture.
ENUM(WATCH_TYPE, std::int32_t, FOCUSING, OBSERVING, COUNT)

namespace golf {

// Keys of the reusable ray-hit buffers.
ENUM(HIT_TYPE, std::int32_t, OBJECT, TERRAIN, FRONT, DOWN, HOLECUP, COUNT)

ENUM(REFRESH_TYPE, std::int32_t, ASYNC, SYNC)

// How a camera names a sample of a flight.
ENUM(CAMERA_TIME_OFFSET_TYPE, std::int32_t, TIME, TOP_POSITION, BOUND_RATE, CURRENT_POS, LAST, HOLE, DISTANCE, MAX)

}  // namespace golf
