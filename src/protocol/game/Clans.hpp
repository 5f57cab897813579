/*
 * Messages for everything a player does with a clan: search, join, manage, chat, buy icons and
 * follow the league. Answers that change the membership carry the clan and its lists again, so the
 * receiver replaces its copy and need not work out the change. Chat is fetched step by step, with
 * the tick of the newest known message passed from each answer to the next request. For the
 * league, ClanRankCheckReq tells whether a season has ended, and ClanLeagueChangeReq then fetches
 * the outcome. Maybe marks values that can be absent, and list entries are often wrapped as well,
 * so both levels need a test.
 */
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

struct ClanSearchReq : Request<1601> {
  Maybe<PinewickCommon::ClanSearchParamter> Parameter;

  FIELDS_OF(Protocol, Parameter)
};

struct ClanSearchRes : Response<1601> {
  // Both the list and each entry in it can be absent.
  Maybe<std::vector<Maybe<PinewickCommon::tblClan>>> ClanList;

  FIELDS_OF(ProtocolRes, ClanList)
};

struct GetClanInfoReq : Request<1602> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct GetClanInfoRes : Response<1602> {
  // Repeats the requested id, so an answer that comes after the player has moved to another clan
  // can be told apart.
  std::int64_t ClanId = 0;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  // Players who have asked to join and wait for a decision.
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, ClanId, Clan, MemberList, RequireList)
};

struct GetClanRequireJoinReq : Request<1603> {
  std::int64_t ClanId = 0;
  // Set it to get InviteList in the answer besides the join requests.
  bool IncludeInviteList = false;

  FIELDS_OF(Protocol, ClanId, IncludeInviteList)
};

struct GetClanRequireJoinRes : Response<1603> {
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;
  // Invitations the clan has sent, as opposed to RequireList, where the players asked.
  Maybe<std::vector<Maybe<PinewickCommon::ClanInvite>>> InviteList;

  FIELDS_OF(ProtocolRes, RequireList, InviteList)
};

// Polls for new messages. Sending back the LastMessageTick of the previous answer limits the next
// one to what is new.
struct GetClanChatReq : Request<1604> {
  std::int64_t ClanId = 0;
  std::int64_t LastMessageTick = 0;  // of the newest message held; 0: all

  FIELDS_OF(Protocol, ClanId, LastMessageTick)
};

struct GetClanChatRes : Response<1604> {
  std::int64_t ClanId = 0;
  // With ticks 700 and 600 in the list, 700 comes first. A view that runs from old to new has to
  // add them in reverse.
  Maybe<std::vector<Maybe<PinewickCommon::ClanChatSummary>>> ChatList;  // newest first
  // Keep this value for the next GetClanChatReq or ClanChatReq.
  std::int64_t LastMessageTick = 0;

  FIELDS_OF(ProtocolRes, ClanId, ChatList, LastMessageTick)
};

// Decides on a join request. TargetPlayerId is the applicant, not the player who decides, and
// Accept false turns the applicant down.
struct ClanRequireJoinAcceptReq : Request<1605> {
  std::int64_t TargetPlayerId = 0;
  std::int64_t ClanId = 0;
  bool Accept = false;

  FIELDS_OF(Protocol, TargetPlayerId, ClanId, Accept)
};

// Returns the lists as they stand after the decision, so the applicant has left RequireList and,
// if accepted, is in MemberList.
struct ClanRequireJoinAcceptRes : Response<1605> {
  std::int64_t TargetPlayerId = 0;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Clan, MemberList, RequireList)
};

struct CreateClanReq : Request<1606> {
  // The same record type later carries changed settings in ChangeClanOptionReq.
  Maybe<PinewickCommon::CreateClanParameter> Parameter;

  FIELDS_OF(Protocol, Parameter)
};

struct CreateClanRes : Response<1606> {
  Maybe<PinewickCommon::tblClan> Clan;
  // The founder's own entry, a single one because the new clan has no other members.
  Maybe<PinewickCommon::CompatibleClanMember> Member;
  ::PinewickGame::PriceType PriceType{};
  // The balance after the payment, to be stored as it is and not subtracted. PriceType says which
  // currency it belongs to, so read that first.
  std::int64_t LastValue = 0;  // balance of that currency

  FIELDS_OF(ProtocolRes, Clan, Member, PriceType, LastValue)
};

struct ApplyClanReq : Request<1607> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

// Covers two outcomes. If Clan is present the player is in, and Member lists the clan mates. If it
// is absent, the request is pending or refused, and the join limit fields say how long to wait.
struct ApplyClanRes : Response<1607> {
  Maybe<PinewickCommon::tblClan> Clan;  // absent: not joined
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> Member;
  // The same limit as the seconds below, as a point in time. The seconds do not depend on the
  // local clock.
  DateTime JoinLimitTime;
  std::int32_t JoinLimitReaminSecond = 0;  // until the player may join again
  // For example, 23 means 3 own bags and 2 clan bags: the remainder by 10 and the quotient. This
  // works just for fewer than ten own bags. Test for 0 before splitting, or an unchanged count
  // would be read as no bags.
  std::uint8_t PlayerBagSlotCount = 0;     // own bags + 10 * clan bags; 0: unchanged

