#pragma once

#include "engine/shows/TrailRenderer.hpp"

// A straight band from another object to its own. It is on show while it is enabled.
class TwoPointTrailLinker : public Component {
 public:
  Ref<SceneObject> origin;
  Ref<TrailRenderer> trail;
  Color color{0, 0, 1, 1};
  float thick = 0.05f;
  Curve curve = Curve::EaseInOut(0, 0.1f, 1, 1);  // of the thickness, from the origin on
  int smooth = 8;                                 // points between both ends
  float stripes = 0;                              // darker ones that run along the band; 0: the band is plain
  FIELDS(origin, trail, color, thick, curve, smooth, stripes)

  float Speed = 1;  // of the stripes: how many come in a second

  void OnWake() override { trail->Emits = false; }
  void OnLateFrame() override;
  void OnDisable() override {
    if (trail) trail->Clear();
  }

 private:
  Color shade(float share) const;
  float _run = 0;  // of the stripes
};
