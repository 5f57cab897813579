#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Geometry.hpp"

struct Texture;

// Looks along its object's forward axis. The first one without a target draws the screen, and those that draw over it
// go on there.
class Camera : public Component {
 public:
  bool IsOrthographic = false;
  float OrthographicSize = 0;  // half the height of the picture; 0: a unit is a pixel
  float FieldOfView = 60;      // up and down, in degrees
  float NearClip = 0.3f;
  float FarClip = 1000;
  Color Background;
  Vector2 Oblique;                // moves the picture aside without a turn, in halves of it
  unsigned Mask = ~0U;            // the layers to draw, one bit each
  bool DrawsOver = false;         // draws in front of all that is in the picture already
  bool UsesAllLights = false;     // also those that are switched off for the others
  Ptr<Texture> Target;            // a picture to draw into in place of the screen
  OptionalRef<SceneObject> Only;  // the one object to draw, with nothing behind it
  FIELDS(IsOrthographic, OrthographicSize, FieldOfView, NearClip, FarClip, Background)

  bool Sees(int layer) const { return (Mask >> layer & 1) != 0; }

  // Screen points count from the lower left corner, in pixels; z is the distance in front of the camera.
  Vector3 WorldToScreenPoint(Vector3 point) const;
  Vector3 ScreenToWorldPoint(Vector3 point) const;
  Ray ScreenPointToRay(Vector2 point) const;

  // Draws once, now, whether it is enabled or not.
  void Render() { ++Renders; }
  int Renders = 0;

 private:
  float halfHeight(float distance) const;
};
