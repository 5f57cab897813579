#include "window/Renderer.hpp"

#include <malloc.h>
#include <sched.h>

#include <algorithm>
#include <fstream>

#include "engine/Runtime.hpp"
#include "engine/host/Display.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"

// Gives each painting thread a processor of its own. Without a graphics chip the driver paints with a thread for each
// processor. Of two, the system often leaves one idle while both threads wait for the other, and that takes a tenth of
// a frame's time.
static void spreadPainters() {
  cpu_set_t allowed;
  if (::sched_getaffinity(0, sizeof allowed, &allowed) != 0 || CPU_COUNT(&allowed) > 2) return;
  std::size_t processor = 0;
  for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
    std::string name;
    std::ifstream(thread.path() / "comm") >> name;
    if (!name.starts_with("llvmpipe-")) continue;
    while (!CPU_ISSET(processor % CPU_SETSIZE, &allowed)) ++processor;
    cpu_set_t own;
    CPU_ZERO(&own);
    CPU_SET(processor++ % CPU_SETSIZE, &own);
    ::sched_setaffinity(std::stoi(thread.path().filename()), sizeof own, &own);
  }
}

// Keeps memory that was given back. Pictures as large as the screen come and go, and to get their memory anew costs
// several frames' time.
static void keepMemory() {
  ::mallopt(M_MMAP_THRESHOLD, 32 << 20);
  ::mallopt(M_TRIM_THRESHOLD, 256 << 20);
}

Renderer::Renderer(Window& window) : _window(window), _drawing(Runtime::Current().Draw.Subscribe([this] { draw(); })) {
  spreadPainters();
  keepMemory();
}

// Whether a camera sees something that moves.
bool Renderer::isLive() {
  const Ref<Camera> eye = WorldPainter::Eye();
  const Matrix from = eye ? WorldView(*eye, Canvas::ScreenSize()).ToClip : Matrix();
  const bool isCalm = std::exchange(_shownFrom, from) == from && _breeze.Strength() <= 0;
  return std::ranges::any_of(SceneObject::FindAll<Camera>(), [&](const Ref<Camera>& camera) {
    return camera->IsEnabled() && (camera->Target || (!camera->IsOrthographic && !(isCalm && camera == eye)));
  });
}

// Whether the screen looks as in the last frame. Then it isn't drawn again, which saves a phone's battery.
bool Renderer::isAsBefore(const Marks& marks) {
  const Vector2 size = Canvas::ScreenSize();
  const bool hasMoved = isLive();
  const bool same = !_window.IsStale() && size == _shownSize && marks == _shown && _saveAs.empty() && !hasMoved;
  _shownSize = size;
  return same;
}

void Renderer::forgetViews() {
  std::erase_if(_targets, [this](const auto& one) {
    const bool isGone = one.second.Shown.expired();
    if (isGone) _views.erase(one.first);
    return isGone;
  });
}

void Renderer::paintViews(bool onlyAsked) {
  _world.LookOnWater();
  forgetViews();
  for (const Ref<Camera>& camera : SceneObject::FindAll<Camera>()) {
    const bool isAsked = std::exchange(_renders[camera->Object().Id()], camera->Renders) != camera->Renders;
    if (!camera->Target || (!isAsked && (onlyAsked || !camera->IsEnabled()))) continue;
    const Texture& texture = *camera->Target;
    if (texture.Width <= 0 || texture.Height <= 0) continue;
    auto& [shown, target] = _targets[&texture];
    shown = camera->Target.Shared();
    const bool isNew = !target || !target->Has(texture.Width, texture.Height);
    if (isNew) target = std::make_unique<DrawTarget>(texture.Width, texture.Height);
    if (texture.IsDepth) {
      _world.LookIntoWater(*camera, *target, isNew);
      continue;
    }
    target->Use();
    const Vector2 size{float(texture.Width), float(texture.Height)};
    if (camera->Only && camera->Only->Get<Canvas>()) {
      glClearColor(0, 0, 0, 0);
      glClear(GL_COLOR_BUFFER_BIT);
      _quads.Draw(_screens.PaintAlone(*camera->Only, size), size, _views);
      _views[&texture] = target->Texture();
      continue;
    }
    camera->IsOrthographic ? _world.PaintAlone(*camera, size) : _world.Paint(*camera, size);
    _views[&texture] = target->Texture();
  }
}

