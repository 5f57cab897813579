/*
 * Derives the size of a rectangle and the origin of its position from anchors, pivot and offsets,
 * or from a room assigned to it. Both are worked out on demand from the nearest rectangle above,
 * or from the canvas size if there is none. The setters store their input and then report through
 * changed. SetAnchors and SetOffsets also mark the rectangle as placed, and from then on its room
 * no longer counts.
 */
#include "engine/ui/RectTransform.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(RectTransform)

RectTransform& RectTransform::Of(SceneObject& object) {
  return object._rect != nullptr ? *object._rect : object.Add<RectTransform>();
}

void RectTransform::changed() { Object().placementChanged(); }

void RectTransform::place() {
  _placed = true;
  changed();
}

void RectTransform::SetRoom(Vector2 low, Vector2 size) {
  // The flag is compared too, because ClearRoom leaves the old numbers behind and the same room
  // must then take effect again.
  if (_hasRoom && _roomLow == low && _roomSize == size) return;
  _hasRoom = true;
  _roomLow = low;
  _roomSize = size;
  changed();
}

void RectTransform::SetSpare(float height, bool onlyBelow) {
  if (height == _spare && onlyBelow == _isSpareBelow) return;
  _spare = height;
  _isSpareBelow = onlyBelow;
  changed();
}

// Objects without a rectangle, such as the link of a view, are as if they weren't there.
static const RectTransform* rectAbove(const SceneObject& object) {
  for (const SceneObject* above = object.Parent(); above != nullptr; above = above->Parent()) {
    if (const Ref<RectTransform> rect = above->Get<RectTransform>()) return rect.Get();
    // A canvas ends the search, but only after its own rectangle has been tried.
    if (above->Get<Canvas>()) return nullptr;
  }
  return nullptr;
}

Vector2 RectTransform::parentSize() const {
  const SceneObject* holder = Object().Parent();
  const RectTransform* parent = holder != nullptr && holder->_rect != nullptr ? holder->_rect : rectAbove(Object());
  return parent != nullptr ? parent->Size() : Canvas::SizeFor(Object());
}

Vector2 RectTransform::Size() const {
  // Between anchors 0 and 1 in a parent 600 wide, a _sizeDelta of -40 gives 560. With equal
  // anchors the parent drops out and _sizeDelta alone is the size.
  return HasRoom() ? _roomSize : product(_anchorMax - _anchorMin, parentSize()) + _sizeDelta - Vector2{0, _spare};
}

Vector2 RectTransform::origin() const {
  const SceneObject* holder = Object().Parent();
  const RectTransform* parent = holder != nullptr && holder->_rect != nullptr ? holder->_rect : rectAbove(Object());
  if (parent == nullptr) return {};
  // The room counts from the parent's lower left corner, positions from its pivot. With low 10,
  // size 100, a parent of 400 and both pivots 0.5 this is 10 + 50 - 200 = -140.
  if (HasRoom()) return _roomLow + product(_pivot, _roomSize) - product(parent->_pivot, parentSize());
  const Vector2 between = _anchorMin + product(_anchorMax - _anchorMin, _pivot);
  // Makes up for the lost height so that the upper edge stays when the spare is only below, and
  // the middle stays otherwise. A spare of 40 with pivot 0.5 raises by 20 or by 0.
  const float raised = _isSpareBelow ? _spare * (1 - _pivot.y) : _spare * (0.5f - _pivot.y);
  return product(between - parent->_pivot, parentSize()) + Vector2{0, raised};
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
  _anchorMin = min;
  _anchorMax = max;
  place();
}

void RectTransform::SetPivot(Vector2 pivot) {
  _pivot = pivot;
  changed();
}

Vector2 RectTransform::AnchoredPosition() const { return {Object()._localPosition.x, Object()._localPosition.y}; }

void RectTransform::SetAnchoredPosition(Vector2 position) {
  Object()._localPosition = {position.x, position.y, Object()._localPosition.z};
  changed();
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
  _sizeDelta = max - min;
  // Set before the position, so that the one report at the end already finds the rectangle placed.
  _placed = true;
  SetAnchoredPosition(min + product(_pivot, _sizeDelta));
}

void RectTransform::SetSize(Vector2 size) {
  // The difference is taken from the parent's size at this moment, so a stretched rectangle still
  // follows the parent later. 500 in a parent of 600 stores -100.
  _sizeDelta = size - product(_anchorMax - _anchorMin, parentSize());
  _wish = size;
  if (HasRoom()) _roomSize = size;
  changed();
}

std::array<Vector3, 4> RectTransform::Corners() const {
  const Vector2 size = Size(), low = -product(_pivot, size), high = low + size;
  const SceneObject& object = Object();
  return {object.ToWorld({low.x, low.y, 0}), object.ToWorld({low.x, high.y, 0}), object.ToWorld({high.x, high.y, 0}),
          object.ToWorld({high.x, low.y, 0})};
}

bool RectTransform::Contains(Vector3 worldPoint) const {
  const Vector3 scale = Object().Scale();
  if (scale.x == 0 || scale.y == 0) return false;  // shrunk to nothing
  const Vector3 point = Object().ToLocal(worldPoint);
  // Moves the point from the pivot to the lower left corner. The edges themselves count as inside.
  const Vector2 size = Size(), from = Vector2{point.x, point.y} + product(_pivot, size);
  return from.x >= 0 && from.y >= 0 && from.x <= size.x && from.y <= size.y;
}
