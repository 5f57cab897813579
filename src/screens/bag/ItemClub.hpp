#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/common/Items.hpp"
#include "tables/lookups/ClubDatas.hpp"

struct TbClubStatusEx;

// A club of the club table, owned or not.
class ItemClub {
 public:
  using ClubFittingOption = PinewickCommon::ClubFittingOption;
  using ClubFittingOptions = Maybe<std::vector<Maybe<ClubFittingOption>>>;

  explicit ItemClub(Ptr<TbClubEx> row, std::int64_t uid = 0, ClubFittingOptions options = {});
  // A club to be looked at, such as another player's; level -1 for none. No club for an index that isn't in the table.
  static Ptr<ItemClub> ShownOnly(std::int32_t clubIndex, std::int32_t level, ClubFittingOptions options);

  const TbClubEx& ClubEx() const { return *_row; }
  const Ptr<TbClubEx>& Row() const { return _row; }
  std::int32_t Index() const { return _row->ClubIdX; }
  std::int32_t Grade() const { return _row->GradeIdX; }
  const std::string& Name() const { return _row->ClubNameTerm; }  // a text key
  const std::string& IconName() const { return _row->ClubResourceId.OrEmpty(); }
  bool IsBasicItem() const { return _row->IsBasicItem(); }

  // --- What the server says of it
  std::int64_t UID = 0;  // 0 while the player doesn't own it
  const Property<std::int32_t>& Level() const { return _level; }
  // Cards towards the next level; -1 before the inventory has named the club.
  const Property<std::int32_t>& Count() const { return _count; }
  // `initLevel` is where the level tuner of the club's popup starts; -1 for the club's own level.
  void Update(std::int32_t level, std::int32_t count, std::int32_t initLevel = -1);

  // --- What follows from it
  const Ptr<TbClubStatusEx>& ClubStatus() const { return _status; }  // the club's values at its level
  Ptr<TbClubStatusEx> StatusAt(std::int32_t level) const;            // none for a level that the club doesn't have
  const Property<float>& Progress() const { return _progress; }      // towards the next level; can exceed 1
  const std::string& CountString() const { return _countText; }      // "3/10"
  std::int32_t UpgradeCardCnt() const;
  std::int32_t RestCountToUpgrade() const;        // cards that are still missing
  Maybe<std::int32_t> TryGetUpgradeGold() const;  // the price of the next level
  bool IsMaxLevel() const { return _level >= _row->MaxLevel; }
  bool CanUpgrade() const { return _progress >= 1 && !IsMaxLevel(); }

  // --- Fitting
  ClubFittingOptions clubFittingOptions;
  bool AvailableFitting = true;  // false for clubs that are only shown
  // The option in a slot; none for an empty slot.
  const ClubFittingOption* GetClubFittingOption(std::int32_t slot) const;
  // What all options of the club together add to an ability.
  float GetClubFittingOption(CLUB_ABIL_TYPE ability) const;

  Property<bool> IsSelected;
  std::int32_t initLevel = -1;

 private:
  Ptr<TbClubEx> _row;
  Ptr<TbClubStatusEx> _status;
  Property<std::int32_t> _level{1};
  Property<std::int32_t> _count{-1};
  Property<float> _progress;
  std::string _countText;
};
