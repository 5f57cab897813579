#pragma once

#include "engine/shows/TrailRenderer.hpp"

// A circle on the course, draped over its slopes. It lies around its object.
class GroundCircle : public Component {
 public:
  Ref<TrailRenderer> line;
  float radius = 1;
  float thickness = 0.15f;
  Color color{1, 1, 1, 1};
  FIELDS(line, radius, thickness, color)

  void OnWake() override { line->Emits = false; }
  void OnLateFrame() override;
  void OnDisable() override {
    if (line) line->Clear();
  }

 private:
  struct Drawn {
    Vector3 Middle;
    float Radius = 0;
    ::Color Color;
    bool operator==(const Drawn&) const = default;
  };
  Drawn _drawn;
};
