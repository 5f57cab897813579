#pragma once

#include "engine/Ptr.hpp"
#include "protocol/Reward.hpp"
#include "screens/shop/PriceButton.hpp"

// The card of one thing that the shop sells.
class ShopItemView : public Component {
 public:
  Ref<Image> ground;
  Ref<Label> packageNameText;  // of what kind a deal is
  Ref<Label> itemNameText;
  Ref<Label> newText;    // a club that the player doesn't have yet
  Ref<Label> levelText;  // of one that he has
  Ref<Image> icon;
  Ref<Label> countText;
  Ref<Label> bonusText;  // what else is in it
  Ref<Label> lockText;   // in the place of the goods
  Ref<PriceButton> buyButton;
  Ref<SceneObject> freeChestRedDot;  // it costs nothing
  FIELDS(ground, packageNameText, itemNameText, newText, levelText, icon, countText, bonusText, lockText, buyButton,
         freeChestRedDot)

  void SetItem(Ptr<golf::TbShop> row, const Reward& reward);
  void ShowBonus(const std::string& text);
  // The place opens with a tour.
  void SetLock(std::size_t place, std::int32_t tour);
  // It is sold out, or for sale again.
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
