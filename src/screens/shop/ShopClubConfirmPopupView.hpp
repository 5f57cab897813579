#pragma once

#include "screens/bag/ClubInfoPopupViewImple.hpp"
#include "screens/shop/ShopClubConfirmPopupViewModel.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "ui/View.hpp"

class ShopClubConfirmPopupView : public MonoView<ShopClubConfirmPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ClubInfoPopupViewImple> imple;
  Ref<Label> amountText;
  Ref<Button> compareButton;  // compares the club with the one in the bag
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, imple, amountText, compareButton, buttons)

  void OnAwake() override;

 private:
  void show();
  Ptr<ItemClub> club() const;
  std::int32_t equippedClub(const ItemClub& shown) const;  // the club in the bag that is of the same type; 0 for none
  void compare();
};

class ShopClubConfirmPopupViewLink : public ViewLinker<ShopClubConfirmPopupViewModel, ShopClubConfirmPopupView> {};
