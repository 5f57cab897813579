/*
 * Builds the bottom bar with its buttons and passes choices on to the controller that shows the
 * tabs. A tap raises the item's signal and reaches OnMenuItemSelected, which drops needless
 * changes, and then OnMenuItemSelectedImple, which switches unconditionally. The chosen tab lives
 * in one property that the items listen to: a change restyles each button and sets the state by
 * which it leans.
 */
#include "screens/home/UiHomeMenuSelector.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/UiHomeMenuTransforms.hpp"
#include "screens/home/UiMenuController.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiHomeMenuSelector)
COMPONENT(UiHomeMenuSelector_Item, "Home/MenuItem")
COMPONENT(UiHomeMenuTransforms)

using SelectDepth = UiMenu_HomeModel::SelectDepth;

void UiHomeMenuSelector::OnWake() {
  // The controller turns this object in SelectMenu and OnFrame, so it has to be handed over before
  // either runs.
  uiMenuController->roateRoot = wheel;
  for (std::size_t i = 0; i < _items.size(); ++i) {
    UiHomeMenuSelector_Item& item = itemTemplate.Make(view.Get());
    Layout::Place(item.Object(), FormatText("column {0} {1}", i + 1, _items.size()));
    item.Initialize(MenuType(i), _menuTypeProperty);
    Listen(item.WhenMenuSelected, [this](MenuType menu) { OnMenuItemSelected(menu); });
    _items[i] = item;
  }
  view->Add<UiHomeMenuTransforms>().bagTransform = ItemOf(MenuType::Bag)->Object();
}

Ref<UiHomeMenuSelector_Item> UiHomeMenuSelector::ItemOf(MenuType menu) const {
  return menu < MenuType::End ? _items[std::size_t(menu)] : nullptr;
}

void UiHomeMenuSelector::OnMenuItemSelected(MenuType menu, bool setNextDepth) {
  const MenuType current = _menuTypeProperty;
  // Home is let through even when it is current, since a tap may still have to lead out of a
  // deeper screen.
  if (current != MenuType::Home && menu == current) return;
  if (menu == MenuType::Home) {
    const Ref<UiMenu_Home>& home = UiMenu_Home::Instance();
    const bool isDeeper = home && home->CurrentSelectDepth() != SelectDepth::Start;
    if (current == MenuType::Home && !isDeeper) return;
    // Also for who has gone back to the first screen by himself: the last match or mission still names a deeper one.
    if (setNextDepth) TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(SelectDepth::Start);
    if (isDeeper) home->SelectOrder(SelectDepth::Start, false);
  }
  OnMenuItemSelectedImple(menu);
}

void UiHomeMenuSelector::OnMenuItemSelectedImple(MenuType menu) {
  // The property and the signal follow the controller, so their listeners run after the tab has
  // been switched.
  uiMenuController->SelectMenu(menu);
  _menuTypeProperty = menu;
  WhenMenuItemSelected.Raise(menu);
  TheUser().modeInfo.isDevMode = false;
}

void UiHomeMenuSelector::MoveDirectByModelNextDepth() {
  if (const Ref<UiMenu_Home>& home = UiMenu_Home::Instance()) home->MoveDirectByModelNextDepth();
}

void UiHomeMenuSelector::Show(bool show) {
  _move.Kill();
  RectTransform& bar = RectTransform::Of(*view);
  // The place is taken once, at the first call; if it were read again while the bar is hidden or
  // moving, the bar would end up lower each time.
  if (!_shown) _shown = bar.AnchoredPosition();
  _move = MoveTo(bar, show ? *_shown : *_shown - Vector2{0, 500}, show ? 1 : 4);
  NowMenuSelectViewActive = show;
}

void UiHomeMenuSelector::openShop(std::int32_t contents) {
  // Comes first and on its own, because the next call returns early when the shop is already
  // shown.
  WhenShopContentsWanted.Raise(contents);
  OnMenuItemSelected(MenuType::Shop);
}

// --- A button

void UiHomeMenuSelector_Item::Initialize(MenuType menu, const Property<MenuType>& chosen) {
  menuType = menu;
  Object().SetName(EnumName(menu));
  icon->Sprite = {"menu_" + EnumName(menu)};
  text->SetTerm("HOME_MENU_" + ToUpper(EnumName(menu)));
  Listen(button->Clicked, [this] { WhenMenuSelected.Raise(menuType); });
  Listen(chosen, &UiHomeMenuSelector_Item::restyle);
  Listen(_stateProperty, &UiHomeMenuSelector_Item::tilt);
}

void UiHomeMenuSelector_Item::UpdateSize(float width, float height) {
  RectTransform::Of(*this).SetSize({width, height});
}

void UiHomeMenuSelector_Item::restyle(MenuType chosen) {
  const bool isChosen = chosen == menuType;
  text->Color = isChosen ? selectedColor : deselectedColor;
  text->FontSize = text->MaxFontSize = isChosen ? selectedFontSize : deselectedFontSize;
  if (selectedObject) selectedObject->SetActive(isChosen);
  icon->Object().SetLocalScale(Vector3::One() * (isChosen ? 1 : deselectedIconSize));
  // Reduces the distance to the chosen tab to its side, as an index into the angles of tilt. For
  // button 3 with tab 1 chosen, 1 - 3 = -2 is clamped to -1 and gives 0, the angle for a cursor on
  // the left.
  _stateProperty = std::clamp(Number(chosen) - Number(menuType), -1, 1) + 1;
}

void UiHomeMenuSelector_Item::tilt(int state) {
  _tilt.Kill();
  const float angles[] = {angleCursorIsLeft, angleSelected, angleCursorIsRight};
  _tilt = TurnTo(icon->Object(), {0, 0, angles[state]}, tweenTime).SetEase(Ease::InQuad);
}
