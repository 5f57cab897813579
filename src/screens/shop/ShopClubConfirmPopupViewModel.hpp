#pragma once

#include <cstdint>
#include <vector>

#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"
#include "screens/shop/ShopBuyModel.hpp"

// The popup that shows a club: one that is on sale, a reward, or another player's.
class ShopClubConfirmPopupViewModel : public ShopBuyModel {
 public:
  using ClubFittingOptions = std::vector<PinewickCommon::ClubFittingOption>;

  // Without a shop row the club is not on sale; without a level it is shown as the player's own.
  void SetReward(Ptr<golf::TbShop> row, const ::Reward& reward, std::int32_t level = -1,
                 ClubFittingOptions options = {}) {
    if (reward.Type != REWARD_TYPE::CLUB) return;
    tbShop = std::move(row);
    Reward = reward;
    OtherTargetLevel = level;
    FittingOptions = std::move(options);
    open();
  }

  // Whether the popup shows a club of another player.
  bool UseByProfile() const { return Visible() && OtherTargetLevel != -1; }

  ::Reward Reward;
  std::int32_t OtherTargetLevel = -1;
  ClubFittingOptions FittingOptions;
};
