#include "swing/GaugeImpact.hpp"

#include <cmath>

#include "engine/Template.hpp"
#include "sim/FlightHost.hpp"
#include "tables/rows/ShotBalance.hpp"

COMPONENT(GaugeImpact)

bool GaugeImpact::IsCritical(bool cast, float angle, float dragRate) const {
  return !cast && std::abs(angle) <= Host<FlightHost>().ShotBalance().SHOT_IMPACT_ANGLE_PERFECT &&
         dragRate >= mOverPowerRate;
}
