/*
 * Turns achievement rows into objects that can be asked by step and by game mode. The constructor
 * reads the numbered columns and the mode list once, and the step and mode getters then only
 * search those lists. Title and description are translated anew with each call. Platform
 * achievements are grouped by type instead.
 */
#include "tables/lookups/Achievements.hpp"

#include <algorithm>

#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/StringEx.hpp"

// "1, 9,9,x,0,13" names the modes 1, 9 and 13.
static std::vector<std::int32_t> modesIn(std::string_view text) {
  std::vector<std::int32_t> modes;
  for (const std::string_view piece : G::Util::StringEx::Split(',', text)) {
    // Text that doesn't parse counts as 0, and 0 is dropped, so mode 0 can't be named in the list.
    const std::int32_t mode = TryParseNumber<std::int32_t>(piece).ValueOr(0);
    if (mode != 0 && std::ranges::find(modes, mode) == modes.end()) modes.push_back(mode);
  }
  return modes;
}

TbAchievementEx::TbAchievementEx(Ptr<golf::TbAchievement> row)
    : TbAchievement(std::move(row)),
      _amounts(NumbersIn(*TbAchievement, "Level")),
      _rewards(NumbersIn(*TbAchievement, "Reward")),
      _modes(modesIn(TbAchievement->ApplyGameMode.OrEmpty())) {}

static std::string translated(const Maybe<std::string>& term) {
  return Host<Localization>().Translation(term.OrEmpty()).ValueOr("Cannot Find " + term.OrEmpty());
}

std::string TbAchievementEx::GetTitle() const { return translated(TbAchievement->Name); }
std::string TbAchievementEx::GetDescription() const { return translated(TbAchievement->Description); }

// The sign is checked before the cast, which would turn -1 into a huge index. With three values,
// step 2 gives the last one and step 3 gives -1.
static std::int32_t valueAt(const std::vector<std::int32_t>& values, std::int32_t step) {
  return step >= 0 && std::size_t(step) < values.size() ? values[std::size_t(step)] : -1;
}

std::int32_t TbAchievementEx::GetMaxAmountByLevel(std::int32_t step) const { return valueAt(_amounts, step); }
std::int32_t TbAchievementEx::GetRewardNumByLevel(std::int32_t step) const { return valueAt(_rewards, step); }

bool TbAchievementEx::IsApplyGameModes(std::int32_t mode) const {
  return std::ranges::find(_modes, mode) != _modes.end();
}

TbPlatformAchievementEx::TbPlatformAchievementEx(const Table<golf::TbPlatformAchievement>& rows) {
  constexpr std::int32_t otherMarket = 2;
  for (const auto& [key, row] : rows) {
    // A type's list is made by its first row that passes, so a type with rows for market 2 alone
    // is not found at all.
    if (row->Market != otherMarket) _achievements[PlatformAchievementType(row->AchievementType)].push_back(row);
  }
}
