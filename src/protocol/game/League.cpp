/*
 * Makes the family of league messages: the division, result, global and friend rankings and the
 * grade update, each as a request with its answer.
 */
#include "protocol/game/League.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily LeagueMessages() {
  return {MembersOf<Protocol, GetLeagueRankDivisionReq, GetLeagueRankResultReq, GetGlobalRankReq, GetFriendRankReq,
                    LeagueUpdateGradeReq>(),
          MembersOf<ProtocolRes, GetLeagueRankDivisionRes, GetLeagueRankResultRes, GetGlobalRankRes, GetFriendRankRes,
                    LeagueUpdateGradeRes>()};
}

}  // namespace PinewickGame
