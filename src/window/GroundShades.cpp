#include "window/GroundShades.hpp"

#include <algorithm>
#include <tuple>

#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/physics/Physics.hpp"
#include "window/Daylight.hpp"

namespace {

const Vector3 ShadowFalls{-Sun.x / Sun.y, 0, -Sun.z / Sun.y};  // on the ground, for a height of 1

// The ground below a point, whatever else stands there.
bool groundBelow(Vector3 point, const SceneObject& thing, RaycastHit& ground) {
  RaycastHit hits[6];
  const int count = Physics::Raycast(point + Vector3{0, 0.1f, 0}, -Vector3::Up(), 100, ~0U, hits);
  for (int i = 0; i < count; ++i) {
    const SceneObject& hit = hits[i].Collider->Component->Object();
    if (&hit == &thing || (hit.Parent() != nullptr && hit.Parent() == thing.Parent())) continue;
    if (!hit.Get<MeshRenderer>()) continue;  // only there for fingers
    ground = hits[i];
    return true;
  }
  return false;
}

// An ellipse on the ground, dark in its middle; "firm" says how much of it.
void addShade(std::vector<PlainVertex>& triangles, const RaycastHit& ground, Vector3 along, Vector3 across, float dark,
              float firm = 0.6f) {
  constexpr int sides = 16;
  const auto rim = [&](int side) {
    const float turn = 2 * Math::Pi * float(side) / sides;
    Vector3 point = along * Math::Cos(turn) + across * Math::Sin(turn);
    point.y = -(point.x * ground.Normal.x + point.z * ground.Normal.z) / std::max(ground.Normal.y, 0.2f);
    return point;
  };
  const Vector3 middle = ground.Point + ground.Normal * 0.01f;
  const Color inside{0.03f, 0.10f, 0.05f, dark}, outside{0.03f, 0.10f, 0.05f, 0};
  for (int i = 0; i < sides; ++i) {
    const Vector3 a = rim(i), b = rim(i + 1);
    const PlainVertex core[] = {{middle, inside}, {middle + a * firm, inside}, {middle + b * firm, inside}};
    triangles.insert(triangles.end(), std::begin(core), std::end(core));
    for (const auto& [edge, part, shade] : {std::tuple{a, firm, inside},
                                            {a, 1.1f, outside},
                                            {b, 1.1f, outside},
                                            {a, firm, inside},
                                            {b, 1.1f, outside},
                                            {b, firm, inside}}) {
      triangles.push_back({middle + edge * part, shade});
    }
  }
}

}  // namespace

std::vector<PlainVertex> ShadesOf(const std::vector<WorldThing>& things) {
  std::vector<PlainVertex> triangles;
  for (const WorldThing& thing : things) {
    if (thing.Look->growsFrom <= 0) continue;
    const Bounds& bounds = thing.Shape->Around;
    const Vector3 middle = ToVector(thing.Place * ToLanes(bounds.Center));
    const float half = bounds.Extents.y * Magnitude(thing.Place.Y);
    const float wide = std::min(bounds.Extents.x * Magnitude(thing.Place.X), half);
    RaycastHit ground;
    if (!groundBelow(thing.Look->opens ? ToVector(thing.Place.Origin) : middle, *thing.Object, ground)) continue;
    if (thing.Look->opens) {
      addShade(triangles, ground, ToVector(thing.Place.X) * 0.5f, ToVector(thing.Place.Z) * 0.5f, 0.9f, 0.95f);
      continue;
    }
    const float height = middle.y - ground.Point.y;
    ground.Point += ShadowFalls * height;
    if (!groundBelow(ground.Point + Vector3{0, height + 1, 0}, *thing.Object, ground)) continue;
    const Vector3 across = Cross(ShadowFalls, Vector3::Up()).Normalized();
    addShade(triangles, ground, ShadowFalls * half + ShadowFalls.Normalized() * wide, across * wide,
             0.42f / (1 + height * 0.03f));
  }
  return triangles;
}
