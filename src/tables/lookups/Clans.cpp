/*
 * Answers what a clan wins, how many points a match brings it and which badge it starts with. Each
 * class sorts its table once when built, and lookups then go by a key of two numbers or read a
 * stored index. Only the chest of a prize is fetched from another table, at the time of the call.
 */
#include "tables/lookups/Clans.hpp"

#include "protocol/Reward.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/MatchRewards.hpp"

using PinewickCommon::ZRGameMode;

TbClanLeagueRewardEx::TbClanLeagueRewardEx(const Table<golf::TbClanLeagueReward>& rows)
    : _rewards(GroupRows(
          rows, [](const auto& row) { return PackKey(row.ClanLeagueIdX, row.ClanLeagueRewardRank); },
          [](const auto& row) { return row.Id; })) {}

const Table<golf::TbClanLeagueReward>* TbClanLeagueRewardEx::GetDatas(std::int32_t clanLeague,
                                                                      std::int32_t rank) const {
  return _rewards.Find(PackKey(clanLeague, rank));
}

Ptr<golf::TbClanLeagueReward> TbClanLeagueRewardEx::GetData(std::int32_t clanLeague, std::int32_t rank) const {
  const auto* rewards = GetDatas(clanLeague, rank);
  // Takes the first row of the group, which relies on a group that is found never being empty.
  return rewards ? rewards->begin()->Value : nullptr;
}

Ptr<golf::TbChest> TbClanLeagueRewardEx::GetTbChest(std::int32_t clanLeague, std::int32_t rank) const {
  const auto reward = GetData(clanLeague, rank);
  // Only for a box does ItemSubtype hold a chest index, so other prizes must stop here.
  if (!reward || reward->ItemType != Number(REWARD_TYPE::BOX)) return nullptr;
  return TheTables().ChestDatas.Find(reward->ItemSubtype);
}

TbClanPointReward::TbClanPointReward(const Table<golf::TbClanpointTourmode>& rows) {
  for (const auto& [key, row] : rows) {
    std::vector<std::int32_t> points = NumbersIn(*row, "Clanpoint");
    // Other modes get exactly four places: eight points lose the last four, and three gain a 0.
    if (row->ModeName != Number(ZRGameMode::FREE_FOR_ALL_BATTLE)) points.resize(4);
    _points.Add({row->TourIdX, row->ModeName}, std::move(points));
  }
}

const std::vector<std::int32_t>* TbClanPointReward::TryGetValue(std::int32_t tour, ZRGameMode mode) const {
  // Rows are stored under their own TourIdX, but the tour asked for goes through TourOfRewards
  // first.
  return _points.Find({TourOfRewards(tour), Number(mode)});
}

TbClanIconEx::TbClanIconEx(const Table<golf::TbClanIcon>& rows) {
  constexpr std::int32_t mainIcon = 1, background = 2;
  for (const auto& [index, row] : rows) {
    if (row->PriceType != 0) continue;
    // None marks an index as still unset, so later icons don't replace the first. It stays when no
    // icon of that type is free.
    if (row->IconType == mainIcon && defaultIconIdx == None) defaultIconIdx = index;
    if (row->IconType == background && defauiltBgIdx == None) defauiltBgIdx = index;
  }
}
