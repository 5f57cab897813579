/*
 * Bends a drag's sideways angle through a curve into whole degrees of curl, tinting the indicator
 * on the way.
 */
#include "swing/gauge/CurlController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/TwoPointTrailLinker.hpp"

COMPONENT(CurlController)

float CurlController::Evaluate(float curl) {
  if (curlIndicator) {
    const float share = Math::Ratio(curl, ShotPower::Balance().DRAG_ANGLE_CONST_PER_CURL * 100);
    const Color color = curlIndicatorColor.Evaluate(std::abs(share));
    curlIndicator->color = {color.r, color.g, color.b, curlIndicator->color.a};
  }
  if (maxCurl == 0) return 0;
  // With the default curve and maxCurl 22, -11 stays -11, while 40 is capped at 22.
  const float bent = curlCurv.Evaluate(std::min(std::abs(curl) / maxCurl, 1.0f)) * maxCurl;
  return std::copysign(static_cast<float>(Math::RoundEven(bent)), curl);
}
