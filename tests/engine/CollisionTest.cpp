/*
 * Checks rays against triangle meshes, for one Collider and for a CollisionWorld of several.
 * Generated meshes are searched both by the engine and by a plain loop over their triangles, and
 * the two have to agree. Other tests aim at the seams between triangles, add up the bits of the
 * results, or work out a single hit by hand. The random numbers start from fixed seeds, so each
 * run casts the same rays.
 */
#include <gtest/gtest.h>

#include <array>
#include <bit>
#include <cmath>
#include <optional>

#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/physics/CollisionWorld.hpp"

namespace {

// Each three entries of Corners are the indices of one triangle in Vertices. At builds a new mesh
// on each call, so colliders made here share none.
struct Triangles {
  std::vector<Vector3> Vertices;
  std::vector<int> Corners;

  Collider At(const Placement& placement = {}, int layer = 0) const {
    return Collider(Ptr<CollisionMesh>::Make(Vertices, Corners), placement, layer);
  }
};

// A square of rolling ground, `side` quads wide, one metre each.
Triangles ground(int side, float roll = 1) {
  Triangles mesh;
  for (int z = 0; z <= side; ++z) {
    for (int x = 0; x <= side; ++x) {
      mesh.Vertices.push_back({float(x), roll * Math::Sin(float(x) * 0.7f) * Math::Cos(float(z) * 0.5f), float(z)});
    }
  }
  for (int z = 0; z < side; ++z) {
    for (int x = 0; x < side; ++x) {
      // Vertices lie row by row, side + 1 in each. With side 4, the quad at x 1, z 2 has a = 2 * 5
      // + 1 = 11 and b = 16, which gives the triangles 11, 16, 12 and 12, 16, 17. In this order
      // their normals point up; the other way round, rays from above would pass through.
      const int a = z * (side + 1) + x, b = a + side + 1;
      for (const int corner : {a, b, a + 1, a + 1, b, b + 1}) mesh.Corners.push_back(corner);
    }
  }
  return mesh;
}

Triangles rubble(int count, float size, Random& random) {
  Triangles mesh;
  const auto in = [&](float from, float to) {
    // Braces fix the order in which the three numbers are drawn. As arguments of a function they
    // could be drawn in another order by another compiler, and the sum of bits below would change.
    return Vector3{random.Range(from, to), random.Range(from, to), random.Range(from, to)};
  };
  for (int i = 0; i < count; ++i) {
    const Vector3 middle = in(0, size);
    for (int corner = 0; corner < 3; ++corner) {
      mesh.Corners.push_back(static_cast<int>(mesh.Vertices.size()));
      mesh.Vertices.push_back(middle + in(-1, 1));
    }
  }
  return mesh;
}

// The distance to the nearest triangle by the textbook's formula, in double precision, over every triangle.
std::optional<double> nearest(const Triangles& mesh, Vector3 from, Vector3 along, double length) {
  using V = std::array<double, 3>;
  const auto v = [](Vector3 a) { return V{a.x, a.y, a.z}; };
  const auto minus = [](V a, V b) { return V{a[0] - b[0], a[1] - b[1], a[2] - b[2]}; };
  const auto dot = [](V a, V b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; };
  const auto cross = [](V a, V b) {
    return V{a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]};
  };
  std::optional<double> best;
  for (std::size_t i = 0; i < mesh.Corners.size(); i += 3) {
    const V a = v(mesh.Vertices[mesh.Corners[i]]), d = v(along);
    const V ab = minus(v(mesh.Vertices[mesh.Corners[i + 1]]), a), ac = minus(v(mesh.Vertices[mesh.Corners[i + 2]]), a);
    const V normal = cross(ab, ac), start = minus(v(from), a);
    // Positive when the ray runs against the normal, so backs and parallel triangles are left out.
    // For the corners (0, 0, 0), (0, 0, 1), (1, 0, 0) and a ray from (0.25, 2, 0.5) straight down,
    // fall is 1, distance 2, second 0.5 and third 0.25. The distance is in metres because the
    // caller passes a direction of length 1.
    const double fall = -dot(normal, d);
    if (fall <= 0) continue;
    const double distance = dot(normal, start) / fall;
    const V side = cross(start, d);
    const double second = dot(ac, side) / fall, third = -dot(ab, side) / fall;
    if (second < 0 || third < 0 || second + third > 1 || distance < 0 || distance > length) continue;
    if (!best || distance < *best) best = distance;
  }
  return best;
}

