/*
 * Draws a straight bar between two points, lifting each point a little above the snapped ground so
 * that the line follows the slopes.
 */
#include "swing/aim/GroundBar.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "sim/Terrain.hpp"

COMPONENT(GroundBar)

void GroundBar::Lay(Vector3 from, Vector3 to, float width) {
  constexpr float aboveGround = 0.04f;
  constexpr int segments = 12;
  line->Clear();
  TrailRenderer::Point point;
  point.Color = color;
  point.Thickness = width;
  // Both ends count: 0 to 12 makes 13 points.
  for (int i = 0; i <= segments; ++i) {
    point.Position = Lerp(from, to, static_cast<float>(i) / segments);
    point.Position.y = TheTerrain().GetSnappedPos(point.Position, true).y + aboveGround;
    line->Points.push_back(point);
  }
}
