/*
 * Times three everyday costs of the user interface: a frame with many components, a signal with
 * many listeners, and a popup. What they work on is set up before each timed loop and used again
 * in every iteration.
 */
#include <benchmark/benchmark.h>

#include <optional>

#include "engine/Runtime.hpp"
#include "engine/Time.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

namespace {

constexpr TimeSpan frame{20 * TimeSpan::TicksPerMillisecond};

// Has no OnFrame of its own, so it shows what idle components cost.
struct Still : Component {};
struct Busy : Component {
  void OnFrame() override { ++Frames; }
  int Frames = 0;
};

// 10,000 live components, of which each tenth does something every frame.
void Frame(benchmark::State& state) {
  Runtime runtime;
  for (int i = 0; i < 1000; ++i) {
    SceneObject& object = SceneObject::Create("object");
    object.Add<Busy>();
    for (int j = 0; j < 9; ++j) object.Add<Still>();
  }
  // Work that belongs to the first frames is done before the timing starts.
  for (int i = 0; i < 3; ++i) runtime.Frame(frame);
  for (auto _ : state) runtime.Frame(frame);
}
BENCHMARK(Frame)->Unit(benchmark::kMicrosecond);

// A signal with 1,000 subscribers.
void Deliver(benchmark::State& state) {
  Signal<int> signal;
  Subscriptions all;
  int sum = 0;
  // The subscriptions are held in `all` so that they last through the loop.
  for (int i = 0; i < 1000; ++i) all += signal.Subscribe([&sum](int value) { sum += value; });
  for (auto _ : state) signal.Raise(1);
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(Deliver)->Unit(benchmark::kMicrosecond);

// A popup that is taken out of its pool, filled and closed.
void OpenPopup(benchmark::State& state) {
  Runtime runtime;
  PopupManager& popups = Make<PopupManager>();
  for (auto _ : state) {
    popups.ShowConfirmPopUp("title", "message");
    popups.mCanvas->Object().First<PinewickPopup::ConfirmPopup>()->ClosePopup();
  }
}
BENCHMARK(OpenPopup)->Unit(benchmark::kMicrosecond);

}  // namespace
