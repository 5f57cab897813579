/*
 * Shows the players who can be watched as a carousel and tells listeners which one was picked. A
 * tapped cell calls back through the shared context, and the scroll view scrolls there; that and a
 * pick reported by the position controller both end in select. UpdateData has to come first, since
 * Show and select look players up in cellData.
 */
#include "hud/UiObservingScrollView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/PlayerFace.hpp"

COMPONENT(UiObservingView)
COMPONENT(UiObservingViewCell, "InGame/WatchedFace")
COMPONENT(UiObservingScrollView, "InGame/WatchedFaces")

void UiObservingView::Initialize(std::int32_t slot) {
  const Ptr<Player> player = TheMatch().GetPlayerBySlot(std::uint8_t(slot));
  if (!player) return;
  const float light = player->CanTarget() ? 1 : 0.5f;
  profileImage->Sprite = FaceOf(*player);
  profileImage->Color = {light, light, light, 1};
}

void UiObservingViewCell::OnWake() {
  Listen(button->Clicked, [this] {
    if (_context) _context->OnPressedCell(Ref(*this));
  });
}

void UiObservingScrollView::OnWake() {
  Listen(scrollPositionController->PositionChanged, [this](float position) { UpdatePosition(position); });
  Listen(scrollPositionController->ItemSelected, &UiObservingScrollView::select);
  const auto context = Ptr<ObservingcrollViewContext>::Make();
  context->OnPressedCell = [this](const Ref<UiObservingViewCell>& cell) {
    scrollPositionController->ScrollTo(cell->DataIndex, moveSpeed);
    select(cell->DataIndex);
  };
  SetContext(context);
}

void UiObservingScrollView::UpdateData(std::vector<ObservingViewCellData> data) {
  // The size is read before the move on the next line, after which data can't be relied on.
  scrollPositionController->SetCount(int(data.size()));
  UpdateContents(std::move(data));
}

void UiObservingScrollView::Show(std::int32_t slot) {
  // The position is an index into cellData, not a slot: with slots 3, 0, 2, Show(0) goes to
  // position 1. An unknown slot moves nothing.
  const auto found = std::ranges::find(cellData, slot, &ObservingViewCellData::slotIdx);
  if (found != cellData.end()) scrollPositionController->SetPosition(float(found - cellData.begin()));
}

void UiObservingScrollView::select(int index) {
  SharedContext()->SelectedIndex = index;
  UpdateContents();
  if (index >= 0 && index < int(cellData.size())) PlayerSelected.Raise(cellData[std::size_t(index)].slotIdx);
}
