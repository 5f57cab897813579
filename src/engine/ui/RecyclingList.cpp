#include "engine/ui/RecyclingList.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(RecyclingList)

static int firstInSight(const RecyclingList& list) {
  return Math::FloorToInt((1 - list.VerticalPosition()) * list.HiddenSize().y / list.RowHeight);
}

void RecyclingList::OnWake() {
  ScrollView::OnWake();
  Listen(PositionChanged, [this](Vector2) { follow(); });
}

// A turned screen has room for more rows, or for less.
void RecyclingList::OnFrame() {
  ScrollView::OnFrame();
  if (RowHeight > 0 && _refreshes > 0 && Window().Size().y != _height) Refresh();
}

int RecyclingList::visibleRows() const {
  const int fitting = RowHeight > 0 ? Math::CeilToInt(Window().Size().y / RowHeight) + 1 : MostRows;
  return std::max(std::min({Count() - _first, fitting, MostRows}), 0);  // a window may be less than nothing high
}

void RecyclingList::Refresh() {
  const int refresh = ++_refreshes;
  std::erase_if(_rows, [](const Ref<ListRow>& row) { return !row; });
  _height = Window().Size().y;
  if (Content && RowHeight > 0) {
    if (!Content->HasPlace()) Content->SetAnchors({0, 0.5f}, {1, 0.5f});
    Content->SetSize({Content->Size().x, std::max(RowHeight * float(Count()), _height)});
    // Back from where a longer list had scrolled.
    if (HiddenSize().y == 0) Content->SetAnchoredPosition({Content->AnchoredPosition().x, 0});
    SetNormalizedPosition(NormalizedPosition());
  }
  // A player who looks at the end of the list stays there when it grows.
  _first = std::clamp(RowHeight > 0 ? firstInSight(*this) : _first, 0, std::max(Count() - 1, 0));
  const auto visible = std::size_t(visibleRows());
  while (_make && _rows.size() < visible) _rows.push_back(_make(Content ? &Content->Object() : &Object()));
  // A row may change the list when it hears of its item; then the inner call has shown the rest.
  for (std::size_t i = 0; i < _rows.size() && refresh == _refreshes; ++i) {
    const Ref<ListRow> row = _rows[i];
    if (!row) continue;
    if (i < visible) {
      if (RowHeight > 0) place(*row, _first + int(i));
      row->ShowItem(std::any(_items[std::size_t(_first) + i]));
    } else {
      row->Hide();
    }
  }
}

void RecyclingList::place(ListRow& row, int index) const {
  constexpr float gap = 4;
  RectTransform& rect = RectTransform::Of(row);
  rect.SetAnchors({0, 1}, {1, 1});
  rect.SetOffsets({0, -RowHeight * float(index + 1) + gap}, {0, -RowHeight * float(index) - gap});
}

void RecyclingList::JumpTo(int index) {
  StopMovement();
  // So the list begins here: nobody can scroll to the rows before.
  if (RowHeight <= 0) _first = std::min(index, std::max(Count() - MostRows, 0));
  Refresh();
  const float hidden = HiddenSize().y;
  if (hidden > 0) SetVerticalPosition(1 - RowHeight * float(index) / hidden);
}

// Shows other items when scrolling brings them into sight.
void RecyclingList::follow() {
  if (RowHeight > 0 && firstInSight(*this) != _first) Refresh();
}
