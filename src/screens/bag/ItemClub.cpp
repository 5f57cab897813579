/*
 * Keeps a club's table row together with its level, cards and fitting options, and works out the
 * texts and shares that views show. Update() feeds it, and its properties tell the listeners.
 */
#include "screens/bag/ItemClub.hpp"

#include <algorithm>

#include "gameclient/PersonalUserData.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"

ItemClub::ItemClub(Ptr<TbClubEx> row, std::int64_t uid, ClubFittingOptions options)
    : UID(uid), clubFittingOptions(std::move(options)), _row(std::move(row)) {}

Ptr<ItemClub> ItemClub::ShownOnly(std::int32_t clubIndex, std::int32_t level, ClubFittingOptions options) {
  const Ptr<TbClubEx> row = TheTables().ClubDatas.Find(clubIndex);
  if (!row) return nullptr;
  const auto club = Ptr<ItemClub>::Make(row, 0, std::move(options));
  // One card is enough for ItemClubView::IsLocked() to take a club of level 1 as found.
  if (level != -1) club->Update(level, 1, level);
  club->AvailableFitting = false;
  return club;
}

Ptr<TbClubStatusEx> ItemClub::StatusAt(std::int32_t level) const {
  return TheTables().ClubStatusDatas.Find(Index(), level);
}

void ItemClub::Update(std::int32_t level, std::int32_t count, std::int32_t newInitLevel) {
  _status = StatusAt(level);
  if (!_status) {
    _level = 1;
    _count = 0;
    return;
  }
  const std::int32_t needed = _status->UpgradeCardCnt;
  if (level < _row->MaxLevel && needed < 1) return;  // the table has a gap, so the club stays as it was

  // The plain fields are set before the properties, whose listeners read CountString(). With 12
  // cards of 10 the text is "12/10" and the progress 1.2; at the last level 0 may be needed, which
  // must not be divided by.
  initLevel = newInitLevel;
  _countText = std::to_string(count) + "/" + std::to_string(needed);
  _level = level;
  _count = count;
  _progress = needed == 0 ? 0 : float(count) / float(needed);
}

// Needs a status, so an Update() with a level from the table has to come first.
std::int32_t ItemClub::UpgradeCardCnt() const { return _status->UpgradeCardCnt; }
Maybe<std::int32_t> ItemClub::TryGetUpgradeGold() const {
  const Ptr<TbClubStatusEx> status = StatusAt(_level);
  return status ? Maybe<std::int32_t>(status->UpgradeCost) : std::nullopt;
}
// Spare cards count as nothing missing: 12 of 10 gives 0, not -2.
std::int32_t ItemClub::RestCountToUpgrade() const { return std::max(0, UpgradeCardCnt() - _count); }

const ItemClub::ClubFittingOption* ItemClub::GetClubFittingOption(std::int32_t slot) const {
  const auto& options = clubFittingOptions.OrEmpty();
  if (slot < 0 || std::size_t(slot) >= options.size() || !options[slot]) return nullptr;
  // Points into the club's own list, so it holds only until the options are replaced.
  return &*options[slot];
}

float ItemClub::GetClubFittingOption(CLUB_ABIL_TYPE ability) const {
  return PersonalUserData::SumOfFittingOptions(clubFittingOptions,
                                               PersonalUserData::GetClubAbilTypeToFittingOptionType(ability));
}
