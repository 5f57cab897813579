/*
 * Turns the power and rate of a drag into the shares that a ring shows. The bits in kinds choose
 * which shares are written; the others keep their last value.
 */
#include "swing/gauge/RingValues.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

// Over-power fills a ring for so long before it turns red.
static constexpr float FillPart = 0.74f;

void RingValues::SetPower(int kinds, float power, float overShare) {
  const float over = std::max(overShare, 0.0f);
  if ((kinds & MOVE) && (kinds & ROTATE)) kinds &= ~COLOR;
  if (kinds & COLOR) {
    Fill = std::min(over / FillPart, 1.0f);
    // An over-power share of 0.87 gives a full ring and Red 0.13 / 0.26 = 0.5.
    Red = std::max(over - FillPart, 0.0f) / (1 - FillPart);
  }
  // Comes after COLOR, so POWER wins when a ring has both bits.
  if (kinds & POWER) {
    Fill = Math::Clamp01(power);
    Red = over;
  }
  if (kinds & SWELL) Swell = over;
  if (kinds & TURN) Rotate = std::min(over / FillPart, 1.0f);
  if (kinds & MOVE) Move = std::max(1 - power, 0.0f);
}

void RingValues::SetDragRate(int kinds, float dragRate, float underEnd, float perfectEnd) {
  if (kinds & ROTATE) Rotate = Math::InverseLerp(underEnd, perfectEnd, dragRate);
}
