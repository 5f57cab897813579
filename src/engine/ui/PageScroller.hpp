#pragma once

#include <vector>

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/TouchArea.hpp"

// Pages side by side, one of them in sight. The children of its content are the pages. They give way to a finger, and
// the next one comes from its side.
class PageScroller : public TouchArea {
 public:
  Ref<SceneObject> Content;
  FIELDS(Content)

  Event<int> PageChanged;

  int PageCount() const { return Content ? Content->ChildCount() : 0; }
  int CurrentPage() const { return _page; }
  void GoToPage(int page);
  void NextPage() { GoToPage(_page + 1); }
  void PreviousPage() { GoToPage(_page - 1); }
  // The next one, and after the last the first. A finger keeps the page.
  void TurnByItself();

  void AddPage(SceneObject& page);
  // Takes the page out and leaves it to the caller.
  Ref<SceneObject> RemovePage(int index);
  std::vector<Ref<SceneObject>> RemoveAllPages();

  bool IsPointerDown() const;
  // Meanwhile the pages are cut off at the edge.
  bool IsMoving() const { return Content && Content->LocalPosition().x != 0; }

  void OnWake() override;
  bool TakesTaps() const override { return false; }
  bool TakesDrags() const override { return true; }
  std::string Describe() const override;

 private:
  float enough() const;
  bool isAcross() const;
  void follow();
  void slideFrom(float place);
  void passOn(Event<PointerEvent> TouchArea::*what, PointerEvent event);

  int _page = 0;
  bool _pressed = false;
  Vector2 _dragged;
  Tween _slide;
};
