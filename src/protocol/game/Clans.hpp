#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct ClanSearchReq : Request<ProtocolId::ClanSearch> {
  Maybe<PinewickCommon::ClanSearchParamter> Parameter;

  FIELDS_OF(Protocol, Parameter)
};

struct ClanSearchRes : Response<ProtocolId::ClanSearch> {
  Maybe<std::vector<Maybe<PinewickCommon::tblClan>>> ClanList;

  FIELDS_OF(ProtocolRes, ClanList)
};

struct GetClanInfoReq : Request<ProtocolId::GetClanInfo> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct GetClanInfoRes : Response<ProtocolId::GetClanInfo> {
  std::int64_t ClanId = 0;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, ClanId, Clan, MemberList, RequireList)
};

struct GetClanRequireJoinReq : Request<ProtocolId::GetClanRequireJoin> {
  std::int64_t ClanId = 0;
  bool IncludeInviteList = false;

  FIELDS_OF(Protocol, ClanId, IncludeInviteList)
};

struct GetClanRequireJoinRes : Response<ProtocolId::GetClanRequireJoin> {
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;
  Maybe<std::vector<Maybe<PinewickCommon::ClanInvite>>> InviteList;

  FIELDS_OF(ProtocolRes, RequireList, InviteList)
};

struct GetClanChatReq : Request<ProtocolId::GetClanChat> {
  std::int64_t ClanId = 0;
  std::int64_t LastMessageTick = 0;  // of the newest message held; 0: all

  FIELDS_OF(Protocol, ClanId, LastMessageTick)
};

struct GetClanChatRes : Response<ProtocolId::GetClanChat> {
  std::int64_t ClanId = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanChatSummary>>> ChatList;  // newest first
  std::int64_t LastMessageTick = 0;

  FIELDS_OF(ProtocolRes, ClanId, ChatList, LastMessageTick)
};

struct ClanRequireJoinAcceptReq : Request<ProtocolId::ClanRequireJoinAccept> {
  std::int64_t TargetPlayerId = 0;
  std::int64_t ClanId = 0;
  bool Accept = false;

  FIELDS_OF(Protocol, TargetPlayerId, ClanId, Accept)
};

struct ClanRequireJoinAcceptRes : Response<ProtocolId::ClanRequireJoinAccept> {
  std::int64_t TargetPlayerId = 0;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Clan, MemberList, RequireList)
};

struct CreateClanReq : Request<ProtocolId::CreateClan> {
  Maybe<PinewickCommon::CreateClanParameter> Parameter;

  FIELDS_OF(Protocol, Parameter)
};

struct CreateClanRes : Response<ProtocolId::CreateClan> {
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<PinewickCommon::CompatibleClanMember> Member;
  ::PinewickGame::PriceType PriceType{};
  std::int64_t LastValue = 0;  // balance of that currency

  FIELDS_OF(ProtocolRes, Clan, Member, PriceType, LastValue)
};

struct ApplyClanReq : Request<ProtocolId::ApplyClan> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct ApplyClanRes : Response<ProtocolId::ApplyClan> {
  Maybe<PinewickCommon::tblClan> Clan;  // absent: not joined
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> Member;
  DateTime JoinLimitTime;
  std::int32_t JoinLimitReaminSecond = 0;  // until the player may join again
  std::uint8_t PlayerBagSlotCount = 0;     // own bags + 10 * clan bags; 0: unchanged

  FIELDS_OF(ProtocolRes, Clan, Member, JoinLimitTime, JoinLimitReaminSecond, PlayerBagSlotCount)
};

struct LeaveClanReq : Request<ProtocolId::LeaveClan> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct LeaveClanRes : Response<ProtocolId::LeaveClan> {};

struct ChangeClanMemberGradeReq : Request<ProtocolId::ChangeMemberGrade> {
  std::int64_t TargetPlayerId = 0;
  PinewickCommon::eClanMemberGrade Grade{};
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, TargetPlayerId, Grade, ClanId)
};

struct ChangeClanMemberGradeRes : Response<ProtocolId::ChangeMemberGrade> {
  std::int64_t TargetPlayerId = 0;
  PinewickCommon::eClanMemberGrade Grade{};
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Grade, Clan, MemberList, RequireList)
};

struct KickClanMemberReq : Request<ProtocolId::KickClanMember> {
  std::int64_t TargetPlayerId = 0;
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, TargetPlayerId, ClanId)
};

struct KickClanMemberRes : Response<ProtocolId::KickClanMember> {
  std::int64_t TargetPlayerId = 0;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Clan, MemberList, RequireList)
};

struct ChangeClanOptionReq : Request<ProtocolId::ChangeClanOption> {
  std::int64_t ClanId = 0;
  Maybe<PinewickCommon::CreateClanParameter> Option;

  FIELDS_OF(Protocol, ClanId, Option)
};

struct ChangeClanOptionRes : Response<ProtocolId::ChangeClanOption> {
  Maybe<PinewickCommon::CreateClanParameter> Option;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;
  std::int32_t LastGem = 0;
  std::int32_t AddClanPoint = 0;

  FIELDS_OF(ProtocolRes, Option, Clan, MemberList, RequireList, LastGem, AddClanPoint)
};

struct ClanChatReq : Request<ProtocolId::ClanChat> {
  std::int64_t ClanId = 0;
  Maybe<std::string> Message;
  PinewickCommon::eClanMessageType MessageType{};
  std::int64_t LastMessageTick = 0;  // of the newest message held; 0: all

  FIELDS_OF(Protocol, ClanId, Message, MessageType, LastMessageTick)
};

