/*
 * Rebuilds a ring of terrain-snapped points around its object, but only when the position, radius
 * or colour has changed, as a rebuild asks the terrain once per point.
 */
#include "swing/aim/GroundCircle.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "sim/Terrain.hpp"

COMPONENT(GroundCircle)

void GroundCircle::OnLateFrame() {
  if (!TheTerrain().AleadyInitModel()) return;
  const Vector3 middle = Object().Position();
  const Drawn now{middle, radius, color};
  // Thickness isn't part of Drawn, so it is written into the existing points instead. OnDisable
  // empties them, which forces a rebuild afterwards.
  if (!line->Points.empty() && now == _drawn) {
    for (TrailRenderer::Point& point : line->Points) point.Thickness = thickness;
    return;
  }
  _drawn = now;
  constexpr float aboveGround = 0.04f;
  // A radius of 7 gives 84 segments; up to 6 it stays at 72, from 8 on at 96.
  const int segments = std::clamp(Math::ToInt(radius * 12), 72, 96);
  TrailRenderer::Point point;
  point.Color = color;
  point.Thickness = thickness;
  line->Clear();
  for (int i = 0; i <= segments; ++i) {
    const float angle = 2 * Math::Pi * static_cast<float>(i) / static_cast<float>(segments);
    point.Position = middle + Vector3{Math::Sin(angle), 0, Math::Cos(angle)} * radius;
    PinewickRTNetClass::TERRAIN_TYPE surface;
    const Vector3 ground = TheTerrain().GetSnappedPos(point.Position, surface, true);  // over the cup, not in it
    if (surface != PinewickRTNetClass::TERRAIN_TYPE::NOWHERE) point.Position.y = ground.y + aboveGround;
    line->Points.push_back(point);
  }
}
