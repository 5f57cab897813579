#pragma once

#include <cstdint>
#include <string>

#include "engine/OrderedMap.hpp"
#include "protocol/BattleEnums.hpp"
#include "screens/bag/ItemClub.hpp"

// All clubs of one type, of which one is selected.
class ClubTypeGroupModel {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using Clubs = OrderedMap<std::int32_t, Ptr<ItemClub>>;

  ClubTypeGroupModel(CLUB_TYPE type, Clubs clubs);

  CLUB_TYPE ClubType() const { return _type; }
  std::string TitleString() const { return EnumName(_type); }  // a text key
  // By club index, in the order of the table.
  const Clubs& ClubDictionary() const { return _clubs; }
  // None for a club that isn't owned.
  Ptr<ItemClub> TryGetValueByUid(std::int64_t uid) const;

  std::int32_t SelectedIndex() const { return _selected; }
  void SetSelectedIndex(std::int32_t index);
  void SetSelectedUid(std::int64_t uid);  // does nothing for a club that isn't owned
  // Called after clubs have come. With the first ones, the club that is in the bag gets selected.
  void UpdateUid();

 private:
  CLUB_TYPE _type;
  Clubs _clubs;
  std::int32_t _selected = 0;
  bool _hasOwned = false;
  Subscription _clubChanged;
};
