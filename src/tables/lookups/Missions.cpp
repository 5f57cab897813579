#include "tables/lookups/Missions.hpp"

#include <algorithm>

#include "tables/TableManager.hpp"

TbComboMissionEx::TbComboMissionEx(const Table<golf::TbComboMission>& rows) {
  for (const auto& [key, row] : rows) {
    if (!row->ActiveCheck) continue;
    _grades[row->ComboMissionGrade].push_back(row);
    MaxGrade = std::max(MaxGrade, row->ComboMissionGrade);
  }
  for (auto& [grade, missions] : _grades) {
    std::ranges::stable_sort(missions, std::greater(), [](const auto& row) { return row->DisplayOrder; });
  }
}

std::int32_t TbComboMissionEx::GetLastOrder(std::int32_t grade) const {
  const auto* missions = GetComboMissionDataByGrade(grade);
  return missions ? missions->front()->DisplayOrder : -1;
}

TbDayweekMissionEx::TbDayweekMissionEx(const Table<golf::TbDayweekMission>& rows) {
  for (const auto& [key, row] : rows) _missions.Add(row->Id, row);
}

std::pair<Ptr<golf::TbPremiumMission>, Ptr<golf::TbMission>> TbPremiumMissionEx::GetMissionDataByPremiumIdx(
    std::int32_t index) const {
  const auto quest = FindRow(_quests, index);
  return {quest, quest ? TableManager::Instance().GetMissionDatas(quest->MissionId) : nullptr};
}
