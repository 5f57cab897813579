#pragma once

#include <cstdint>
#include <limits>
#include <utility>

#include "tables/Table.hpp"
#include "tables/rows/Missions.hpp"

namespace PinewickRTNetClass {
struct SwingInfo;
}

// The combo missions that are active, by grade.
class TbComboMissionEx {
 public:
  explicit TbComboMissionEx(const Table<golf::TbComboMission>& rows);

  // The grade's missions from the highest DisplayOrder down; null for none.
  const Rows<golf::TbComboMission>* GetComboMissionDataByGrade(std::int32_t grade) const { return _grades.Find(grade); }
  // The grade's highest DisplayOrder; -1 for none.
  std::int32_t GetLastOrder(std::int32_t grade) const;

  // The highest grade; a player above it has done every mission.
  std::int32_t MaxGrade = std::numeric_limits<std::int32_t>::min();

 private:
  OrderedMap<std::int32_t, Rows<golf::TbComboMission>> _grades;
};

// What a shot counts as, by itself.
namespace ComboMissionShots {
bool IsPerfect(const PinewickRTNetClass::SwingInfo& shot);
bool Count(const golf::TbComboMission& mission, const PinewickRTNetClass::SwingInfo& shot);
}  // namespace ComboMissionShots

// The daily and weekly missions, which share one set of ids. The first row of an id counts.
class TbDayweekMissionEx {
 public:
  // The MissionCondition that star chests meet.
  static constexpr std::int32_t StarChests = 30;

  explicit TbDayweekMissionEx(const Table<golf::TbDayweekMission>& rows);
  Ptr<golf::TbDayweekMission> GetMissionTableById(std::int32_t id) const { return FindRow(_missions, id); }

 private:
  Table<golf::TbDayweekMission> _missions;
};

// The quests of the premium pass.
class TbPremiumMissionEx {
 public:
  explicit TbPremiumMissionEx(Table<golf::TbPremiumMission> rows) : _quests(std::move(rows)) {}
  // The quest and the mission that describes it; either can be missing.
  std::pair<Ptr<golf::TbPremiumMission>, Ptr<golf::TbMission>> GetMissionDataByPremiumIdx(std::int32_t index) const;

 private:
  Table<golf::TbPremiumMission> _quests;
};
