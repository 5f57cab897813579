#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "../tests/sim/Flight.hpp"

namespace {
long allocations = 0;
}

[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

// A full drive, from the tee to its rest on flat ground.
static void FlatDrive(benchmark::State& state) {
  flight::World world;
  SwingInfoEx swing;
  BallTrajectoryData data;
  world.Aim(swing, 220);
  world.Fly(swing, data);
  long inFlights = 0;
  for (auto _ : state) {
    const long before = allocations;
    world.Fly(swing, data);
    inFlights += allocations - before;
  }
  state.counters["allocations"] = static_cast<double>(inFlights);
  state.counters["samples"] = data.mBallPosCount;
}
BENCHMARK(FlatDrive)->Unit(benchmark::kMicrosecond);
