/*
 * Measures how high an object must be by sorting its seen children by their vertical anchors. What
 * hangs from the top, what stands on the bottom and what stretches between them each feed a
 * running maximum, and the larger demand wins. NeededHeight and heightOfRows call each other, so a
 * list without a row height is measured through its content like a nested object. A result of 0
 * means that no height can be told, also inside the recursion.
 */
#include "engine/ui/PopupHeight.hpp"

#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/TextMetrics.hpp"

namespace {

constexpr float Below = 24, EmptyList = 170;

bool isSeen(const SceneObject& object) {
  // Each of these hides the whole subtree, so the children aren't asked either.
  if (!object.IsActive() || object.LocalScale().y == 0 || Layout::IsCross(object)) return false;
  const auto isThere = [](const auto& component) { return component && component->IsEnabled(); };
  if (const auto label = object.Get<Label>(); isThere(label) && !label->Text().empty()) return true;
  if (const auto image = object.Get<Image>(); isThere(image) && image->Shown()) return true;
  if (isThere(object.Get<RawImage>()) || isThere(object.Get<TouchArea>())) return true;
  return std::ranges::any_of(object.Children(), [](const Ref<SceneObject>& child) { return isSeen(*child); });
}

// A ground of its own is seen down to its lower edge.
bool hasGround(const SceneObject& object) {
  return std::ranges::any_of(object.Children(), [](const Ref<SceneObject>& child) {
    const Ref<RectTransform> rect = child->Get<RectTransform>();
    return rect && rect->HasPlace() && child->Get<Image>() && isSeen(*child) && rect->AnchorMin().y == 0 &&
           rect->AnchorMax().y == 1;
  });
}

// The rectangle of a bare holder may be larger than what is in it, so the need of its children
// counts instead of its own height.
bool onlyHolds(const SceneObject& object) {
  return !object.Get<Graphic>() && !object.Get<TouchArea>() && !hasGround(object);
}

// From the upper edge of what it stands on.
float lowerEdge(const SceneObject& child, const RectTransform& rect, float parentHeight, float parentPivot) {
  // For a parent 400 high with pivot 0.5 and a child 60 high, pivot 0.5, at y 100, this is 200 -
  // (100 - 30) = 130.
  return parentHeight * (1 - parentPivot) - (child.LocalPosition().y - rect.Pivot().y * rect.Size().y);
}

float heightOfRows(const ScrollView& list) {
  const auto* rows = dynamic_cast<const RecyclingList*>(&list);
  if (rows != nullptr && rows->RowHeight > 0) {
    return rows->Count() > 0 ? rows->RowHeight * float(rows->Count()) : EmptyList;
  }
  // NeededHeight has put Below under what hangs from the top. It comes off here because the
  // callers deal with that gap themselves, and the maximum keeps an unknown height of 0 from
  // turning negative.
  return std::max(NeededHeight(list.Content ? list.Content->Object() : list.Object()) - Below, 0.0f);
}

}  // namespace

float NeededHeight(const SceneObject& object) {
  const Ref<RectTransform> own = object.Get<RectTransform>();
  if (!own) return 0;
  float above = 0, below = 0, whole = 0;
  for (const Ref<SceneObject>& child : object.Children()) {
    const Ref<RectTransform> rect = child->Get<RectTransform>();
    if (!rect || !isSeen(*child)) continue;
    const float low = rect->AnchorMin().y, high = rect->AnchorMax().y;
    const Ref<ScrollView> list = child->Get<ScrollView>();
    if (list && !rect->IsOnScreen()) continue;  // nothing is in it
    if (rect->HasRoom() || (low == 1 && high == 1)) {
      const float inside = list ? heightOfRows(*list) + Below : onlyHolds(*child) ? NeededHeight(*child) : 0;
      const float edge = lowerEdge(*child, *rect, own->Size().y, own->Pivot().y), height = rect->Size().y;
      // A part that needs less than its height counts only as far as its content reaches: with
      // edge 500, height 300 and inside 224 it ends at 500 - 300 + 200 = 400. One that needs more
      // keeps its own edge.
      above = std::max(above, inside > 0 && inside - Below < height ? edge - height + inside - Below : edge);
    } else if (low == 0 && high == 0) {
      below = std::max(below, rect->OffsetMax().y);
    } else if (low == 0 && high == 1) {
      const Ref<Label> text = child->Get<Label>();
      const float inside = list   ? heightOfRows(*list)
                           : text ? Host<TextMetrics>().SizeOf(*text, rect->Size().x).y
                                  : NeededHeight(*child);
      if (inside <= 0 && child->Get<Image>()) continue;  // a cover or a ground
      if (inside <= 0) return 0;
      // The offsets give the margins around the part: 40 below, -100 above and rows of 960 need 40
      // + 100 + 960 = 1100.
      whole = std::max(whole, rect->OffsetMin().y - rect->OffsetMax().y + inside);
    } else if (!Layout::IsPopup(*child)) {
      return 0;  // a part in the middle keeps its place, and the popup its height
    }
  }
  // Top and bottom parts must not overlap, so they add up: 300 above and 120 below need 444 with
  // the gap.
  return std::max(above + below + (above > 0 ? Below : 0), whole);
}