// How many samples a pixel gets for smooth edges. They cost a graphics chip nearly nothing. Without one there is only
// time for them in a picture that is saved.
int Renderer::samples() const {
  static const std::string chip = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  const bool isSoftware = chip.find("llvmpipe") != chip.npos || chip.find("softpipe") != chip.npos;
  return isSoftware && _saveAs.empty() ? 0 : 4;
}

void Renderer::begin(const DrawTarget* still) { still != nullptr ? still->Use() : _window.Begin(); }

// The picture into which the world is painted before it is shown. Without a graphics chip a few sizes are kept: a
// moving world may be painted more coarsely than one that rests, and new memory takes time. With one there is a single
// size at a time, and the samples make it large: 90 MB on a phone.
const DrawTarget& Renderer::inBetween(Vector2 size) {
  const std::size_t most = samples() > 0 ? 1 : 3;
  const int width = int(size.x), height = int(size.y);
  const auto known = std::ranges::find_if(
      _worlds, [&](const std::unique_ptr<DrawTarget>& one) { return one->Has(width, height, samples()); });
  if (known != _worlds.end()) {
    std::rotate(_worlds.begin(), known, known + 1);
    return *_worlds.front();
  }
  while (_worlds.size() >= most) _worlds.pop_back();
  return **_worlds.insert(_worlds.begin(), std::make_unique<DrawTarget>(width, height, samples()));
}

void Renderer::takeGlow(const DrawTarget& world) {
  if (!_bloom) _bloom = std::make_unique<Bloom>();
  _bloom->Take(world.Texture(), world.Width(), world.Height(), Host<Display>().Bloom);
}

void Renderer::paintWorld(const Camera& eye, Vector2 screen, const DrawTarget* still) {
  const Display::Glow& glow = Host<Display>().Bloom;
  const Vector2 size = screen * Host<Display>().RenderScale;
  const DrawTarget& target = inBetween(size);
  target.Use();
  _quads.HideBehind(_shown, screen);
  _world.Paint(eye, size);
  target.Finish();
  _views[_inBetween.Get()] = target.Texture();
  if (glow.Intensity > 0) takeGlow(target);
  begin(still);
  Mark all;
  all.Kind = Mark::Sort::View;
  all.View = _inBetween;
  all.Middle = screen * 0.5f;
  all.Right = {screen.x * 0.5f, 0};
  all.Up = {0, screen.y * 0.5f};
  all.ClipHigh = screen;
  _quads.Draw({all}, screen, _views);
  if (glow.Intensity > 0) _bloom->Add(glow.Intensity);
}

// Whether a mark lies over the whole screen, however faint it is.
static bool isOverAll(const Mark& mark, Vector2 screen) {
  const bool isPlain = mark.Kind == Mark::Sort::Box ? mark.Radius <= 0 && mark.Blur <= 0 && !mark.IsHole
                                                    : mark.View != nullptr && mark.View->IsOpaque;
  const bool isLevel = mark.Right.y == 0 && mark.Up.x == 0;
  const Vector2 low = mark.Middle - mark.Right - mark.Up, high = mark.Middle + mark.Right + mark.Up;
  const auto isAround = [&](Vector2 a, Vector2 b) {
    return a.x <= 0 && a.y <= 0 && b.x >= screen.x && b.y >= screen.y;
  };
  return isPlain && isLevel && isAround(low, high) && isAround(mark.ClipLow, mark.ClipHigh);
}

// The last mark that covers the whole screen, if there is one: nothing behind it is seen.
static Marks::const_iterator lastCover(const Marks& marks, Vector2 screen) {
  const auto found = std::find_if(marks.rbegin(), marks.rend(), [&](const Mark& mark) {
    const bool isSolid = mark.Kind == Mark::Sort::Box || (mark.View != nullptr && mark.View->IsStill);
    return isSolid && mark.Top.a >= 1 && mark.Bottom.a >= 1 && isOverAll(mark, screen);
  });
  return found == marks.rend() ? marks.end() : std::prev(found.base());
}

void Renderer::paintAll(const Marks& marks, Vector2 screen, const DrawTarget* still) {
  const Ref<Camera> eye = WorldPainter::Eye();
  if (const auto cover = lastCover(marks, screen); cover != marks.end()) {
    if (eye) _world.GetReady(*eye, screen);
    begin(still);
    return _quads.Draw({cover, marks.end()}, screen, _views);
  }
  if (eye) {
    paintWorld(*eye, screen, still);
  } else {
    begin(still);
    _world.PaintSky(screen, false);
  }
  _quads.Draw(marks, screen, _views);
}

