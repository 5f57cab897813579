#pragma once

#include <vector>

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"

class TerrainModelREF;

// The flagstick as it is seen. It rises out of the cup for a putt that gets there; what a ball can hit stays in place.
class HoleFlag : public Component {
 public:
  float height = 0.9f;    // metres
  float seconds = 0.35f;  // up or down
  FIELDS(height, seconds)

  void Raise(bool up);

 private:
  void copyFlag();

  Ref<TerrainModelREF> _hole;  // whose flag is shown
  Tween _rise;
  bool _isUp = false;
};
