#pragma once

#include <cstdint>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// Asks for a battle server and a match.
struct BattleConnectReq : Request<601> {
  std::int32_t TourIdx = 0;
  PinewickCommon::ZRGameMode GameMode{};
  std::int32_t ChallengeStage = 0;  // the largest number: a practice hole unlocked by an advertisement
  Maybe<Bytes> Parameters;          // of the mode
  bool OnlyReconnect = false;       // only back into a match that still runs

  FIELDS_OF(Protocol, TourIdx, GameMode, ChallengeStage, Parameters, OnlyReconnect)
};

struct BattleConnectRes : Response<601> {
  Maybe<std::string> Host;
  std::int32_t Port = 0;
  bool Reconnect = false;  // back into a running match
  PinewickCommon::ZRGameMode GameMode{};
  std::int32_t MatchingExpectTimeSecond = 0;  // 0 or less: not shown
  std::int64_t LastGold = 0;
  bool OnlyReconnect = false;

  FIELDS_OF(ProtocolRes, Host, Port, Reconnect, GameMode, MatchingExpectTimeSecond, LastGold, OnlyReconnect)
};

struct BotSaveReq : Request<3002> {
  std::int32_t TourId = 0;
  std::int32_t BattleServerId = 0;

  FIELDS_OF(Protocol, TourId, BattleServerId)
};

struct BotSaveRes : Response<3002> {};

}  // namespace PinewickGame
