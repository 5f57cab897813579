#include "app/Show.hpp"

#include <cstdio>
#include <ctime>
#include <stdexcept>
#include <thread>

#include "app/Options.hpp"
#include "engine/Runtime.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "ui/SceneControler.hpp"
#include "window/Renderer.hpp"
#include "window/Speaker.hpp"
#include "window/Window.hpp"

using std::chrono::steady_clock;

namespace {

constexpr TimeSpan OffScreenFrame{20 * TimeSpan::TicksPerMillisecond}, StillFrame{TimeSpan::TicksPerMillisecond / 10};
constexpr std::chrono::milliseconds LongestFrame{100};  // after a pause the game goes on where it was
// Whatever takes longer, the machine has slept meanwhile, or somebody has stopped the program.
constexpr std::int64_t LongestWork = 5 * TimeSpan::TicksPerSecond;

// Runs one frame of the game, and notes how long that kept this thread busy.
void runFrame(TimeSpan length) {
  const auto start = steady_clock::now();
  Runtime::Current().Frame(length);
  Host<Display>().FrameWork = std::chrono::duration<float, std::milli>(steady_clock::now() - start).count();
}

// How many frames a second the game takes on its way to a scene, or 0 elsewhere. Each step on the way waits for the
// next frame, and there is little to be seen meanwhile. The splash screen has time.
int quickRate() {
  const auto& scenes = SceneControler::Instance();
  if (!scenes) return 250;
  const SCENE_TYPE scene = scenes->curScene();
  return scenes->IsChangeProcess() || scene == SCENE_TYPE::TITLE || scene == SCENE_TYPE::LOGIN ? 1000 : 0;
}

void readWallClock() {
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  Time::SetUtc({DateTime::UnixEpochTicks + now * TimeSpan::TicksPerSecond, DateKind::Utc});
  Time::SetLocalOffset(TimeSpan::FromSeconds(double(local.tm_gmtoff)));
}

// Goes on while the machine sleeps, as steady_clock doesn't.
std::chrono::nanoseconds sinceBoot() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec);
}

TimeSpan spanOf(std::chrono::nanoseconds time) { return {time.count() / 100}; }

}  // namespace

Show::Show(const Options& options) : _pace(options.Pace), _pictures(options.Pictures), _lastFrame(sinceBoot()) {
  readWallClock();
  constexpr int fast = 10;  // times as fast as life; servers and processor can follow that
  const bool offScreen = !Window::HasDisplay() || !options.Picture.empty() || options.Rival;
  if (_pace == 0) _pace = offScreen ? fast : 1;
  if (offScreen && _pictures.empty() && options.Picture.empty()) {
    arrangeOnly(options);
    return;
  }
  if (!_pictures.empty()) std::filesystem::create_directories(_pictures);
  try {
    _window = std::make_unique<Window>(options.Width, options.Height, offScreen);
    _renderer = std::make_unique<Renderer>(*_window);
    _renderer->DrawsOnlyPictures = offScreen;
    if (!offScreen) _speaker = std::make_unique<Speaker>();
  } catch (const std::runtime_error& error) {
    // Without graphics the game still runs.
    if (!offScreen || !_pictures.empty() || !options.Picture.empty()) throw;
    std::fprintf(stderr, "Nothing is drawn. %s\n", error.what());
  }
}

Show::~Show() = default;

bool Show::IsOffScreen() const { return !_window || _window->IsOffScreen(); }

// Only arranges the screens where nobody sees them: hands must find what they touch. Ten times a second is soon enough
// for them, and arranging takes half of such a game's work.
void Show::arrangeOnly(const Options& options) {
  auto& device = Host<DeviceFacts>();
  device.ScreenWidth = options.Width;
  device.ScreenHeight = options.Height;
  constexpr int frames = 5;
  _arranging = Runtime::Current().Draw.Subscribe([] {
    if (Time::Frame() % frames == 0) Layout::Arrange();
  });
}

