#pragma once

#include <cstdint>

#include "protocol/Reward.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Clubs.hpp"

// The icon and name of an amount of gold or gems.
class CurrencyIcons {
 public:
  explicit CurrencyIcons(const Table<golf::TbCurrencyIcon>& rows);

  Ptr<golf::TbCurrencyIcon> TryGetData(REWARD_TYPE type, std::int32_t amount) const;
  // The icon's name; empty when no row covers the amount.
  std::string TryGetValue(REWARD_TYPE type, std::int32_t amount) const;

 private:
  OrderedMap<std::int32_t, Rows<golf::TbCurrencyIcon>> _icons;
};
