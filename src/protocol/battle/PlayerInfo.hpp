/*
 * Describes a player to the others of a room. ZRPlayerInfo gathers it all: identity and state,
 * items and bag, challenge and tournament records, and the physics versions of the device.
 * RsGameRoomInfo carries lists of them, and NtEnterRoomPlayer and NtEnterInGamePlayer bring a
 * single one. Its lists and most nested records can be missing as a whole, and entries of its
 * lists can be null.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickRTNetClass {

// The values are positions in the revision list below: PHSYSIC_PARABOLA is 0, EDITOR_ROOT 5 and
// PLAYER 9, so VERSION_COUNT is 10 and positions 6 to 8 have no name. Renumbering would make two
// devices read each other's versions wrongly.
ENUM(PHSYSICS_VERSION, std::int32_t, PHSYSIC_PARABOLA, BALL_FACTOR, TERRAIN, TERRAIN_REF, FACTOR_MODEL, EDITOR_ROOT,
     PLAYER = 9, VERSION_COUNT)

// The versions by which a player's device computes flights.
struct PhysicsInfo {
  std::int64_t replayID = 0;  // 0 for a live player
  std::int64_t originalPlayerID = 0;
  // May be absent or shorter than VERSION_COUNT, so check its size before reading, say, position 9
  // for PLAYER.
  Maybe<std::vector<std::int32_t>> revision;  // by PHSYSICS_VERSION

  FIELDS(replayID, originalPlayerID, revision)
};

struct ZRUserItem {
  std::int64_t itemUID = 0;
  std::int32_t ItemID = 0;
  PinewickCommon::ZRItemType ItemType{};
  std::int32_t upgradeLevel = 0;
  std::int32_t quantity = 0;
  std::int32_t RemainSecond = 0;  // of a timed item

  FIELDS(itemUID, ItemID, ItemType, upgradeLevel, quantity, RemainSecond)
};

struct ZRBagItemInfo {
  std::int16_t BagIndex = 0;
  // Names the item by a 64-bit id like itemUID of ZRUserItem, not by the 32-bit ItemID.
  std::int64_t ItemUID = 0;
  std::int16_t ClubType = 0;

  FIELDS(BagIndex, ItemUID, ClubType)
};

struct ZRChallengeStage {
  std::int32_t Stage = 0;
  std::int32_t Mission = 0;

  FIELDS(Stage, Mission)
};

struct ZRTournamentHistory {
  std::int32_t seasonNo = 0;
  std::uint8_t grade = 0;
  std::uint8_t step = 0;
  std::uint8_t round = 0;
  std::int32_t rank = 0;

  FIELDS(seasonNo, grade, step, round, rank)
};

struct ZRTournamentRoundResult {
  std::int32_t seasonNo = 0;
  std::uint8_t step = 0;
  std::uint8_t round = 0;
  std::uint8_t hole = 0;
  std::int32_t parResult = 0;

  FIELDS(seasonNo, step, round, hole, parResult)
};

// Has the fields of ZRTournamentHistory, but with hole in the place of rank.
struct TournamentRoundInfo {
  std::int32_t seasonNo = 0;
  std::uint8_t grade = 0;
  std::uint8_t step = 0;
  std::uint8_t round = 0;
  std::int32_t hole = 0;

  FIELDS(seasonNo, grade, step, round, hole)
};

struct NearpinChallengePlayerInfo {
  std::uint8_t Day = 0;
  std::int16_t Level = 0;
  Maybe<std::vector<std::int32_t>> RewardsReceived;
  std::int16_t RewardGroup = 0;

  FIELDS(Day, Level, RewardsReceived, RewardGroup)
};

struct UserComboMissionResult {
  std::int32_t MissionGrade = 0;
  std::int32_t MissionOrder = 0;
  std::int32_t MissionAddedCount = 0;
  std::int32_t MissionRecord = 0;

  FIELDS(MissionGrade, MissionOrder, MissionAddedCount, MissionRecord)
};

// One player of a room.
struct ZRPlayerInfo {
  std::uint8_t slotId = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  std::uint8_t PlayerState = 0;
  std::uint8_t winningStreak = 0;
  std::uint8_t teamType = 0;
  std::int64_t UserUID = 0;
  bool AIFlag = false;
  std::int32_t TotalTrophy = 0;
  Maybe<std::vector<Maybe<ZRUserItem>>> Inventory;
  Maybe<std::vector<Maybe<ZRBagItemInfo>>> BagItem;
  Maybe<std::vector<Maybe<ZRChallengeStage>>> ChallengeStage;
  Maybe<std::vector<Maybe<ZRTournamentHistory>>> TournamentHistory;
  std::int32_t SelectedBallIdx = 0;
  bool bChangeBall = false;
  bool bLoadingDone = false;
  // A number here, though RqUserBetting sends the answer as a bool.
  std::int32_t bettingRadio = 0;  // the answer to the double-up offer
  Maybe<std::vector<Maybe<ZRTournamentRoundResult>>> TournamentRoundResult;
  std::int32_t TimeOutShotCount = 0;
  Maybe<PhysicsInfo> physicsInfo;
  Maybe<NearpinChallengePlayerInfo> NearpinChallenge;
  // Spelled in full because the member has the name of its type.
  Maybe<::PinewickCommon::GolfBagSlot> GolfBagSlot;
  PinewickCommon::ClubFittingOptionMap ClubFittingOptions;

  FIELDS(slotId, UserDetail, PlayerState, winningStreak, teamType, UserUID, AIFlag, TotalTrophy, Inventory, BagItem,
         ChallengeStage, TournamentHistory, SelectedBallIdx, bChangeBall, bLoadingDone, bettingRadio,
         TournamentRoundResult, TimeOutShotCount, physicsInfo, NearpinChallenge, GolfBagSlot, ClubFittingOptions)
};

}  // namespace PinewickRTNetClass
