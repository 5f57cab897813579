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

struct FriendListReq : Request<ProtocolId::FriendList> {};

struct FriendListRes : Response<ProtocolId::FriendList> {
  Maybe<std::vector<Maybe<PinewickCommon::Friend>>> Friends;
  std::int32_t RequestMaxCount = 0;
  Maybe<OrderedMap<std::int64_t, Maybe<PinewickCommon::ClanSimpleInfo>>> FriendClanInfo;

  FIELDS_OF(ProtocolRes, Friends, RequestMaxCount, FriendClanInfo)
};

struct SocialFriendAddReq : Request<ProtocolId::SocialFriendAdd> {
  PinewickCommon::SocialFriendType SocialFriendType{};
  Maybe<std::vector<Maybe<std::string>>> SocialIds;

  FIELDS_OF(Protocol, SocialFriendType, SocialIds)
};

struct SocialFriendAddRes : Response<ProtocolId::SocialFriendAdd> {
  Maybe<std::vector<Maybe<std::string>>> SocialIds;  // added as friends

  FIELDS_OF(ProtocolRes, SocialIds)
};

struct FriendPlayStateReq : Request<ProtocolId::FriendPlayState> {
  Maybe<std::vector<std::int64_t>> Suids;

  FIELDS_OF(Protocol, Suids)
};

struct FriendPlayStateRes : Response<ProtocolId::FriendPlayState> {
  Maybe<std::vector<Maybe<PinewickCommon::UserPlayState>>> PlayStates;  // of those who play

  FIELDS_OF(ProtocolRes, PlayStates)
};

struct FriendInviteTokenIssueReq : Request<ProtocolId::FriendInviteTokenIssue> {};

struct FriendInviteTokenIssueRes : Response<ProtocolId::FriendInviteTokenIssue> {
  Maybe<std::string> Token;

  FIELDS_OF(ProtocolRes, Token)
};

struct FriendInviteAcceptReq : Request<ProtocolId::FriendInviteAccept> {
  Maybe<std::string> Token;

  FIELDS_OF(Protocol, Token)
};

struct FriendInviteAcceptRes : Response<ProtocolId::FriendInviteAccept> {
  std::int64_t InviterSuid = 0;

  FIELDS_OF(ProtocolRes, InviterSuid)
};

struct FriendDeleteReq : Request<ProtocolId::FriendDelete> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(Protocol, FriendSuid)
};

struct FriendDeleteRes : Response<ProtocolId::FriendDelete> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(ProtocolRes, FriendSuid)
};

struct FriendConnectReq : Request<ProtocolId::FriendConnect> {
  std::int64_t InviterSuid = 0;

  FIELDS_OF(Protocol, InviterSuid)
};

struct FriendConnectRes : Response<ProtocolId::FriendConnect> {
  Maybe<PinewickCommon::FriendRoom> Room;

  FIELDS_OF(ProtocolRes, Room)
};

struct FriendBattleHistoryVsMeReq : Request<ProtocolId::FriendBattleHistoryVsMe> {
  std::int64_t FriendSuid = 0;

  FIELDS_OF(Protocol, FriendSuid)
};

struct FriendBattleHistoryVsMeRes : Response<ProtocolId::FriendBattleHistoryVsMe> {
  Maybe<std::vector<Maybe<PinewickCommon::FriendBattleHistory>>> BattleHistories;
  Maybe<PinewickCommon::UserSocialDetail> FriendSocialDetail;

  FIELDS_OF(ProtocolRes, BattleHistories, FriendSocialDetail)
};

struct GetFriendsRewardItemReq : Request<ProtocolId::GetFriendsRewardItem> {
  std::uint8_t FriendRewardId = 0;  // row of the reward table

  FIELDS_OF(Protocol, FriendRewardId)
};

struct GetFriendsRewardItemRes : Response<ProtocolId::GetFriendsRewardItem> {
  std::uint8_t FriendRewardId = 0;  // row of the reward table
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, FriendRewardId, ChestItem, Inventory, Gold, Gem)
};

struct FriendRewardsInfoReq : Request<ProtocolId::FriendRewardsInfo> {};

struct FriendRewardsInfoRes : Response<ProtocolId::FriendRewardsInfo> {
  Maybe<std::vector<std::uint8_t>> ReceivedRewardIds;  // rows of the reward table

  FIELDS_OF(ProtocolRes, ReceivedRewardIds)
};

struct RewardCongratulationReq : Request<ProtocolId::CongratulationReward> {
  std::int64_t UniqueId = 0;

  FIELDS_OF(Protocol, UniqueId)
};

struct RewardCongratulationRes : Response<ProtocolId::CongratulationReward> {
  std::int64_t UniqueId = 0;
  std::int16_t GetGold = 0;
  std::int64_t TotalGold = 0;

  FIELDS_OF(ProtocolRes, UniqueId, GetGold, TotalGold)
};

// Never travels.
struct FriendBattleInviteAnserReq : Request<ProtocolId::FriendBattleInviteAnser> {
  std::int64_t InvitePlayerId = 0;
  std::uint64_t RoomId = 0;
  bool Answer = false;
};

// Can be encoded, but no union knows it.
struct FriendBattleInviteAnserRes : Response<ProtocolId::FriendBattleInviteAnser> {
  std::uint64_t RoomId = 0;
  bool Answer = false;

  FIELDS_OF(ProtocolRes, RoomId, Answer)
};

}  // namespace PinewickGame
