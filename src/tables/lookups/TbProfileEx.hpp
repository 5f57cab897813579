#pragma once

#include <cstdint>
#include <vector>

#include "tables/Table.hpp"
#include "tables/rows/Presentation.hpp"

// The profile pictures, and which league unlocks them.
class TbProfileEx {
 public:
  explicit TbProfileEx(Table<golf::TbProfilePicture> rows);

  const Table<golf::TbProfilePicture>& TableData() const { return _pictures; }
  bool HasProfile(std::int32_t league) const { return _byLeague.Contains(league); }
  // Null for a league that unlocks none.
  const std::vector<std::int32_t>* GetLeagueIconsIdxList(std::int32_t league) const { return _byLeague.Find(league); }
  // -1 for a picture that isn't there.
  std::int32_t GetUnlockLeague(std::int32_t picture) const;

 private:
  Table<golf::TbProfilePicture> _pictures;
  OrderedMap<std::int32_t, std::vector<std::int32_t>> _byLeague;
};
