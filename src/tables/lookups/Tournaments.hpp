#pragma once

#include <cstdint>
#include <string>

#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Tournaments.hpp"

// Tournament settings by step and grade. Steps are TournamentStepType; any other than the first two is the final.
class TbTournamentEx {
 public:
  // Only the first row counts. Without any, all numbers are 0.
  explicit TbTournamentEx(const Table<golf::TbTournament>& rows) {
    if (!rows.empty()) _row = *rows.begin()->Value;
  }

  std::int32_t GetTournamentHoleCountByStep(std::int32_t step) const;
  std::int32_t GetTournamentPromotionUserNum(std::int32_t step) const;
  std::int32_t GetTournamentMinPlayRoundNum(std::int32_t step) const;

  // 0 and nothing for a grade that has no tournament.
  std::int32_t GetTournamentEntreeFeeByGrade(PinewickCommon::TournamentGradeType grade) const;
  std::int32_t GetTourNoByGrade(PinewickCommon::TournamentGradeType grade) const;
  Maybe<std::string> GetTournamentNameKeyByGrade(std::int32_t grade) const;
  Maybe<std::string> GetTournamentNameByGrade(std::int32_t grade) const;

 private:
  golf::TbTournament _row;
};

// The chest prizes of the tournament finals by grade. The first row of a grade is for rank 1, the next for rank 2.
class TbTournamentChestEx {
 public:
  explicit TbTournamentChestEx(const Table<golf::TbTournamentChest>& rows);

  // Null for a grade that has no tournament.
  const Rows<golf::TbTournamentChest>* GetRewardDataByGrade(PinewickCommon::TournamentGradeType grade,
                                                            bool isPreSeason) const;
  // Of either season, whatever the name says.
  std::int32_t GetTournamentTotalGoldByGradeRegularSeason(PinewickCommon::TournamentGradeType grade,
                                                          bool isPreSeason = false) const;
  std::int32_t GetTournamentTotalGold(bool isPreSeason) const;

 private:
  using ByGrade = OrderedMap<PinewickCommon::TournamentGradeType, Rows<golf::TbTournamentChest>>;
  ByGrade _regularSeason;
  ByGrade _preSeason;
};

// The star milestones by reward group and grade: the free ones, and the special ones that a purchase unlocks.
class TournamentRewardEx {
 public:
  explicit TournamentRewardEx(const Table<golf::TbTournamentReward>& rows);

  // Null for a group and grade without such rows.
  const Rows<golf::TbTournamentReward>* GetTournamentFreeRewards(std::int32_t group, std::int32_t grade) const;
  const Rows<golf::TbTournamentReward>* GetTournamentSpecialRewards(std::int32_t group, std::int32_t grade) const;
  // The shop item that unlocks the special rewards; 0 for none.
  std::int32_t GetTournamentShopIdx(std::int32_t group, std::int32_t grade) const;

  // Of the milestone at this position, from 0; -1 for none.
  std::int32_t GetFreeRewardType(std::int32_t position, std::int32_t group, std::int32_t grade) const;
  std::int32_t GetFreeRewardSubType(std::int32_t position, std::int32_t group, std::int32_t grade) const;
  std::int32_t GetFreeRewardValue(std::int32_t position, std::int32_t group, std::int32_t grade) const;
  std::int32_t GetSpecialRewardType(std::int32_t position, std::int32_t group, std::int32_t grade) const;
  std::int32_t GetSpecialRewardSubType(std::int32_t position, std::int32_t group, std::int32_t grade) const;
  std::int32_t GetSpecialRewardValue(std::int32_t position, std::int32_t group, std::int32_t grade) const;

 private:
  OrderedMap<std::int32_t, Rows<golf::TbTournamentReward>> _free;
  OrderedMap<std::int32_t, Rows<golf::TbTournamentReward>> _special;
};