  FIELDS_OF(ProtocolRes, Clan, Member, JoinLimitTime, JoinLimitReaminSecond, PlayerBagSlotCount)
};

struct LeaveClanReq : Request<1608> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

// Has no fields beyond those of ProtocolRes, so the receiver clears its own copy of the clan.
struct LeaveClanRes : Response<1608> {};

struct ChangeClanMemberGradeReq : Request<1609> {
  std::int64_t TargetPlayerId = 0;
  // The grade the member is to get, not the present one.
  PinewickCommon::eClanMemberGrade Grade{};
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, TargetPlayerId, Grade, ClanId)
};

// Repeats the target and the grade, and brings the lists in which the change is already made.
struct ChangeClanMemberGradeRes : Response<1609> {
  std::int64_t TargetPlayerId = 0;
  PinewickCommon::eClanMemberGrade Grade{};
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Grade, Clan, MemberList, RequireList)
};

struct KickClanMemberReq : Request<1610> {
  std::int64_t TargetPlayerId = 0;
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, TargetPlayerId, ClanId)
};

struct KickClanMemberRes : Response<1610> {
  std::int64_t TargetPlayerId = 0;
  // The clan after the removal. MemberList no longer contains the target.
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;

  FIELDS_OF(ProtocolRes, TargetPlayerId, Clan, MemberList, RequireList)
};

struct ChangeClanOptionReq : Request<1611> {
  std::int64_t ClanId = 0;
  // Uses the record of clan creation, so the settings have the same form in both places.
  Maybe<PinewickCommon::CreateClanParameter> Option;

  FIELDS_OF(Protocol, ClanId, Option)
};

struct ChangeClanOptionRes : Response<1611> {
  // The settings now in force.
  Maybe<PinewickCommon::CreateClanParameter> Option;
  Maybe<PinewickCommon::tblClan> Clan;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>> RequireList;
  // The gem balance, to be stored as it is.
  std::int32_t LastGem = 0;
  std::int32_t AddClanPoint = 0;

  FIELDS_OF(ProtocolRes, Option, Clan, MemberList, RequireList, LastGem, AddClanPoint)
};

// Sends a message and fetches new ones in the same exchange. LastMessageTick works as in
// GetClanChatReq, so no separate poll is needed afterwards.
struct ClanChatReq : Request<1612> {
  std::int64_t ClanId = 0;
  Maybe<std::string> Message;
  PinewickCommon::eClanMessageType MessageType{};
  std::int64_t LastMessageTick = 0;  // of the newest message held; 0: all

  FIELDS_OF(Protocol, ClanId, Message, MessageType, LastMessageTick)
};

// Has the same fields as GetClanChatRes, so one routine can merge both. Set the tick from here
// too, or the next poll brings these messages again.
struct ClanChatRes : Response<1612> {
  std::int64_t ClanId = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanChatSummary>>> ChatList;  // newest first
  std::int64_t LastMessageTick = 0;

  FIELDS_OF(ProtocolRes, ClanId, ChatList, LastMessageTick)
};

struct InviteClanReq : Request<1613> {
  std::int64_t PlayerId = 0;
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, PlayerId, ClanId)
};

// Carries no invitation. The list of them comes with GetClanRequireJoinRes.
struct InviteClanRes : Response<1613> {};

struct CheckClanNameReq : Request<1614> {
  Maybe<std::string> Name;

  FIELDS_OF(Protocol, Name)
};

struct CheckClanNameRes : Response<1614> {
  // The name that was checked, so a late answer can be compared with what the player has typed
  // since.
  Maybe<std::string> Name;

  FIELDS_OF(ProtocolRes, Name)
};

// The invited player's reply. Seq picks the invitation and Answer accepts or declines it.
struct InviteClanAnswerReq : Request<1615> {
  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  bool Answer = false;

  FIELDS_OF(Protocol, Seq, ClanId, Answer)
};

// Like ApplyClanRes after joining, but the members are in MemberList, not Member, and there is no
// join limit.
struct InviteClanAnswerRes : Response<1615> {
  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  Maybe<PinewickCommon::tblClan> Clan;  // absent: not joined
  Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>> MemberList;
  // Coded as in ApplyClanRes: 12 is 2 own bags and 1 clan bag.
  std::uint8_t PlayerBagSlotCount = 0;  // own bags + 10 * clan bags; 0: unchanged

  FIELDS_OF(ProtocolRes, Seq, ClanId, Clan, MemberList, PlayerBagSlotCount)
};

struct GetMyClanGradeReq : Request<1616> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

// Returns just the grade, a lighter way to refresh it than loading the whole member list.
struct GetMyClanGradeRes : Response<1616> {
  std::int64_t ClanId = 0;
  PinewickCommon::eClanMemberGrade Grade{};

