/*
 * Looks up what fitting a club costs, which options it has and how far an option can go. The
 * tables are fetched from the manager with each call, but the maximum of a club and option is
 * worked out once and then kept in the manager's Found.
 */
#include "tables/lookups/ClubFitting.hpp"

#include <algorithm>

#include "tables/TableManager.hpp"

Ptr<golf::TbClubFittingCost> TbClubFittingCostEx::GetClubFittingCost(std::int32_t clubIndex) {
  return TheTables().ClubFittingCostDatas.Find(clubIndex);
}

Ptr<golf::TbClubFittingOption> TbClubFittingOptionEx::GetClubFittingOption(std::int32_t clubIndex,
                                                                           std::int32_t optionType,
                                                                           std::int32_t effectGrade) {
  const auto options = TheTables().ClubFittingOptionDatas();
  if (!options) return nullptr;
  for (const auto& [key, option] : *options) {
    // All three must match; of several such rows the first one is returned.
    if (option->ClubIdX == clubIndex && option->OptionType == optionType && option->EffectGrade == effectGrade) {
      return option;
    }
  }
  return nullptr;
}

float TbClubFittingOptionEx::GetClubFittingOptionMax(std::int32_t clubIndex, std::int32_t optionType) {
  auto& found = TheTables().Found.FittingMax;
  // Comes before the table is asked for, so a stored maximum still holds after the table is read
  // again.
  if (const float* max = found.Find({clubIndex, optionType})) return *max;

  const auto options = TheTables().ClubFittingOptionDatas();
  // Not remembered: a 0 would stay the divisor of the fitting gauge when the table comes later.
  if (!options || options->empty()) return 0;

  // Grades don't matter here: rows with 3, 8 and 5 give 8. If no row matches, 0 is stored.
  std::int32_t max = 0;
  for (const auto& [key, option] : *options) {
    if (option->ClubIdX == clubIndex && option->OptionType == optionType) max = std::max(max, option->EffectMax);
  }
  return found[{clubIndex, optionType}] = float(max);
}
