/*
 * Groups the profile pictures by the league that unlocks them, and finds the league of a single
 * picture.
 */
#include "tables/lookups/TbProfileEx.hpp"

TbProfileEx::TbProfileEx(Table<golf::TbProfilePicture> rows) : _pictures(std::move(rows)) {
  // Walks the member, since rows has been moved from.
  for (const auto& [index, picture] : _pictures) _byLeague[picture->PictureLeague].push_back(index);
}

std::int32_t TbProfileEx::GetUnlockLeague(std::int32_t picture) const {
  const auto row = FindRow(_pictures, picture);
  return row ? row->PictureLeague : -1;
}
