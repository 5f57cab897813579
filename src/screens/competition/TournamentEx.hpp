#pragma once

#include <cstdint>
#include <utility>

#include "protocol/common/Tournaments.hpp"

// The tournament calendar, and where the player stands in it.
class TournamentEx {
 public:
  explicit TournamentEx(PinewickCommon::Tournament record) : TournamentPacketData(std::move(record)) {}

  bool IsPreSeason() const { return TournamentPacketData.PreSeason.HasValue(); }
  // 0 before the player has joined.
  std::int32_t GetCurrentTournamentGrade() const {
    const PinewickCommon::TournamentGrade& grade = TournamentPacketData.Grade.OrEmpty();
    return IsPreSeason() ? grade.PreGrade : grade.Grade;
  }
  // -1 while no season is announced.
  std::int32_t GetCurrentTournamentSeasonNo() const {
    const auto& stages = TournamentPacketData.Current.OrEmpty();
    return stages.empty() ? -1 : stages.front().OrEmpty().Season;
  }

  PinewickCommon::Tournament TournamentPacketData;
};
