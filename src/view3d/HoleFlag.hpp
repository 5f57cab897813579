#pragma once

#include <vector>

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"

class FlagWind;
class TerrainModelREF;

// The flagstick as it is seen. Its cloth follows the wind, though never so far that only its edge is seen. The stick
// rises out of the cup for a putt that gets there; what a ball can hit stays in place.
class HoleFlag : public Component {
 public:
  float height = 0.9f;    // metres
  float seconds = 0.35f;  // up or down
  FIELDS(height, seconds)

  void Follow(Ref<FlagWind> wind);
  void Raise(bool up);

  void OnFrame() override;

 private:
  void copyFlag();
  void turnAside();

  Ref<FlagWind> _wind;
  Ref<TerrainModelREF> _hole;  // the ground whose flag is shown
  Ref<SceneObject> _cloth;
  float _aside = 0;  // degrees between the wind and the cloth
  Tween _rise;
  bool _isUp = false;
};
