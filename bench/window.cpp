#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "engine/Runtime.hpp"
#include "engine/Scenes.hpp"
#include "engine/Template.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Widgets.hpp"
#include "match/MatchManager.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Terrain.hpp"
#include "support/SampleContent.hpp"
#include "view3d/CameraManager.hpp"
#include "window/Renderer.hpp"

// A frame of a phone's size as a player sees it, with everything that belongs to it. It must take less than 8 ms on
// two cores without a graphics card:
//
//   taskset -c 0,1 build/play/bench_window

namespace {

constexpr TimeSpan FrameLength{20 * TimeSpan::TicksPerMillisecond};

struct Phone {
  DeviceFacts facts;
  UseHost<DeviceFacts> use{facts};
  Runtime runtime;
  Window window;
  Renderer renderer{window};

  explicit Phone(bool isWide) : window(isWide ? 1280 : 720, isWide ? 720 : 1280, true) { UseSampleContent(); }
  void Frame() {
    runtime.Frame(FrameLength);
    glFinish();
  }
};

// The first hole, seen on the way from its tee to its cup: 0 is behind the tee, 1 behind the cup.
SceneObject& standOnTheHole(Phone& phone, float way, float height) {
  const Ptr<SceneLoad> loading = Scenes::Load("C01H01", SceneMode::Alone);
  while (!loading->IsDone) phone.runtime.Frame(FrameLength);
  SceneObject::Create("physics").Add<BallPhysics>();
  TheTerrain().Init(TheMatch().TeeIdx);
  SceneObject& eye = Make<golf::Simulator>().mCameraManager->mRealCamera->Object();
  const Vector3 tee = TheTerrain().GetTeePos(), hole = TheTerrain().GetHolePos();
  const Vector3 forward = (hole - tee).Normalized();
  eye.SetPosition(Lerp(tee, hole, way) - forward * 6 + Vector3{0, height, 0});
  eye.SetRotation(Quaternion::LookRotation((hole - eye.Position() + forward * 6).Normalized()));
  return eye;
}

// Twelve are as much as the fullest screen of the lobby shows. A match leaves most of the course to be seen.
void showCards(int count) {
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  for (int i = 0; i < count; ++i) {
    SceneObject& card = SceneObject::Create("club[" + std::to_string(i) + "]", &canvas);
    SceneObject::Create("icon", &card).Add<Image>().Sprite = {"gold"};
    SceneObject::Create("name", &card).Add<Label>().SetText("A driver with a name and a level");
    SceneObject::Create("powerGauge", &card).Add<Image>().SetFill(0.4f);
    SceneObject::Create("upgradeButton", &card).Add<Button>();
  }
}

struct View {
  float Way, Height;
};
constexpr View Tee{0, 3}, Flight{0.5f, 25}, Putt{1, 1.5f};

// `step` is how far the eye moves for each frame.
void Course(benchmark::State& state, const View& view, float step, bool isWide = false) {
  Phone phone(isWide);
  SceneObject& eye = standOnTheHole(phone, view.Way, view.Height);
  showCards(step == 0 ? 12 : 2);
  const auto frame = [&] {
    eye.SetPosition(eye.Position() + Vector3{step, 0, 0});
    step = -step;
    phone.Frame();
  };
  // What is worked out on the side is ready when a player first sees the hole.
  for (int i = 0; i < 50; ++i) {
    frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  for (auto _ : state) frame();
}
BENCHMARK_CAPTURE(Course, AtRest, Tee, 0)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK_CAPTURE(Course, Tee, Tee, 0.01f)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK_CAPTURE(Course, Flight, Flight, 0.01f)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK_CAPTURE(Course, Putt, Putt, 0.01f)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK_CAPTURE(Course, WideFlight, Flight, 0.01f, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(Course, WideTee, Tee, 0.01f, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// A screen on which nothing moves isn't drawn again.
void StillScreen(benchmark::State& state) {
  Phone phone(false);
  showCards(12);
  for (int i = 0; i < 10; ++i) phone.Frame();
  for (auto _ : state) phone.Frame();
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
