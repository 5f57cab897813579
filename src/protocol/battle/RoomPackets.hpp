/*
 * Covers a room from the request for one to the start of the match and the way out. A client asks
 * by quick join, creation or room id, and RsJoinGameRoom carries the answer; with a GroupId above
 * 0 the client confirms through RsReplyMatchingAcknowledge. Changes of players, readiness and
 * master come as small packets, and RqStartCountdown brings turns and bets. PacketOf sets mID on
 * construction, so senders need not fill it. No packet here overrides PlayerUID, so it returns 0
 * even where a UID is carried.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ClientErrorMessage.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"

namespace PinewickRTNetClass {

// Any room that fits.
struct RqQuickJoinGameRoom : PacketOf<154> {
  std::uint8_t gameMode = 0;  // a ZRGameMode, as in the next one
  std::uint8_t TourType = 0;
  // Parameters of the room by position, whatever the name says: ten numbers, with the hole at 0,
  // the tour at 3, the challenge stage at 4, and 5 to 9 unused. Reordering them changes the
  // meaning without a compile error.
  Maybe<std::vector<std::int32_t>> consumableItems;  // hole, play mode, sub-mode, tour, challenge stage, five unused

  FIELDS_OF(GolfDataBase, gameMode, TourType, consumableItems)
};

// A room for friends.
struct RqCreateGameRoom : PacketOf<155> {
  std::uint8_t gameMode = 0;
  std::uint8_t TourType = 0;
  Maybe<std::vector<std::int64_t>> FriendSuidList;

  FIELDS_OF(GolfDataBase, gameMode, TourType, FriendSuidList)
};

struct RqJoinGameRoom : PacketOf<156> {
  std::uint16_t gameServerId = 0;
  std::int32_t TourId = 0;
  std::uint64_t roomId = 0;

  FIELDS_OF(GolfDataBase, gameServerId, TourId, roomId)
};

struct RsJoinGameRoom : PacketOf<157> {
  ClientErrorMessage retCode{};
  std::int64_t GroupId = 0;  // above 0: to be acknowledged

  FIELDS_OF(GolfDataBase, retCode, GroupId)
};

// Sent by the client, whatever its name says.
struct RsReplyMatchingAcknowledge : PacketOf<143> {
  std::int64_t GroupId = 0;

  FIELDS_OF(GolfDataBase, GroupId)
};

struct RqReadyGameRoom : PacketOf<158> {
  std::uint8_t state = 0;
  std::int64_t activeItemUID = 0;

  FIELDS_OF(GolfDataBase, state, activeItemUID)
};

struct RsReadyGameRoom : PacketOf<159> {
  // A bare 16-bit number, unlike retCode of RsJoinGameRoom, which is typed as a
  // ClientErrorMessage.
  std::int16_t retCode = 0;

  FIELDS_OF(GolfDataBase, retCode)
};

struct SnChangeReadyState : PacketOf<161> {
  std::uint8_t slotId = 0;
  std::uint8_t state = 0;

  FIELDS_OF(GolfDataBase, slotId, state)
};

struct SnEnableGameStart : PacketOf<139> {
  bool EnableStart = false;

  FIELDS_OF(GolfDataBase, EnableStart)
};

struct NtEnterRoomPlayer : PacketOf<111> {
  Maybe<ZRPlayerInfo> playerInfo;

  FIELDS_OF(GolfDataBase, playerInfo)
};

// Has the same content as NtEnterRoomPlayer; only type and number tell the two apart.
struct NtEnterInGamePlayer : PacketOf<134> {
  Maybe<ZRPlayerInfo> playerInfo;

  FIELDS_OF(GolfDataBase, playerInfo)
};

// Has the same fields as NtLeaveRoomPlayerInGame, which is number 113 and stands in
// HolePackets.hpp.
struct NtLeaveRoomPlayer : PacketOf<112> {
  std::uint8_t slotId = 0;
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, slotId, UID)
};

struct NtChangeMaster : PacketOf<138> {
  std::uint8_t SlotId = 0;
  std::int64_t Suid = 0;

  FIELDS_OF(GolfDataBase, SlotId, Suid)
};

struct NtMoveWaitRoom : PacketOf<121> {
  std::uint8_t slotId = 0;
  bool isRewardDone = false;
  std::int64_t UID = 0;
  std::int32_t HoleIdx = 0;

  FIELDS_OF(GolfDataBase, slotId, isRewardDone, UID, HoleIdx)
};

// The master of a friend room starts before it is full.
struct RqStartGame : PacketOf<136> {};

struct RsStartGame : PacketOf<137> {
  std::int16_t Result = 0;

  FIELDS_OF(GolfDataBase, Result)
};

// Sent by the client.
struct NtWaitCountdown : PacketOf<160> {};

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
struct RqStartCountdown : PacketOf<110> {
  std::int64_t serverTick = 0;
  // Each entry names its player by UID, so look it up by that and not by position.
  Maybe<std::vector<Maybe<UserBettingRatio>>> BettingInfo;
  Maybe<PlayerTurnInfo> TurnInfo;

  FIELDS_OF(GolfDataBase, serverTick, BettingInfo, TurnInfo)
};

struct NtStartGame : PacketOf<108> {};

struct RqCancelMatch : PacketOf<141> {};

struct RsCancelMatch : PacketOf<142> {
  // The answer can be no, so sending RqCancelMatch does not yet mean that the match is off.
  bool IsCanceled = false;

  FIELDS_OF(GolfDataBase, IsCanceled)
};

// Has no fields of its own, so only those of GolfDataBase travel.
struct RqLeaveGameRoom : PacketOf<132> {};

struct RsLeaveGameRoom : PacketOf<133> {
  std::int16_t Result = 0;

  FIELDS_OF(GolfDataBase, Result)
};

struct RqRoomChat : PacketOf<124> {
  std::int64_t targetUID = 0;  // 0: everybody
  std::int16_t emoticon = 0;
  // Despite its name this is the kind of emoticon; the addressee is targetUID.
  ZREmoticonType target{};

  FIELDS_OF(GolfDataBase, targetUID, emoticon, target)
};

// Repeats the fields of RqRoomChat and adds senderUID, since targetUID does not tell who spoke.
struct RsRoomChat : PacketOf<125> {
  std::int64_t senderUID = 0;
  std::int64_t targetUID = 0;
  std::int16_t emoticon = 0;
  ZREmoticonType target{};

  FIELDS_OF(GolfDataBase, senderUID, targetUID, emoticon, target)
};

struct NtPopupMessage : PacketOf<144> {
  std::int32_t PopupType = 0;
  Maybe<std::string> MessageKey;

  FIELDS_OF(GolfDataBase, PopupType, MessageKey)
};

}  // namespace PinewickRTNetClass
