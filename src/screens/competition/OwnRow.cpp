#include "screens/competition/OwnRow.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/maths/Math.hpp"

static int firstRow(const RecyclingList& list, int own, int before) {
  const int fitting = list.RowHeight > 0 ? int(list.Window().Size().y / list.RowHeight) : 0;
  return std::max(own - (fitting > 0 ? std::min(before, fitting - 1) : before), 0);
}

static Tween glide(const Ref<RecyclingList>& list, int first, float seconds) {
  list->JumpTo(0);
  const float hidden = list->HiddenSize().y;
  if (hidden <= 0) return {};
  const float target = Math::Clamp01(1 - list->RowHeight * float(first) / hidden);
  return Tween::Value(1, target, seconds, [list](float place) {
    if (list) list->SetVerticalPosition(place);
  });
}

void OwnRow::Show(const Ref<RecyclingList>& list, int own, int before, float seconds) {
  constexpr int untilLaidOut = 2;
  _way.Kill();
  list->JumpTo(firstRow(*list, own, before));
  _layout = AfterFrames(untilLaidOut, [=, this] {
    if (!list || list->Window().Size().y <= 0) return;
    const int first = firstRow(*list, own, before);
    seconds > 0 ? void(_way = glide(list, first, seconds)) : list->JumpTo(first);
  });
}
