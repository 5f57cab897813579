#pragma once

#include <cmath>

#include "engine/maths/Math.hpp"
#include "sim/FlightHost.hpp"
#include "tables/rows/ShotBalance.hpp"

// Sums on the power of a swing, of which 1 is full and more is over-power.
namespace ShotPower {

// The constants of the gauges and of the aim.
inline const golf::tb_Shot_Balance& Balance() { return Host<FlightHost>().ShotBalance(); }

// How much of the over-power that there is: negative below full power, 1 at the most.
inline float OverShare(float power) { return Math::Ratio(power - 1, Balance().POWER_DRAG_MAX - 1); }

// An arrow that was stopped so near to the middle makes a good shot.
inline bool IsStraight(float angle) { return std::abs(angle) <= Balance().SHOT_IMPACT_ANGLE_GOOD; }

}  // namespace ShotPower
