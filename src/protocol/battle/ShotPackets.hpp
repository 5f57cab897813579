#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/SwingInfo.hpp"

namespace PinewickRTNetClass {

// The next shot is this player's.
struct NtSetupShot : PacketOf<115> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  bool IsPenalty = false;
  std::int32_t CurrentCount = 0;  // shots taken on this hole
  float WindSpeed = 0;
  float WindDirection = 0;  // degrees
  bool bChangeBall = false;
  Maybe<std::vector<Maybe<CastClubRandomOption>>> CastClubRandomOptions;  // absent: each client rolls its own

  FIELDS_OF(GolfDataBase, UID, IsPenalty, CurrentCount, WindSpeed, WindDirection, bChangeBall, CastClubRandomOptions)
};

// The shooter's answer to NtSetupShot; its options override those that others rolled.
struct AckSetupShot : PacketOf<101> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  bool IsPenalty = false;
  std::int32_t CurrentCount = 0;
  float WindSpeed = 0;
  float WindDirection = 0;  // degrees
  bool bChangeBall = false;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room
  Maybe<std::vector<Maybe<CastClubRandomOption>>> CastClubRandomOptions;

  FIELDS_OF(GolfDataBase, UID, IsPenalty, CurrentCount, WindSpeed, WindDirection, bChangeBall, ShotCount, HoleNo,
            CastClubRandomOptions)
};

// The whole shot; every client flies it again.
struct NtTakeShotComplete : PacketOf<102> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  Ptr<SwingInfo> Data;
  float MaxMoveTime = 0;                   // ms
  std::int32_t HoleOutIngamePastTime = 0;  // ms
  std::uint8_t ShotCount = 0;              // 255: the sender knows no player
  std::int32_t HoleNo = 0;                 // 0: no room

  FIELDS_OF(GolfDataBase, UID, Data, MaxMoveTime, HoleOutIngamePastTime, ShotCount, HoleNo)
};

// The ball has come to rest.
struct NtBallFlightSync : PacketOf<103> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  Vector3 BallPosition;
  bool IsCompletion = false;
  bool IsHoleCupCompletion = false;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfDataBase, UID, BallPosition, IsCompletion, IsHoleCupCompletion, ShotCount, HoleNo)
};

// The player has finished the hole.
struct NtPlayComplete : PacketOf<116> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  std::int16_t ShotCount = 0;
  std::int16_t PenaltyCount = 0;
  bool IsHoleInSuccess = false;
  PlayCompleteType FinishType{};
  std::int32_t HoleOutIngamePastTime = 0;  // ms

  FIELDS_OF(GolfDataBase, UID, ShotCount, PenaltyCount, IsHoleInSuccess, FinishType, HoleOutIngamePastTime)
};

}  // namespace PinewickRTNetClass
