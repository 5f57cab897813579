#pragma once

#include <cstdint>

// Where the player stands in his league.
class LeagueModel {
 public:
  std::int32_t MaxGrade = 0;  // the highest that he ever reached
  std::int32_t GetLeagueMaxGrade() const { return MaxGrade; }
};
