#pragma once

#include <cstdint>
#include <functional>
#include <future>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/SwingInfo.hpp"

// What one has to know to take a shot for a player who isn't there.
struct GolferTurn {
  std::int32_t HoleNo = 0;
  std::int32_t Tour = 0;
  Maybe<PinewickRTNetClass::ZRPlayerInfo> Player;  // the player, with his clubs
  bool IsOnTee = true;
  Vector3 Ball;  // where the ball lies, if it isn't on the tee
  std::int32_t WindDirection = 0;
  float WindSpeed = 0;
  float Clumsiness = 0;    // 0 for the best, 1 for a beginner, and more to let the opponent win
  std::uint64_t Luck = 0;  // another number leads to another miss

  FIELDS(HoleNo, Tour, Player, IsOnTee, Ball, WindDirection, WindSpeed, Clumsiness, Luck)
};

// A shot, flown to its end.
struct GolferStroke {
  Ptr<PinewickRTNetClass::SwingInfo> Aim;  // the shot that the golfer has intended
  Ptr<PinewickRTNetClass::SwingInfo> Swing;
  float Power = 0;  // 1 is full power
  float Arrow = 0;  // degrees between the arrow and the middle
  float Seconds = 0;

  FIELDS(Aim, Swing, Power, Arrow, Seconds)
};

// Brings the stroke for a turn. Thinking takes a moment, and may also end in an error.
using AskGolfer = std::function<std::future<GolferStroke>(const GolferTurn&)>;