bool Show::NextFrame() {
  if (_window) _window->TakeEvents();
  saveNewScreens();
  film();
  if (IsOffScreen()) {
    std::this_thread::sleep_until(_last + std::chrono::microseconds(20'000) / _pace);
    _last = steady_clock::now();
    runFrame(_isStill ? StillFrame : OffScreenFrame);
    return true;
  }
  _speaker->Follow(!_window->IsPaused());
  const int quick = quickRate();
  _renderer->IsInHurry = quick > 0;
  _renderer->MayRest = SceneControler::IsIn(SCENE_TYPE::HOME);
  const int rate = std::max({Host<Display>().TargetFrameRate, quick, 10});
  const auto length = std::chrono::microseconds(1'000'000 / rate);
  std::this_thread::sleep_until(_last + length);
  _last = steady_clock::now();
  const auto now = sinceBoot(), passed = now - std::exchange(_lastFrame, now);
  const auto shown = std::min<std::chrono::nanoseconds>(passed, LongestFrame);
  const TimeSpan missed = spanOf(passed - shown);
  missed.Ticks > LongestWork ? Runtime::Current().Sleep(missed) : Time::Pass(missed);
  runFrame(spanOf(shown));
  if (missed.Ticks > 0) readWallClock();
  return !_window->IsClosed();
}

void Show::Save(const std::string& name) {
  if (_pictures.empty()) return;
  const std::string number = std::to_string(++_saved);
  _renderer->SaveNext(_pictures / (std::string(number.size() < 2, '0') + number + " " + name + ".png"));
}

void Show::SaveTo(const std::filesystem::path& file) { _renderer->SaveNext(file); }

void Show::Turn(int width, int height) {
  if (_window) return _window->Turn(width, height);
  Host<DeviceFacts>().ScreenWidth = width;
  Host<DeviceFacts>().ScreenHeight = height;
}

std::vector<std::string> Show::Faults() {
  const auto& scenes = SceneControler::Instance();
  const SCENE_TYPE scene = scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
  const bool isMatch = scene == SCENE_TYPE::MATCHING || scene == SCENE_TYPE::GAME || scene == SCENE_TYPE::RESULT;
  return _renderer ? _renderer->Faults(isMatch) : std::vector<std::string>();
}

void Show::film() {
  if (_interval <= 0 || Time::SinceStart() < _lastOfFilm + _interval) return;
  _lastOfFilm = Time::SinceStart();
  Save("film");
}

// Saves a picture of each new screen. A screen is new when other things stand on the canvases, and have stood there for
// a moment.
void Show::saveNewScreens() {
  constexpr int moment = 25;
  if (_pictures.empty()) return;
  const std::string screen = _renderer->Screen();
  if (std::exchange(_lastScreen, screen) != screen) _framesOfScreen = 0;
  if (++_framesOfScreen == moment && !screen.empty()) Save(screen.substr(0, 80));
}

// --- One screen alone

namespace {

SceneObject& makeScreen(const std::string& name, SceneObject& canvas) {
  if (const Ref<SceneObject> drawn = Templates::Find(name)) return Copy(*drawn, &canvas);
  const ComponentKind* kind = ComponentKind::Find(name);
  if (kind == nullptr || !kind->Create) throw std::invalid_argument("there is no component or template " + name);
  return Templates::MakeBlank(*kind, &canvas, name);
}

void nameWhatIsEmpty(const SceneObject& screen) {
  for (const Ref<Label>& label : screen.All<Label>()) {
    if (label->Text().empty()) label->SetText(label->Name());
  }
  for (const Ref<Image>& image : screen.All<Image>()) {
    const bool isBare = !image->Shown() && image->Fill() == 1 && !image->Object().Get<Control>();
    if (isBare && image->Object().ChildCount() == 0) image->Sprite = {image->Name()};
  }
}

}  // namespace

void ShowScreen(const Options& options) {
  Show show(options);
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  SceneObject& screen = makeScreen(options.Screen, canvas);
  constexpr int framesToSettle = 30;
  for (int i = 0; i < framesToSettle; ++i) show.NextFrame();
  screen.SetActive(true);  // some screens stay hidden until they are asked for
  nameWhatIsEmpty(screen);
  if (options.Picture.empty()) {
    if (show.IsOffScreen())
      throw std::invalid_argument("There is no display. Say where to save it: --picture FILE.png");
    while (show.NextFrame()) {
    }
    return;
  }
  show.SaveTo(options.Picture);
  show.NextFrame();
}
