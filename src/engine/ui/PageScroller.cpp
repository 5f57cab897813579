#include "engine/ui/PageScroller.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Touches.hpp"

COMPONENT(PageScroller)

void PageScroller::OnWake() {
  Listen(PointerDown, [this](const PointerEvent&) { _pressed = true; });
  Listen(PointerUp, [this](const PointerEvent&) { _pressed = false; });
  Listen(DragBegun, [this](const PointerEvent& event) {
    _pressed = true, _dragged = {};
    passOn(&TouchArea::DragBegun, event);
  });
  Listen(Dragged, [this](const PointerEvent& event) {
    _dragged = _dragged + event.Delta;
    follow();
    passOn(&TouchArea::Dragged, event);
  });
  Listen(DragEnded, [this](const PointerEvent& event) {
    _pressed = false;
    passOn(&TouchArea::DragEnded, event);
    if (Content) slideFrom(Content->LocalPosition().x);
    if (isAcross() && std::abs(_dragged.x) >= enough()) GoToPage(_page + (_dragged.x < 0 ? 1 : -1));
  });
}

// A finger that moves a list up or down leaves the pages where they are.
bool PageScroller::isAcross() const { return std::abs(_dragged.x) > std::abs(_dragged.y); }

void PageScroller::follow() {
  if (!Content || PageCount() < 2) return;
  constexpr float share = 0.4f;  // of the finger's way
  _slide.Kill();
  Content->SetLocalPosition({isAcross() ? _dragged.x * share / Object().Scale().x : 0, 0, 0});
}

void PageScroller::slideFrom(float place) {
  _slide.Kill();
  Content->SetLocalPosition({place, 0, 0});
  _slide = MoveTo(*Content, {}, 0.2f).SetEase(Ease::OutQuad);
}

// The more pages there are, the further a finger must go for the next one.
float PageScroller::enough() const {
  const auto pages = float(std::max(PageCount(), 2));
  return Canvas::ScreenSize().x * 0.2f * (pages - 1) / pages;
}

// A list that these pages stand in scrolls up and down under the same finger.
void PageScroller::passOn(Event<PointerEvent> TouchArea::*what, PointerEvent event) {
  event.Delta.x = 0;
  if (const Ref<ScrollView> list = Object().Above<ScrollView>()) ((*list).*what).Raise(event);
}

void PageScroller::GoToPage(int page) {
  page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
  if (_page == page) return;
  constexpr float distance = 32;
  if (Content) slideFrom(page > _page ? distance : -distance);
  _page = page;
  PageChanged.Raise(page);
}

void PageScroller::TurnByItself() {
  if (PageCount() > 1 && !IsPointerDown()) GoToPage((_page + 1) % PageCount());
}

// Also on a button of the page, which hears of the finger in its place.
bool PageScroller::IsPointerDown() const {
  return _pressed ||
         std::ranges::any_of(Object().All<TouchArea>(), [](const auto& one) { return Touches::Holds(*one); });
}

void PageScroller::AddPage(SceneObject& page) {
  if (Content) page.SetParent(Content.Get(), false);
}

Ref<SceneObject> PageScroller::RemovePage(int index) {
  const Ref<SceneObject> page = Content ? Content->Child(index) : nullptr;
  if (page) page->SetParent(nullptr, false);
  GoToPage(index < _page ? _page - 1 : _page);
  return page;
}

std::vector<Ref<SceneObject>> PageScroller::RemoveAllPages() {
  std::vector<Ref<SceneObject>> pages;
  while (PageCount() > 0) pages.push_back(RemovePage(0));
  return pages;
}

std::string PageScroller::Describe() const {
  if (PageCount() == 0) return {};
  return "page " + std::to_string(_page + 1) + " of " + std::to_string(PageCount());
}
