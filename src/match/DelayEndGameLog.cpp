#include "match/DelayEndGameLog.hpp"

#include "engine/host/Log.hpp"

void DelayEndGameLog::SendLog(const std::vector<std::string>& lines) {
  std::string text = "the end of the game waits:\n";
  for (const std::string& line : lines) text += line;
  Log::Error(text);
}
