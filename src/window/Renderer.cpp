#include "window/Renderer.hpp"

#include <algorithm>

#include "engine/Runtime.hpp"
#include "engine/host/Display.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"

Renderer::Renderer(Window& window) : _window(window), _drawing(Runtime::Current().Draw.Subscribe([this] { draw(); })) {}

static bool isFilming(const Ref<Camera>& camera) {
  return camera->IsEnabled() && (camera->Target || !camera->IsOrthographic);
}

// A phone's battery: a screen that stands still isn't drawn again.
bool Renderer::isAsBefore(const Marks& marks) {
  const Vector2 size = Canvas::ScreenSize();
  const bool isLive = std::ranges::any_of(SceneObject::FindAll<Camera>(), isFilming);
  const bool same = !_window.IsStale() && size == _shownSize && marks == _shown && _saveAs.empty() && !isLive;
  _shownSize = size;
  return same;
}

void Renderer::paintViews(bool onlyAsked) {
  _world.LookOnWater();
  for (const Ref<Camera>& camera : SceneObject::FindAll<Camera>()) {
    const bool isAsked = std::exchange(_renders[camera->Object().Id()], camera->Renders) != camera->Renders;
    if (!camera->Target || (!isAsked && (onlyAsked || !camera->IsEnabled()))) continue;
    const Texture& texture = *camera->Target;
    if (texture.Width <= 0 || texture.Height <= 0) continue;
    std::unique_ptr<DrawTarget>& target = _targets[&texture];
    if (!target || target->Width() != texture.Width || target->Height() != texture.Height) {
      target = std::make_unique<DrawTarget>(texture.Width, texture.Height);
    }
    if (texture.IsDepth) {
      _world.LookIntoWater(*camera, *target);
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

// Smooth edges cost a graphics chip nearly nothing. Without one the time is only there for a picture that is kept.
int Renderer::samples() const {
  static const std::string chip = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  const bool isSoftware = chip.find("llvmpipe") != chip.npos || chip.find("softpipe") != chip.npos;
  return isSoftware && _saveAs.empty() ? 0 : 4;
}

void Renderer::begin(const DrawTarget* still) { still != nullptr ? still->Use() : _window.Begin(); }

void Renderer::paintWorld(const Camera& eye, Vector2 screen, const DrawTarget* still) {
  const float scale = Host<Display>().RenderScale;
  const Display::Glow& glow = Host<Display>().Bloom;
  if (scale >= 1 && samples() == 0 && glow.Intensity <= 0) {
    begin(still);
    if (still != nullptr) return _world.Paint(eye, screen);
    return _world.PaintSlowly(eye, screen, [&] { _kept.PutSolid(); });
  }
  const int width = int(screen.x * scale), height = int(screen.y * scale);
  std::unique_ptr<DrawTarget>& target = _targets[&_inBetween];
  if (!target || target->Width() != width || target->Height() != height || target->Samples() != samples()) {
    target = std::make_unique<DrawTarget>(width, height, samples());
  }
  target->Use();
  _quads.HideBehind(_shown, screen);
  _world.Paint(eye, {float(width), float(height)});
  target->Finish();
  _views[&_inBetween] = target->Texture();
  if (glow.Intensity > 0) {
    if (!_bloom) _bloom = std::make_unique<Bloom>();
    _bloom->Take(target->Texture(), width, height, glow);
  }
  begin(still);
  Mark all;
  all.Kind = Mark::Sort::View;
  all.View = &_inBetween;
  all.Middle = screen * 0.5f;
  all.Right = {screen.x * 0.5f, 0};
  all.Up = {0, screen.y * 0.5f};
  all.ClipHigh = screen;
  _quads.Draw({all}, screen, _views);
  if (glow.Intensity > 0) _bloom->Add(glow.Intensity);
}

// What covers the whole screen, if anything does: nothing behind it is seen.
static Marks::const_iterator lastCover(const Marks& marks, Vector2 screen) {
  const auto covers = [&](const Mark& mark) {
    const bool isSolid = mark.Kind == Mark::Sort::Box ? mark.Radius <= 0 && mark.Blur <= 0 && !mark.IsHole
                                                      : mark.View != nullptr && mark.View->IsStill;
    const bool isLevel = mark.Right.y == 0 && mark.Up.x == 0;
    const Vector2 low = mark.Middle - mark.Right - mark.Up, high = mark.Middle + mark.Right + mark.Up;
    const auto isAround = [&](Vector2 a, Vector2 b) {
      return a.x <= 0 && a.y <= 0 && b.x >= screen.x && b.y >= screen.y;
    };
    return isSolid && isLevel && mark.Top.a >= 1 && mark.Bottom.a >= 1 && isAround(low, high) &&
           isAround(mark.ClipLow, mark.ClipHigh);
  };
  const auto found = std::find_if(marks.rbegin(), marks.rend(), covers);
  return found == marks.rend() ? marks.end() : std::prev(found.base());
}

void Renderer::paintAll(const Marks& marks, Vector2 screen, const DrawTarget* still) {
  const Ref<Camera> eye = WorldPainter::Eye();
  if (const auto cover = lastCover(marks, screen); cover != marks.end()) {
    if (eye) _world.GetReady(*eye);
    begin(still);
    return _quads.Draw({cover, marks.end()}, screen, _views);
  }
  const bool keeps = still == nullptr && samples() == 0;
  if (keeps) _kept.Look(marks, screen, _views, !_window.IsOffScreen());
  if (eye) {
    paintWorld(*eye, screen, still);
  } else {
    begin(still);
    _world.PaintSky(screen, keeps);
  }
  keeps ? _kept.Draw(marks, screen, _views) : _quads.Draw(marks, screen, _views);
}

// A still is painted once more, since the window doesn't keep what it has shown.
void Renderer::takePhotos(const Marks& marks, Vector2 screen) {
  for (const Mark& mark : marks) {
    if (mark.Kind != Mark::Sort::View || mark.View == nullptr) continue;
    const Texture& texture = *mark.View;
    if (texture.File.empty() && !texture.IsStill) continue;
    if (!_photos.Has(texture) && texture.IsStill) {
      DrawTarget still(int(screen.x), int(screen.y));
      paintAll(_shown, screen, &still);
      // It is shown point for point, and to look between them takes twice as long.
      glBindTexture(GL_TEXTURE_2D, still.Texture());
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
      _photos.Add(texture, still.TakeTexture());
    } else if (!_photos.Has(texture)) {
      _photos.Add(texture, Photos::Read(texture.File));
    }
    _views[&texture] = _photos.Of(texture);
  }
  _photos.ForgetUnused();
}

static bool isStill(const Mark& mark) {
  return mark.Kind == Mark::Sort::View && mark.View != nullptr && mark.View->IsStill;
}

// A still must be taken while what it shows is there.
bool Renderer::canWait(const Marks& marks) const {
  constexpr std::chrono::milliseconds pause{33};
  const auto isNew = [&](const Mark& mark) { return isStill(mark) && !_photos.Has(*mark.View); };
  return IsInHurry && _saveAs.empty() && std::chrono::steady_clock::now() - _drawn < pause &&
         std::ranges::none_of(marks, isNew);
}

// The first time that something is drawn takes long. A frame that has nothing to do is there for one such thing.
void Renderer::practise(Vector2 screen) {
  if (!std::exchange(_hasPractised, true)) {
    const Vector2 size{8, 8};
    const DrawTarget still(int(size.x), int(size.y));
    Mark box, text;
    box.Right = {4, 0}, box.Up = {0, 4}, box.Radius = 1, box.ClipHigh = text.ClipHigh = size;
    text.Kind = Mark::Sort::Text, text.Up = {0, 4}, text.Text = "o";
    still.Use();
    return _quads.Draw({box, text}, size, _views);
  }
  _window.Begin();
  _world.Practise(screen, samples() == 0);
}

void Renderer::draw() {
  if (_window.IsMinimised()) return;
  Layout::Arrange();
  if (DrawsOnlyPictures && _saveAs.empty()) return paintViews(true);
  Marks marks = _screens.Paint();
  if (canWait(marks)) return;
  const Vector2 screen = Canvas::ScreenSize();
  if (isAsBefore(marks)) return practise(screen);
  takePhotos(marks, screen);
  _shown = std::move(marks);
  paintViews();
  paintAll(_shown, screen, nullptr);
  if (!_saveAs.empty()) _window.Save(std::exchange(_saveAs, {}));
  _window.Show();
  _drawn = std::chrono::steady_clock::now();
}

// What fills nearly all of an object says what is seen: the tabs of the lobby share a frame.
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
