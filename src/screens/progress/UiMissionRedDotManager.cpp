#include "screens/progress/UiMissionRedDotManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Chests.hpp"
#include "screens/progress/AchievementManager.hpp"
#include "screens/progress/ComboMissionManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "ui/RedDotModel.hpp"

COMPONENT(UiMissionRedDotManager)

using namespace PinewickGame;
using PinewickCommon::DayWeekMission;

void UiMissionRedDotManager::OnWake() {
  Listen(AchievementManager::Instance().RedDotNum, [this](std::int32_t) { UpdateRedDot(); });
  Listen(ComboMissionManager::Instance().WhenMissionCleared,
         [this](const ComboMission& mission, bool) { UpdateComboMissionData(mission); });
  Listen(Replies<AchievementInfoRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateComboMissionData(reply.Message->ComboMission);
  });
  Listen(Replies<MissionComboInfoRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateComboMissionData(reply.Message->ComboMission);
  });
  Listen(Replies<MissionComboRewardRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateComboMissionData(reply.Message->Mission);
  });
  Listen(Replies<MissionComboClearByCurrencyRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateComboMissionData(reply.Message->Mission);
  });
  Listen(Replies<MissionDailyRewardRes>(), [this](const auto& reply) {
    auto& missions = RedDotModel::Instance().dailyMissions;
    if (!reply.IsOk() || !reply.Message->Mission || !missions) return;
    const auto old = std::ranges::find(*missions, reply.Message->Mission->SlotId, &DayWeekMission::SlotId);
    if (old != missions->end()) *old = *reply.Message->Mission;
    UpdateRedDot();
  });
}

void UiMissionRedDotManager::OnStart() { ClientNetworkManager::SendAchievementInfoReq(); }

void UiMissionRedDotManager::UpdateComboMissionData(const Maybe<ComboMission>& mission) {
  const auto table = TableManager::Instance().TbComboMissionEx();
  if (mission && table) {
    const auto* rows = table->GetComboMissionDataByGrade(mission->MissionGrade);
    _combo = rows && std::ranges::any_of(*rows, [&](const auto& row) {
               return row->DisplayOrder == mission->MissionOrder && mission->MissionCount >= row->CompLeteCount;
             });
  }
  UpdateRedDot();
}

void UiMissionRedDotManager::UpdateRedDot() {
  AchievementRedDotNum = AchievementManager::Instance().RedDotNum.Get();
  auto& missions = RedDotModel::Instance().dailyMissions;
  if (!missions) return;
  DailyMissionRedDotNum = CountDaily(*missions);
  if (redDot) redDot->Initialize(DailyMissionRedDotNum + AchievementRedDotNum + _combo);
}

std::int32_t UiMissionRedDotManager::CountDaily(std::vector<DayWeekMission>& missions) {
  constexpr std::int32_t summary = 1;
  const auto table = TableManager::Instance().TbDayweekMissionEx();
  if (!table) return 0;
  std::int32_t waiting = 0, taken = 0;
  DayWeekMission* all = nullptr;
  for (DayWeekMission& mission : missions) {
    const auto row = table->GetMissionTableById(mission.MissionId);
    if (row && row->MissionType == summary) all = &mission;
    if (!row || row->MissionType == summary || mission.Amount < row->MissionValue) continue;
    ++(mission.IsRewarded ? taken : waiting);
  }
  if (!all || all->IsRewarded || taken < table->GetMissionTableById(all->MissionId)->MissionValue) return waiting;
  all->Amount = taken;
  return waiting + 1;
}
