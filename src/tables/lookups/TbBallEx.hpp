#pragma once

#include <cstdint>

#include "tables/rows/Clubs.hpp"

// One kind of ball that a player owns.
struct TbBallEx : golf::TbBall {
  TbBallEx(const golf::TbBall& row, std::int32_t owned);

  // The count may go below 0: the match takes a ball off before the server tells whether one was left.
  void UseBall(std::int32_t count) { quantity -= count; }

  std::int32_t quantity;

  static constexpr std::int32_t defaultBallIdx = 1001;
};

namespace TbBallExtension {
// The ball with the lowest index of the table. The first answer holds, whatever is loaded later.
bool IsBasicBall(const golf::TbBall& ball);
}  // namespace TbBallExtension
