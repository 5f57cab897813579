#pragma once

#include <cstdint>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/MatchRewards.hpp"

// The tutorial's tour is played for the fees and points of the first tour.
constexpr std::int32_t TourOfRewards(std::int32_t tour) {
  return tour == Number(PinewickCommon::ZRTourType::TUTORIAL) ? Number(PinewickCommon::ZRTourType::TOUR_01) : tour;
}

// What the first place wins: the fees of all.
constexpr std::int32_t FirstPrize(std::int32_t entryFee, std::int32_t players) { return entryFee * players; }

// Entry fees by tour and game mode. The first row of a pair counts.
class TbEntryFeeEx {
 public:
  explicit TbEntryFeeEx(const Table<golf::TbEntryFee>& rows);
  Maybe<std::int32_t> TryGetValue(std::int32_t tour, PinewickCommon::ZRGameMode mode) const;

 private:
  OrderedMap<std::pair<std::int32_t, std::int32_t>, std::int32_t> _fees;
};

struct TbThrophyRewardEx {
  explicit TbThrophyRewardEx(const golf::TbThrophyReward& row);

  std::int32_t TourIdX;
  std::int32_t PlayerCount;
  std::vector<std::int32_t> Throphys;  // won or lost, from the first place to the eighth
};

// Trophies by game mode, tour and number of players.
class ThrophyRewardDatas {
 public:
  // Throws DuplicateKey when such a match has two rows.
  explicit ThrophyRewardDatas(const Table<golf::TbThrophyReward>& rows);
  Ptr<TbThrophyRewardEx> TryGetValue(PinewickCommon::ZRGameMode mode, std::int32_t tour,
                                     std::int32_t playerCount) const;

 private:
  OrderedMap<std::tuple<std::int32_t, std::int32_t, std::int32_t>, Ptr<TbThrophyRewardEx>> _rewards;
};

// Rewards of the tour roulette by tour and number of spins.
class TbTourRouletteTryRewardEx {
 public:
  explicit TbTourRouletteTryRewardEx(const Table<golf::TbTourRouletteTryReward>& rows);
  // The tour's rewards by number of spins; null for none.
  const Table<golf::TbTourRouletteTryReward>* GetDatas(std::int32_t tour) const { return _rewards.Find(tour); }
  Ptr<golf::TbTourRouletteTryReward> GetDatasReward(std::int32_t tour, std::int32_t spins) const;

 private:
  OrderedMap<std::int32_t, Table<golf::TbTourRouletteTryReward>> _rewards;
};
