/*
 * Times the simulated flight of a ball and counts the heap allocations made meanwhile. The
 * replaced operator new counts for the whole program, and measure takes the difference around each
 * flight.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "sim/Course.hpp"

namespace {
long allocations = 0;
}

// The default array form calls this one, so arrays are counted too.
[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

static void measure(benchmark::State& state, flight::World& world, SwingInfoEx& swing) {
  BallTrajectoryData data;
  // One flight goes ahead uncounted, which keeps allocations made only the first time out of the
  // result.
  world.Fly(swing, data);
  long inFlights = 0;
  for (auto _ : state) {
    const long before = allocations;
    world.Fly(swing, data);
    inFlights += allocations - before;
  }
  // A sum over all iterations, so 0 means that no measured flight allocated.
  state.counters["allocations"] = static_cast<double>(inFlights);
  state.counters["samples"] = data.mBallPosCount;
}

// A full drive, from the tee to its rest on flat ground.
static void FlatDrive(benchmark::State& state) {
  flight::World world;
  SwingInfoEx swing;
  world.Aim(swing, 220);
  measure(state, world, swing);
}
BENCHMARK(FlatDrive)->Unit(benchmark::kMicrosecond);

// The same over a hole as players find it.
static void CourseDrive(benchmark::State& state) {
  Course course;
  SwingInfoEx swing;
  swing.srcPos = TheTerrain().GetBallPosOnTee();
  swing.destPos = TheTerrain().GetSnappedPos(swing.srcPos + Vector3{0, 0, 220}, true);
  // Done before measure, so this search isn't part of the time.
  course.world.Model.FindSwingSpeedSync(swing, course.world.Least, course.world.Most);
  measure(state, course.world, swing);
}
BENCHMARK(CourseDrive)->Unit(benchmark::kMicrosecond);
