#pragma once

#include "engine/ui/Toggle.hpp"
#include "screens/home/UiMenu_Base.hpp"
#include "screens/shop/UiShopContentsScroller.hpp"

// The shop. One page has packages, the other one everything else. Each time the shop is opened it asks the server what
// is on offer, and stays empty until the answer comes.
class UiMenu_Shop : public UiMenu_Base {
 public:
  UiMenu_Shop() : UiMenu_Base(MenuType::Shop) { notDisable = true; }

  Ref<SceneObject> bg;  // a ground, so that texts don't stand on the course
  Ref<ToggleGroup> topTab;
  Ref<Toggle> toggleMain, togglePackage;
  // The two pages. They wake when the shop is opened for the first time.
  Ref<UiShopContentsScroller> uiMainShopContentScroller, uiConditionalShopContentScroller;
  FIELDS_OF(UiMenu_Base, bg, topTab, toggleMain, togglePackage, uiMainShopContentScroller,
            uiConditionalShopContentScroller)

  enum class Tap : std::uint8_t { Main, Package };
  void OpenTap(Tap tap);

  void OnMenuSelected() override;
  void OnMenuDeselect() override;
  void OnWake() override;

 private:
  void open();
  void hide();
  void showPage();
  void goTo(UiShopContentsScroller::ShopContentsType place);

  bool _isOpen = false;
  bool _isWaiting = false;  // waits for the server to tell its offers
  // The place to which another screen has sent the player.
  Maybe<UiShopContentsScroller::ShopContentsType> _wanted;
  Subscription _jump;
};
