/*
 * Answers what tournaments cost, require and pay by step, grade and reward group. The settings
 * come from one row, where step or grade chooses the column. Chest prizes and milestones are
 * instead sorted into maps at construction, and the lookups hand out pointers into them, which
 * must not outlive the object. Gold totals and single milestone columns are worked out from these
 * lists on each call.
 */
#include "tables/lookups/Tournaments.hpp"

#include "tables/lookups/tblStringEx.hpp"

using PinewickCommon::TournamentGradeType;
using PinewickCommon::TournamentStepType;
using PinewickCommon::ZRTourType;

static std::int32_t byStep(std::int32_t step, std::int32_t preliminary, std::int32_t semiFinal, std::int32_t final) {
  if (step == Number(TournamentStepType::Preliminary)) return preliminary;
  return step == Number(TournamentStepType::SemiFinal) ? semiFinal : final;
}

// Of the values from Rookie to Pro; 0 for any other grade.
static std::int32_t byGrade(TournamentGradeType grade, const std::int32_t (&values)[4]) {
  // Needs the four grades to have consecutive numbers in the order Rookie, Amateur, SemiPro, Pro.
  // Rookie is then position 0 and Pro position 3, while a grade below Rookie gives a negative
  // position and so 0.
  const std::int32_t position = Number(grade) - Number(TournamentGradeType::Rookie);
  return position >= 0 && position < 4 ? values[position] : 0;
}

// In the row, the Qualifying columns belong to the preliminary step and the Opening columns to the
// semi-final. The two methods below follow the same pattern.
std::int32_t TbTournamentEx::GetTournamentHoleCountByStep(std::int32_t step) const {
  return byStep(step, _row.QualifyingHoleCount, _row.OpeningHoleCount, _row.FinalHoleCount);
}

std::int32_t TbTournamentEx::GetTournamentPromotionUserNum(std::int32_t step) const {
  // The final has no promotion column here; its answer is FinalTotalPlayer.
  return byStep(step, _row.QualifyingPromotion, _row.OpeningPromotion, _row.FinalTotalPlayer);
}

std::int32_t TbTournamentEx::GetTournamentMinPlayRoundNum(std::int32_t step) const {
  return byStep(step, _row.QualifyingRankingMinGame, _row.OpeningRankingMinGame, _row.FinalRankingMinGame);
}

std::int32_t TbTournamentEx::GetTournamentEntreeFeeByGrade(TournamentGradeType grade) const {
  // The columns must stand in grade order, since only their position ties them to a grade.
  return byGrade(grade, {_row.RookieEntryFee, _row.AmateurEntryFee, _row.SemiproEntryFee, _row.ProfessionalEntryFee});
}

std::int32_t TbTournamentEx::GetTourNoByGrade(TournamentGradeType grade) const {
  return byGrade(grade, {_row.RookieQualifyingTourno, _row.AmateurQualifyingTourno, _row.SemiproQualifyingTourno,
                         _row.ProfessionalQualifyingTourno});
}

Maybe<std::string> TbTournamentEx::GetTournamentNameKeyByGrade(std::int32_t grade) const {
  return tblStringEx::GetTournamentNameKeyByGrade(grade);
}

Maybe<std::string> TbTournamentEx::GetTournamentNameByGrade(std::int32_t grade) const {
  return tblStringEx::GetTournamentNameByGrade(grade);
}

// The rows whose tour is the final of a grade, by grade.
static auto finals(const Table<golf::TbTournamentChest>& rows,
                   const std::pair<TournamentGradeType, ZRTourType> (&tours)[4]) {
  OrderedMap<TournamentGradeType, Rows<golf::TbTournamentChest>> prizes;
  for (const auto& [grade, tour] : tours) {
    // Creates the entry even if no row matches. Each of the four grades therefore has a list,
    // perhaps an empty one, and a later lookup gives null only for other grades.
    Rows<golf::TbTournamentChest>& ofGrade = prizes[grade];
    // Rows are appended in table order. That order is what assigns the ranks, so the lists must
    // not be sorted or filtered afterwards.
    for (const auto& [key, row] : rows) {
      if (row->Tour == Number(tour)) ofGrade.push_back(row);
    }
  }
  return prizes;
}

// The same rows are scanned once for each season, and only the tour numbers differ. Rows of any
// other tour end up in neither map.
TbTournamentChestEx::TbTournamentChestEx(const Table<golf::TbTournamentChest>& rows)
    : _regularSeason(finals(rows, {{TournamentGradeType::Rookie, ZRTourType::TOURNAMENT_ROOKIE_FINAL},
                                   {TournamentGradeType::Amateur, ZRTourType::TOURNAMENT_AMATEUR_FINAL},
                                   {TournamentGradeType::SemiPro, ZRTourType::TOURNAMENT_SEMI_FINAL},
                                   {TournamentGradeType::Pro, ZRTourType::TOURNAMENT_PRO_FINAL}})),
      _preSeason(finals(rows, {{TournamentGradeType::Rookie, ZRTourType::TOURNAMENT_ROOKIE_PRESEASON},
                               {TournamentGradeType::Amateur, ZRTourType::TOURNAMENT_AMATEUR_PRESEASON},
                               {TournamentGradeType::SemiPro, ZRTourType::TOURNAMENT_SEMI_PRESEASON},
                               {TournamentGradeType::Pro, ZRTourType::TOURNAMENT_PRO_PRESEASON}})) {}

