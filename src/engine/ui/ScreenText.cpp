/*
 * Turns trees of objects into indented text, depth first. Each call collects the text of its
 * children before it decides on its own line, so a holder appears only when it or something below
 * it has something to show.
 */
#include "engine/ui/ScreenText.hpp"

#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Widget.hpp"

namespace {

// What stands on no canvas isn't drawn.
void write(std::string& text, const SceneObject& object, std::size_t depth, bool isDrawn) {
  const Ref<Canvas> canvas = object.Get<Canvas>();
  // A canvas that is switched off takes everything below it out of the text.
  if (canvas && !canvas->IsEnabled()) return;
  isDrawn |= bool(canvas);
  std::string line(2 * depth, ' ');
  line += object.Name();
  bool seen = isDrawn && object.WasHidden();
  for (const auto& component : object.Components()) {
    const auto* widget = dynamic_cast<const Widget*>(component.get());
    if (!isDrawn || widget == nullptr || !widget->IsActive()) continue;
    const std::string description = widget->Describe();
    seen |= !description.empty();
    if (!description.empty()) line += ' ' + description;
  }
  std::string below;
  for (const Ref<SceneObject>& child : object.Children()) {
    if (child->IsActive()) write(below, *child, depth + 1, isDrawn);
  }
  if (seen || !below.empty()) text += line + '\n' + below;
}

}  // namespace

std::string ScreenText(const SceneObject& object) {
  std::string text;
  // Starts as drawn, because a canvas above this object isn't looked for.
  if (object.IsActive()) write(text, object, 0, true);
  return text;
}

std::string ScreenText() {
  std::string text;
  for (const SceneObject* root : Canvas::RootsAsDrawn()) {
    if (root->IsActive()) write(text, *root, 0, false);
  }
  return text;
}
