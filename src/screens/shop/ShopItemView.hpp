#pragma once

#include "engine/Ptr.hpp"
#include "protocol/Reward.hpp"
#include "screens/shop/PriceButton.hpp"

// The card of one thing that the shop sells.
class ShopItemView : public Component {
 public:
  Ref<Image> ground;
  Ref<Label> packageNameText;  // the kind of goods in a deal
  Ref<Label> itemNameText;
  Ref<Label> newText;    // marks a club that the player doesn't have yet
  Ref<Label> levelText;  // level of a club that the player has
  Ref<Image> icon;
  Ref<Image> cardsGauge;  // the player's cards towards the club's next level
  Ref<Label> cardsText;
  Ref<Label> countText;
  Ref<Label> bonusText;  // what comes on top
  Ref<Label> lockText;   // stands in the place of the goods
  Ref<PriceButton> buyButton;
  Ref<SceneObject> freeChestRedDot;  // marks a card that costs nothing
  FIELDS(ground, packageNameText, itemNameText, newText, levelText, icon, cardsGauge, cardsText, countText, bonusText,
         lockText, buyButton, freeChestRedDot)

  void SetItem(Ptr<golf::TbShop> row, const Reward& reward);
  void ShowBonus(const std::string& text);
  // Shows that this place for a deal opens with a tour.
  void SetLock(std::size_t place, std::int32_t tour);
  // Shows whether the item is sold out.
  void SetGray(bool gray);

  const Ptr<golf::TbShop>& TbShop() const { return _row; }
  const Reward& Item() const { return _item; }

  void OnWake() override;

 private:
  void showGoods(bool show);
  void showName();
  void showClub();

  Ptr<golf::TbShop> _row;
  Reward _item;
};
