/*
 * Registers the clan messages.
 */
#include "protocol/game/Clans.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// Holds 22 requests and 22 answers, numbered 1601 to 1622 in their header. Keep both lists in the
// same order when adding a pair, so that a missing partner shows.
MessageFamily ClansMessages() {
  return {MembersOf<Protocol, ClanSearchReq, GetClanInfoReq, GetClanRequireJoinReq, GetClanChatReq,
                    ClanRequireJoinAcceptReq, CreateClanReq, ApplyClanReq, LeaveClanReq, ChangeClanMemberGradeReq,
                    KickClanMemberReq, ChangeClanOptionReq, ClanChatReq, InviteClanReq, CheckClanNameReq,
                    InviteClanAnswerReq, GetMyClanGradeReq, ClanRanksReq, ClanRankCheckReq, ClanLeagueChangeReq,
                    BuyClanItemReq, GetClanItemReq, ClanLastSeasonMemberContributionReq>(),
          MembersOf<ProtocolRes, ClanSearchRes, GetClanInfoRes, GetClanRequireJoinRes, GetClanChatRes,
                    ClanRequireJoinAcceptRes, CreateClanRes, ApplyClanRes, LeaveClanRes, ChangeClanMemberGradeRes,
                    KickClanMemberRes, ChangeClanOptionRes, ClanChatRes, InviteClanRes, CheckClanNameRes,
                    InviteClanAnswerRes, GetMyClanGradeRes, ClanRanksRes, ClanRankCheckRes, ClanLeagueChangeRes,
                    BuyClanItemRes, GetClanItemRes, ClanLastSeasonMemberContributionRes>()};
}

}  // namespace PinewickGame
