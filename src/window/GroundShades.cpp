/*
 * Builds the triangles of the dark spots that things cast on the ground. For a thing that takes
 * part, a ray finds the ground below it. The hit point is then shifted the way the sunlight falls,
 * and a second ray finds the ground there, which may be higher or lower. The spot is laid on the
 * plane of that last hit: an ellipse with a soft rim, or the bent outline of a cloth. A thing that
 * opens gets its ellipse straight below its origin, without the shift.
 */
#include "window/GroundShades.hpp"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/shows/Breeze.hpp"
#include "window/Daylight.hpp"

namespace {

// Where the shadow of a point falls on the ground, for a height of 1.
const Vector3 ShadowFalls{-Sun.x / Sun.y, 0, -Sun.z / Sun.y};

// Finds the ground below a point. Other things that stand there are passed over.
bool groundBelow(Vector3 point, const SceneObject& thing, RaycastHit& ground) {
  // The thing itself and others with the same parent are skipped, or a thing could take its own
  // parts for the ground. `ground` is written only on success.
  RaycastHit hits[6];
  const int count = Physics::Raycast(point + Vector3{0, 0.1f, 0}, -Vector3::Up(), 100, ~0U, hits);
  for (int i = 0; i < count; ++i) {
    const SceneObject& hit = hits[i].Collider->Component->Object();
    if (&hit == &thing || (hit.Parent() != nullptr && hit.Parent() == thing.Parent())) continue;
    if (!hit.Get<MeshRenderer>()) continue;  // a collider that is only there for touches
    ground = hits[i];
    return true;
  }
  return false;
}

// Adds an ellipse on the ground, dark in its middle; `firm` says how much of it is.
void addShade(std::vector<PlainVertex>& triangles, const RaycastHit& ground, Vector3 along, Vector3 across, float dark,
              float firm = 0.6f) {
  constexpr int sides = 16;
  const auto rim = [&](int side) {
    const float turn = 2 * Math::Pi * float(side) / sides;
    Vector3 point = along * Math::Cos(turn) + across * Math::Sin(turn);
    // Picks the height at which the rim point lies in the plane of the ground, at right angles to
    // its normal. The limit of 0.2 keeps the rim from shooting up or down on steep slopes.
    point.y = -(point.x * ground.Normal.x + point.z * ground.Normal.z) / std::max(ground.Normal.y, 0.2f);
    return point;
  };
  const Vector3 middle = ground.Point + ground.Normal * 0.01f;
  // Both colours share their red, green and blue, so only the alpha fades. With firm = 0.6 the
  // shade is fully dark up to 60 % of the radius and gone at 110 %.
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

// Half the width that a long shade needs on the ground so that the eye, which sees it from the side, can follow it.
float leastWidth(const RaycastHit& ground, Vector3 along, const WorldView& view) {
  constexpr float flattest = 0.05f;
  const Vector3 way = ground.Point - view.Eye;
  // The flatter the eye looks along the ground, the smaller this ratio and the wider the shade.
  // From 20 away with 1000 Pixels the result is 0.02 for a ratio of 1, and 0.4 at the limit of
  // 0.05.
  const float seen = std::abs(Dot(ground.Normal, way)) / std::max(Cross(along, way).Magnitude(), 0.01f);
  return way.Magnitude() / (view.Pixels * std::clamp(seen, flattest, 1.0f));
}

// Adds the shade of the flag's cloth, as the wind bends it; see SurfaceVertex.
void addShadeOfFlag(std::vector<PlainVertex>& triangles, const RaycastHit& ground, const WorldThing& flag, float dark) {
  constexpr int strips = 8;
  const auto [fall, speed] = flag.Cloth;
  // Sinking doesn't stretch the cloth: with fall = 0.6 a point at x ends up 0.8 x aside and 0.6 x
  // lower. The root needs a fall between -1 and 1.
  const float sags = std::sqrt(1 - fall * fall) - 1, time = Host<Breeze>().Seconds();
  const Vector3 low = flag.Shape->Around.Min(), high = flag.Shape->Around.Max();
  const auto corner = [&](int strip, float y) {
    const float x = Math::Lerp(low.x, high.x, float(strip) / strips);
    const float wave = 0.25f * Math::Sin(x * 9 - time * speed) * (1 - fall);
    const Vector3 at = ToVector(flag.Place * ToLanes(Vector3{x, y, 0} + Vector3{sags, -fall, wave} * x));
    // How far the corner must go against Sun to meet the plane of the ground. The limit keeps it
    // from flying far off where the light only grazes the slope.
    const float above = Dot(at - ground.Point, ground.Normal) / std::max(Dot(Sun, ground.Normal), 0.2f);
    return PlainVertex{at - Sun * above + ground.Normal * 0.01f, {0.03f, 0.10f, 0.05f, dark}};
  };
  for (int i = 0; i < strips; ++i) {
    const PlainVertex a = corner(i, low.y), b = corner(i, high.y), c = corner(i + 1, low.y), d = corner(i + 1, high.y);
    triangles.insert(triangles.end(), {a, b, c, c, b, d});
  }
}

}  // namespace

std::vector<PlainVertex> ShadesOf(const std::vector<WorldThing>& things, const WorldView& view) {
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
    // Starts more than 1 above the middle of the thing, so that ground which rises towards the
    // shadow is still found.
    if (!groundBelow(ground.Point + Vector3{0, height + 1, 0}, *thing.Object, ground)) continue;
    // Paler with height: 0.42 at the ground, about 0.32 at a height of 10.
    const float dark = 0.42f / (1 + height * 0.03f);
    if (thing.Look->flutters) {
      addShadeOfFlag(triangles, ground, thing, dark);
      continue;
    }
    const Vector3 along = ShadowFalls.Normalized(), across = Cross(along, Vector3::Up());
    // Only a shade narrower than it is long can become too thin to see.
    const float least = wide < half ? leastWidth(ground, along, view) : 0;
    addShade(triangles, ground, ShadowFalls * half + along * wide, across * std::max(wide, least), dark);
  }
  return triangles;
}
