#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/Maybe.hpp"
#include "protocol/Reward.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Chests.hpp"

struct ShopData;

// The prizes of a match, from the first place to the eighth.
struct TbRewardEx {
  explicit TbRewardEx(const Ptr<golf::TbReward>& row);

  std::int32_t UserCount;
  std::vector<std::int32_t> RewardStars;
  std::vector<std::int32_t> RewardGolds;
  Ptr<golf::TbReward> TbReward;
};

namespace TbPiggyBankEx {
// The shop item that opens a piggy bank.
Ptr<ShopData> GetShopData(const golf::TbPiggyBank& bank);
}  // namespace TbPiggyBankEx

// The login calendars by group and day.
class TbMonthlyLoginRewardEx {
 public:
  struct Day {
    Ptr<golf::TbMonthlyLoginReward> Row;
    ::Reward Reward;
  };
  // Throws DuplicateKey when a calendar has a day twice.
  explicit TbMonthlyLoginRewardEx(const Table<golf::TbMonthlyLoginReward>& rows);

  // Null for a group without days.
  const OrderedMap<std::int32_t, Day>* TryGetValue(std::int32_t group) const { return _calendars.Find(group); }
  Maybe<Reward> TryGetReward(std::int32_t group, std::int32_t day) const;

 private:
  OrderedMap<std::int32_t, OrderedMap<std::int32_t, Day>> _calendars;
};
