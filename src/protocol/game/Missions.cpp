/*
 * Gathers the achievement and mission messages into one family, which Protocol.cpp puts into its
 * two unions.
 */
#include "protocol/game/Missions.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// A request left out here is unknown to Protocol::Members(), through which ProtocolReq copies it.
MessageFamily MissionsMessages() {
  return {
      MembersOf<Protocol, AchievementRewardReq, AchievementInfoReq, MissionDailyRewardReq, MissionWeeklyRewardReq,
                MissionComboRewardReq, MissionComboClearByCurrencyReq, MissionComboInfoReq>(),
      MembersOf<ProtocolRes, AchievementRewardRes, AchievementInfoRes, MissionDailyRewardRes, MissionWeeklyRewardRes,
                MissionComboRewardRes, MissionComboClearByCurrencyRes, MissionComboInfoRes>()};
}

}  // namespace PinewickGame
