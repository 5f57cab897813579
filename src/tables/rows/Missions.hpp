#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbAchievement {
  static constexpr const char* File = "tb_Achievement";

  std::int32_t IdX = 0;
  Maybe<std::string> Name;
  std::int32_t Type = 0;   // 1 adds and carries the excess over a step, 2 adds, 3 sets, 4 adds or resets on 0
  bool OpenCheck = false;  // counted and listed
  Maybe<std::string> Description;
  std::int32_t Level1 = 0, Level2 = 0, Level3 = 0, Level4 = 0, Level5 = 0;       // amounts that clear the five steps
  std::int32_t Reward1 = 0, Reward2 = 0, Reward3 = 0, Reward4 = 0, Reward5 = 0;  // gems
  std::int32_t OutGame = 0;                                                      // 1: counts outside matches too
  Maybe<std::string> ApplyGameMode;  // game modes in which the mission counts, separated by commas
  FIELDS(IdX, Name, Type, OpenCheck, Description, Level1, Level2, Level3, Level4, Level5, Reward1, Reward2, Reward3,
         Reward4, Reward5, OutGame, ApplyGameMode)
};

struct TbPlatformAchievement {
  static constexpr const char* File = "tb_PlatformAchievement";

  std::int32_t IdX = 0;
  std::int32_t Market = 0;  // rows of market 2 are left out
  Maybe<std::string> MarketId;
  std::int32_t AchievementType = 0;  // PlatformAchievementType
  std::int32_t AchievementValue = 0;
  FIELDS(IdX, Market, MarketId, AchievementType, AchievementValue)
};

struct TbMission {
  static constexpr const char* File = "tb_Mission";

  std::int32_t MissionIdX = 0;
  std::int32_t MissionType = 0;  // the enumeration ::MissionType
  Maybe<std::string> MissionGroup;
  Maybe<std::string> MissionKind;
  Maybe<std::string> MissionText;
  std::int32_t HoleParMin = 0;
  std::int32_t HoleParMax = 0;
  std::int32_t MissionLevel = 0;
  float MissionReward = 0;
  std::int32_t SuccessUiTiminG = 0;  // announced with 1 the score, 2 the landing, 3 during the flight
  std::int32_t FailUiTiminG = 0;
  float MissionValue = 0;  // shots, distance, surface, angle or strokes over par, by type
  std::int32_t MissionValueType = 0;
  std::int32_t MissionCount = 0;  // shots that clear the mission
  std::int32_t TerrainFairway = 0;
  std::int32_t TerrainGreen = 0;
  std::int32_t TerrainRough = 0;
  std::int32_t TerrainBunker = 0;
  std::int32_t TerrainWaterhazard = 0;
  std::int32_t TerrainOb = 0;
  std::int32_t MissionActivation = 0;
  FIELDS(MissionIdX, MissionType, MissionGroup, MissionKind, MissionText, HoleParMin, HoleParMax, MissionLevel,
         MissionReward, SuccessUiTiminG, FailUiTiminG, MissionValue, MissionValueType, MissionCount, TerrainFairway,
         TerrainGreen, TerrainRough, TerrainBunker, TerrainWaterhazard, TerrainOb, MissionActivation)
};

struct TbDayweekMission {
  static constexpr const char* File = "tb_dayweek_mission";

  std::int32_t Id = 0;
  std::int32_t MissionTour = 0;
  std::int32_t MissionDifficult = 0;
  std::int32_t MissionType = 0;  // 1 for the daily summary mission
  bool MissionUse = false;
  std::int32_t MissionCondition = 0;
  std::int32_t MissionSubtype = 0;
  std::int32_t MissionValue = 0;
  Maybe<std::string> MissionDesc;
  std::int32_t RewardType = 0;
  std::int32_t RewardSubtype = 0;
  std::int32_t RewardValue = 0;
  bool DirectMove = false;
  std::int32_t MoveValue = 0;  // screen that DirectMove opens
  std::int32_t DescType = 0;   // 0 for numbers in the description, 1 for ranks
  FIELDS(Id, MissionTour, MissionDifficult, MissionType, MissionUse, MissionCondition, MissionSubtype, MissionValue,
         MissionDesc, RewardType, RewardSubtype, RewardValue, DirectMove, MoveValue, DescType)
};

