#pragma once

#include "engine/shows/TrailRenderer.hpp"
#include "swing/gauge/RingValues.hpp"

// A ring around the ball, in the plane that its object faces. It may be open at its lower end.
class RingScaler : public Component {
 public:
  Ref<TrailRenderer> line;
  int activeType = 0;  // kinds of RingValues in which the ring takes part; 0: it is there all the time
  float radius = 0.045f;
  float thickness = 0.01f;
  float degree = 0;                                  // of the gap
  float param = 0;                                   // how far the ring turns, in degrees
  float slide = 0;                                   // how much larger the ring is before the drag comes near
  Curve scaleCurve = Curve::Linear(0, 1, 1, 1.15f);  // how the ring swells with over-power
  Color color{1, 1, 1, 1};
  Color red{1, 0.42f, 0.37f, 1};
  FIELDS(line, activeType, radius, thickness, degree, param, slide, scaleCurve, color, red)

  RingValues Values;

  void OnWake() override { line->Emits = false; }
  void OnLateFrame() override;
  void OnDisable() override {
    if (line) line->Clear();
  }
};
