/*
 * Tells how a hole or match ended for a player. ZRGameResult is the centre: mission, chest, buff,
 * nearpin and equipment records hang from it, while UserDisplyInfo stands beside it in NtEndGame.
 * Members named in FIELDS travel; the others have their defaults on the receiving side until local
 * code fills them. Whatever is a Maybe can be missing, a whole list as well as a single entry, so
 * test both before use.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/PlayerInfo.hpp"

namespace PinewickRTNetClass {

struct UserDisplyInfo {
  Maybe<PinewickCommon::UserSocialDetail> Social;
  std::int32_t TotalTrophy = 0;

  FIELDS(Social, TotalTrophy)
};

// Serves both as a mission's result in ZRGameResult and as a mission of the room in
// RsGameRoomInfo, so a change here alters both packets.
struct UserInGameMissionResult {
  std::int32_t MissionId = 0;
  bool bSuccess = false;
  std::int32_t RewardGold = 0;
  std::int32_t Value = 0;

  // Not on the wire.
  std::int32_t ChallengeMissionStep = 0;
  std::int32_t PremiumQuestId = 0;
  std::int32_t PremiumQuestType = 0;
  bool bUpdate = false;
  std::int32_t PremiumRewardPoint = 0;
  std::int32_t SlotId = 0;

  FIELDS(MissionId, bSuccess, RewardGold, Value)
};

struct UserTourChestReward {
  std::uint8_t TourId = 0;
  std::uint8_t ChestGrade = 0;
  std::int32_t RandomIndex = 0;
  std::uint8_t SlotId = 0;

  FIELDS(TourId, ChestGrade, RandomIndex, SlotId)
};

struct GolfBuffResult {
  ::PinewickCommon::BuffType BuffType{};
  std::uint8_t AppliedValue = 0;
  std::int32_t AppliedResult = 0;  // how much the buff added

  FIELDS(BuffType, AppliedValue, AppliedResult)
};

struct NearpinChallengeGameResult {
  std::int32_t RewardId = 0;
  // The type is spelled in full because the member takes the name of its own type.
  Maybe<::PinewickCommon::ChestItem> ChestItem;
  std::int16_t RewardGroup = 0;

  FIELDS(RewardId, ChestItem, RewardGroup)
};

struct ResultEquipItem {
  std::int32_t Hole = 0;
  std::int16_t Par = 0;
  // Has three states: absent, empty, or filled with entries that may themselves be null.
  Maybe<std::vector<Maybe<ZRUserItem>>> BagClubs;
  PinewickCommon::ClubFittingOptionMap ClubFittingOptions;
  std::int32_t BallIdx = 0;

  // Not on the wire.
  std::int32_t Score = 0;
  std::int16_t GolfBagSlot = 0;

  FIELDS(Hole, Par, BagClubs, ClubFittingOptions, BallIdx)
};

// How a hole ended for one player.
struct ZRGameResult {
  std::uint8_t slotId = 0;
  std::uint8_t rank = 0;  // several can be first; 0: not ranked
  // Travels, unlike IsGiveUp below, which a receiver finds false until it is set locally.
  bool retire = false;
  std::int32_t playTime = 0;
  std::int64_t UID = 0;
  ::PinewickRTNetClass::ParResult ParResult{};
  std::int32_t RewardGold = 0;
  std::int32_t RewardTrophy = 0;  // negative when lost
  std::int32_t MaxTrophy = 0;
  // Does not yet count this match: 1200 here and a RewardTrophy of -30 leave 1170.
  std::int32_t UserTourTrophy = 0;  // before the match
  std::int32_t UserTotalTrophy = 0;
  std::int32_t BettingGold = 0;  // from the double-up bet
  std::int32_t ScratchPlusGold = 0;
  std::int32_t ScratchMinusGold = 0;
  Maybe<std::vector<std::int64_t>> ScratchGiveUsers;
  Maybe<std::vector<Maybe<UserInGameMissionResult>>> arrInGameMissionResult;
  Maybe<std::vector<Maybe<UserTourChestReward>>> arrInGameRewardChest;
  std::int32_t ShotCount = 0;
  std::int32_t ParCountOfMainMatch = 0;
  bool bGetTicket = false;
  std::int32_t MainHolePar = 0;
  std::int32_t AllRoundParResult = 0;
  std::int32_t AllRoundShotCount = 0;
  std::int64_t AllRoundHoleOutTime = 0;  // ms
  std::int32_t TourStarPoint = 0;
  Maybe<std::vector<Maybe<::PinewickRTNetClass::GolfBuffResult>>> GolfBuffResult;
  std::int32_t AddClanPoint = 0;
  // 0 is also the default, so it does not by itself prove a measured distance.
  float NearpinDistance = 0;  // m
  Maybe<NearpinChallengeGameResult> NearpinChallengeResult;
  Maybe<::PinewickRTNetClass::ResultEquipItem> ResultEquipItem;

  // Not on the wire.
  bool IsNearPin = false;
  bool IsGiveUp = false;
  DateTime HoleOutTime;
  std::int64_t HoleOutTimeIngamePastMilliSecond = 0;
  std::int64_t ReplayId = 0;

  // Leaving a new member out of this list still compiles, but its value then stays behind with the
  // sender.
  FIELDS(slotId, rank, retire, playTime, UID, ParResult, RewardGold, RewardTrophy, MaxTrophy, UserTourTrophy,
         UserTotalTrophy, BettingGold, ScratchPlusGold, ScratchMinusGold, ScratchGiveUsers, arrInGameMissionResult,
         arrInGameRewardChest, ShotCount, ParCountOfMainMatch, bGetTicket, MainHolePar, AllRoundParResult,
         AllRoundShotCount, AllRoundHoleOutTime, TourStarPoint, GolfBuffResult, AddClanPoint, NearpinDistance,
         NearpinChallengeResult, ResultEquipItem)
};

}  // namespace PinewickRTNetClass
