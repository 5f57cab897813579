#pragma once

#include <cstdint>
#include <string>

#include "engine/Maybe.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Clubs.hpp"

class ClubStatusDatas;

// A club model with its type and the text keys of its name.
struct TbClubEx : golf::TbClub {
  explicit TbClubEx(const golf::TbClub& row);

  // TYPE_COUNT for a number that is no club type.
  static PinewickRTNetClass::CLUB_TYPE GetClubIdxToType(std::int32_t number);
  bool IsBasicItem() const { return MaxLevel == 1; }

  PinewickRTNetClass::CLUB_TYPE ClubType;
  std::string ClubNameTerm;
  std::string ClubNameTermNoLineBreak;
};

// The club models by club index.
class ClubDatas : public TableView<TbClubEx> {
 public:
  explicit ClubDatas(const Table<golf::TbClub>& rows);

  // Works out the power range of each club type: from the weakest at level 1 to the strongest at its last level.
  void GatherPower(const ClubStatusDatas& statuses);
  // Nothing for a type without clubs, and before the ranges were gathered.
  Maybe<float> TryGetMinPower(PinewickRTNetClass::CLUB_TYPE type) const;
  Maybe<float> TryGetMaxPower(PinewickRTNetClass::CLUB_TYPE type) const;

  Maybe<std::int32_t> TryGetClubGrade(std::int32_t clubIndex) const;
  // TYPE_COUNT for a club that isn't there.
  PinewickRTNetClass::CLUB_TYPE GetClubType(std::int32_t clubIndex) const;
  // The clubs that a tour unlocks.
  Rows<TbClubEx> GetClubListByTour(std::int32_t tour) const;

 private:
  struct Power {
    float Min;
    float Max;
  };
  OrderedMap<PinewickRTNetClass::CLUB_TYPE, Power> _power;
};
