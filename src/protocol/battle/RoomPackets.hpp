#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ClientErrorMessage.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/ResultPackets.hpp"

namespace PinewickRTNetClass {

// Any room that fits.
struct RqQuickJoinGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqQuickJoinGameRoom> {
  std::uint8_t gameMode = 0;  // a ZRGameMode, as in the next one
  std::uint8_t TourType = 0;
  Maybe<std::vector<std::int32_t>> consumableItems;  // hole, play mode, sub-mode, tour, challenge stage, five unused

  FIELDS_OF(GolfDataBase, gameMode, TourType, consumableItems)
};

// A room for friends.
struct RqCreateGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqCreateGameRoom> {
  std::uint8_t gameMode = 0;
  std::uint8_t TourType = 0;
  Maybe<std::vector<std::int64_t>> FriendSuidList;

  FIELDS_OF(GolfDataBase, gameMode, TourType, FriendSuidList)
};

struct RqJoinGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqJoinGameRoom> {
  std::uint16_t gameServerId = 0;
  std::int32_t TourId = 0;
  std::uint64_t roomId = 0;

  FIELDS_OF(GolfDataBase, gameServerId, TourId, roomId)
};

struct RsJoinGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsJoinGameRoom> {
  ClientErrorMessage retCode{};
  std::int64_t GroupId = 0;  // above 0: to be acknowledged

  FIELDS_OF(GolfDataBase, retCode, GroupId)
};

// Sent by the client, whatever its name says.
struct RsReplyMatchingAcknowledge : PacketOf<GOLF_DATA_ID::CMD_PacketCSReplyMatchingAcknowledge> {
  std::int64_t GroupId = 0;

  FIELDS_OF(GolfDataBase, GroupId)
};

struct TournamentParams {
  std::int32_t TournamentSeason = 0;
  std::int32_t TournamentHoleIndex = 0;
  bool TournamentPreSeason = false;

  FIELDS(TournamentSeason, TournamentHoleIndex, TournamentPreSeason)
};

// The whole state of a room.
struct RsGameRoomInfo : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsGameRoomInfo> {
  std::uint64_t ulGameRoomUID = 0;
  std::uint8_t byMySlotID = 0;
  std::uint8_t byOwnerSlotID = 0;
  PinewickCommon::ZRGameMode byGameMode{};
  PinewickCommon::ZRTourType byTourType{};
  ZRCreateMode byCreateMode{};
  ZRPlayMode byPlayMode{};
  Maybe<std::vector<Maybe<ZRPlayerInfo>>> arrPlayerInfo;
  std::int32_t CourseNo = 0;
  std::int32_t HoleNo = 0;
  std::int32_t GamePlayLimitTime = 0;      // ms
  std::int32_t AckSetupShotLimitTime = 0;  // ms
  std::int32_t ShotLimitTime = 0;          // ms
  std::int32_t BallFlightLimitTime = 0;    // ms
  std::int32_t TimeAttackLimitTime = 0;    // ms
  Maybe<std::vector<Maybe<UserInGameMissionResult>>> arrInGameMission;
  std::int32_t ChallengeStageIdx = 0;
  ZRGameRoomState RoomState{};
  std::int32_t Round = 0;
  Maybe<std::vector<Maybe<std::vector<Maybe<ZRGameResult>>>>> ScoreBook;  // the results of each finished round
  Maybe<std::vector<std::int64_t>> InviteFriends;                         // player ids
  std::int64_t WaitStatePastTime = 0;                                     // ms
  Maybe<std::vector<std::int32_t>> RoundHolePar;                          // by round
  Maybe<std::vector<Maybe<ZRPlayerInfo>>> LeavePlayers;
  Maybe<std::vector<std::int64_t>> GameStartPlayersForNearpin;
  Maybe<std::string> ContextId;  // identifies the match
  Maybe<TournamentParams> Tournament;

  FIELDS_OF(GolfDataBase, ulGameRoomUID, byMySlotID, byOwnerSlotID, byGameMode, byTourType, byCreateMode, byPlayMode,
            arrPlayerInfo, CourseNo, HoleNo, GamePlayLimitTime, AckSetupShotLimitTime, ShotLimitTime,
            BallFlightLimitTime, TimeAttackLimitTime, arrInGameMission, ChallengeStageIdx, RoomState, Round, ScoreBook,
            InviteFriends, WaitStatePastTime, RoundHolePar, LeavePlayers, GameStartPlayersForNearpin, ContextId,
            Tournament)
};

struct RqReadyGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqReadyGameRoom> {
  std::uint8_t state = 0;
  std::int64_t activeItemUID = 0;

