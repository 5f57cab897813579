#pragma once

#include <cstdint>
#include <utility>

#include "tables/Table.hpp"
#include "tables/rows/Chests.hpp"

// The chests by index, and by tour and grade. Grades are those of the file here, 103 for one; the rows themselves keep
// what is left of them modulo 100.
class ChestDatas {
 public:
  // Throws DuplicateKey when two chests share an index, or a tour and grade.
  explicit ChestDatas(const Rows<golf::TbChest>& rows);

  Ptr<golf::TbChest> TryGetValue(std::int32_t index) const { return FindRow(_byIndex, index); }
  Ptr<golf::TbChest> TryGetValue(std::int32_t tour, std::int32_t grade) const {
    return FindRow(_chests, {tour, grade});
  }
  // The chest of this tour and grade that holds more clubs.
  Ptr<golf::TbChest> TryGetBonusValue(std::int32_t tour, std::int32_t grade) const {
    return FindRow(_bonusChests, {tour, grade});
  }
  const Table<golf::TbChest>& ChestsByIndex() const { return _byIndex; }

 private:
  using ByTourAndGrade = OrderedMap<std::pair<std::int32_t, std::int32_t>, Ptr<golf::TbChest>>;
  ByTourAndGrade _chests;
  ByTourAndGrade _bonusChests;
  Table<golf::TbChest> _byIndex;
};

namespace TbChestExtension {
// Gems for opening a chest this long before its time.
std::int32_t OpenPrice(const Ptr<golf::TbChest>& chest, std::int64_t secondsLeft);
// Chests of the near-pin challenge are counted from the best one, 1. 0 for a grade that it doesn't have.
std::int32_t NearpinNumber(const golf::TbChest& chest);
}  // namespace TbChestExtension
