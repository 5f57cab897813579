#include "engine/ui/Layout.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Label.hpp"

COMPONENT(LayoutElement)
COMPONENT(LayoutGroup)

namespace {

int rebuilds = 0;

float preferred(const SceneObject& object, float (LayoutElement::*ask)() const, float (Label::*askLabel)() const) {
  const Ref<Label> label = object.Get<Label>();
  float size = label ? (*label.*askLabel)() : 0;
  int best = 0;
  for (const auto& component : object.Components()) {
    const auto* element = dynamic_cast<const LayoutElement*>(component.get());
    if (element == nullptr || !element->IsEnabled() || element->Priority() < best) continue;
    const float asked = (element->*ask)();
    if (asked < 0) continue;
    best = element->Priority();
    size = asked;
  }
  return size;
}

}  // namespace

float Layout::PreferredWidth(const SceneObject& object) {
  return preferred(object, &LayoutElement::PreferredWidth, &Label::PreferredWidth);
}
float Layout::PreferredHeight(const SceneObject& object) {
  return preferred(object, &LayoutElement::PreferredHeight, &Label::PreferredHeight);
}

void Layout::Rebuild(SceneObject&) { ++rebuilds; }
int Layout::Rebuilds() { return rebuilds; }
