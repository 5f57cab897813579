/*
 * Rebuilds an arc of trail points around its object in every late frame, and sets the two markers
 * on its ends. The angles come from the balance table, by the club in hand, and are fitted at the
 * start and again whenever the simulator's club type changes. Since Refresh reads the fields anew
 * each time, a changed angle or radius shows in the next frame.
 */
#include "view3d/ArcRenderer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "shot/Simulator.hpp"
#include "sim/FlightHost.hpp"
#include "swing/gauge/TwoPointTrailLinker.hpp"
#include "tables/rows/ShotBalance.hpp"

COMPONENT(ArcRenderer)

void ArcRenderer::OnStart() {
  arc->Emits = false;
  for (const Ref<SceneObject>& marker : {leftMarker, rightMarker}) {
    if (!marker) continue;
    // Bands take the arc's colour once, here; a later change of the arc's colour doesn't reach
    // them.
    for (const Ref<TwoPointTrailLinker>& band : marker->All<TwoPointTrailLinker>()) band->color = arc->Color;
  }
  const auto view = TheView();
  if (view) {
    Own(view->WhenCurrentSimulatorClubTypeChanged([this](auto club) { fit(club); }));
    fit(view->currentSimulatorClubType());
  }
}

// Makes the arc as wide as the arrow swings with this club. A club without such a swing leaves the arc as it is.
void ArcRenderer::fit(PinewickRTNetClass::CLUB_TYPE club) {
  const std::vector<float> ends = Host<FlightHost>().ShotBalance().IMPACT_ARROW_ANGLE_END.OrEmpty();
  const auto index = static_cast<std::size_t>(Number(club));
  // A negative club number turns into a huge index through the cast, so this check catches it too.
  if (index >= ends.size()) return;
  startAngle = ends[index];
  endAngle = -startAngle;
}

void ArcRenderer::Refresh() {
  const auto pointAt = [this](int i) {
    // With 10 segments from 30 to -30 degrees, point 0 lies 30 degrees to the right, point 5
    // straight up and point 10 to the left. Without segments the share stays 0, which avoids a
    // division by zero and leaves a single point.
    const float share = segments > 0 ? static_cast<float>(i) / static_cast<float>(segments) : 0;
    const float angle = (startAngle + (endAngle - startAngle) * share) * Math::ToRadians;
    return Object().ToWorld({Math::Sin(angle) * radius, Math::Cos(angle) * radius, 0});
  };
  arc->Clear();
  for (int i = 0; i <= segments; ++i) {
    arc->Points.push_back({.Position = pointAt(i), .Color = arc->Color, .Thickness = arc->InitialThickness});
  }
  const auto mark = [this](const Ref<SceneObject>& marker, Vector3 position) {
    if (!marker) return;
    marker->SetPosition(position);
    // Turns the marker to face the centre of the arc.
    marker->SetRotation(Quaternion::LookRotation(Object().Position() - position));
  };
  // The arc runs from right to left while startAngle is the positive one, so its last point
  // belongs to the left marker.
  mark(leftMarker, pointAt(segments));
  mark(rightMarker, pointAt(0));
}
