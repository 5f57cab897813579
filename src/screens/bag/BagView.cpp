/*
 * Builds the scrolling list of the bag once, then keeps its rows, order and bookmarks in step with
 * the model. Child 0 of the list is the bag in use, the club rows follow from 1, and the balls
 * come last; the reordering and the measuring of places both rely on this. Taps on bookmarks move
 * the list, and movement of the list lights the bookmarks in turn.
 */
#include "screens/bag/BagView.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/BallGroupView.hpp"
#include "screens/bag/ClubTypeGroupView.hpp"
#include "screens/bag/EquipView.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "tables/TableManager.hpp"
#include "ui/RedDotModel.hpp"

COMPONENT(BagView, "Bag/Bag")
COMPONENT(BagViewLink)
HOME_TAB(BagViewLink, Bag)

void BagView::OnAwake() {
  ShowWithModel(Object());
  // The rows and the balls must exist before the listeners below, since showCategory uses _balls
  // without a check.
  makeRows();
  const auto equipment = TheModels().SafeResolve<EquipModel>();
  Listen(equipment->currentSelectedCategory(), &BagView::showCategory);
  Listen(Model->WhenUpdateData, [this](const BagViewModel::Inventory&) { updateRows(); });
  Listen(BagViewController::Instance().WhenEquipClubClicked, [this](std::int32_t clubIndex) {
    const CLUB_TYPE type = TheTables().ClubDatas()->GetClubType(clubIndex);
    // The lookup comes first, so a type without a row leaves _first as it is. The exchange then
    // stores the new type and compares the old one, so a second tap on the same type doesn't
    // replay the animation.
    if (!_rows.contains(type) || std::exchange(_first, type) == type) return;
    bringForward(type);
    _rows.at(type)->PlayAnimator();
  });

  for (const Ref<Toggle>& bookmark : bookmarks) bookmark->SetGroup(bookmarkGroup);
  // Jumps hang on the pointer, not on the toggle's state, because scrolling also switches the
  // toggles and would otherwise make the list jump.
  Listen(bookmarks[0]->PointerUp, [this](const PointerEvent&) { goTo(1); });
  Listen(bookmarks[1]->PointerUp, [this](const PointerEvent&) { goTo(positionOfClubs()); });
  Listen(bookmarks[2]->PointerUp, [this](const PointerEvent&) { goTo(0); });
  Listen(Model->WhenClickEquipBall, [this] { goTo(0); });
  Listen(scroll->PositionChanged, [this](Vector2 position) {
    constexpr float end = 0.000001f;
    // Position 1 is tested by itself, since with nothing above the clubs the second test would be
    // 1 > 1 and fail at the very top.
    const bool isAboveClubs = position.y >= 1 || position.y > 1 - shareAboveClubs();
    bookmarks[position.y <= end ? 2 : isAboveClubs ? 0 : 1]->SetOn(true);
  });
  Listen(Model->VisibleProperty(), [this](bool) {
    goTo(1);
    bookmarks[0]->SetOn(true);
  });
  showNews();
  backButton->RegisterBackButtonEvent([] {
    if (Layout::IsPopupOpen()) return;  // some popups can't be left yet, as while a fitting is shown
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
  });
}

// Counts new clubs on the way to them: the tab of the bag also counts balls, and clubs stand further down.
void BagView::showNews() {
  const auto& bar = UiHomeMenuSelector::Instance();
  const auto tab = bar ? bar->ItemOf(MenuType::Bag) : nullptr;
  if (!newClubs || !tab) return;
  Listen(tab->redDot->whenCurrentRedDotNumChanged(), [this](int) {
    const int clubs = RedDotModel::Instance().GetInvenRedDotNum(EquipCategory::Clubs);
    // New clubs go before upgradeable ones: 3 new clubs show 3, while none new and 2 upgradeable
    // show 2 with the last argument true.
    newClubs->Initialize(clubs > 0 ? clubs : Model->GetUpgradeableClubCount(), false, clubs == 0);
  });
}

// --- The list

void BagView::makeRows() {
  SceneObject& list = scroll->Content->Object();
  equipView.Make(&list);
  for (const auto& [type, group] : Model->ClubGroups()) {
    _rows[type] = originItem.Make(&list);
    _rows[type]->Object().SetName(EnumName(type));
  }
  _balls = ballGroupView.Make(&list);
  updateRows();
  bringForward(CLUB_TYPE::TYPE_COUNT);
}

void BagView::updateRows() {
  for (const auto& [type, group] : Model->ClubGroups()) {
    if (const auto row = _rows.find(type); row != _rows.end()) row->second->SetModel(group);
  }
}

// Puts the row of one type first. The others stand in the order of their types.
void BagView::bringForward(CLUB_TYPE first) {
  int place = 1;  // the bag in use stands before the rows
  // With rows A, B and C and C brought forward, C gets 1, A 2 and B 3. A type without a row leaves
  // the plain order.
  if (const auto row = _rows.find(first); row != _rows.end()) row->second->Object().SetIndex(place++);
  for (const auto& [type, row] : _rows) {
    if (type != first) row->Object().SetIndex(place++);
  }
}

void BagView::showCategory(EquipCategory category) {
  for (const auto& [type, row] : _rows) row->SetActive(category == EquipCategory::Clubs);
  _balls->SetActive(category == EquipCategory::Balls);
  bookmarks[1]->SetInteractable(category == EquipCategory::Clubs);  // leads to the clubs
  _first = CLUB_TYPE::TYPE_1W;
  bringForward(_first);
  goTo(1);
}

// --- Places in it: 1 is its top, 0 its end

void BagView::goTo(float position) {
  // Stops a swipe that is still running, which would carry the list away from the new place.
  scroll->Velocity = {};
  scroll->SetVerticalPosition(position);
}

float BagView::positionOfClubs() const {
  const float hidden = scroll->HiddenSize().y;
  // Positions run over the hidden height, not the whole. If the content is 2000 high, 1000 of it
  // hidden, and clubs begin a quarter of the way down, this gives 1 - 0.25 * 2000 / 1000 = 0.5.
  return hidden > 0 ? 1 - shareAboveClubs() * scroll->Content->Size().y / hidden : 1;
}

// How much of the list stands above the clubs.
float BagView::shareAboveClubs() const {
  const RectTransform& content = *scroll->Content;
  const float top = content.Corners()[1].y, height = top - content.Corners()[0].y;
  // Child 1 is the row that bringForward put first.
  return (top - RectTransform::Of(*content.Object().Child(1)).Corners()[1].y) / height;
}
