#pragma once

#include <string>
#include <vector>

// Reports that the end of a game was received but not processed for a long time.
class DelayEndGameLog {
 public:
  static void SendLog(const std::vector<std::string>& lines);
};
