#include "screens/shop/ShopBallConfirmPopupViewModel.hpp"

void ShopBallConfirmPopupViewModel::SetReward(Ptr<golf::TbShop> row, const ::Reward& reward) {
  if (reward.Type != REWARD_TYPE::BALL) return SetVisible(false);
  tbShop = std::move(row);
  Reward = reward;
  open();
}
