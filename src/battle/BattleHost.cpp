/*
 * Writes the battle connection's reports to the error log, unless a match overrides them with its
 * own.
 */
#include "battle/BattleHost.hpp"

#include "engine/host/Log.hpp"
#include "protocol/battle/GolfData.hpp"

void BattleHost::ReportFailure(const Packet& packet, const std::string& why, bool) {
  Log::Error(EnumName(packet->mID) + ": " + why);
}

void BattleHost::ReportDelayedEnd(const std::vector<std::string>&) { Log::Error("the end of the game waits"); }
