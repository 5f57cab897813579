#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct Achievement {
  std::int32_t AchievementId = 0;  // row of the achievement table
  std::int32_t RewardStep = 0;     // levels whose reward was taken
  std::int32_t TotalAmount = 0;    // progress so far

  FIELDS(AchievementId, RewardStep, TotalAmount)
};

struct ComboMission {
  std::int32_t MissionGrade = 0;
  std::int32_t MissionOrder = 0;  // step within the grade
  std::int32_t MissionCount = 0;  // progress on the step

  // Not on the wire.
  std::int32_t MissionRecord = 0;

  // Where every player starts.
  static ComboMission Default() { return {.MissionGrade = 1, .MissionOrder = 1}; }

  FIELDS(MissionGrade, MissionOrder, MissionCount)
};

struct AchievementRewardReq : Request<ProtocolId::AchievementReward> {
  std::int32_t AchievementId = 0;

  FIELDS_OF(Protocol, AchievementId)
};

struct AchievementRewardRes : Response<ProtocolId::AchievementReward> {
  std::int32_t Gem = 0;
  Maybe<::PinewickGame::Achievement> Achievement;

  FIELDS_OF(ProtocolRes, Gem, Achievement)
};

struct AchievementInfoReq : Request<ProtocolId::AchievementInfo> {};

struct AchievementInfoRes : Response<ProtocolId::AchievementInfo> {
  Maybe<std::vector<Maybe<Achievement>>> Achievements;
  Maybe<std::vector<Maybe<PinewickCommon::DayWeekMission>>> DailyMissions;
  std::int32_t DailyResetSec = 0;
  Maybe<std::vector<Maybe<PinewickCommon::DayWeekMission>>> WeeklyMissions;
  std::int32_t WeeklyResetSec = 0;
  Maybe<::PinewickGame::ComboMission> ComboMission;
  bool IsDailyMissionRefreshPossible = false;

  FIELDS_OF(ProtocolRes, Achievements, DailyMissions, DailyResetSec, WeeklyMissions, WeeklyResetSec, ComboMission,
            IsDailyMissionRefreshPossible)
};

struct MissionDailyRewardReq : Request<ProtocolId::MissionDailyReward> {
  std::int32_t SlotId = 0;
  bool IsWatchingAdReward = false;  // claimed with an advertisement

  FIELDS_OF(Protocol, SlotId, IsWatchingAdReward)
};

struct MissionDailyRewardRes : Response<ProtocolId::MissionDailyReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::DayWeekMission> Mission;
  std::int32_t MissionResetSec = 0;
  bool IsWatchingAdReward = false;                     // claimed with an advertisement
  bool IsWatchingAdPossible = false;                   // more claims of that kind are possible
  Maybe<PinewickCommon::DayWeekMission> FixedMission;  // the one that counts the others

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, Mission, MissionResetSec, IsWatchingAdReward,
            IsWatchingAdPossible, FixedMission)
};

struct MissionWeeklyRewardReq : Request<ProtocolId::MissionWeeklyReward> {
  std::int32_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

struct MissionWeeklyRewardRes : Response<ProtocolId::MissionWeeklyReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::DayWeekMission> Mission;
  std::int32_t MissionResetSec = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, Mission, MissionResetSec)
};

// Claims the current step.
struct MissionComboRewardReq : Request<ProtocolId::MissionComboReward> {};

struct MissionComboRewardRes : Response<ProtocolId::MissionComboReward> {
  std::int32_t RewardType = 0;
  std::int32_t RewardSubType = 0;
  std::int32_t RewardCount = 0;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ComboMission> Mission;
  std::int32_t UnlockTour = 0;
  std::int32_t LeagueGrade = 0;

  FIELDS_OF(ProtocolRes, RewardType, RewardSubType, RewardCount, ChestItem, Inventory, Gold, Gem, Mission, UnlockTour,
            LeagueGrade)
};

// Pays gems to clear the current step.
struct MissionComboClearByCurrencyReq : Request<ProtocolId::MissionComboClearByCurrency> {};

struct MissionComboClearByCurrencyRes : Response<ProtocolId::MissionComboClearByCurrency> {
  std::int32_t RewardType = 0;
  std::int32_t RewardSubType = 0;
  std::int32_t RewardCount = 0;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ComboMission> Mission;
  std::int32_t UnlockTour = 0;
  std::int32_t LeagueGrade = 0;

  FIELDS_OF(ProtocolRes, RewardType, RewardSubType, RewardCount, ChestItem, Inventory, Gold, Gem, Mission, UnlockTour,
            LeagueGrade)
};

struct MissionComboInfoReq : Request<ProtocolId::MissionComboInfo> {};

struct MissionComboInfoRes : Response<ProtocolId::MissionComboInfo> {
  Maybe<::PinewickGame::ComboMission> ComboMission;

  FIELDS_OF(ProtocolRes, ComboMission)
};

}  // namespace PinewickGame