// --- Without a graphics chip

// Paints the world, more coarsely while the camera moves: there may be too little time for every pixel.
void Renderer::paintWorldSlowly(const Ref<Camera>& eye, Vector2 screen) {
  _isEyeMoving = eye && !_world.IsAtRest(*eye, screen);
  const float scale = std::min(Host<Display>().RenderScale, _isEyeMoving ? _fineness.Scale() : 1.0f);
  const DrawTarget& world = inBetween(screen * scale);
  world.Use();
  _world.AreTreesCalm = _fineness.Scale() < 1;
  if (eye) {
    _world.PaintSlowly(*eye, screen * scale, [&] { _kept.HideWorld(scale); });
  } else {
    _world.PaintSky(screen * scale, true);
  }
  if (const float glow = Host<Display>().Bloom.Intensity; glow > 0) {
    takeGlow(world);
    world.GoOn();
    _bloom->Add(glow);
  }
  world.ShowStretched(scale < 1);
  _frame->GoOn();
  glDisable(GL_BLEND);
  _paster.Put(world.Texture(), {{{0, 0}, {1, 1}}}, !_window.IsOffScreen());
}

// The mark over the whole screen that is just fading in or out. If all that lies below it were kept together with it,
// everything would have to be drawn anew for each frame.
Marks::const_iterator Renderer::changingVeil(const Marks& marks, Vector2 screen) {
  const auto veil = std::ranges::find_if(marks, [&](const Mark& mark) { return isOverAll(mark, screen); });
  const float strength = veil == marks.end() ? 0 : veil->Top.a;
  return std::exchange(_veil, strength) != strength ? veil : marks.end();
}

// Draws a frame. All parts are put together in a picture without depths: flat things are drawn much faster there than
// in the window.
void Renderer::paintSlowly(const Marks& marks, Vector2 screen) {
  const int width = int(screen.x), height = int(screen.y);
  if (!_frame || !_frame->Has(width, height)) _frame = std::make_unique<DrawTarget>(width, height, 0, false);
  const bool isUpsideDown = !_window.IsOffScreen();
  const Ref<Camera> eye = WorldPainter::Eye();
  _isEyeMoving = false;
  if (const auto cover = lastCover(marks, screen); cover != marks.end()) {
    if (eye) _world.GetReady(*eye, screen);
    _frame->GoOn();
    _quads.Draw({cover, marks.end()}, screen, _views, isUpsideDown);
  } else {
    const auto veil = changingVeil(marks, screen);
    const Marks below(marks.begin(), veil);
    _kept.Look(below, screen, _views);
    paintWorldSlowly(eye, screen);
    _kept.Draw(below, screen, _views, isUpsideDown);
    _quads.IsPassing = true;
    _quads.Draw({veil, marks.end()}, screen, _views, isUpsideDown);
    _quads.IsPassing = false;
  }
  _window.Begin();
  _frame->CopyTo(DrawTarget::Current());
}

// --- Every frame

// A picture of the screen as it is shown. Without a kept frame the screen is drawn again, as a window doesn't keep what
// it has shown.
GLuint Renderer::takeStill(Vector2 screen) {
  DrawTarget still(int(screen.x), int(screen.y), 0, false);
  if (samples() == 0 && _frame && _frame->Has(still.Width(), still.Height())) {
    still.GoOn();
    glDisable(GL_BLEND);
    _frame->ShowStretched(false);
    _paster.Put(_frame->Texture(), {{{0, 0}, {1, 1}}}, !_window.IsOffScreen());
  } else {
    paintAll(_shown, screen, &still);
  }
  still.ShowStretched(false);
  return still.TakeTexture();
}

void Renderer::takePhotos(const Marks& marks, Vector2 screen) {
  for (const Mark& mark : marks) {
    if (mark.Kind != Mark::Sort::View || mark.View == nullptr) continue;
    const Texture& texture = *mark.View;
    if (texture.File.empty() && !texture.IsStill) continue;
    if (!_photos.Has(texture) && texture.IsStill) {
      _photos.Add(texture, takeStill(screen));
    } else if (!_photos.Has(texture)) {
      _photos.Add(texture, Photos::Read(texture.File));
    }
    _views[&texture] = _photos.Of(texture);
  }
  _photos.ForgetUnused(_views);
}

