#pragma once

// The layers of course scenes, and the sets of them that rays are cast against.
namespace Layers {

inline constexpr int WATER = 4;
inline constexpr int BALL = 9;
inline constexpr int OBJECT = 10;  // trunks, rocks, the flag; leaves are on the next one
inline constexpr int TERRAIN = 12;
inline constexpr int TARGET = 13;
inline constexpr int HOLE = 14;
inline constexpr int OBSERVING_BALL = 16;
inline constexpr int DEPTH = 17;  // copies of the ground below the water
inline constexpr int GAUGE = 18;  // gauges, drawn over the ground, which hides nothing of them

inline constexpr unsigned MASK_WATER = 1 << WATER;
inline constexpr unsigned MASK_BALL = 1 << BALL;
inline constexpr unsigned MASK_OBJECT = 3 << OBJECT;
inline constexpr unsigned MASK_TERRAIN = 1 << TERRAIN;
inline constexpr unsigned MASK_TERRAIN_ALL = MASK_OBJECT | MASK_TERRAIN;
inline constexpr unsigned MASK_TARGET = 1 << TARGET;
inline constexpr unsigned MASK_HOLE = 1 << HOLE;
inline constexpr unsigned MASK_OBSERVING_BALL = 1 << OBSERVING_BALL;

}  // namespace Layers
