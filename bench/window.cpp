#include <benchmark/benchmark.h>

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

// A frame of a phone's size as a player sees it, with everything that belongs to it. It must take less than 16 ms on
// two cores without a graphics card:
//
//   taskset -c 0,1 build/play/bench_window

namespace {

constexpr TimeSpan FrameLength{20 * TimeSpan::TicksPerMillisecond};

struct Phone {
  DeviceFacts facts;
  UseHost<DeviceFacts> use{facts};
  Runtime runtime;
  Window window{720, 1280, true};
  Renderer renderer{window};

  Phone() { UseSampleContent(); }
  void Frame() {
    runtime.Frame(FrameLength);
    glFinish();
  }
};

// The first hole from behind its tee.
void standOnTheTee(Phone& phone) {
  const Ptr<SceneLoad> loading = Scenes::Load("C01H01", SceneMode::Alone);
  while (!loading->IsDone) phone.runtime.Frame(FrameLength);
  SceneObject::Create("physics").Add<BallPhysics>();
  Terrain::Instance().Init(MatchManager::Instance().TeeIdx);
  SceneObject& eye = Make<golf::Simulator>().mCameraManager->mRealCamera->Object();
  const Vector3 tee = Terrain::Instance().GetTeePos(), way = Terrain::Instance().GetHolePos() - tee;
  eye.SetPosition(tee - way.Normalized() * 6 + Vector3{0, 3, 0});
  eye.SetRotation(Quaternion::LookRotation(way.Normalized()));
}

// As much as the fullest screen of the lobby shows.
void fillTheScreen() {
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  for (int i = 0; i < 12; ++i) {
    SceneObject& card = SceneObject::Create("club[" + std::to_string(i) + "]", &canvas);
    SceneObject::Create("icon", &card).Add<Image>().Sprite = {"gold"};
    SceneObject::Create("name", &card).Add<Label>().SetText("A driver with a name and a level");
    SceneObject::Create("powerGauge", &card).Add<Image>().SetFill(0.4f);
    SceneObject::Create("upgradeButton", &card).Add<Button>();
  }
}

void Course(benchmark::State& state) {
  Phone phone;
  standOnTheTee(phone);
  fillTheScreen();
  for (int i = 0; i < 10; ++i) phone.Frame();
  for (auto _ : state) phone.Frame();
}
BENCHMARK(Course)->Unit(benchmark::kMillisecond)->UseRealTime();

// A screen on which nothing moves isn't drawn again.
void StillScreen(benchmark::State& state) {
  Phone phone;
  fillTheScreen();
  for (int i = 0; i < 10; ++i) phone.Frame();
  for (auto _ : state) phone.Frame();
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
