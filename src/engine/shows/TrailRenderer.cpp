#include "engine/shows/TrailRenderer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"

COMPONENT(TrailRenderer)

void TrailRenderer::EmitNow() {
  TrailPoint point;
  point.Position = Object().Position();
  point.Color = Color;
  point.Thickness = InitialThickness;
  point.Life = Lifetime;
  AddPoint(point);
}

void TrailRenderer::OnLateFrame() {
  const float seconds = Time::Delta() * TimeScale;
  for (TrailPoint& point : Points) {
    point.Life -= seconds;
    point.Position = point.Position + point.Velocity * seconds;
  }
  std::erase_if(Points, [](const TrailPoint& point) { return point.Life <= 0; });
  if (Emits && (Points.empty() || Distance(Points.back().Position, Object().Position()) >= MinDistance)) EmitNow();
  PointsUpdated.Raise();
}
