#pragma once

#include "engine/Operations.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "screens/home/MenuType.hpp"

// A tab of the home screen. It is switched off as a whole or, if it must go on in the background, only its canvas is.
class UiMenu_Base : public Component {
 public:
  explicit UiMenu_Base(MenuType menu = MenuType::End) : menuType(menu) {}

  MenuType menuType;
  OptionalRef<Canvas> canvas;
  bool notDisable = false;
  FIELDS(menuType, canvas, notDisable)

  virtual void WhenCanvasActive() {}
  virtual void WhenCanvasInActive() {}
  virtual void OnMenuSelected() { show(true); }
  virtual void OnMenuDeselect() { show(false); }

  // The object on which the tab's parts stand, see HomeParts.
  virtual SceneObject& Stage() { return Object(); }

  void OnClickBackButton();
  OPERATIONS(OnClickBackButton)

 private:
  void show(bool active);
};

class UiMenu_PremiumPass : public UiMenu_Base {
 public:
  UiMenu_PremiumPass() : UiMenu_Base(MenuType::PremiumPass) {}
};

// The tab with the bag. It is shown when the model of the bag is visible.
class UiMenu_Bag : public UiMenu_Base {
 public:
  UiMenu_Bag() : UiMenu_Base(MenuType::Bag) { notDisable = true; }
  void OnMenuSelected() override;
  void OnMenuDeselect() override;
  void OnDestroyed() override { OnMenuDeselect(); }

 private:
  bool _isOpen = false;
};

// Stands in for a tab that has no screens yet.
class UiMenu_Closed : public UiMenu_Base {
 public:
  Ref<Label> notice;
  FIELDS_OF(UiMenu_Base, notice)
};
