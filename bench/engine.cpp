/*
 * Measures ray casts against a mesh of rolling ground, and how long it takes to build that mesh.
 * The rays come from fixed seeds and are made before the timed loop, so runs can be compared. cast
 * goes round its list of rays and sends one in each iteration.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <vector>

#include "engine/maths/Geometry.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/physics/CollisionWorld.hpp"

namespace {

// Rolling ground of 100,352 triangles, 448 m square.
struct Course {
  // 224 cells of 2 m make 448 m, and two triangles per cell make 224 * 224 * 2 = 100,352.
  static constexpr int Side = 224;
  static constexpr float Step = 2;
  std::vector<Vector3> Vertices;
  std::vector<int> Triangles;

  static float Height(float x, float z) { return 3 * Math::Sin(x * 0.03f) * Math::Cos(z * 0.05f); }

  Course() {
    for (int z = 0; z <= Side; ++z) {
      for (int x = 0; x <= Side; ++x) {
        const float px = static_cast<float>(x) * Step, pz = static_cast<float>(z) * Step;
        Vertices.push_back({px, Height(px, pz), pz});
      }
    }
    for (int z = 0; z < Side; ++z) {
      for (int x = 0; x < Side; ++x) {
        // Vertices lie row by row, 225 to a row, so b is the neighbour of a in the next row. For x
        // = 1, z = 1, a is 226 and b is 451, giving the triangles 226, 451, 227 and 227, 451, 452,
        // both wound the same way.
        const int a = z * (Side + 1) + x, b = a + Side + 1;
        for (const int corner : {a, b, a + 1, a + 1, b, b + 1}) Triangles.push_back(corner);
      }
    }
  }
};

std::vector<Ray> raysOfFlights() {
  Random random(1);
  std::vector<Ray> rays(1 << 16);
  for (Ray& ray : rays) {
    const float x = random.Range(1.0f, 447.0f), z = random.Range(1.0f, 447.0f);
    // At most 3.5 above the ground and almost straight down, so a length of 4 is enough to reach
    // it.
    ray.Origin = {x, Course::Height(x, z) + random.Range(0.5f, 3.5f), z};
    ray.Direction = Vector3{random.Range(-0.05f, 0.05f), -1, random.Range(-0.05f, 0.05f)}.Normalized();
  }
  return rays;
}

std::vector<Ray> raysAnywhere() {
  Random random(2);
  std::vector<Ray> rays(1 << 16);
  for (Ray& ray : rays) {
    ray.Origin = {random.Range(1.0f, 447.0f), random.Range(4.0f, 20.0f), random.Range(1.0f, 447.0f)};
    // The ground is nowhere higher than 3 and these start at 4 or more. Some point upwards and
    // meet nothing.
    ray.Direction =
        Vector3{random.Range(-1.0f, 1.0f), random.Range(-0.3f, 0.1f), random.Range(-1.0f, 1.0f)}.Normalized();
  }
  return rays;
}

void cast(benchmark::State& state, const std::vector<Ray>& rays, float length) {
  const Course course;
  Collider collider(Ptr<CollisionMesh>::Make(course.Vertices, course.Triangles));
  CollisionWorld world;
  world.Add(collider);
  std::array<RaycastHit, 3> hits;
  std::size_t i = 0, met = 0;
  for (auto _ : state) {
    const Ray& ray = rays[i++ % rays.size()];
    met += world.Raycast(ray.Origin, ray.Direction, length, ~0u, hits);
  }
  state.SetItemsProcessed(state.iterations());
  state.counters["hits"] = static_cast<double>(met) / static_cast<double>(state.iterations());
}

void CastShortSteepRays(benchmark::State& state) { cast(state, raysOfFlights(), 4); }
BENCHMARK(CastShortSteepRays);

void CastLongRays(benchmark::State& state) { cast(state, raysAnywhere(), 500); }
BENCHMARK(CastLongRays);

void PrepareCourseForRays(benchmark::State& state) {
  const Course course;
  for (auto _ : state) benchmark::DoNotOptimize(CollisionMesh(course.Vertices, course.Triangles));
}
BENCHMARK(PrepareCourseForRays)->Unit(benchmark::kMillisecond);

}  // namespace
