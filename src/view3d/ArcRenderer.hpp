#pragma once

#include "engine/shows/TrailRenderer.hpp"
#include "protocol/BattleEnums.hpp"

// An arc with a mark at either end, as wide as the timing arrow swings with the club in hand.
class ArcRenderer : public Component {
 public:
  float radius = 1;
  int segments = 10;
  float startAngle = 30;  // degrees from straight up, to the right
  float endAngle = -30;
  Ref<TrailRenderer> arc;
  OptionalRef<SceneObject> leftMarker, rightMarker;
  FIELDS(radius, segments, startAngle, endAngle, arc, leftMarker, rightMarker)

  void Refresh();
  void OnStart() override;
  void OnLateFrame() override { Refresh(); }
  void OnDisable() override {
    if (arc) arc->Clear();
  }

 private:
  void fit(PinewickRTNetClass::CLUB_TYPE club);
};