void expectAllRaysRight(const Triangles& mesh, float size, Random& random, int rays) {
  CollisionWorld world;
  Collider collider = mesh.At();
  world.Add(collider);
  int hits = 0, differences = 0;
  for (int i = 0; i < rays; ++i) {
    const bool steep = i % 2 == 0;
    const Vector3 from{random.Range(0.0f, size), random.Range(steep ? 0.0f : -2.0f, steep ? 3.0f : size),
                       random.Range(0.0f, size)};
    const Vector3 to = steep ? Vector3{random.Range(-0.1f, 0.1f), -1, random.Range(-0.1f, 0.1f)}
                             : Vector3{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
    const float length = steep ? 4 : random.Range(0.0f, size * 2);
    const auto expected = nearest(mesh, from, to.Normalized(), length);
    RaycastHit hit;
    const bool met = world.Raycast(from, to, length, 1, {&hit, 1}) == 1;
    hits += met;
    // The results may only differ for a ray that grazes an edge or ends on a surface.
    if (met != expected.has_value() || (met && std::abs(hit.Distance - *expected) > 1e-3)) ++differences;
  }
  // Without enough hits the comparison would prove little. Of 4000 rays more than 400 have to hit,
  // and at most 2 may differ.
  EXPECT_GT(hits, rays / 10);
  EXPECT_LE(differences, rays / 2000);
}

}  // namespace

TEST(Collision, FindsWhatATestOfEveryTriangleFinds) {
  Random random(3);
  expectAllRaysRight(ground(30), 30, random, 4000);
  expectAllRaysRight(rubble(700, 12, random), 12, random, 4000);
}

TEST(Collision, NoRaySlipsThroughTheSeamsOfAMesh) {
  Random random(5);
  const Triangles mesh = ground(20, 0.5f);
  const Collider collider = mesh.At();
  RaycastHit hit;
  for (int i = 0; i < 20000; ++i) {
    // The ray ends at a corner, or at a point between two.
    const int corner = (1 + i % 19) * 21 + 1 + i / 19 % 18;
    const Vector3 a = mesh.Vertices[corner], b = mesh.Vertices[i % 3 == 0 ? corner + 1 : corner + 21];
    const Vector3 at = i % 2 == 0 ? a : Lerp(a, b, random.Range(0.0f, 1.0f));
    const Vector3 from = at + Vector3{random.Range(-3.0f, 3.0f), 10, random.Range(-3.0f, 3.0f)};
    ASSERT_TRUE(collider.Raycast(from, at - from, 100, hit)) << i;
  }
}

// If this number changes, players with different builds see different flights.
TEST(Collision, EveryBuildGetsTheSameBits) {
  Random random(11);
  // The mesh is moved, turned and stretched, so the arithmetic of the placement goes into the sum
  // too.
  const Collider collider = rubble(500, 10, random).At(Placement::Make({1, 2, 3}, {0.1f, 0.7f, 0.1f, 0.7f}, {1, 2, 1}));
  std::uint32_t sum = 0;
  for (int i = 0; i < 2000; ++i) {
    const Vector3 from{random.Range(-5.0f, 15.0f), random.Range(0.0f, 25.0f), random.Range(-9.0f, 15.0f)};
    RaycastHit hit;
    if (!collider.Raycast(from, {random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), 0.5f}, 30, hit)) continue;
    for (const float x : {hit.Point.x, hit.Point.y, hit.Point.z, hit.Normal.y, hit.Distance, hit.Barycentric.x}) {
      // Multiplying by an odd number loses nothing in 32 bits, so a single value that differs in
      // its last bit gives another sum. The order of the values counts as well.
      sum = (sum ^ std::bit_cast<std::uint32_t>(x)) * 16777619u;
    }
  }
  EXPECT_EQ(sum, 773833760u);
}

