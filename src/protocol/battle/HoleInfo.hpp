/*
 * Describes the standing of a hole: its best players and how often each class of score was
 * reached, both carried by NtHoleInfo. Either part may be missing, and so may single entries of
 * BestPlayers.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickRTNetClass {

struct HoleBestPlayer {
  std::int64_t Suid = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  float NearpinDistance = 0;  // m
  std::int32_t Score = 0;
  // Check for -1 before turning it into a time.
  std::int64_t RenewUtcTicks = 0;  // of a universal DateTime; -1 marks the own result, added here

  FIELDS(Suid, UserDetail, NearpinDistance, Score, RenewUtcTicks)
};

// Finished plays of the hole in five classes of score.
struct HoleStatistics {
  std::int64_t ScoreLevel1Count = 0;
  std::int64_t ScoreLevel2Count = 0;
  std::int64_t ScoreLevel3Count = 0;
  std::int64_t ScoreLevel4Count = 0;
  std::int64_t ScoreLevel5Count = 0;

  FIELDS(ScoreLevel1Count, ScoreLevel2Count, ScoreLevel3Count, ScoreLevel4Count, ScoreLevel5Count)
};

struct NtHoleInfo : PacketOf<140> {
  PinewickCommon::ZRGameMode GameMode{};
  PinewickCommon::ZRTourType Tour{};
  std::int32_t Hole = 0;
  bool IsNearpin = false;
  Maybe<std::vector<Maybe<HoleBestPlayer>>> BestPlayers;
  Maybe<HoleStatistics> Statistics;

  // GolfDataBase is named here and not PacketOf, which adds no fields of its own.
  FIELDS_OF(GolfDataBase, GameMode, Tour, Hole, IsNearpin, BestPlayers, Statistics)
};

}  // namespace PinewickRTNetClass