struct ClanChatRes : Response<ProtocolId::ClanChat> {
  std::int64_t ClanId = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanChatSummary>>> ChatList;  // newest first
  std::int64_t LastMessageTick = 0;

  FIELDS_OF(ProtocolRes, ClanId, ChatList, LastMessageTick)
};

struct InviteClanReq : Request<ProtocolId::InviteClan> {
  std::int64_t PlayerId = 0;
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, PlayerId, ClanId)
};

struct InviteClanRes : Response<ProtocolId::InviteClan> {};

struct CheckClanNameReq : Request<ProtocolId::CheckClanName> {
  Maybe<std::string> Name;

  FIELDS_OF(Protocol, Name)
};

struct CheckClanNameRes : Response<ProtocolId::CheckClanName> {
  Maybe<std::string> Name;

  FIELDS_OF(ProtocolRes, Name)
};

struct InviteClanAnswerReq : Request<ProtocolId::InviteClanAnswer> {
  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  bool Answer = false;

  FIELDS_OF(Protocol, Seq, ClanId, Answer)
};

struct InviteClanAnswerRes : Response<ProtocolId::InviteClanAnswer> {
  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  Maybe<PinewickCommon::tblClan> Clan;  // absent: not joined
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  std::uint8_t PlayerBagSlotCount = 0;  // own bags + 10 * clan bags; 0: unchanged

  FIELDS_OF(ProtocolRes, Seq, ClanId, Clan, MemberList, PlayerBagSlotCount)
};

struct GetMyClanGradeReq : Request<ProtocolId::GetMyClanGrade> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct GetMyClanGradeRes : Response<ProtocolId::GetMyClanGrade> {
  std::int64_t ClanId = 0;
  PinewickCommon::eClanMemberGrade Grade{};

  FIELDS_OF(ProtocolRes, ClanId, Grade)
};

struct ClanRanksReq : Request<ProtocolId::ClanRanks> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct ClanRanksRes : Response<ProtocolId::ClanRanks> {
  std::int32_t Season = 0;  // 0: between seasons
  std::int32_t SeasonEndRemainSec = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanRank>>> ClanRanks;
  std::int32_t NextSeasonStartRemainSec = 0;
  std::int16_t PromotionMaxRank = 0;    // last rank that rises; 0: none
  std::int16_t MaintenanceMaxRank = 0;  // last rank that stays
  std::int16_t DemotionMaxRank = 0;     // last rank that falls; 0: none

  FIELDS_OF(ProtocolRes, Season, SeasonEndRemainSec, ClanRanks, NextSeasonStartRemainSec, PromotionMaxRank,
            MaintenanceMaxRank, DemotionMaxRank)
};

struct ClanRankCheckReq : Request<ProtocolId::ClanRankCheck> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct ClanRankCheckRes : Response<ProtocolId::ClanRankCheck> {
  bool IsSeasonChanged = false;  // ask for the outcome
  Maybe<PinewickCommon::ClanRank> Rank;

  FIELDS_OF(ProtocolRes, IsSeasonChanged, Rank)
};

struct ClanLeagueChangeReq : Request<ProtocolId::ClanLeagueChange> {};

struct ClanLeagueChangeRes : Response<ProtocolId::ClanLeagueChange> {
  std::int32_t Season = 0;
  std::int32_t PrevLeagueGrade = 0;
  std::int32_t NextLeagueGrade = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanRank>>> Ranks;
  std::int32_t PromotionMaxRank = 0;
  std::int32_t MaintenanceMaxRank = 0;
  std::int32_t DemotionMaxRank = 0;
  std::uint8_t PlayerBagSlotCount = 0;  // own bags + 10 * clan bags; 0: unchanged
  Maybe<PinewickCommon::ClanMemberContribution> Contribution;
  Maybe<PinewickCommon::RewardItem> RewardItem;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<PinewickCommon::GameCurrencyResult> CurrencyResult;

  FIELDS_OF(ProtocolRes, Season, PrevLeagueGrade, NextLeagueGrade, Ranks, PromotionMaxRank, MaintenanceMaxRank,
            DemotionMaxRank, PlayerBagSlotCount, Contribution, RewardItem, ChestItem, CurrencyResult)
};

struct BuyClanItemReq : Request<ProtocolId::BuyClanItem> {
  std::int64_t ClanId = 0;
  std::int32_t BuyItemId = 0;  // row of the clan icon table

  FIELDS_OF(Protocol, ClanId, BuyItemId)
};

struct BuyClanItemRes : Response<ProtocolId::BuyClanItem> {
  std::int64_t ClanId = 0;
  std::int32_t BuyItemId = 0;  // row of the clan icon table
  ::PinewickGame::PriceType PriceType{};
  std::int64_t LastValue = 0;  // balance of that currency

  FIELDS_OF(ProtocolRes, ClanId, BuyItemId, PriceType, LastValue)
};

struct GetClanItemReq : Request<ProtocolId::GetClanItem> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct GetClanItemRes : Response<ProtocolId::GetClanItem> {
  std::int64_t ClanId = 0;
  Maybe<std::vector<std::int32_t>> ItemList;  // rows of the clan icon table

  FIELDS_OF(ProtocolRes, ClanId, ItemList)
};

struct ClanLastSeasonMemberContributionReq : Request<ProtocolId::ClanLastSeasonMemberContribution> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct ClanLastSeasonMemberContributionRes : Response<ProtocolId::ClanLastSeasonMemberContribution> {
  Maybe<PinewickCommon::ClanMemberContribution> Contribution;

  FIELDS_OF(ProtocolRes, Contribution)
};

}  // namespace PinewickGame