TEST(Collision, AHitTellsPointNormalAndWeights) {
  const Triangles quad{{{0, 0, 0}, {0, 0, 2}, {2, 0, 0}, {2, 0, 2}}, {0, 1, 2, 2, 1, 3}};
  // The same mesh twice as wide, turned to face along x, and moved.
  const Collider collider =
      quad.At(Placement::Make({5, 1, 0}, Quaternion::AngleAxis(-90, Vector3::Forward()), {2, 3, 1}));
  RaycastHit hit;
  // A corner (x, 0, z) of the quad is now at (5, 1 - 2x, z), so the hit is at x 0.5, z 0.5 of the
  // quad. That is a quarter of the way to the second corner and a quarter to the third, which
  // leaves 0.5 for the first. The distance is 3 metres although the direction is 4 long.
  ASSERT_TRUE(collider.Raycast({8, 0, 0.5f}, {-4, 0, 0}, 10, hit));
  EXPECT_EQ(hit.Point, (Vector3{5, 0, 0.5f}));
  EXPECT_EQ(hit.Normal, Vector3::Right());
  EXPECT_FLOAT_EQ(hit.Distance, 3);
  EXPECT_EQ(hit.TriangleIndex, 0);
  EXPECT_EQ(hit.Barycentric, (Vector3{0.5f, 0.25f, 0.25f}));
  EXPECT_EQ(hit.Collider, &collider);
  EXPECT_FALSE(collider.Raycast({2, 0, 0.5f}, {1, 0, 0}, 10, hit)) << "backs are open";
  EXPECT_FALSE(collider.Raycast({8, 0, 0.5f}, {-1, 0, 0}, 2.9f, hit));
}

TEST(CollisionWorld, GivesTheNearestHitOfEachColliderInOrder) {
  const Triangles floor = ground(4, 0);
  CollisionWorld world;
  std::array<Collider, 5> floors = {floor.At(Placement::Make({0, 1, 0}), 12), floor.At(Placement::Make({0, 3, 0}), 12),
                                    floor.At(Placement::Make({0, 2, 0}), 3), floor.At(Placement::Make({0, 3, 0}), 12),
                                    floor.At(Placement::Make({0, 0, 0}), 12)};
  for (Collider& one : floors) world.Add(one);
  std::array<RaycastHit, 3> hits;
  const auto cast = [&](unsigned layers) { return world.Raycast({1.3f, 9, 1.1f}, Vector3::Down(), 100, layers, hits); };
  // The floors of layer 12 are at heights 1, 3, 3 and 0. The two at 3 are equally far and keep the
  // order in which they were added; the lowest finds no room in hits.
  ASSERT_EQ(cast(1 << 12), 3);
  EXPECT_EQ(hits[0].Collider, &floors[1]);
  EXPECT_EQ(hits[1].Collider, &floors[3]);
  EXPECT_EQ(hits[2].Collider, &floors[0]);

  floors[4].Place(Placement::Make({0, 5, 0}));
  // The world has to be refreshed after a collider was placed elsewhere and before the next ray.
  world.Refresh();
  world.Remove(floors[1]);
  ASSERT_EQ(cast(1 << 12 | 1 << 3), 3);
  EXPECT_EQ(hits[0].Collider, &floors[4]);
  EXPECT_EQ(hits[1].Collider, &floors[3]);
  EXPECT_EQ(hits[2].Collider, &floors[2]);
}

TEST(CollisionWorld, RaysAndMeshesThatMakeNoSenseMeetNothing) {
  CollisionWorld world;
  Triangles mesh = ground(2, 0);
  mesh.Vertices.push_back({NAN, 0, 0});
  // The ground has the vertices 0 to 8, and 9 is the one that isn't a number. So three triangles
  // are unusable and the last corner belongs to none, but the good triangles of the same mesh are
  // still hit.
  for (const int corner : {0, 1, 99, -1, 0, 1, 0, 1, 9, 4}) mesh.Corners.push_back(corner);
  Collider damaged = mesh.At(), empty = Triangles().At(), lost = mesh.At(Placement::Make({NAN, 0, 0})),
           flat = mesh.At(Placement::Make({}, {}, {1, 0, 1}));
  for (Collider* one : {&damaged, &empty, &lost, &flat}) world.Add(*one);
  std::array<RaycastHit, 3> hits;
  const auto cast = [&](Vector3 from, Vector3 to, float length) { return world.Raycast(from, to, length, ~0u, hits); };
  EXPECT_EQ(cast({1, 1, 1}, Vector3::Down(), INFINITY), 1);
  EXPECT_EQ(cast({1, 1, 1}, {}, 5), 0);
  EXPECT_EQ(cast({1, 1, 1}, {NAN, -1, 0}, 5), 0);
  EXPECT_EQ(cast({1, 1, 1}, {0, -INFINITY, 0}, 5), 0);
  EXPECT_EQ(cast({NAN, 1, 1}, Vector3::Down(), 5), 0);
  EXPECT_EQ(cast({1, 1, 1}, Vector3::Down(), NAN), 0);
}
