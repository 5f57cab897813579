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

// What somebody has to know who takes a shot for a player who isn't there.
struct GolferTurn {
  std::int32_t HoleNo = 0;
  std::int32_t Tour = 0;
  Maybe<PinewickRTNetClass::ZRPlayerInfo> Player;  // with his clubs
  bool IsOnTee = true;
  Vector3 Ball;  // elsewhere
  std::int32_t WindDirection = 0;
  float WindSpeed = 0;
  float Clumsiness = 0;    // 0 for the best, 1 for a beginner, and more for who lets him win
  std::uint64_t Luck = 0;  // another number, another miss

  FIELDS(HoleNo, Tour, Player, IsOnTee, Ball, WindDirection, WindSpeed, Clumsiness, Luck)
};

// The shot, flown to its end.
struct GolferStroke {
  Ptr<PinewickRTNetClass::SwingInfo> Aim;  // what he wanted
  Ptr<PinewickRTNetClass::SwingInfo> Swing;
  float Power = 0;  // 1 is full
  float Arrow = 0;  // degrees off the middle
  float Seconds = 0;

  FIELDS(Aim, Swing, Power, Arrow, Seconds)
};

// Thinking takes a moment; the answer may also be an error.
using AskGolfer = std::function<std::future<GolferStroke>(const GolferTurn&)>;
