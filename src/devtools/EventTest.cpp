/*
 * Turns drags over one area into a line of text and a line on the screen. The listeners pass
 * pointer events to tell, which keeps the latest position, and OnFrame draws from the start to
 * that position while a drag lasts.
 */
#include "devtools/EventTest.hpp"

#include "devtools/DrawUILine.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Layout.hpp"

COMPONENT(EventTest)

void EventTest::OnWake() {
  dragHere->Object().Add<Image>().Sprite = {"soft"};
  dragHere->Object().Add<LayoutElement>().SetPreferredSize(400, 220);
  heard->SetText("Drag below");
  Listen(dragHere->DragBegun, [this](const PointerEvent& finger) {
    _start = finger.Position;
    _isDragging = true;
    tell("begin", finger);
  });
  Listen(dragHere->Dragged, [this](const PointerEvent& finger) { tell("drag", finger); });
  Listen(dragHere->DragEnded, [this](const PointerEvent& finger) {
    _isDragging = false;
    tell("end", finger);
  });
}

void EventTest::tell(const char* event, const PointerEvent& finger) {
  _end = finger.Position;
  heard->SetText(FormatText("{0}: {1:0} {2:0}, {3:0} pixels", event, _end.x, _end.y, Distance(_start, _end)));
}

void EventTest::OnFrame() {
  if (!_isDragging) return;
  // Both ends are turned over, as DrawLine gets y from the opposite edge: on a screen 1000 high,
  // 200 becomes 800.
  const float top = Canvas::ScreenSize().y;
  constexpr float width = 6;
  DrawUILine::DrawLine({_start.x, top - _start.y}, {_end.x, top - _end.y}, Color{0.97f, 0.2f, 0.2f, 1}, width);
}
