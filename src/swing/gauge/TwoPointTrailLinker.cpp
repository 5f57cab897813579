#include "swing/gauge/TwoPointTrailLinker.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(TwoPointTrailLinker)

void TwoPointTrailLinker::OnLateFrame() {
  const int parts = std::max(smooth, 0) + 1;
  trail->Clear();
  for (int i = 0; i <= parts; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(parts);
    TrailRenderer::Point point;
    point.Position = Lerp(origin->Position(), Object().Position(), share);
    point.Color = color;
    point.Thickness = curve.Evaluate(share) * thick;
    trail->Points.push_back(point);
  }
}
