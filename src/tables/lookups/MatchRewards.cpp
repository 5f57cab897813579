/*
 * Indexes what a match costs and pays: entry fees, trophies and roulette rewards. Each constructor
 * builds a map from the table's rows, and the lookups only read it.
 */
#include "tables/lookups/MatchRewards.hpp"

using PinewickCommon::ZRGameMode;

TbEntryFeeEx::TbEntryFeeEx(const Table<golf::TbEntryFee>& rows) {
  for (const auto& [key, row] : rows) _fees.Add({row->TourNo, row->Mode}, row->EntryFee);
}

Maybe<std::int32_t> TbEntryFeeEx::TryGetValue(std::int32_t tour, ZRGameMode mode) const {
  // The tutorial's tour is replaced here, so callers can pass the tour as it is.
  const std::int32_t* fee = _fees.Find({TourOfRewards(tour), Number(mode)});
  // An empty result means that no row exists, which differs from a fee of 0.
  return fee ? Maybe<std::int32_t>(*fee) : std::nullopt;
}

TbThrophyRewardEx::TbThrophyRewardEx(const golf::TbThrophyReward& row)
    : TourIdX(row.TourIdX), PlayerCount(row.PlayerCount), Throphys(NumbersIn(row, "Trophy")) {}

ThrophyRewardDatas::ThrophyRewardDatas(const Table<golf::TbThrophyReward>& rows) {
  for (const auto& [key, row] : rows) {
    AddOnce(_rewards, std::tuple(row->ModeIdX, row->TourIdX, row->PlayerCount), Ptr<TbThrophyRewardEx>::Make(*row),
            "the trophies of a match");
  }
}

Ptr<TbThrophyRewardEx> ThrophyRewardDatas::TryGetValue(ZRGameMode mode, std::int32_t tour,
                                                       std::int32_t playerCount) const {
  // The tour is used as given, without TourOfRewards, unlike for the entry fees.
  return FindRow(_rewards, {Number(mode), tour, playerCount});
}

// Rows are grouped by tour, and within a tour keyed by the number of spins required.
TbTourRouletteTryRewardEx::TbTourRouletteTryRewardEx(const Table<golf::TbTourRouletteTryReward>& rows)
    : _rewards(GroupRows(
          rows, [](const auto& row) { return row.TourNo; }, [](const auto& row) { return row.RequireTryCnt; })) {}

Ptr<golf::TbTourRouletteTryReward> TbTourRouletteTryRewardEx::GetDatasReward(std::int32_t tour,
                                                                             std::int32_t spins) const {
  const auto* rewards = GetDatas(tour);
  // The number of spins must match a row exactly; a number between two rewards gives null.
  return rewards ? FindRow(*rewards, spins) : nullptr;
}
