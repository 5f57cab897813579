/*
 * Ages the points of a ribbon in each late frame and leaves new ones behind the object.
 */
#include "engine/shows/TrailRenderer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"

COMPONENT(TrailRenderer)

void TrailRenderer::EmitNow() {
  Points.push_back({.Position = Object().Position(), .Color = Color, .Thickness = InitialThickness, .Life = Life});
}

void TrailRenderer::OnLateFrame() {
  const float seconds = Time::Delta() * TimeScale;
  std::erase_if(Points, [seconds](Point& point) { return (point.Life -= seconds) <= 0; });
  // Comes after the removal, so that a trail that has just run empty gets a point at once.
  if (Emits && (Points.empty() || Distance(Points.back().Position, Object().Position()) >= Gap)) EmitNow();
  WhenPointsUpdated.Raise();
}
