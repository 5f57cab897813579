/*
 * Builds the tabs of the home screen from the registered parts, keeps them by menu type and
 * switches between them. OnWake makes the tabs before it sets the default one; OnStart opens Home
 * at once if the player has a nickname, or else after the first update of the user data.
 * SelectMenu tells the old tab and then the new one, records the choice and starts the turn of the
 * mark, which OnFrame holds in place afterwards.
 */
#include "screens/home/UiMenuController.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMenuController)

// --- The tabs

void UiMenuController::OnWake() {
  for (const MenuType menu : {MenuType::PremiumPass, MenuType::Bag, MenuType::Home, MenuType::Shop, MenuType::Event}) {
    makeTab(menu);
  }
  for (const Ref<UiMenu_Base>& tab : Object().All<UiMenu_Base>(true)) _menuContainer.emplace(tab->menuType, tab);
  if (_menuContainer.contains(defaultMenuType)) SetCurrentMenu(defaultMenuType);
}

void UiMenuController::makeTab(MenuType menu) {
  // The object sleeps, so that only parts that are to be seen wake.
  SceneObject& asleep = SceneObject::Create("tabs", &Object(), false);
  Ref<UiMenu_Base> tab;
  // The tab itself is sought in a first pass, so that the other parts have a stage to go on
  // wherever they stand in the list.
  for (const auto& [name, part] : HomeParts::All()) {
    if (part.Menu == menu && part.IsTab) tab = static_cast<UiMenu_Base&>(part.Make(asleep));
  }
  for (const auto& [name, part] : HomeParts::All()) {
    if (part.Menu != menu || part.IsTab) continue;
    if (!tab) {
      tab = Template<UiMenu_Base>().Make(&asleep);
      tab->menuType = menu;
    }
    part.Make(tab->Stage());
  }
  // A tab left without children gives way to a closed one; it stays under the sleeping object and
  // is destroyed with it below.
  if (!tab || tab->Object().ChildCount() == 0) {
    tab = Template<UiMenu_Closed>().Make(&asleep);
    tab->menuType = menu;
  }
  // Has to come before the move to the new parent, which could otherwise wake a tab that isn't
  // shown.
  if (!tab->notDisable && menu != defaultMenuType) tab->SetActive(false);
  tab->Object().SetParent(&Object(), false);
  asleep.Destroy();
}

// Keeps the mark above its button: the bar has another width when the screen was turned.
void UiMenuController::OnFrame() {
  if (!_turn.IsRunning()) roateRoot->SetLocalRotation(Quaternion::Euler({0, 0, angleOf(_menuTypeProperty)}));
}

// --- The choice

void UiMenuController::OnStart() {
  if (!LocalPlayer::Instance().Nickname.OrEmpty().empty()) return open();
  Listen(Stream(TheNetwork().WhenUpdateUserData).First(), [this](const auto&) { open(); });
}

void UiMenuController::open() {
  ViewModelContainer& models = TheModels();
  SelectMenu(MenuType::Home);
  const auto& room = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  if (room && room->CreateTime != 0) FriendsViewController::Instance().ShowTours();
}

void UiMenuController::SetCurrentMenu(MenuType menu) {
  // Throws for a menu without a tab, so OnWake and SelectMenu look it up first.
  _currentSelectedMenu = _menuContainer.at(menu);
  _menuTypeProperty = menu;
}

void UiMenuController::SelectMenu(MenuType menu) {
  const auto tab = _menuContainer.find(menu);
  if (tab == _menuContainer.end()) return;
  if (_currentSelectedMenu) _currentSelectedMenu->OnMenuDeselect();
  tab->second->OnMenuSelected();
  SetCurrentMenu(menu);
  _turn.Kill();
  _turn = TurnTo(*roateRoot, {0, 0, angleOf(menu)}, 0.5f).SetEase(Ease::OutBack);
}

float UiMenuController::angleOf(MenuType menu) const {
  const auto& bar = UiHomeMenuSelector::Instance();
  const Ref<UiHomeMenuSelector_Item> item = bar ? bar->ItemOf(menu) : nullptr;
  // Without a button the angle is spread evenly: menu number 2 gives 2 / 4, halfway between minRot
  // and maxRot.
  if (!item) return Math::Lerp(minRot, maxRot, Math::Clamp01(float(Number(menu)) / 4));
  if (item->angleSelected != 0) return item->angleSelected;
  const Vector3 way = item->Object().Position() - roateRoot->Position();
  // A button 100 to the right of the wheel's middle and 100 above it gives -45 degrees; one that
  // isn't above it gives 0.
  return way.y > 0 ? -std::atan2(way.x, way.y) * Math::ToDegrees : 0;
}
