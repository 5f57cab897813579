#pragma once

#include <cstdint>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"

namespace PinewickRTNetClass {

// One shot, complete enough for every client of a match to fly it again and land on the same spot.
// Metres, milliseconds and degrees.
struct SwingInfo {
  SwingInfo() = default;
  explicit SwingInfo(CLUB_TYPE type) : club(type) {}
  SwingInfo(const SwingInfo&) = default;
  SwingInfo& operator=(const SwingInfo&) = default;
  virtual ~SwingInfo() = default;

  // How everybody but a codec sets the club: the working record of a shot announces a change.
  virtual void SetClub(CLUB_TYPE type) { club = type; }

  float swingspeed = 0;  // km/h
  float loft = 0;
  float attack = 0;
  float xzangle = 0;   // the curl chosen on the gauge
  float sidespin = 0;  // -1 to 1
  float topspin = 0;   // -1 (back) to 1 (top)
  std::int32_t accuracy = 0;
  float temperature = 0;
  CLUB_TYPE club{};
  float boundFactor = 0;
  Vector3 srcPos;
  Vector3 destPos;
  Vector3 resultPos;
  bool findResult = false;
  std::int32_t maxbound = 0;
  float carrytime = 0;
  float curlSideAcc = 0;
  float curlForwardAcc = 0;
  bool useWind = false;
  bool holeIn = false;
  std::int32_t windDir = 0;
  float windPower = 0;
  SHOT_TYPE shotType{};
  TERRAIN_TYPE resultTerrain{};
  bool bCheating = false;  // always sent as false
  TERRAIN_TYPE startTerrain{};
  std::uint8_t shotPerfectType = 0;  // the gauge's judgement
  std::uint8_t shotOverPower = 0;    // 1 above full power, 2 at the limit
  std::uint8_t directHoleOut = 0;    // 1 when the ball touched nothing before the cup
  float powerRate = 0;               // extra carry of a ball buff, as shown; carried over from the copied record
  std::int32_t holeNo = 0;
  std::int32_t posCount = 0;  // samples of the flight

  FIELDS(swingspeed, loft, attack, xzangle, sidespin, topspin, accuracy, temperature, club, boundFactor, srcPos,
         destPos, resultPos, findResult, maxbound, carrytime, curlSideAcc, curlForwardAcc, useWind, holeIn, windDir,
         windPower, shotType, resultTerrain, bCheating, startTerrain, shotPerfectType, shotOverPower, directHoleOut,
         powerRate, holeNo, posCount)
};

// A club option that works at random, as rolled for one shot.
struct CastClubRandomOption {
  std::int32_t ClubIdx = 0;
  std::int32_t OptionType = 0;  // 201 lucky shot, 202 full guide
  bool On = false;

  FIELDS(ClubIdx, OptionType, On)
};

}  // namespace PinewickRTNetClass
