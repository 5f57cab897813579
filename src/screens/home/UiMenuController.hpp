#pragma once

#include <map>

#include "engine/shows/Tween.hpp"
#include "screens/home/UiMenu_Base.hpp"

// Owns the tabs of the home screen and shows one of them.
class UiMenuController : public Component {
 public:
  static constexpr MenuType defaultMenuType = MenuType::Home;

  Ref<SceneObject> roateRoot;  // turns towards the chosen button of the bar
  float minRot = 0;            // angle for the first and the last tab
  float maxRot = 0;
  FIELDS(roateRoot, minRot, maxRot)

  void SelectMenu(MenuType menu);
  // Sets the tab without showing it.
  void SetCurrentMenu(MenuType menu);
  MenuType CurrentMenuType() const { return _menuTypeProperty; }
  const Property<MenuType>& WhenMenuTypeChanged() const { return _menuTypeProperty; }

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void makeTab(MenuType menu);
  void open();
  float angleOf(MenuType menu) const;

  std::map<MenuType, Ref<UiMenu_Base>> _menuContainer;
  Ref<UiMenu_Base> _currentSelectedMenu;
  Property<MenuType> _menuTypeProperty{defaultMenuType};
  Tween _turn;
};
