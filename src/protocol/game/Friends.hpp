/*
 * Defines the messages about friends: the list, invitations, play state, shared battles and
 * rewards. Friends are made in two ways: SocialFriendAddReq sends social ids, while an invitation
 * takes a token from FriendInviteTokenIssueRes and hands it back in FriendInviteAcceptReq.
 * Elsewhere players are named by their Suid. The answers to a deletion and to the reward claims
 * repeat the id from the request, so the caller can tell what was handled.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct FriendListReq : Request<1401> {};

struct FriendListRes : Response<1401> {
  Maybe<std::vector<Maybe<PinewickCommon::Friend>>> Friends;
  std::int32_t RequestMaxCount = 0;
  Maybe<OrderedMap<std::int64_t, Maybe<PinewickCommon::ClanSimpleInfo>>> FriendClanInfo;

  FIELDS_OF(ProtocolRes, Friends, RequestMaxCount, FriendClanInfo)
};

struct SocialFriendAddReq : Request<1402> {
  PinewickCommon::SocialFriendType SocialFriendType{};
  Maybe<std::vector<Maybe<std::string>>> SocialIds;

  FIELDS_OF(Protocol, SocialFriendType, SocialIds)
};

struct SocialFriendAddRes : Response<1402> {
  // May be shorter than the list sent: if A, B and C were asked for and A and C come back, B was
  // not added.
  Maybe<std::vector<Maybe<std::string>>> SocialIds;  // added as friends

  FIELDS_OF(ProtocolRes, SocialIds)
};

struct FriendPlayStateReq : Request<1403> {
  Maybe<std::vector<std::int64_t>> Suids;

  FIELDS_OF(Protocol, Suids)
};

struct FriendPlayStateRes : Response<1403> {
  // Not matched by position with the Suids sent. If 10, 11 and 12 are asked for and one state
  // comes back, for 11, the other two are not playing.
  Maybe<std::vector<Maybe<PinewickCommon::UserPlayState>>> PlayStates;  // of those who play

  FIELDS_OF(ProtocolRes, PlayStates)
};

struct FriendInviteTokenIssueReq : Request<1404> {};

struct FriendInviteTokenIssueRes : Response<1404> {
  Maybe<std::string> Token;

  FIELDS_OF(ProtocolRes, Token)
};

struct FriendInviteAcceptReq : Request<1405> {
  Maybe<std::string> Token;

  FIELDS_OF(Protocol, Token)
};

struct FriendInviteAcceptRes : Response<1405> {
  // The request held just the token, so this is where the accepting player learns who sent the
  // invitation.
  std::int64_t InviterSuid = 0;

  FIELDS_OF(ProtocolRes, InviterSuid)
};

struct FriendDeleteReq : Request<1406> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(Protocol, FriendSuid)
};

struct FriendDeleteRes : Response<1406> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(ProtocolRes, FriendSuid)
};

// Asks by the player who invited and not by a room number; the room comes with the answer.
struct FriendConnectReq : Request<1407> {
  std::int64_t InviterSuid = 0;

  FIELDS_OF(Protocol, InviterSuid)
};

struct FriendConnectRes : Response<1407> {
  // Test for a value before entering the room.
  Maybe<PinewickCommon::FriendRoom> Room;

  FIELDS_OF(ProtocolRes, Room)
};

struct FriendBattleHistoryVsMeReq : Request<1408> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(Protocol, FriendSuid)
};

struct FriendBattleHistoryVsMeRes : Response<1408> {
  Maybe<std::vector<Maybe<PinewickCommon::FriendBattleHistory>>> BattleHistories;
  Maybe<PinewickCommon::UserSocialDetail> FriendSocialDetail;

  FIELDS_OF(ProtocolRes, BattleHistories, FriendSocialDetail)
};

struct GetFriendsRewardItemReq : Request<1409> {
  // The same one-byte type as in ReceivedRewardIds, so the two compare without conversion. Row
  // numbers above 255 do not fit.
  std::uint8_t FriendRewardId = 0;  // row of the reward table

  FIELDS_OF(Protocol, FriendRewardId)
};

struct GetFriendsRewardItemRes : Response<1409> {
  std::uint8_t FriendRewardId = 0;  // row of the reward table
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, FriendRewardId, ChestItem, Inventory, Gold, Gem)
};

struct FriendRewardsInfoReq : Request<1410> {};

struct FriendRewardsInfoRes : Response<1410> {
  // A row missing from this list has not been received yet: with 1 and 2 listed, row 3 is still
  // open.
  Maybe<std::vector<std::uint8_t>> ReceivedRewardIds;  // rows of the reward table

  FIELDS_OF(ProtocolRes, ReceivedRewardIds)
};

struct RewardCongratulationReq : Request<1411> {
  std::int64_t UniqueId = 0;

  FIELDS_OF(Protocol, UniqueId)
};

struct RewardCongratulationRes : Response<1411> {
  std::int64_t UniqueId = 0;
  // The gain alone, at most 32767 in this type. TotalGold is the sum, so adding both counts the
  // gain twice: a gain of 50 with a total of 1050 leaves 1050.
  std::int16_t GetGold = 0;
  std::int64_t TotalGold = 0;

  FIELDS_OF(ProtocolRes, UniqueId, GetGold, TotalGold)
};

// Never travels.
struct FriendBattleInviteAnserReq : Request<1412> {
  // This struct has no field list, so these members are not described to the encoder.
  std::int64_t InvitePlayerId = 0;
  std::uint64_t RoomId = 0;
  bool Answer = false;
};

// Can be encoded, but no union knows it.
struct FriendBattleInviteAnserRes : Response<1412> {
  std::uint64_t RoomId = 0;
  bool Answer = false;

  FIELDS_OF(ProtocolRes, RoomId, Answer)
};

}  // namespace PinewickGame
