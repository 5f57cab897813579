/*
 * Lets the popup open only for a ball that the tables know and hides it otherwise; the row, null
 * for a mere look, and the reward are stored before open is called.
 */
#include "screens/shop/ShopBallConfirmPopupViewModel.hpp"

#include "tables/TableManager.hpp"

void ShopBallConfirmPopupViewModel::SetReward(Ptr<golf::TbShop> row, const ::Reward& reward) {
  const auto balls = TheTables().BallDatas();
  if (reward.Type != REWARD_TYPE::BALL || !balls || !balls->Contains(reward.Index)) return SetVisible(false);
  tbShop = std::move(row);
  Reward = reward;
  open();
}
