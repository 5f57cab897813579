#pragma once

#include <string>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/physics/Material.hpp"

struct TrailPoint {
  Vector3 Position;
  Vector3 Velocity;
  Vector3 Tangent = Vector3::Up();
  Vector3 Normal = Vector3::Forward();
  ::Color Color{1, 1, 1, 1};
  float Thickness = 1;
  float Life = 9999;     // seconds that are left
  bool IsBreak = false;  // not joined to the point before
};

// A ribbon through points that age. It leaves them behind its object as that moves, or others place them by hand.
class TrailRenderer : public Component {
 public:
  ENUM_MEMBER(Texturing, std::int32_t, Stretch, Tile)

  bool Emits = true;         // leaves points behind
  float MinDistance = 0.1f;  // between those
  float Lifetime = 1;        // theirs, in seconds
  float InitialThickness = 0.1f;
  float Thickness = 1;  // of the whole ribbon, on top of its points'
  Curve ThicknessOverLength = Curve::Constant(1);
  ::Color Color{1, 1, 1, 1};
  Texturing TextureMode = Texturing::Stretch;
  float UvFactor = 1;  // how often the texture fits
  float TimeScale = 1;
  std::vector<Ptr<Material>> Materials;  // other trails may show the same ones
  FIELDS(Emits, MinDistance, Lifetime, InitialThickness, Thickness, ThicknessOverLength, Color, TextureMode, UvFactor,
         TimeScale, Materials)

  std::vector<TrailPoint> Points;  // the oldest first
  void Clear() { Points.clear(); }
  void AddPoint(TrailPoint point) { Points.push_back(std::move(point)); }
  // Leaves a point right here, however near the last one is.
  void EmitNow();

  // After every step in which points aged or came.
  Signal<> PointsUpdated;

  void OnLateFrame() override;
};
