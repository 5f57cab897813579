#pragma once

#include "engine/shows/TrailRenderer.hpp"

// A broad line along the course, draped over its slopes.
class GroundBar : public Component {
 public:
  Ref<TrailRenderer> line;
  Color color{1, 1, 1, 1};
  FIELDS(line, color)

  void Lay(Vector3 from, Vector3 to, float width);

  void OnWake() override { line->Emits = false; }
  void OnDisable() override {
    if (line) line->Clear();
  }
};
