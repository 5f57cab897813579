#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// A shot that the player saved.
struct MyShotConfiguration {
  std::int64_t MyShotId = 0;
  Maybe<std::string> Name;
  Maybe<PinewickCommon::HistoryShotConfiguration> Shot;
  std::int64_t PastSec = 0;  // age

  // Not on the wire.
  std::int64_t SourceId = 0;
  std::uint8_t SourceOrder = 0;
  DateTime SourceCreateAt;

  FIELDS(MyShotId, Name, Shot, PastSec)
};

struct MyShotDeletionResult {
  std::int64_t MyShotId = 0;
  std::int64_t BattleHistoryId = 0;
  std::uint8_t ReplayShotOrder = 0;  // of the shot in the match

  FIELDS(MyShotId, BattleHistoryId, ReplayShotOrder)
};

struct HistoryShotListReq : Request<ProtocolId::HistoryShotList> {
  std::int64_t BattleHistoryId = 0;

  FIELDS_OF(Protocol, BattleHistoryId)
};

struct HistoryShotListRes : Response<ProtocolId::HistoryShotList> {
  std::int64_t BattleHistoryId = 0;
  Maybe<std::vector<Maybe<PinewickCommon::HistoryShotConfiguration>>> Shots;

  FIELDS_OF(ProtocolRes, BattleHistoryId, Shots)
};

struct MyShotListReq : Request<ProtocolId::MyShotList> {};

struct MyShotListRes : Response<ProtocolId::MyShotList> {
  Maybe<std::vector<Maybe<MyShotConfiguration>>> Shots;

  FIELDS_OF(ProtocolRes, Shots)
};

struct MyShotAdditionReq : Request<ProtocolId::MyShotAddition> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t Order = 0;  // of the shot in the match

  FIELDS_OF(Protocol, BattleHistoryId, Order)
};

struct MyShotAdditionRes : Response<ProtocolId::MyShotAddition> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t ReplayShotOrder = 0;  // of the shot in the match
  std::int64_t NewMyShotId = 0;

  FIELDS_OF(ProtocolRes, BattleHistoryId, ReplayShotOrder, NewMyShotId)
};

struct MyShotRenameReq : Request<ProtocolId::MyShotRename> {
  std::int64_t MyShotId = 0;
  Maybe<std::string> Name;

  FIELDS_OF(Protocol, MyShotId, Name)
};

struct MyShotRenameRes : Response<ProtocolId::MyShotRename> {
  std::int64_t MyShotId = 0;
  Maybe<std::string> Name;

  FIELDS_OF(ProtocolRes, MyShotId, Name)
};

struct MyShotDeletionReq : Request<ProtocolId::MyShotDeletion> {
  Maybe<std::vector<std::int64_t>> MyShotIds;

  FIELDS_OF(Protocol, MyShotIds)
};

struct MyShotDeletionRes : Response<ProtocolId::MyShotDeletion> {
  Maybe<MyShotDeletionResult> DeletionResult;

  FIELDS_OF(ProtocolRes, DeletionResult)
};

struct MyShotReplayDataReq : Request<ProtocolId::MyShotReplayData> {
  std::int64_t MyShotId = 0;

  FIELDS_OF(Protocol, MyShotId)
};

struct MyShotReplayDataRes : Response<ProtocolId::MyShotReplayData> {};

struct HistoryShotReplayDataReq : Request<ProtocolId::HistoryShotReplayData> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t ReplayOrder = 0;  // of the shot in the match

  FIELDS_OF(Protocol, BattleHistoryId, ReplayOrder)
};

struct HistoryShotReplayDataRes : Response<ProtocolId::HistoryShotReplayData> {};

}  // namespace PinewickGame
