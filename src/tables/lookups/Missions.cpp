/*
 * Sorts the active combo missions by grade, decides whether a single shot counts towards one, and
 * looks up daily, weekly and premium missions. The shot checks keep no state, so adding up the
 * shots is left to the caller.
 */
#include "tables/lookups/Missions.hpp"

#include <algorithm>

#include "foundation/PacketClassExtention.hpp"
#include "protocol/ComboMissionType.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "tables/TableManager.hpp"

TbComboMissionEx::TbComboMissionEx(const Table<golf::TbComboMission>& rows) {
  for (const auto& [key, row] : rows) {
    // Inactive rows are left out of MaxGrade too, so a grade with only inactive missions doesn't
    // raise it.
    if (!row->ActiveCheck) continue;
    _grades[row->ComboMissionGrade].push_back(row);
    MaxGrade = std::max(MaxGrade, row->ComboMissionGrade);
  }
  for (auto& [grade, missions] : _grades) {
    // GetLastOrder relies on this descending order, as it reads only the first mission.
    std::ranges::stable_sort(missions, std::greater(), [](const auto& row) { return row->DisplayOrder; });
  }
}

std::int32_t TbComboMissionEx::GetLastOrder(std::int32_t grade) const {
  const auto* missions = GetComboMissionDataByGrade(grade);
  // A grade enters the map only together with a mission, so a list that is found has a front.
  return missions ? missions->front()->DisplayOrder : -1;
}

bool ComboMissionShots::IsPerfect(const PinewickRTNetClass::SwingInfo& shot) {
  constexpr std::uint8_t perfect = 1;  // in the judgement of the gauge
  return shot.shotPerfectType == perfect;
}

bool ComboMissionShots::Count(const golf::TbComboMission& mission, const PinewickRTNetClass::SwingInfo& shot) {
  using PinewickRTNetClass::TERRAIN_TYPE;
  switch (ComboMissionType(mission.ComboMissionType)) {
    case ComboMissionType::PERFECT_SHOT_COUNT:
      return IsPerfect(shot);
    case ComboMissionType::CRITICAL_SHOT_COUNT:
      // A critical shot must be perfect as well, so it would also count for a PERFECT_SHOT_COUNT
      // mission.
      return IsPerfect(shot) && shot.shotOverPower == 2;
    case ComboMissionType::LONG_DRIVER:
      // Only shots from the tee count, and a distance equal to the condition is enough.
      return shot.startTerrain == TERRAIN_TYPE::TEE &&
             Distance(shot.srcPos, NextPos(shot)) >= mission.CompLeteCondition01;
    case ComboMissionType::FAIRWAY_CHIPIN_COUNT:
      return shot.startTerrain == TERRAIN_TYPE::FAIRWAY && shot.resultTerrain == TERRAIN_TYPE::HOLE;
    case ComboMissionType::DUNKSHOT_COUNT:
      return shot.holeIn && shot.directHoleOut == 1 && shot.startTerrain != TERRAIN_TYPE::GREEN;
    default:
      return false;
  }
}

TbDayweekMissionEx::TbDayweekMissionEx(const Table<golf::TbDayweekMission>& rows) {
  // Rows are keyed anew by Id, since GetMissionTableById searches by it and not by the key of the
  // source table.
  for (const auto& [key, row] : rows) _missions.Add(row->Id, row);
}

std::pair<Ptr<golf::TbPremiumMission>, Ptr<golf::TbMission>> TbPremiumMissionEx::GetMissionDataByPremiumIdx(
    std::int32_t index) const {
  const auto quest = FindRow(_quests, index);
  // A quest whose mission is unknown is still returned, paired with null.
  return {quest, quest ? TheTables().GetMissionDatas(quest->MissionId) : nullptr};
}