const Rows<golf::TbTournamentChest>* TbTournamentChestEx::GetRewardDataByGrade(TournamentGradeType grade,
                                                                               bool isPreSeason) const {
  return (isPreSeason ? _preSeason : _regularSeason).Find(grade);
}

std::int32_t TbTournamentChestEx::GetTournamentTotalGoldByGradeRegularSeason(TournamentGradeType grade,
                                                                             bool isPreSeason) const {
  std::int32_t gold = 0;
  if (const auto* prizes = GetRewardDataByGrade(grade, isPreSeason)) {
    // Adds GoldMax over all ranks of the grade: prizes of 500, 300 and 200 give 1000. An unknown
    // grade and an empty list both give 0.
    for (const auto& prize : *prizes) gold = Sum(gold, prize->GoldMax);
  }
  return gold;
}

std::int32_t TbTournamentChestEx::GetTournamentTotalGold(bool isPreSeason) const {
  std::int32_t gold = 0;
  // Only the grades are taken from the regular season; the gold comes from the season asked for.
  // This works because both maps are built with the same four grades.
  for (const auto& [grade, prizes] : _regularSeason) {
    gold = Sum(gold, GetTournamentTotalGoldByGradeRegularSeason(grade, isPreSeason));
  }
  return gold;
}

TournamentRewardEx::TournamentRewardEx(const Table<golf::TbTournamentReward>& rows) {
  // Each row goes into just one map, the special one if ShopBuy is set and the free one otherwise.
  // Table order becomes the position that the getters below take. The key packs group and grade
  // together, so each lookup has to pass them in this same order.
  for (const auto& [key, row] : rows) {
    (row->ShopBuy ? _special : _free)[PackKey(row->SeasonRewardGroup, row->TournameNtGrade)].push_back(row);
  }
}

const Rows<golf::TbTournamentReward>* TournamentRewardEx::GetTournamentFreeRewards(std::int32_t group,
                                                                                   std::int32_t grade) const {
  return _free.Find(PackKey(group, grade));
}

const Rows<golf::TbTournamentReward>* TournamentRewardEx::GetTournamentSpecialRewards(std::int32_t group,
                                                                                      std::int32_t grade) const {
  return _special.Find(PackKey(group, grade));
}

std::int32_t TournamentRewardEx::GetTournamentShopIdx(std::int32_t group, std::int32_t grade) const {
  const auto* rewards = GetTournamentSpecialRewards(group, grade);
  // The list can't be empty, because the constructor creates one only when it has a row to put in.
  // The first row's shop item speaks for the whole list.
  return rewards ? rewards->front()->ShopIndex : 0;
}

// Shares the null and range checks among the six getters, which differ only in list and column.
// With 3 rewards, positions 0 to 2 are read and 3 gives -1. The result is -1 rather than 0 so that
// a missing milestone differs from a column that holds 0.
static std::int32_t valueAt(const Rows<golf::TbTournamentReward>* rewards, std::int32_t position,
                            std::int32_t golf::TbTournamentReward::*column) {
  if (!rewards || position < 0 || std::size_t(position) >= rewards->size()) return -1;
  return (*(*rewards)[std::size_t(position)]).*column;
}

// Position comes first, then group and grade. All three are plain integers, so the compiler won't
// notice when a caller swaps them.
std::int32_t TournamentRewardEx::GetFreeRewardType(std::int32_t position, std::int32_t group,
                                                   std::int32_t grade) const {
  return valueAt(GetTournamentFreeRewards(group, grade), position, &golf::TbTournamentReward::RewardType);
}
std::int32_t TournamentRewardEx::GetFreeRewardSubType(std::int32_t position, std::int32_t group,
                                                      std::int32_t grade) const {
  return valueAt(GetTournamentFreeRewards(group, grade), position, &golf::TbTournamentReward::RewardSubType);
}
std::int32_t TournamentRewardEx::GetFreeRewardValue(std::int32_t position, std::int32_t group,
                                                    std::int32_t grade) const {
  return valueAt(GetTournamentFreeRewards(group, grade), position, &golf::TbTournamentReward::RewardValue);
}
// Positions count separately in the special list, so the same position may mean another milestone
// than it does for the free rewards.
std::int32_t TournamentRewardEx::GetSpecialRewardType(std::int32_t position, std::int32_t group,
                                                      std::int32_t grade) const {
  return valueAt(GetTournamentSpecialRewards(group, grade), position, &golf::TbTournamentReward::RewardType);
}
std::int32_t TournamentRewardEx::GetSpecialRewardSubType(std::int32_t position, std::int32_t group,
                                                         std::int32_t grade) const {
  return valueAt(GetTournamentSpecialRewards(group, grade), position, &golf::TbTournamentReward::RewardSubType);
}
std::int32_t TournamentRewardEx::GetSpecialRewardValue(std::int32_t position, std::int32_t group,
                                                       std::int32_t grade) const {
  return valueAt(GetTournamentSpecialRewards(group, grade), position, &golf::TbTournamentReward::RewardValue);
}
