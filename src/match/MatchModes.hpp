#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "protocol/CommonEnums.hpp"

// All choices that a match makes by its mode. Whoever needs one asks here, so that a mode is described in one line.
struct MatchMode {
  ENUM_MEMBER(Handler, std::uint8_t, OneVsOne, FourBattle, FreeForAll, MaxTime, Practice)
  ENUM_MEMBER(Leaderboard, std::uint8_t, None, OneOnOne, OneToFour, Challenge, FreeForAll, Competition, Practice)
  ENUM_MEMBER(MatchingBoard, std::uint8_t, OneOnOne, OneToThree, FreeForAll, NearPin)
  ENUM_MEMBER(ResultBoard, std::uint8_t, None, OneOnOne, OneToFour, Challenge, FreeForAll, NearPinChallenge)
  ENUM_MEMBER(Restorer, std::uint8_t, Plain, OneOnOne, FreeForAll)
  ENUM_MEMBER(Intro, std::uint8_t, OneOnOne, Other)

  Handler PacketHandler;         // of a view that keeps to the rules of the mode
  Leaderboard Board;             // while the hole is played
  MatchingBoard Matching;        // while players are sought
  ResultBoard Result;            // after the match
  Restorer Rejoin;               // for a client that comes back
  Intro HoleIntro;               // before the first shot
  std::int32_t HomeAfterCancel;  // the screen that opens at home when the player stops waiting
};

// Without a room, and for a number that is no mode, views keep to the rules of two players.
const MatchMode& ModeOf(PinewickCommon::ZRGameMode mode);

// On the hole that is played.
std::int32_t ShotsInPractice();