  FIELDS_OF(GolfDataBase, state, activeItemUID)
};

struct RsReadyGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsReadyGameRoom> {
  std::int16_t retCode = 0;

  FIELDS_OF(GolfDataBase, retCode)
};

struct SnChangeReadyState : PacketOf<GOLF_DATA_ID::CMD_PacketCSSnChangeReadyState> {
  std::uint8_t slotId = 0;
  std::uint8_t state = 0;

  FIELDS_OF(GolfDataBase, slotId, state)
};

struct SnEnableGameStart : PacketOf<GOLF_DATA_ID::CMD_PacketCSSnEnableGameStart> {
  bool EnableStart = false;

  FIELDS_OF(GolfDataBase, EnableStart)
};

struct NtEnterRoomPlayer : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtEnterRoomPlayer> {
  Maybe<ZRPlayerInfo> playerInfo;

  FIELDS_OF(GolfDataBase, playerInfo)
};

struct NtEnterInGamePlayer : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtEnterInGamePlayer> {
  Maybe<ZRPlayerInfo> playerInfo;

  FIELDS_OF(GolfDataBase, playerInfo)
};

struct NtLeaveRoomPlayer : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtLeaveRoomPlayer> {
  std::uint8_t slotId = 0;
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, slotId, UID)
};

struct NtChangeMaster : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtChangeMaster> {
  std::uint8_t SlotId = 0;
  std::int64_t Suid = 0;

  FIELDS_OF(GolfDataBase, SlotId, Suid)
};

struct NtMoveWaitRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtMoveWaitRoom> {
  std::uint8_t slotId = 0;
  bool isRewardDone = false;
  std::int64_t UID = 0;
  std::int32_t HoleIdx = 0;

  FIELDS_OF(GolfDataBase, slotId, isRewardDone, UID, HoleIdx)
};

// The master of a friend room starts before it is full.
struct RqStartGame : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqStartGame> {};

struct RsStartGame : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsStartGame> {
  std::int16_t Result = 0;

  FIELDS_OF(GolfDataBase, Result)
};

// Sent by the client.
struct NtWaitCountdown : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtWaitCountdown> {};

struct PlayerTurnInfo {
  ZRPlayMode TurnType{};
  Maybe<std::vector<std::int64_t>> TurnSequence;

  FIELDS(TurnType, TurnSequence)
};

struct UserBettingRatio {
  std::int32_t EntryFee = 0;
  std::int32_t BettingRatio = 0;
  std::int64_t UID = 0;

  FIELDS(EntryFee, BettingRatio, UID)
};

// Comes from the server, whatever its name says.
struct RqStartCountdown : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqStartCountdown> {
  std::int64_t serverTick = 0;
  Maybe<std::vector<Maybe<UserBettingRatio>>> BettingInfo;
  Maybe<PlayerTurnInfo> TurnInfo;

  FIELDS_OF(GolfDataBase, serverTick, BettingInfo, TurnInfo)
};

struct NtStartGame : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtStartGame> {};

struct RqCancelMatch : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqCancelMatch> {};

struct RsCancelMatch : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsCancelMatch> {
  bool IsCanceled = false;

  FIELDS_OF(GolfDataBase, IsCanceled)
};

struct RqLeaveGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqLeaveGameRoom> {};

struct RsLeaveGameRoom : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsLeaveGameRoom> {
  std::int16_t Result = 0;

  FIELDS_OF(GolfDataBase, Result)
};

struct RqRoomChat : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqRoomChat> {
  std::int64_t targetUID = 0;  // 0: everybody
  std::int16_t emoticon = 0;
  ZREmoticonType target{};

  FIELDS_OF(GolfDataBase, targetUID, emoticon, target)
};

struct RsRoomChat : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsRoomChat> {
  std::int64_t senderUID = 0;
  std::int64_t targetUID = 0;
  std::int16_t emoticon = 0;
  ZREmoticonType target{};

  FIELDS_OF(GolfDataBase, senderUID, targetUID, emoticon, target)
};

struct NtPopupMessage : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtPopupMessage> {
  std::int32_t PopupType = 0;
  Maybe<std::string> MessageKey;

  FIELDS_OF(GolfDataBase, PopupType, MessageKey)
};

}  // namespace PinewickRTNetClass