  FIELDS_OF(ProtocolRes, ClanId, Grade)
};

struct ClanRanksReq : Request<1617> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

// Season decides which countdown counts: SeasonEndRemainSec while a season runs,
// NextSeasonStartRemainSec when Season is 0. The three limits cut the table into zones. With 5, 20
// and 30, ranks 1 to 5 rise, 6 to 20 stay and 21 to 30 fall.
struct ClanRanksRes : Response<1617> {
  std::int32_t Season = 0;  // 0: between seasons
  std::int32_t SeasonEndRemainSec = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanRank>>> ClanRanks;
  std::int32_t NextSeasonStartRemainSec = 0;
  // With 0 here, the zone of those who stay begins at rank 1.
  std::int16_t PromotionMaxRank = 0;    // last rank that rises; 0: none
  std::int16_t MaintenanceMaxRank = 0;  // last rank that stays
  std::int16_t DemotionMaxRank = 0;     // last rank that falls; 0: none

  FIELDS_OF(ProtocolRes, Season, SeasonEndRemainSec, ClanRanks, NextSeasonStartRemainSec, PromotionMaxRank,
            MaintenanceMaxRank, DemotionMaxRank)
};

struct ClanRankCheckReq : Request<1618> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

// A short check that spares loading the whole table. When IsSeasonChanged is set,
// ClanLeagueChangeReq follows.
struct ClanRankCheckRes : Response<1618> {
  bool IsSeasonChanged = false;  // ask for the outcome
  Maybe<PinewickCommon::ClanRank> Rank;

  FIELDS_OF(ProtocolRes, IsSeasonChanged, Rank)
};

// Needs no clan id, unlike most requests here.
struct ClanLeagueChangeReq : Request<1619> {};

// The outcome of a finished season: the final table, the old and new league, and the player's
// share of the rewards. Comparing PrevLeagueGrade with NextLeagueGrade shows whether the clan
// moved. The reward records can each be absent.
struct ClanLeagueChangeRes : Response<1619> {
  std::int32_t Season = 0;
  std::int32_t PrevLeagueGrade = 0;
  std::int32_t NextLeagueGrade = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ClanRank>>> Ranks;
  std::int32_t PromotionMaxRank = 0;
  std::int32_t MaintenanceMaxRank = 0;
  // Not the same meaning as in ClanRanksRes, where it is the last rank that falls. Here 20 puts
  // the line between 20 and 21, so those who fall begin at 21.
  std::int32_t DemotionMaxRank = 0;     // the line above those who fall is drawn behind this rank; 0: none
  // Sent here as well because a change of league can change the number of clan bags. It is split
  // as in ApplyClanRes.
  std::uint8_t PlayerBagSlotCount = 0;  // own bags + 10 * clan bags; 0: unchanged
  Maybe<PinewickCommon::ClanMemberContribution> Contribution;
  Maybe<PinewickCommon::RewardItem> RewardItem;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<PinewickCommon::GameCurrencyResult> CurrencyResult;

  FIELDS_OF(ProtocolRes, Season, PrevLeagueGrade, NextLeagueGrade, Ranks, PromotionMaxRank, MaintenanceMaxRank,
            DemotionMaxRank, PlayerBagSlotCount, Contribution, RewardItem, ChestItem, CurrencyResult)
};

struct BuyClanItemReq : Request<1620> {
  std::int64_t ClanId = 0;
  std::int32_t BuyItemId = 0;  // row of the clan icon table

  FIELDS_OF(Protocol, ClanId, BuyItemId)
};

// Does not return the list of owned icons, so the receiver adds BuyItemId to its own or asks with
// GetClanItemReq.
struct BuyClanItemRes : Response<1620> {
  std::int64_t ClanId = 0;
  std::int32_t BuyItemId = 0;  // row of the clan icon table
  ::PinewickGame::PriceType PriceType{};
  // Read it together with PriceType, as in CreateClanRes, and store it as the new balance.
  std::int64_t LastValue = 0;  // balance of that currency

  FIELDS_OF(ProtocolRes, ClanId, BuyItemId, PriceType, LastValue)
};

struct GetClanItemReq : Request<1621> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct GetClanItemRes : Response<1621> {
  std::int64_t ClanId = 0;
  // The icons the clan owns, in the same numbering as BuyItemId.
  Maybe<std::vector<std::int32_t>> ItemList;  // rows of the clan icon table

  FIELDS_OF(ProtocolRes, ClanId, ItemList)
};

// Fetches the contributions of the last season by themselves, without the rest of the league
// outcome.
struct ClanLastSeasonMemberContributionReq : Request<1622> {
  std::int64_t ClanId = 0;

  FIELDS_OF(Protocol, ClanId)
};

struct ClanLastSeasonMemberContributionRes : Response<1622> {
  // The same record type as in ClanLeagueChangeRes, so both can feed one view. It can be absent.
  Maybe<PinewickCommon::ClanMemberContribution> Contribution;

  FIELDS_OF(ProtocolRes, Contribution)
};

}  // namespace PinewickGame
