/*
 * Two exchanges for the challenge mode: one loads the player's progress, the other takes the
 * reward of a stage. The records inside them come from ChallengeRecords.hpp.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct ChallengePlayerInfoReq : Request<1001> {};

struct ChallengePlayerInfoRes : Response<1001> {
  Maybe<ChallengePlayerInfo> Info;

  FIELDS_OF(ProtocolRes, Info)
};

struct ChallengeRewardReq : Request<1004> {
  std::int32_t Stage = 0;

  FIELDS_OF(Protocol, Stage)
};

// Either chest may be absent, so test each one before use.
struct ChallengeRewardRes : Response<1004> {
  Maybe<PinewickCommon::ChestItem> Reward1;
  Maybe<PinewickCommon::ChestItem> Reward2;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // The stage's new record, not just its number as in the request. With Mission 3 and Rewarded 1,
  // two medals still have a reward to take.
  Maybe<ChallengeStage> Stage;

  FIELDS_OF(ProtocolRes, Reward1, Reward2, Inventory, Gold, Gem, Stage)
};

}  // namespace PinewickGame
