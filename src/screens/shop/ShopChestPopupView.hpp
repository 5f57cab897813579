#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "ui/View.hpp"

class ShopChestPopupView : public MonoView<ShopChestPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<Image> icon;
  Ref<Label> tourText, goldText;
  std::vector<Ref<Label>> cards{3};  // how many there are of each grade, with those for the player's league
  Ref<Label> bonusText;
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, icon, tourText, goldText, cards, bonusText, buttons)

  void OnAwake() override;

 private:
  void show();
};

class ShopChestPopupViewLink : public ViewLinker<ShopChestPopupViewModel, ShopChestPopupView> {};
