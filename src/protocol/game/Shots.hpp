/*
 * Declares the messages for the shots of a past match and for those the player saved. A match shot
 * is named by BattleHistoryId and its order, a saved one by a MyShotId of its own. Saving leads
 * from the first form to the second: MyShotAdditionReq names match and order, and its answer
 * brings NewMyShotId, the kind of id that renaming, deletion and replay take. Request and answer
 * share a number, 1701 to 1707.
 */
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
  // Holds for the moment the answer was made, so a list that is kept needs the time since then
  // added: 60 read an hour ago is 3660 now.
  std::int64_t PastSec = 0;  // age

  // Not on the wire.
  std::int64_t SourceId = 0;
  // One byte, like the shot orders in the messages below, so 255 is the highest order it can hold.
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

struct HistoryShotListReq : Request<1701> {
  std::int64_t BattleHistoryId = 0;

  FIELDS_OF(Protocol, BattleHistoryId)
};

struct HistoryShotListRes : Response<1701> {
  std::int64_t BattleHistoryId = 0;
  Maybe<std::vector<Maybe<PinewickCommon::HistoryShotConfiguration>>> Shots;

  FIELDS_OF(ProtocolRes, BattleHistoryId, Shots)
};

struct MyShotListReq : Request<1702> {};

struct MyShotListRes : Response<1702> {
  Maybe<std::vector<Maybe<MyShotConfiguration>>> Shots;

  FIELDS_OF(ProtocolRes, Shots)
};

struct MyShotAdditionReq : Request<1703> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t Order = 0;  // of the shot in the match

  FIELDS_OF(Protocol, BattleHistoryId, Order)
};

struct MyShotAdditionRes : Response<1703> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t ReplayShotOrder = 0;  // of the shot in the match
  std::int64_t NewMyShotId = 0;

  FIELDS_OF(ProtocolRes, BattleHistoryId, ReplayShotOrder, NewMyShotId)
};

struct MyShotRenameReq : Request<1704> {
  std::int64_t MyShotId = 0;
  Maybe<std::string> Name;

  FIELDS_OF(Protocol, MyShotId, Name)
};

struct MyShotRenameRes : Response<1704> {
  std::int64_t MyShotId = 0;
  Maybe<std::string> Name;

  FIELDS_OF(ProtocolRes, MyShotId, Name)
};

struct MyShotDeletionReq : Request<1705> {
  Maybe<std::vector<std::int64_t>> MyShotIds;

  FIELDS_OF(Protocol, MyShotIds)
};

struct MyShotDeletionRes : Response<1705> {
  // A single result, though the request takes a list of ids; its MyShotId tells which shot it is
  // about.
  Maybe<MyShotDeletionResult> DeletionResult;

  FIELDS_OF(ProtocolRes, DeletionResult)
};

struct MyShotReplayDataReq : Request<1706> {
  std::int64_t MyShotId = 0;

  FIELDS_OF(Protocol, MyShotId)
};

// Adds no members, so a reader finds no replay data in this type.
struct MyShotReplayDataRes : Response<1706> {};

struct HistoryShotReplayDataReq : Request<1707> {
  std::int64_t BattleHistoryId = 0;
  std::uint8_t ReplayOrder = 0;  // of the shot in the match

  FIELDS_OF(Protocol, BattleHistoryId, ReplayOrder)
};

struct HistoryShotReplayDataRes : Response<1707> {};

}  // namespace PinewickGame
