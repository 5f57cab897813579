/*
 * Groups the icon rows by item type and finds the one whose range of values holds an amount.
 */
#include "tables/lookups/CurrencyIcons.hpp"

CurrencyIcons::CurrencyIcons(const Table<golf::TbCurrencyIcon>& rows)
    : _icons(GroupRows(rows, [](const golf::TbCurrencyIcon& row) { return row.ItemType; })) {}

Ptr<golf::TbCurrencyIcon> CurrencyIcons::TryGetData(REWARD_TYPE type, std::int32_t amount) const {
  if (const auto* icons = _icons.Find(Number(type))) {
    for (const auto& icon : *icons) {
      // Both bounds are inclusive; where ranges overlap, the first row of the group wins.
      if (icon->ItemValueMin <= amount && amount <= icon->ItemValueMax) return icon;
    }
  }
  return nullptr;
}

std::string CurrencyIcons::TryGetValue(REWARD_TYPE type, std::int32_t amount) const {
  const auto icon = TryGetData(type, amount);
  return icon ? icon->Icon.OrEmpty() : "";
}
