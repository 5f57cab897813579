/*
 * Counts the rewards that can be taken now and puts the sums on the badges. The shared data are
 * the mission lists in RedDotModel: the answer to a taken reward overwrites its mission there, and
 * a recount over the whole list follows instead of a step down from the old number. Both
 * components use the same static counts, so they judge a mission alike. Combo missions go through
 * UpdateComboMissionData, which ends in the same recount.
 */
#include "screens/progress/UiMissionRedDotManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/Replies.hpp"
#include "match/AchievementManager.hpp"
#include "match/ComboMissionManager.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Missions.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "ui/RedDotModel.hpp"

COMPONENT(UiMissionRedDotManager)
COMPONENT(UiMissionButtonRedDot)

using namespace PinewickGame;
using PinewickCommon::DayWeekMission;

// Takes over what the server says of a mission after its reward was taken.
static void replace(Maybe<std::vector<DayWeekMission>>& missions, const Maybe<DayWeekMission>& mission) {
  if (!missions || !mission) return;
  // Matched by slot, so the answer may carry another MissionId for it. A slot that the list
  // doesn't have is dropped, not added.
  const auto old = std::ranges::find(*missions, mission->SlotId, &DayWeekMission::SlotId);
  if (old != missions->end()) *old = *mission;
}

void UiMissionRedDotManager::OnWake() {
  Listen(AchievementManager::Instance().RedDotNum, [this](std::int32_t) { UpdateRedDot(); });
  Listen(ComboMissionManager::Instance().WhenMissionCleared,
         [this](const ComboMission& mission, bool) { UpdateComboMissionData(mission); });
  Listen(Replies<AchievementInfoRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    // This stands before the check of the time because it also recounts everything else, which is
    // needed even when the answer has no seconds left in it.
    UpdateComboMissionData(reply.Message->ComboMission);
    // With the day its missions end, and the rewards that nobody has taken.
    if (reply.Message->DailyResetSec < 1) return;
    // The answer to this request comes back to the same listener, which starts the countdown of
    // the next day.
    _day.Start(reply.Message->DailyResetSec, [] { TheNetwork().RequestOnce(AchievementInfoReq()); });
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
    if (!reply.IsOk()) return;
    replace(RedDotModel::Instance().dailyMissions, reply.Message->Mission);
    UpdateRedDot();
  });
  Listen(Replies<MissionWeeklyRewardRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    replace(RedDotModel::Instance().weeklyMissions, reply.Message->Mission);
    UpdateRedDot();
  });
  Listen(Replies<GetItemTourStarChestRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateRedDot();
  });
}

void UiMissionRedDotManager::OnStart() { ClientNetworkManager::SendAchievementInfoReq(); }

// Without a mission or a table the last _combo stays, but the recount still runs.
void UiMissionRedDotManager::UpdateComboMissionData(const Maybe<ComboMission>& mission) {
  const auto table = TheTables().TbComboMissionEx();
  if (mission && table) {
    const auto* rows = table->GetComboMissionDataByGrade(mission->MissionGrade);
    // Gives 0 or 1. A mission with order 3 and count 5 gives 1 if its grade has a row with
    // DisplayOrder 3 and a CompLeteCount of 5 or less.
    _combo = rows && std::ranges::any_of(*rows, [&](const auto& row) {
               return row->DisplayOrder == mission->MissionOrder && mission->MissionCount >= row->CompLeteCount;
             });
  }
  UpdateRedDot();
}

void UiMissionRedDotManager::UpdateRedDot() {
  // Set ahead of the return below, so the achievements have their number even while the missions
  // of the day are unknown. The other two stay at -1 until then, the weekly one too.
  AchievementRedDotNum = AchievementManager::Instance().RedDotNum.Get();
  auto& missions = RedDotModel::Instance().dailyMissions;
  if (!missions) return;
  DailyMissionRedDotNum = CountDaily(*missions);
  WeeklyMissionRedDotNum = CountWeekly();
  if (redDot) {
    redDot->Initialize(DailyMissionRedDotNum + WeeklyMissionRedDotNum + AchievementRedDotNum + _combo);
  }
}

std::int32_t UiMissionRedDotManager::CountWeekly() {
  const auto& missions = RedDotModel::Instance().weeklyMissions;
  const auto table = TheTables().TbDayweekMissionEx();
  if (!missions || !table) return 0;
  return std::int32_t(std::ranges::count_if(*missions, [&](const DayWeekMission& mission) {
    const auto row = table->GetMissionTableById(mission.MissionId);
    return row && !mission.IsRewarded && mission.Amount >= row->MissionValue;
  }));
}

// Takes a list that it may change: the mission for doing the others gets its Amount here. Say it
// needs 3, and of four others three are taken and one is done but not taken. Then taken is 3 and
// waiting is 1, its Amount becomes 3 and the result is 2. With two taken and one waiting, the
// result is 1.
std::int32_t UiMissionRedDotManager::CountDaily(std::vector<DayWeekMission>& missions) {
  constexpr std::int32_t summary = 1;
  const auto table = TheTables().TbDayweekMissionEx();
  if (!table) return 0;
  std::int32_t waiting = 0, taken = 0;
  DayWeekMission* all = nullptr;
  for (DayWeekMission& mission : missions) {
    const auto row = table->GetMissionTableById(mission.MissionId);
    if (row && row->MissionType == summary) all = &mission;
    if (!row || row->MissionType == summary || mission.Amount < row->MissionValue) continue;
    ++(mission.IsRewarded ? taken : waiting);
  }
  // The row can't be null here, as a mission becomes "all" just after its row was found.
  if (!all || all->IsRewarded || taken < table->GetMissionTableById(all->MissionId)->MissionValue) return waiting;
  all->Amount = taken;
  return waiting + 1;
}

// --- Elsewhere

void UiMissionButtonRedDot::OnWake() {
  Listen(AchievementManager::Instance().RedDotNum, [this](std::int32_t) { UpdateRedDot(); });
  Listen(Replies<AchievementInfoRes>(), [this](const auto& reply) {
    if (reply.IsOk()) UpdateRedDot();
  });
  const auto take = [this](auto& missions) {
    // The listener holds a reference to the list in RedDotModel, not a copy, so it also works on a
    // list that arrives later. The manager may write the same record too; as each recounts after
    // its own write, their order doesn't matter.
    return [this, &missions](const auto& reply) {
      if (!reply.IsOk()) return;
      replace(missions, reply.Message->Mission);
      UpdateRedDot();
    };
  };
  Listen(Replies<MissionDailyRewardRes>(), take(RedDotModel::Instance().dailyMissions));
  Listen(Replies<MissionWeeklyRewardRes>(), take(RedDotModel::Instance().weeklyMissions));
}

void UiMissionButtonRedDot::UpdateRedDot() {
  RedDotModel& missions = RedDotModel::Instance();
  // Waits for both lists, where the manager waits for the daily one alone.
  if (!missions.dailyMissions || !missions.weeklyMissions) return;
  redDot->Initialize(int(AchievementManager::Instance().RedDotNum +
                         UiMissionRedDotManager::CountDaily(*missions.dailyMissions) +
                         UiMissionRedDotManager::CountWeekly()));
}