struct TbComboMission {
  static constexpr const char* File = "tb_Combo_mission";

  std::int32_t ComboMissionIdX = 0;
  std::int32_t ComboMissionGrade = 0;
  bool ActiveCheck = false;
  std::int32_t DisplayOrder = 0;
  std::int32_t ComboMissionType = 0;  // the enumeration ::ComboMissionType
  Maybe<std::string> MissionText;
  bool IncludeTournameNt = false;
  std::int32_t CompLeteConditionTour = 0;  // lowest tour that counts; -1 for any
  double CompLeteCondition01 = 0, CompLeteCondition02 = 0;
  std::int32_t CompLeteCount = 0;
  std::int32_t RewardType = 0;
  std::int32_t RewardSubtype = 0;
  std::int32_t RewardCount = 0;
  std::int32_t CompLeteCostType = 0;
  std::int32_t CompLeteCostValue = 0;
  std::int32_t DifficultyLevel = 0;
  FIELDS(ComboMissionIdX, ComboMissionGrade, ActiveCheck, DisplayOrder, ComboMissionType, MissionText,
         IncludeTournameNt, CompLeteConditionTour, CompLeteCondition01, CompLeteCondition02, CompLeteCount, RewardType,
         RewardSubtype, RewardCount, CompLeteCostType, CompLeteCostValue, DifficultyLevel)
};

// One tier. Rewards 1 to 3 are for the free, the premium and the platinum track; type 0 for none.
struct TbPremiumPass {
  static constexpr const char* File = "tb_PremiumPass";

  std::int32_t IdX = 0;
  std::int32_t SeasonRewardGroup = 0;
  std::int32_t OpenTourIdX = 0;
  bool RepeatReward = false;  // the bonus step after the last tier
  std::int32_t PassTier = 0;
  std::int32_t PassPoint = 0;
  std::int32_t PassPointTotal = 0;
  std::int32_t RewardType1 = 0;
  std::int32_t RewardSubtype1 = 0;
  std::int32_t RewardValue1 = 0;
  std::int32_t RewardGetCount1 = 0;  // bonus rewards beyond the last tier
  std::int32_t RewardType2 = 0;
  std::int32_t RewardSubtype2 = 0;
  std::int32_t RewardValue2 = 0;
  std::int32_t RewardGetCount2 = 0;
  std::int32_t RewardType3 = 0;
  std::int32_t RewardSubtype3 = 0;
  std::int32_t RewardValue3 = 0;
  std::int32_t RewardGetCount3 = 0;
  FIELDS(IdX, SeasonRewardGroup, OpenTourIdX, RepeatReward, PassTier, PassPoint, PassPointTotal, RewardType1,
         RewardSubtype1, RewardValue1, RewardGetCount1, RewardType2, RewardSubtype2, RewardValue2, RewardGetCount2,
         RewardType3, RewardSubtype3, RewardValue3, RewardGetCount3)
};

struct TbPremiumMission {
  static constexpr const char* File = "tb_PremiumMission";

  std::int32_t PremiumMissionIdX = 0;
  std::int32_t PremiumMissionType = 0;
  std::int32_t DisplayRate = 0;
  std::int32_t MissionId = 0;  // mission that describes the quest
  std::int32_t PassPoint = 0;
  FIELDS(PremiumMissionIdX, PremiumMissionType, DisplayRate, MissionId, PassPoint)
};

struct TbPremiumpassPassiveEffect {
  static constexpr const char* File = "tb_premiumpass_passive_effect";

  std::int32_t Index = 0;
  std::int32_t EffectType = 0;  // 1 more gold, 2 faster keys
  Maybe<std::string> EffectDesc;
  std::int32_t EffectValue = 0;     // percent
  std::int32_t MembershipType = 0;  // 1 premium, 2 platinum
  FIELDS(Index, EffectType, EffectDesc, EffectValue, MembershipType)
};

struct TbPassPointPurchase {
  static constexpr const char* File = "tb_PassPoint_Purchase";

  std::int32_t PassPointIdX = 0;
  std::int32_t PassPointValue = 0;
  std::int32_t PassPointPriceType = 0;
  std::int32_t PassPointPrice = 0;
  FIELDS(PassPointIdX, PassPointValue, PassPointPriceType, PassPointPrice)
};

}  // namespace golf
