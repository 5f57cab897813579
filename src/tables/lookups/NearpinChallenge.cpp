/*
 * Indexes the courses and rewards of the near-pin challenge under packed keys that join several
 * columns into one number. A lookup packs its arguments in the same order as the constructor did,
 * then reads the group's rows by their own id.
 */
#include "tables/lookups/NearpinChallenge.hpp"

#include <set>

TbNearpinChallengeCourseExtension::TbNearpinChallengeCourseExtension(const Table<golf::TbNearpinChallengeCourse>& rows)
    : _courses(GroupRows(
          rows, [](const auto& row) { return PackKey(row.NearpinSeason, row.NearpinLevel); },
          [](const auto& row) { return row.IdX; })) {}

const Table<golf::TbNearpinChallengeCourse>* TbNearpinChallengeCourseExtension::GetDatas(std::int32_t season,
                                                                                         std::int32_t level) const {
  return _courses.Find(PackKey(season, level));
}

// Building and searching both go through this function; a different order of the parts in either
// would make lookups miss.
static std::int32_t rewardKey(std::int32_t group, std::int32_t type, std::int32_t level) {
  return PackKey(PackKey(group, type), level);
}

TbNearpinChallengeRewardEx::TbNearpinChallengeRewardEx(const Table<golf::TbNearpinChallengeReward>& rows)
    : _rewards(GroupRows(
          rows,
          [](const auto& row) { return rewardKey(row.SeasonRewardGroup, row.NearpinRewardType, row.NearpinLevel); },
          [](const auto& row) { return row.Id; })) {
  // The set sorts the levels and drops repeats, and lower_bound(0) leaves out negative ones: 3,
  // -1, 1, 3 becomes 1, 3.
  std::set<std::int32_t> levels;
  for (const auto& [key, row] : rows) levels.insert(row->NearpinLevel);
  _levels.assign(levels.lower_bound(0), levels.end());
}

const Table<golf::TbNearpinChallengeReward>* TbNearpinChallengeRewardEx::GetDatas(std::int32_t group, std::int32_t type,
                                                                                  std::int32_t level) const {
  return _rewards.Find(rewardKey(group, type, level));
}

Ptr<golf::TbNearpinChallengeReward> TbNearpinChallengeRewardEx::GetDatasReward(std::int32_t group, std::int32_t type,
                                                                               std::int32_t id) const {
  // The levels ascend, so the first hit is the lowest level with this id. Levels without such a
  // group are passed over.
  for (const std::int32_t level : _levels) {
    const auto* rewards = GetDatas(group, type, level);
    if (const auto reward = rewards ? FindRow(*rewards, id) : nullptr) return reward;
  }
  return nullptr;
}
