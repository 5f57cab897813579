#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// What a screen is drawn on. It covers the device's screen; a higher order is drawn later, in front.
class Canvas : public Component {
 public:
  int SortingOrder = 0;
  // The size that the screen was designed for, in units; without one a unit is a pixel.
  Vector2 ReferenceResolution;
  // Which side of the reference resolution fits the screen: 0 its width, 1 its height.
  void SetMatchHeight(float share);
  void MatchScarcerSide();  // so that the whole reference resolution is seen
  FIELDS(SortingOrder, ReferenceResolution, _matchHeight)

  static Vector2 ScreenSize();  // in pixels
  float ScaleFactor() const;    // pixels in a unit
  Vector2 Size() const { return ScreenSize() / ScaleFactor(); }

  // From a point of the screen, from its lower left corner, to one of the canvas, from its centre.
  Vector2 FromScreen(Vector2 point) const { return (point - ScreenSize() * 0.5f) / ScaleFactor(); }

  // The size of the canvas that an object is on; the screen's without one.
  static Vector2 SizeFor(const SceneObject& object);

  // The root objects of all scenes, from back to front.
  static std::vector<SceneObject*> RootsAsDrawn();

  void OnWake() override { SetMatchHeight(_matchHeight); }

 private:
  float _matchHeight = 0;
};
