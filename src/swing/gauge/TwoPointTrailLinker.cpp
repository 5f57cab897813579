/*
 * Lays the points of the band anew in each late frame, from the origin to its own object, and
 * shades them with stripes that move on with time.
 */
#include "swing/gauge/TwoPointTrailLinker.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(TwoPointTrailLinker)

Color TwoPointTrailLinker::shade(float share) const {
  if (stripes <= 0) return color;
  constexpr float dark = 0.72f;
  // Taking _run away moves the stripes from the origin towards the object while Speed is positive.
  const float wave = 0.5f + 0.5f * Math::Sin(2 * Math::Pi * (share * stripes - _run));
  return Lerp(color, {color.r * dark, color.g * dark, color.b * dark, color.a}, wave * wave);
}

void TwoPointTrailLinker::OnLateFrame() {
  constexpr float pointsOfStripe = 8;
  // Three stripes with smooth 8 give 24 + 1 = 25 parts, thus 26 points. The added one keeps the
  // division by parts from meeting zero.
  const int parts = std::max({smooth, 0, Math::ToInt(stripes * pointsOfStripe)}) + 1;
  // One whole turn of the sine is 1, so wrapping here makes no jump.
  _run = std::fmod(_run + Time::Delta() * Speed, 1.0f);
  trail->Clear();
  for (int i = 0; i <= parts; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(parts);
    TrailRenderer::Point point;
    point.Position = Lerp(origin->Position(), Object().Position(), share);
    point.Color = shade(share);
    point.Thickness = curve.Evaluate(share) * thick;
    trail->Points.push_back(point);
  }
}
