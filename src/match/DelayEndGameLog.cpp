/*
 * Builds the record of a delayed end of game from the caller's lines, followed by the match's own
 * packet queues, and hands it to the web log.
 */
#include "match/DelayEndGameLog.hpp"

#include "foundation/GolfClientLogger.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"

DelayEndGameLog::DelayEndGameLog(std::vector<std::string> lines)
    : RoomLog(PinewickLog::LogId::NtEndGame), log(std::move(lines)) {
  for (std::string& line : TheMatch().PacketLogAll()) log.push_back(std::move(line));
}

void DelayEndGameLog::SendLog(const std::vector<std::string>& lines) {
  PinewickLog::GolfClientLogger::WebLog(DelayEndGameLog(lines));
}
