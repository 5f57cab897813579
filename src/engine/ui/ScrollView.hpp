#pragma once

#include <cstdint>

#include "engine/ui/RectTransform.hpp"
#include "engine/ui/TouchArea.hpp"

// Shows a part of a larger content. Positions are shares of what is hidden: 1 the top, 0 the bottom; across 0 is left.
class ScrollView : public TouchArea {
 public:
  Ref<RectTransform> Content;
  Ref<RectTransform> Viewport;
  Vector2 Velocity;  // of the content, in units a second
  FIELDS(Content, Viewport, _position)

  Event<Vector2> PositionChanged;

  Vector2 NormalizedPosition() const { return _position; }
  void SetNormalizedPosition(Vector2 position);
  float VerticalPosition() const { return _position.y; }
  void SetVerticalPosition(float position) { SetNormalizedPosition({_position.x, position}); }
  float HorizontalPosition() const { return _position.x; }
  void SetHorizontalPosition(float position) { SetNormalizedPosition({position, _position.y}); }

  // The rectangle through which the content is seen: the viewport, or the view itself.
  RectTransform& Window() const { return Viewport ? *Viewport : Rect(); }
  // How much larger the content is than the window; 0 when it fits.
  virtual Vector2 HiddenSize() const;

  void OnWake() override;
  void OnFrame() override;
  bool TakesTaps() const override { return false; }
  bool TakesDrags() const override { return true; }
  std::string Describe() const override;

 private:
  void drag(const PointerEvent& event);
  void move(Vector2 way);

  Vector2 _position{0, 1};
  bool _isHeld = false;
  std::int64_t _movedIn = -1;  // the frame in which a finger last did
};
