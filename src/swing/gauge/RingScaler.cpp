/*
 * Draws the ring anew in each late frame, as a line of points made from Values. Fill sets the
 * length of the arc, Move and Swell its radius, and Red its colour.
 */
#include "swing/gauge/RingScaler.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(RingScaler)

void RingScaler::OnLateFrame() {
  constexpr int fullCircle = 72;
  const bool fills = activeType & (RingValues::COLOR | RingValues::POWER);
  // Angle 180 points down, so the gap is centred there: a gap of 60 gives an arc of 300 that
  // starts at 210 and ends at 510, which is 150.
  const float arc = (360 - degree) * (fills ? Values.Fill : 1), start = 180 + degree * 0.5f + Values.Rotate * param;
  const int steps = Math::CeilToInt(fullCircle * arc / 360);
  const float wide = radius * (1 + slide * Values.Move) * scaleCurve.Evaluate(Values.Swell);
  TrailRenderer::Point point;
  point.Color = Lerp(color, red, Values.Red);
  point.Thickness = thickness;
  line->Clear();
  // An empty arc has no steps; the test keeps the division below from meeting zero.
  for (int i = 0; steps > 0 && i <= steps; ++i) {
    const float angle = (start + arc * static_cast<float>(i) / static_cast<float>(steps)) * Math::ToRadians;
    point.Position = Object().ToWorld({Math::Sin(angle) * wide, Math::Cos(angle) * wide, 0});
    line->Points.push_back(point);
  }
}
