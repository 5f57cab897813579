#pragma once

#include <array>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// The rectangle of an object on the screen: two anchors, as shares of its parent's rectangle, and the distance of its
// edges from them. Until somebody places it, it fills its parent. The object's local position follows from it.
class RectTransform : public Component {
 public:
  // The rectangle of an object, which gets one if it has none.
  static RectTransform& Of(const Component& component) { return Of(component.Object()); }
  static RectTransform& Of(SceneObject& object);

  Vector2 AnchorMin() const { return _anchorMin; }
  Vector2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vector2 min, Vector2 max);
  // The point that the object's position means, as a share of its own size.
  Vector2 Pivot() const { return _pivot; }
  void SetPivot(Vector2 pivot);

  // Of the pivot, from its place between the anchors.
  Vector2 AnchoredPosition() const;
  void SetAnchoredPosition(Vector2 position);
  // The lower left and the upper right corner, each from its anchor.
  Vector2 OffsetMin() const { return AnchoredPosition() - product(_pivot, _sizeDelta); }
  Vector2 OffsetMax() const { return OffsetMin() + _sizeDelta; }
  void SetOffsets(Vector2 min, Vector2 max);

  Vector2 Size() const;
  void SetSize(Vector2 size);
  // Lower left, upper left, upper right, lower right, in the world.
  std::array<Vector3, 4> Corners() const;
  bool Contains(Vector3 worldPoint) const;

  // Makes the rectangle so much less high than it was placed, on both sides or only below.
  void SetSpare(float height, bool onlyBelow);
  float Spare() const { return _spare; }

  // False for one that still fills its parent because nobody has said anything else.
  bool IsPlaced() const { return _placed || HasSize(); }

  // The room that Layout::Arrange found for it, from its parent's lower left corner. It counts unless somebody has
  // placed the rectangle; then its position is the distance from there.
  void SetRoom(Vector2 low, Vector2 size);
  void ClearRoom() { _hasRoom = false; }
  bool HasRoom() const { return _hasRoom && !_placed; }
  bool IsOnScreen() const { return _hasRoom || IsPlaced(); }
  // Whether somebody has said where the rectangle stands, and not only how large it is.
  bool HasPlace() const { return _placed; }
  bool HasSize() const { return _wish.x > 0 || _wish.y > 0; }
  Vector2 WantedSize() const { return _wish; }

  FIELDS(_anchorMin, _anchorMax, _pivot, _sizeDelta, _placed, _wish)

 private:
  friend class SceneObject;

  static constexpr Vector2 product(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  Vector2 parentSize() const;
  Vector2 origin() const;  // of the anchored position, in the parent's axes
  void changed();
  void place();

  Vector2 _anchorMin;
  Vector2 _anchorMax{1, 1};
  Vector2 _pivot{0.5f, 0.5f};
  Vector2 _sizeDelta;  // how much larger than the space between the anchors
  bool _placed = false;
  Vector2 _wish;  // the size that was set without a place
  float _spare = 0;
  bool _isSpareBelow = false;
  bool _hasRoom = false;
  Vector2 _roomLow, _roomSize;
};
