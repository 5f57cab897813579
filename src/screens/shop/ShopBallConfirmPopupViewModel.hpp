#pragma once

#include "protocol/Reward.hpp"
#include "screens/shop/ShopBuyModel.hpp"

// The popup that shows a ball: one that is on sale, or a reward.
class ShopBallConfirmPopupViewModel : public ShopBuyModel {
 public:
  // Shows a ball. For any other reward the popup closes.
  void SetReward(Ptr<golf::TbShop> row, const ::Reward& reward);
  void SetRewardForView(const ::Reward& reward) { SetReward(nullptr, reward); }

  ::Reward Reward;
};
