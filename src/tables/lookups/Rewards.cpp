/*
 * Prepares match prizes and login calendars from their rows and links piggy banks to the shop.
 */
#include "tables/lookups/Rewards.hpp"

#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"

// The row is read at once and must not be null.
TbRewardEx::TbRewardEx(const Ptr<golf::TbReward>& row)
    : UserCount(row->UserCnt),
      RewardStars(NumbersIn(*row, "RewardStar")),
      RewardGolds(NumbersIn(*row, "RewardGold")),
      TbReward(row) {}

Ptr<ShopData> TbPiggyBankEx::GetShopData(const golf::TbPiggyBank& bank) {
  return TheTables().ShopDatas.Find(bank.PiggyShopId);
}

TbMonthlyLoginRewardEx::TbMonthlyLoginRewardEx(const Table<golf::TbMonthlyLoginReward>& rows) {
  for (const auto& [key, row] : rows) {
    // The reward is built once here and kept beside its row, so TryGetReward only has to look it
    // up.
    const Reward reward(REWARD_TYPE(row->RewardType), row->RewardSubType, row->RewardValue);
    AddOnce(_calendars[row->LoginRewardGroup], row->DayCount, Day{row, reward}, "a day of a login calendar");
  }
}

Maybe<Reward> TbMonthlyLoginRewardEx::TryGetReward(std::int32_t group, std::int32_t day) const {
  const auto* days = TryGetValue(group);
  const Day* one = days ? days->Find(day) : nullptr;
  return one ? Maybe<Reward>(one->Reward) : std::nullopt;
}
