/*
 * Builds the family of tournament messages, six requests under Protocol and their six answers
 * under ProtocolRes; a type left out of its list is not part of the family.
 */
#include "protocol/game/Tournaments.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily TournamentsMessages() {
  return {MembersOf<Protocol, TournamentPlayInfoReq, TournamentJoinReq, TournamentOtherPlayerInfoReq,
                    TournamentRewardReq, TournamentRankRewardReq, TournamentWorldBestReq>(),
          MembersOf<ProtocolRes, TournamentPlayInfoRes, TournamentJoinRes, TournamentOtherPlayerInfoRes,
                    TournamentRewardRes, TournamentRankRewardRes, TournamentWorldBestRes>()};
}

}  // namespace PinewickGame
