#pragma once

#include "protocol/Reward.hpp"
#include "ui/ViewModel.hpp"

// The popup that shows a ball: one that is on sale, or a reward.
class ShopBallConfirmPopupViewModel : public ViewModel {
 public:
  void SetRewardForView(const ::Reward& reward) {
    Reward = reward;
    SetVisible(true);
  }

  ::Reward Reward;
};
