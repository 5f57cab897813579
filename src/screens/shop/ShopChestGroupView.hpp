#pragma once

#include <cstdint>
#include <string>

#include "screens/shop/ShopGroup.hpp"
#include "screens/shop/ShopNotiButtonView.hpp"

namespace golf {
struct TbChest;
}

// The chests that the shop sells: those of the band of tours that the player has reached.
class ShopChestGroupView : public ShopGroup {
 public:
  // Which chest a shop item stands for, on the tours that the player has reached; with `useBonus` the one that holds
  // more clubs. None for other goods.
  static Ptr<golf::TbChest> TryGetTbChest(std::int32_t shopIndex, bool useBonus);
  static std::int32_t GetMaxTourByRewardType(REWARD_TYPE type);
  // Where the player's band of tours begins; 0 for none.
  static std::int32_t GetMaxTourForChestRandomUpTour();
  // The tour from which a chest's additional clubs are.
  static std::int32_t BonusTour(const golf::TbChest& chest);
  // What a chest says of its clubs of higher tours; empty without any.
  static std::string BonusText(const golf::TbChest& chest);

  Ref<ShopNotiButtonView> chances;
  FIELDS_OF(ShopGroup, chances)

  void OnWake() override;

 protected:
  void whenClicked(const ShopItemView& card) override;
};
