/*
 * Jumps near the player's row at once, and again after two frames if the window has a height by
 * then.
 */
#include "screens/competition/OwnRow.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"

static int firstRow(const RecyclingList& list, int own, int before) {
  const int fitting = list.RowHeight > 0 ? int(list.Window().Size().y / list.RowHeight) : 0;
  // With 4 rows fitting, own 10 and before 6 give row 7.
  return std::max(own - (fitting > 0 ? std::min(before, fitting - 1) : before), 0);
}

void OwnRow::Show(const Ref<RecyclingList>& list, int own, int before) {
  constexpr int untilLaidOut = 2;
  list->JumpTo(firstRow(*list, own, before));
  _layout = AfterFrames(untilLaidOut, [=] {
    if (list && list->Window().Size().y > 0) list->JumpTo(firstRow(*list, own, before));
  });
}
