/*
 * Builds a player's own copy of a ball row with its count, and tells whether a ball is the table's
 * basic one.
 */
#include "tables/lookups/TbBallEx.hpp"

#include <algorithm>

#include "tables/TableManager.hpp"

TbBallEx::TbBallEx(const golf::TbBall& row, std::int32_t owned) : TbBall(row), quantity(owned) {
  // Missing texts become empty ones in this copy only; the table's row stays as it is.
  for (Maybe<std::string>* text : {&BallName, &BallDesc, &BallMaterialId, &BallResourceId}) *text = text->OrEmpty();
}

bool TbBallExtension::IsBasicBall(const golf::TbBall& ball) {
  std::int32_t& basic = TheTables().Found.BasicBallIndex;
  // -1 means not looked up yet. It stays so while no balls are loaded, and a later call tries
  // again.
  if (basic == -1) {
    const auto balls = TheTables().BallDatas();
    if (!balls || balls->empty()) return false;
    basic = std::ranges::min_element(*balls, {}, [](const auto& entry) { return entry.Key; })->Key;
  }
  return ball.BallIdX == basic;
}
