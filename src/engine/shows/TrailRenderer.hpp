#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/physics/Material.hpp"

// A ribbon through points. They are placed by hand, or left behind where the object moves while it emits.
class TrailRenderer : public Component {
 public:
  ENUM_MEMBER(Texturing, std::int32_t, Stretch, Tile)
  struct Point {
    Vector3 Position;
    Vector3 Velocity;  // of what passes there; the point itself stays
    Vector3 Tangent = Vector3::Up();
    Vector3 Normal = Vector3::Forward();
    ::Color Color{1, 1, 1, 1};
    float Thickness = 1;
    float Life = 9999;     // seconds that are left
    bool IsBreak = false;  // no ribbon between this point and the one before
  };
  std::vector<Point> Points;

  bool Emits = true;
  ::Color Color{1, 1, 1, 1};   // of the points that the object leaves behind
  float Life = 1;              // of those points, in seconds
  float InitialThickness = 1;  // of those points
  float Gap = 0.1f;            // between two of those points
  float Thickness = 1;         // of the whole ribbon, multiplied with that of each point
  float Lengthwise = 1;        // how much of the colour is left where the ribbon runs away from the eye
  Curve ThicknessOverLength;   // from the first point (0) to the last one (1); the same everywhere without keys
  Texturing TextureMode = Texturing::Stretch;
  float UvFactor = 1;  // how often the texture repeats
  float TimeScale = 1;
  std::vector<Ptr<Material>> Materials{Ptr<Material>::Make()};
  FIELDS(Emits, Color, Life, InitialThickness, Gap, Thickness, Lengthwise, ThicknessOverLength, TextureMode, UvFactor,
         TimeScale)

  void Clear() { Points.clear(); }
  // Leaves a point right here, however near the last one is.
  void EmitNow();
  Signal<> WhenPointsUpdated;  // once a frame

  void OnLateFrame() override;
};
