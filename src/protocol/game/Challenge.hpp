#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct ChallengeStage {
  std::int32_t Stage = 0;
  std::int32_t Mission = 0;   // medals earned, 0 to 3
  std::int32_t Rewarded = 0;  // medals whose reward was taken

  FIELDS(Stage, Mission, Rewarded)
};

struct ChallengePlayerInfo {
  std::int32_t RetryCount = 0;  // paid entries so far
  std::int32_t RetrySec = 0;    // until the next free try
  Maybe<std::vector<Maybe<ChallengeStage>>> Stages;
  std::int32_t Ticket = 0;

  FIELDS(RetryCount, RetrySec, Stages, Ticket)
};

struct ChallengePlayerInfoReq : Request<ProtocolId::ChallengePlayerInfo> {};

struct ChallengePlayerInfoRes : Response<ProtocolId::ChallengePlayerInfo> {
  Maybe<ChallengePlayerInfo> Info;

  FIELDS_OF(ProtocolRes, Info)
};

struct ChallengeRewardReq : Request<ProtocolId::ChallengeReward> {
  std::int32_t Stage = 0;

  FIELDS_OF(Protocol, Stage)
};

struct ChallengeRewardRes : Response<ProtocolId::ChallengeReward> {
  Maybe<PinewickCommon::ChestItem> Reward1;
  Maybe<PinewickCommon::ChestItem> Reward2;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ChallengeStage> Stage;

  FIELDS_OF(ProtocolRes, Reward1, Reward2, Inventory, Gold, Gem, Stage)
};

}  // namespace PinewickGame
