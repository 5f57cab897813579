#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "protocol/Reward.hpp"

namespace golf {
struct TbChest;
}

// The chests that the shop sells.
class ShopChestGroupView {
 public:
  // Which chest a shop item stands for, on the tours that the player has reached; with `useBonus` the one that holds
  // more clubs. None for other goods.
  static Ptr<golf::TbChest> TryGetTbChest(std::int32_t shopIndex, bool useBonus);
  static std::int32_t GetMaxTourByRewardType(REWARD_TYPE type);
};
