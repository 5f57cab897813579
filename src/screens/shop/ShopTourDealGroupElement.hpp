#pragma once

#include <vector>

#include "protocol/Reward.hpp"
#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopTourDealEx.hpp"

// Shows one of the goods of a package. A tap tells more of it.
class ShopDealItemView : public Button {
 public:
  std::vector<Ref<::Image>> copies{2};  // more of the same picture behind it, for many balls or screws
  Ref<::Image> icon;
  Ref<Label> countText;
  Ref<Label> cardText;  // the same for cards, with the kind of club: many look alike
  FIELDS_OF(Button, copies, icon, countText, cardText)

  void SetItem(const Reward& reward);
  const Reward& Item() const { return _item; }

  void OnWake() override;

 private:
  Reward _item;
};

// The card of a package that is on offer for a time.
class ShopTourDealGroupElement : public Component {
 public:
  Ref<Image> bg, tourImage;
  Ref<Label> tourText, valueText;  // the name of the package, and a praise
  std::vector<Ref<ShopDealItemView>> items{3};
  Ref<Label> subscriptionText;  // what a subscription brings, and when
  Ref<Label> remainText, timerText;
  Ref<Button> popupButton;
  Ref<PriceButton> buyButton;
  FIELDS(bg, tourImage, tourText, valueText, items, subscriptionText, remainText, timerText, popupButton, buyButton)

  void OnShopDataChanged(const Ptr<ShopTourDealEx>& deal);
  const Ptr<ShopTourDealEx>& Deal() const { return _deal; }

  void OnWake() override;

 private:
  void showGoods();
  void showTime();
  void openPopup();

  Ptr<ShopTourDealEx> _deal;
};
