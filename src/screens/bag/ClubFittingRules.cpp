/*
 * Draws a random option for a club from the table and tells whether an option counts as special.
 * The table holds effects in hundredths, so both functions multiply by 0.01 to get to the scale of
 * EffectValue.
 */
#include "screens/bag/ClubFittingRules.hpp"

#include "foundation/ThreadSafeRandom.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubFitting.hpp"

using ClubFittingOption = ItemClub::ClubFittingOption;

Maybe<ClubFittingOption> ClubFittingRules::RandomOption(const ItemClub& club) {
  std::vector<Ptr<golf::TbClubFittingOption>> rows;
  if (const auto options = TheTables().ClubFittingOptionDatas()) {
    for (const auto& [key, row] : *options) {
      if (row->ClubIdX == club.Index() && row->EffectGrade >= club.Grade()) rows.push_back(row);
    }
  }
  if (rows.empty()) return std::nullopt;
  const golf::TbClubFittingOption& row = *rows[std::size_t(ThreadSafeRandom::Next(std::int32_t(rows.size())))];
  // The effect is a whole multiple of the minimum. With a minimum of 50 and a maximum of 200 there
  // are 4 steps, giving 50, 100, 150 or 200, and so 0.5 to 2.0. A minimum of zero, or one above
  // the maximum, leaves no steps, and the maximum is taken.
  const std::int32_t steps = row.EffectMin > 0 ? row.EffectMax / row.EffectMin : 0;
  const std::int32_t effect = steps > 0 ? row.EffectMin * (1 + ThreadSafeRandom::Next(steps)) : row.EffectMax;
  ClubFittingOption option;
  option.ClubIdx = club.Index();
  option.OptionType = std::int16_t(row.OptionType);
  option.EffectGrade = std::int16_t(club.Grade());
  option.EffectValue = float(effect) * 0.01f;
  return option;
}

bool ClubFittingRules::IsSpecial(const ClubFittingOption& option) {
  const auto row = TbClubFittingOptionEx::GetClubFittingOption(option.ClubIdx, option.OptionType, option.EffectGrade);
  return row && row->SpecialEffectMin > 0 && option.EffectValue >= float(row->SpecialEffectMin) * 0.01f;
}
