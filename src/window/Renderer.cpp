#include "window/Renderer.hpp"

#include "engine/Runtime.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"

Renderer::Renderer(Window& window) : _window(window), _drawing(Runtime::Current().Draw.Subscribe([this] { draw(); })) {}

// A phone's battery: a screen that stands still isn't drawn again.
bool Renderer::isAsBefore(const Marks& marks) {
  const Vector2 size = Canvas::ScreenSize();
  const bool same = size == _shownSize && marks == _shown && _saveAs.empty() && !WorldPainter::Eye();
  _shownSize = size;
  return same;
}

void Renderer::paintViews() {
  for (const Ref<Camera>& camera : SceneObject::FindAll<Camera>()) {
    if (!camera->Target || !camera->IsEnabled()) continue;
    const Texture& texture = *camera->Target;
    if (texture.Width <= 0 || texture.Height <= 0) continue;
    std::unique_ptr<DrawTarget>& target = _targets[&texture];
    if (!target) target = std::make_unique<DrawTarget>(texture.Width, texture.Height);
    target->Use();
    _world.Paint(*camera, {float(texture.Width), float(texture.Height)});
    _views[&texture] = target->Texture();
  }
}

void Renderer::draw() {
  if (_window.IsMinimised()) return;
  Layout::Arrange();
  Marks marks = _screens.Paint();
  if (isAsBefore(marks)) return;
  _shown = std::move(marks);
  paintViews();
  _window.Begin();
  const Vector2 screen = Canvas::ScreenSize();
  const Ref<Camera> eye = WorldPainter::Eye();
  eye ? _world.Paint(*eye, screen) : _world.PaintSky(screen);
  _quads.Draw(_shown, screen, _views);
  if (!_saveAs.empty()) _window.Save(std::exchange(_saveAs, {}));
  _window.Show();
}

std::string Renderer::Screen() {
  std::string names;
  const auto add = [&](const SceneObject& object) {
    if (object.IsActive()) names += (names.empty() ? "" : ", ") + object.Name();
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
  return names.substr(0, 80);
}
