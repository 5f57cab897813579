/*
 * Gathers the nearpin challenge messages into one family for the unions of Protocol.cpp.
 */
#include "protocol/game/Nearpin.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily NearpinMessages() {
  return {MembersOf<Protocol, NearpinChallengeInfoReq, NearpinChallengeRanksReq, NearpinChallengeBestPlayersReq,
                    NearpinChallengePlayerRecordReq, NearpinChallengeRankRewardReq, NearpinChallengePlayRewardReq>(),
          MembersOf<ProtocolRes, NearpinChallengeInfoRes, NearpinChallengeRanksRes, NearpinChallengeBestPlayersRes,
                    NearpinChallengePlayerRecordRes, NearpinChallengeRankRewardRes, NearpinChallengePlayRewardRes>()};
}

}  // namespace PinewickGame

// The parameter is not in the family above, so its Format is instantiated by name. This has to
// stand outside PinewickGame, since Format is a global template.
template struct Format<PinewickGame::NearpinChallengeParameter>;
