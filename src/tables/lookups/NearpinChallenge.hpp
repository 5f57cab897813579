#pragma once

#include <cstdint>

#include "tables/Table.hpp"
#include "tables/rows/MatchRewards.hpp"

// The courses of the near-pin challenge by season and level.
class TbNearpinChallengeCourseExtension {
 public:
  explicit TbNearpinChallengeCourseExtension(const Table<golf::TbNearpinChallengeCourse>& rows);
  // Rows by IdX; null for none.
  const Table<golf::TbNearpinChallengeCourse>* GetDatas(std::int32_t season, std::int32_t level) const;

 private:
  OrderedMap<std::int32_t, Table<golf::TbNearpinChallengeCourse>> _courses;
};

// The rewards of the near-pin challenge by group, kind and level.
class TbNearpinChallengeRewardEx {
 public:
  explicit TbNearpinChallengeRewardEx(const Table<golf::TbNearpinChallengeReward>& rows);
  // Rows by Id; null for none.
  const Table<golf::TbNearpinChallengeReward>* GetDatas(std::int32_t group, std::int32_t type,
                                                        std::int32_t level) const;
  // The row with this Id at the lowest level that has one.
  Ptr<golf::TbNearpinChallengeReward> GetDatasReward(std::int32_t group, std::int32_t type, std::int32_t id) const;

 private:
  OrderedMap<std::int32_t, Table<golf::TbNearpinChallengeReward>> _rewards;
  std::vector<std::int32_t> _levels;  // the levels that have rewards, from 0 up
};
