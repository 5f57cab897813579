#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.hpp"
#include "screens/competition/UiTourInfoPopup.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "ui/View.hpp"

class ShopChestPopupView : public MonoView<ShopChestPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<Image> icon;
  Ref<Label> tourText, goldText;
  std::vector<Ref<Label>> cards{3};  // numbers of clubs by their grade, with those for the player's league
  Ref<Label> bonusText;
  Ref<Button> infoButton;  // leads to the tour from which the additional clubs are
  Template<UiTourInfoPopup> clubInfoPopup;
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, icon, tourText, goldText, cards, bonusText, infoButton, clubInfoPopup, buttons)

  void OnAwake() override;

  // In the near-pin challenge chests have names of their own.
  static std::string NearpinName(const golf::TbChest& chest);

 private:
  void show();
  void showTour();

  Ref<UiTourInfoPopup> _tourInfo;
};

class ShopChestPopupViewLink : public ViewLinker<ShopChestPopupViewModel, ShopChestPopupView> {};
