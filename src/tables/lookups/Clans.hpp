#pragma once

#include <cstdint>
#include <limits>
#include <utility>
#include <vector>

#include "protocol/CommonEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Leagues.hpp"

// The prizes of the clan league by grade and rank.
class TbClanLeagueRewardEx {
 public:
  explicit TbClanLeagueRewardEx(const Table<golf::TbClanLeagueReward>& rows);
  // Rows by Id; null for none.
  const Table<golf::TbClanLeagueReward>* GetDatas(std::int32_t clanLeague, std::int32_t rank) const;
  Ptr<golf::TbClanLeagueReward> GetData(std::int32_t clanLeague, std::int32_t rank) const;
  // The chest that the prize consists of, when it is one.
  Ptr<golf::TbChest> GetTbChest(std::int32_t clanLeague, std::int32_t rank) const;

 private:
  OrderedMap<std::int32_t, Table<golf::TbClanLeagueReward>> _rewards;
};

// Clan points by tour and game mode.
class TbClanPointReward {
 public:
  explicit TbClanPointReward(const Table<golf::TbClanpointTourmode>& rows);
  // Points by finishing place; null for none.
  const std::vector<std::int32_t>* TryGetValue(std::int32_t tour, PinewickCommon::ZRGameMode mode) const;

 private:
  OrderedMap<std::pair<std::int32_t, std::int32_t>, std::vector<std::int32_t>> _points;
};

// The badge of a new clan: the first main icon and the first background that cost nothing.
class TbClanIconEx {
 public:
  static constexpr std::int32_t None = std::numeric_limits<std::int32_t>::max();

  explicit TbClanIconEx(const Table<golf::TbClanIcon>& rows);

  std::int32_t defaultIconIdx = None;
  std::int32_t defauiltBgIdx = None;
};