static bool isStill(const Mark& mark) {
  return mark.Kind == Mark::Sort::View && mark.View != nullptr && mark.View->IsStill;
}

// Whether this frame needn't be drawn. A still picture must be taken while the things that it shows are there.
bool Renderer::canWait(const Marks& marks) const {
  constexpr std::chrono::milliseconds pause{33};
  const auto isNew = [&](const Mark& mark) { return isStill(mark) && !_photos.Has(*mark.View); };
  return IsInHurry && _saveAs.empty() && std::chrono::steady_clock::now() - _drawn < pause &&
         std::ranges::none_of(marks, isNew);
}

// Draws one thing that wasn't drawn yet, in a frame that has nothing else to do: the first time takes long.
void Renderer::practise() {
  if (_hasPractised) return;
  const Vector2 size{8, 8};
  const bool isWorld = std::exchange(_hasDrawn, true);
  const DrawTarget corner(int(size.x), int(size.y), isWorld ? samples() : 0, isWorld);
  corner.Use();
  if (isWorld) {
    _hasPractised = !_world.Practise();
    return;
  }
  Mark box, text;
  box.Right = {4, 0}, box.Up = {0, 4}, box.Radius = 1, box.ClipHigh = text.ClipHigh = size;
  text.Kind = Mark::Sort::Text, text.Up = {0, 4}, text.Text = "o";
  _quads.Draw({box, text}, size, _views);
}

void Renderer::draw() {
  if (_window.IsMinimised()) return;
  const auto start = std::chrono::steady_clock::now();
  Layout::Arrange();
  _breeze.Blow(MayRest);
  if (DrawsOnlyPictures && _saveAs.empty()) return paintViews(true);
  Marks marks = _screens.Paint();
  if (canWait(marks)) return;
  const Vector2 screen = Canvas::ScreenSize();
  if (isAsBefore(marks)) return practise();
  takePhotos(marks, screen);
  _shown = std::move(marks);
  paintViews();
  if (samples() > 0) {
    paintAll(_shown, screen, nullptr);
  } else {
    paintSlowly(_shown, screen);
    if (_isEyeMoving) {
      glFinish();
      _fineness.Took(std::chrono::duration<float, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
  }
  if (!_saveAs.empty()) _window.Save(std::exchange(_saveAs, {}));
  _window.Show();
  _drawn = std::chrono::steady_clock::now();
}

// The object that says which screen is seen: the one that fills nearly all of its parent. The tabs of the lobby share a
// frame, so the parent's name isn't enough.
static const SceneObject& shownOn(const SceneObject& object) {
  const Vector2 screen = Canvas::ScreenSize();
  const auto fills = [&](const SceneObject& child) {
    const Ref<RectTransform> rect = child.Get<RectTransform>();
    if (!rect || !child.IsActive() || child.ChildCount() == 0) return false;
    const auto corners = rect->Corners();
    const Vector3 size = corners[2] - corners[0], middle = (corners[2] + corners[0]) * 0.5f;
    const bool isInMiddle = std::abs(middle.x) < screen.x * 0.25f && std::abs(middle.y) < screen.y * 0.25f;
    return isInMiddle && size.x * size.y > screen.x * screen.y * 0.6f;
  };
  for (const Ref<SceneObject>& child : object.Children()) {
    if (fills(*child)) return shownOn(*child);
  }
  return object;
}

std::string Renderer::Screen() {
  std::string names;
  const auto add = [&](const SceneObject& object) {
    if (object.IsActive()) names += (names.empty() ? "" : ", ") + shownOn(object).Name();
  };
  for (const SceneObject* root : Canvas::RootsAsDrawn()) {
    for (const Ref<Canvas>& canvas : root->All<Canvas>()) {
      for (const Ref<SceneObject>& child : canvas->Object().Children()) {
        const Ref<RectTransform> rect = child->Get<RectTransform>();
        if (rect && rect->IsOnScreen() && !Layout::IsPopup(*child)) add(*child);
      }
    }
  }
  for (const Ref<SceneObject>& popup : Layout::Popups()) {
    if (popup) add(*popup);
  }
  return names;
}
