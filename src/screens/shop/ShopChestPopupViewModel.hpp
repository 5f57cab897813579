#pragma once

#include "protocol/Reward.hpp"
#include "screens/shop/ShopBuyModel.hpp"

namespace golf {
struct TbChest;
}

// The popup that tells what a chest can hold, and sells it.
class ShopChestPopupViewModel : public ShopBuyModel {
 public:
  void SetChest(Ptr<golf::TbShop> row, Ptr<golf::TbChest> chest);
  // Shows the chest of a reward. For a chest that doesn't exist the popup closes; other goods change nothing.
  void SetReward(Ptr<golf::TbShop> row, const Reward& reward);
  // Shows a chest that isn't for sale.
  void SetChestForView(Ptr<golf::TbChest> chest);
  void SetChestForNearpinChallenge(Ptr<golf::TbChest> chest);  // the same, with the look that chests have in near pin

  Ptr<golf::TbChest> Chest;
  bool IsNearpinChallengeView = false;

 protected:
  // A free chest is paid with a video.
  void buy(const golf::TbShop& row) override;
};
