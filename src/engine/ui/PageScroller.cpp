#include "engine/ui/PageScroller.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(PageScroller)

void PageScroller::OnWake() {
  Listen(PointerDown, [this](const PointerEvent&) { _pressed = true; });
  Listen(PointerUp, [this](const PointerEvent&) { _pressed = false; });
  Listen(DragBegun, [this](const PointerEvent&) { _pressed = true, _dragged = 0; });
  Listen(Dragged, [this](const PointerEvent& event) { _dragged += event.Delta.x; });
  Listen(DragEnded, [this](const PointerEvent&) {
    _pressed = false;
    const float enough = Canvas::ScreenSize().x / 10;
    if (std::abs(_dragged) >= enough) GoToPage(_page + (_dragged < 0 ? 1 : -1));
  });
}

void PageScroller::GoToPage(int page) {
  page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
  if (_page == page) return;
  _page = page;
  PageChanged.Raise(page);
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
