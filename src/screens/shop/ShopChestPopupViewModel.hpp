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
  // Closes it for a chest that doesn't exist; nothing for other goods.
  void SetReward(Ptr<golf::TbShop> row, const Reward& reward);
  // Only to be looked at.
  void SetChestForView(Ptr<golf::TbChest> chest);
  void SetChestForNearpinChallenge(Ptr<golf::TbChest> chest);  // with the look that chests have there

  Ptr<golf::TbChest> Chest;
  bool IsNearpinChallengeView = false;

 protected:
  // What is free is paid with a video.
  void buy(const golf::TbShop& row) override;
};
