/*
 * Makes the family of friend messages, eleven requests and eleven answers. The answer to a battle
 * invitation is left out of both lists and gets its code separately at the end.
 */
#include "protocol/game/Friends.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily FriendsMessages() {
  return {MembersOf<Protocol, FriendListReq, SocialFriendAddReq, FriendPlayStateReq, FriendInviteTokenIssueReq,
                    FriendInviteAcceptReq, FriendDeleteReq, FriendConnectReq, FriendBattleHistoryVsMeReq,
                    GetFriendsRewardItemReq, FriendRewardsInfoReq, RewardCongratulationReq>(),
          MembersOf<ProtocolRes, FriendListRes, SocialFriendAddRes, FriendPlayStateRes, FriendInviteTokenIssueRes,
                    FriendInviteAcceptRes, FriendDeleteRes, FriendConnectRes, FriendBattleHistoryVsMeRes,
                    GetFriendsRewardItemRes, FriendRewardsInfoRes, RewardCongratulationRes>()};
}

}  // namespace PinewickGame

// The lists above do not name this record, so its code is requested explicitly.
template struct Format<PinewickGame::FriendBattleInviteAnserRes>;
