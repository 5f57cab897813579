#pragma once

#include <string>
#include <vector>

#include "foundation/LogRecords.hpp"

// Reports that the end of a game was received but not processed for a long time.
struct DelayEndGameLog : RoomLog {
  explicit DelayEndGameLog(std::vector<std::string> lines);
  static void SendLog(const std::vector<std::string>& lines);

  std::vector<std::string> log;  // packets that have held up the end of the match, and packets that wait
  std::string market = "ANDROID";
  FIELDS_OF(RoomLog, log, market)
};
