/*
 * Runs the carousel of tour cards and decides which card it begins with. UpdateData fills the
 * cells and works out that card, and OnEnable scrolls to it one frame later. A tapped cell calls
 * back through the context it shares with the view, which scrolls there and notes the index; the
 * position controller reports movement and selection, on which the view moves or refreshes the
 * cells. A cell keeps its data, because data and card may come in either order.
 */
#include "screens/home/UiCourseScrollView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiExtensions.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiCourseViewCell, "Home/CourseViewCell")
COMPONENT(UiCourseScrollView)

// --- A cell

void UiCourseViewCell::OnWake() {
  _courseView = courseViewTemplate.Make(&button->Object());
  if (_data) _courseView->Initialize(_data);
  RectTransformExtension::StrechAllAnchorCenter(RectTransform::Of(*this));
  Listen(button->Clicked, [this] {
    if (_context) _context->OnPressedCell(Ref(*this));
  });
}

void UiCourseViewCell::UpdateContent(const Ptr<CourseViewCellData>& data) {
  _data = data;
  if (_courseView) _courseView->Initialize(data);  // the first tour comes before the card is awake
}

void UiCourseViewCell::UpdatePosition(float position) {
  // A position of 0.5 is the middle. With an interval of 0.25, 0.75 becomes 1, one card to the
  // right, and 0.25 becomes -1.
  _fromMiddle = (position - 0.5f) / interval;
  place();
}

void UiCourseViewCell::place() {
  constexpr float gap = 28;
  // The width is read each time, as it may change with the screen: a card 300 wide gives steps of
  // 328. Until the card exists, the cell stays in the middle.
  const float step = _courseView ? RectTransform::Of(*_courseView).Size().x + gap : 0;
  const Vector3 position{_fromMiddle * step, 0, 0};
  // This runs every frame, so the position is written only if it differs.
  if (!(Object().LocalPosition() == position)) Object().SetLocalPosition(position);
}

// --- The carousel

void UiCourseScrollView::OnWake() {
  Listen(scrollPositionController->PositionChanged, [this](float position) { UpdatePosition(position); });
  Listen(scrollPositionController->ItemSelected, &UiCourseScrollView::CellSelected);
  Listen(scrollPositionController->DragBegun, [](const auto&) { SoundManager::Play(SoundKeys::MENUSLIDE_01); });
  const auto context = Ptr<CoursescrollViewContext>::Make();
  context->OnPressedCell = [this](const Ref<UiCourseViewCell>& cell) { OnPressedCell(cell); };
  SetContext(context);
  Listen(Replies<PinewickGame::GetItemTourStarChestRes>(), [](const auto& reply) {
    // Only a refusal is dealt with here; a reply without a result is passed over.
    if (reply.Result && *reply.Result != PinewickGame::Result::OK) NetworkPopups::Refused(*reply.Result, "ERROR");
  });
}

void UiCourseScrollView::UpdateData(std::vector<Ptr<CourseViewCellData>> data) {
  scrollPositionController->SetCount(int(data.size()));
  UpdateContents(std::move(data));
  // Comes after UpdateContents, because indexToShow searches the new cells' data.
  _maxIndex = indexToShow();
}

// The card to begin with: the tour that has just opened, or the last one that was played, or else the best one that the
// player can pay for.
int UiCourseScrollView::indexToShow() const {
  if (ChestOpenTutorialManager::nowPlayingtutorial) return 0;
  const std::int32_t last = TheModels().SafeResolve<UiMenu_HomeModel>()->LastTourIdx;
  const auto indexOf = [this](auto condition) {
    const auto found = std::ranges::find_if(cellData, condition);
    // Nothing found also gives 0. That is why an opened tour counts below only if its index is
    // above 0; otherwise the tour played last is looked for.
    return found == cellData.end() ? 0 : int(found - cellData.begin());
  };
  if (last != 0) {
    const int opened = indexOf([](const auto& card) { return card->NeedShowUnlockAni; });
    return opened > 0 ? opened : indexOf([last](const auto& card) { return card->TourData.TourNo == last; });
  }
  int best = 0;
  for (std::size_t i = 0; i < cellData.size(); ++i) {
    const CourseViewCellData& card = *cellData[i];
    const bool isAffordable = TbTourEx::GetEntryFee(card.TourData, card.GameMode) <= TheUser().Gold;
    // A later card replaces an earlier one, so the best is the last that fits: with 500 gold and
    // fees of 100, 400 and 900, all unlocked, it is index 1. If none fits, it stays 0.
    if (!card.IsLock && isAffordable) best = int(i);
  }
  return best;
}

void UiCourseScrollView::OnEnable() {
  UpdateContents();
  // _maxIndex is read when the call runs, so data that arrives within this frame still decides the
  // card.
  _focus = AfterFrames(1, [this] { focusFirst(); });
}

void UiCourseScrollView::focusFirst() {
  int index = _maxIndex;
  if (ChestOpenTutorialManager::nowPlayingtutorial) {
    const auto& tutorial = ChestOpenTutorialManager::Instance();
    const std::int32_t tour = tutorial ? tutorial->chestTour : 0;
    // Tours count from 1 and cards from 0: tour 3 is card 2. The tutorial's tour and a missing
    // one, 0, both lead to the first card.
    index = tour == Number(PinewickCommon::ZRTourType::TUTORIAL) ? 0 : std::max(tour - 1, 0);
  }
  scrollPositionController->ScrollTo(index, 0.33f);
}

void UiCourseScrollView::OnPressedCell(const Ref<UiCourseViewCell>& cell) {
  UpdateContents();
  scrollPositionController->ScrollTo(cell->DataIndex, moveSpeed);
  SharedContext()->SelectedIndex = cell->DataIndex;
}

void UiCourseScrollView::CellSelected(int index) {
  SharedContext()->SelectedIndex = index;
  UpdateContents();
}
