#pragma once

#include <array>

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "screens/home/MenuType.hpp"
#include "ui/RedDots.hpp"

class UiMenuController;

// One button of the bar with the tabs.
class UiHomeMenuSelector_Item : public Component {
 public:
  Ref<Button> button;
  Ref<Image> icon;
  Ref<Label> text;
  Ref<UiBasicRedDot> redDot;
  OptionalRef<SceneObject> selectedObject;  // a mark on the chosen one
  Color selectedColor{1, 1, 1, 1}, deselectedColor{1, 1, 1, 1};
  float selectedFontSize = 30, deselectedFontSize = 24;
  float deselectedIconSize = 1;
  // How the button's picture leans, by where the chosen tab is. The name stays straight.
  float angleCursorIsLeft = 0, angleSelected = 0, angleCursorIsRight = 0;
  float tweenTime = 0.2f;
  FIELDS(button, icon, text, redDot, selectedObject, selectedColor, deselectedColor, selectedFontSize,
         deselectedFontSize, deselectedIconSize, angleCursorIsLeft, angleSelected, angleCursorIsRight, tweenTime)

  // Makes it the button of a tab.
  void Initialize(MenuType menu, const Property<MenuType>& chosen);
  MenuType menuType = MenuType::End;

  Signal<MenuType> WhenMenuSelected;  // the button was tapped
  void UpdateSize(float width, float height);

  void OnDestroyed() override { _tilt.Kill(); }

 private:
  void restyle(MenuType chosen);
  void tilt(int state);

  Property<int> _stateProperty;  // the chosen tab is 0 left of the button, 1 its own, 2 right of it
  Tween _tilt;
};

// The bar at the bottom of the home screen, by which the player changes between its tabs. Every screen that leads to a
// tab calls this bar.
class UiHomeMenuSelector : public SingletonMono<UiHomeMenuSelector> {
 public:
  Ref<UiMenuController> uiMenuController;
  Ref<SceneObject> view;   // the bar itself
  Ref<SceneObject> wheel;  // turns a mark above the chosen button; its middle lies far below
  Template<UiHomeMenuSelector_Item> itemTemplate;
  FIELDS(uiMenuController, view, wheel, itemTemplate)

  Ref<UiHomeMenuSelector_Item> ItemOf(MenuType menu) const;  // none for End

  MenuType CurrentMenu() const { return _menuTypeProperty; }
  const Property<MenuType>& WhenMenuTypeChanged() const { return _menuTypeProperty; }
  Signal<MenuType> WhenMenuItemSelected;  // also for the tab that is shown already

  // A tap on Home leads from one of its deeper screens back to its first one. Without `setNextDepth` the player comes
  // back to the deeper one the next time.
  void OnMenuItemSelected(MenuType menu, bool setNextDepth = true);
  // Changes to a tab, whatever is shown.
  void OnMenuItemSelectedImple(MenuType menu);
  // Leads the Home tab to the screen that its model names.
  void MoveDirectByModelNextDepth();

  void Show(bool show);
  bool NowMenuSelectViewActive = true;

  // These lead to the place in the shop where such things are sold.
  void OnGold() { openShop(2); }
  void OnGem() { openShop(1); }
  void OnSpecialDeal() { openShop(1); }
  void OnGachaBall() { openShop(100); }
  Signal<std::int32_t> WhenShopContentsWanted;  // a ShopContentsType of the shop's list
  OPERATIONS(OnGold, OnGem, OnSpecialDeal, OnGachaBall)

  void OnWake() override;

 private:
  void openShop(std::int32_t contents);

  std::array<Ref<UiHomeMenuSelector_Item>, std::size_t(MenuType::End)> _items;
  Property<MenuType> _menuTypeProperty{MenuType::Home};
  Tween _move;
  Maybe<Vector2> _shown;  // the place of the bar while it is shown
};
