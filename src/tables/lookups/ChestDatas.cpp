/*
 * Indexes the chests for lookup and works out the price of opening one early. Chests without bonus
 * clubs and those with them go to separate maps, so both may share a tour and grade.
 */
#include "tables/lookups/ChestDatas.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/maths/Math.hpp"

ChestDatas::ChestDatas(const Rows<golf::TbChest>& rows) {
  for (const auto& row : rows) {
    AddOnce(row->BonusTourClubCnt == 0 ? _chests : _bonusChests, std::pair(row->Tour, row->ChestGrade), row,
            "the tour and grade of a chest");
    AddOnce(_byIndex, row->IdX, row, "the index of a chest");
  }
  // A pass of its own, so that a duplicate that throws above leaves the shared rows unchanged.
  for (const auto& row : rows) row->ChestGrade %= 100;
}

std::int32_t TbChestExtension::NearpinNumber(const golf::TbChest& chest) {
  constexpr std::int32_t numbers[] = {0, 6, 5, 4, 3, 2, 1, 7};
  // A negative grade becomes huge in the cast and so gives 0.
  const auto grade = std::size_t(chest.ChestGrade % 100);
  return grade < std::size(numbers) ? numbers[grade] : 0;
}

std::int32_t TbChestExtension::OpenPrice(const Ptr<golf::TbChest>& chest, std::int64_t secondsLeft) {
  if (!chest || secondsLeft < 1) return 0;
  // Whole minutes count. With a constant of 2, 3600 seconds are 60 minutes, whose root 7.75 is
  // rounded up to 8, less 2 is 6.
  const auto minutes = std::min<std::int64_t>(secondsLeft / 60, std::numeric_limits<std::int32_t>::max());
  // Single precision on purpose: where the minutes are a whole power it decides between two prices.
  const double exponent = 1 / chest->OpenPriceConst;
  const double price = std::ceil(std::pow(double(minutes), exponent)) - 2;
  return std::isinf(price) ? 1 : std::max(Math::ToInt(price), 1);
}
