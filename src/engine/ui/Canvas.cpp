#include "engine/ui/Canvas.hpp"

#include <map>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(Canvas)

Vector2 Canvas::ScreenSize() {
  const DeviceFacts& device = Host<DeviceFacts>();
  return {float(device.ScreenWidth), float(device.ScreenHeight)};
}

float Canvas::ScaleFactor() const {
  if (ReferenceResolution.x <= 0 || ReferenceResolution.y <= 0) return 1;
  const Vector2 screen = ScreenSize();
  const float byWidth = screen.x / ReferenceResolution.x, byHeight = screen.y / ReferenceResolution.y;
  return Math::Pow(byWidth, 1 - _matchHeight) * Math::Pow(byHeight, _matchHeight);
}

// The size of the outermost canvas. A canvas on another one only lets a part of the screen be switched off.
Vector2 Canvas::SizeFor(const SceneObject& object) {
  Ref<Canvas> outermost;
  for (const SceneObject* one = &object; one != nullptr; one = one->Parent()) {
    if (const Ref<Canvas> canvas = one->Get<Canvas>()) outermost = canvas;
  }
  return outermost ? outermost->Size() : ScreenSize();
}

// In the world a pixel is a unit, on every canvas.
void Canvas::SetMatchHeight(float share) {
  _matchHeight = share;
  Object().SetLocalScale(Vector3::One() * ScaleFactor());
}

void Canvas::MatchScarcerSide() {
  const Vector2 screen = ScreenSize();
  SetMatchHeight(ReferenceResolution.x * screen.y >= ReferenceResolution.y * screen.x ? 0 : 1);
}

std::vector<SceneObject*> Canvas::RootsAsDrawn() {
  std::map<const SceneObject*, int> orders;  // of each root's first canvas
  for (const Ref<Canvas>& canvas : SceneObject::FindAll<Canvas>()) {
    orders.try_emplace(&canvas->Object().Root(), canvas->SortingOrder);
  }
  std::multimap<int, SceneObject*> roots;
  for (SceneObject* root : SceneObject::Roots()) {
    const auto order = orders.find(root);
    roots.emplace(order != orders.end() ? order->second : 0, root);
  }
  std::vector<SceneObject*> inOrder;
  for (const auto& [order, root] : roots) inOrder.push_back(root);
  return inOrder;
}
