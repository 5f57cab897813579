/*
 * Registers the challenge messages, the requests in the first list and their answers in the
 * second.
 */
#include "protocol/game/Challenge.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily ChallengeMessages() {
  return {MembersOf<Protocol, ChallengePlayerInfoReq, ChallengeRewardReq>(),
          MembersOf<ProtocolRes, ChallengePlayerInfoRes, ChallengeRewardRes>()};
}

}  // namespace PinewickGame
