/*
 * Carries the queries and claims for achievements, daily and weekly missions and the combo
 * mission. A request and its answer share a number, which the Request and Response templates write
 * into ProtocolId and offer as the union key. AchievementInfoRes holds the full lists; a claim is
 * answered with a single record of the same type and the rewards. A member travels if FIELDS_OF
 * names it, so a new one has to be added there too.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/game/MissionRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// The step to claim is not named, so the answering side has to take it from its own record of the
// achievement.
struct AchievementRewardReq : Request<1101> {
  std::int32_t AchievementId = 0;

  FIELDS_OF(Protocol, AchievementId)
};

struct AchievementRewardRes : Response<1101> {
  std::int32_t Gem = 0;
  // The full path is needed because the member has the name of its type and hides it inside this
  // struct.
  Maybe<::PinewickGame::Achievement> Achievement;

  FIELDS_OF(ProtocolRes, Gem, Achievement)
};

// Carries its number alone; the player comes from ProtocolReq::Suid.
struct AchievementInfoReq : Request<1102> {};

struct AchievementInfoRes : Response<1102> {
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

struct MissionDailyRewardReq : Request<1103> {
  std::int32_t SlotId = 0;
  bool IsWatchingAdReward = false;  // claimed with an advertisement

  FIELDS_OF(Protocol, SlotId, IsWatchingAdReward)
};

struct MissionDailyRewardRes : Response<1103> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::DayWeekMission> Mission;
  std::int32_t MissionResetSec = 0;
  bool IsWatchingAdReward = false;                     // claimed with an advertisement
  bool IsWatchingAdPossible = false;                   // more claims of that kind are possible
  Maybe<PinewickCommon::DayWeekMission> FixedMission;  // the mission that counts the others

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, Mission, MissionResetSec, IsWatchingAdReward,
            IsWatchingAdPossible, FixedMission)
};

struct MissionWeeklyRewardReq : Request<1104> {
  std::int32_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

// Has the fields of the daily answer up to MissionResetSec; the advertisement flags and
// FixedMission exist for daily claims alone.
struct MissionWeeklyRewardRes : Response<1104> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::DayWeekMission> Mission;
  std::int32_t MissionResetSec = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, Mission, MissionResetSec)
};

// Claims the current step.
struct MissionComboRewardReq : Request<1105> {};

struct MissionComboRewardRes : Response<1105> {
  std::int32_t RewardType = 0;
  std::int32_t RewardSubType = 0;
  std::int32_t RewardCount = 0;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // MissionRecord is not among the FIELDS of ComboMission, so the answer does not carry it.
  Maybe<ComboMission> Mission;
  std::int32_t UnlockTour = 0;
  std::int32_t LeagueGrade = 0;

  FIELDS_OF(ProtocolRes, RewardType, RewardSubType, RewardCount, ChestItem, Inventory, Gold, Gem, Mission, UnlockTour,
            LeagueGrade)
};

// Pays gems to clear the current step.
struct MissionComboClearByCurrencyReq : Request<1106> {};

// Repeats the fields of MissionComboRewardRes in the same order. It stays a type of its own
// because the number 1106 is part of the type and picks it out of the union.
struct MissionComboClearByCurrencyRes : Response<1106> {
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

struct MissionComboInfoReq : Request<1107> {};

struct MissionComboInfoRes : Response<1107> {
  Maybe<::PinewickGame::ComboMission> ComboMission;

  FIELDS_OF(ProtocolRes, ComboMission)
};

}  // namespace PinewickGame
