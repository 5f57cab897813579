/*
 * Registers one static object as the BattleHost, through which the connection reaches the match
 * without knowing MatchManager.
 */
#include "battle/BattleHost.hpp"
#include "match/CriticalError.hpp"
#include "match/DelayEndGameLog.hpp"
#include "match/MatchManager.hpp"

// Answers what the battle connection asks of the match, and takes its errors.

namespace {

class MatchBattleHost : public BattleHost {
 public:
  void ShowMatchingStep(const std::string& text, const std::string& detail) override {
    // Without a match manager the step is dropped.
    if (MatchManager::IsInstance()) TheMatch().ChangeMatchingUiMessage(text, detail);
  }
  bool HasWaitingPackets() override { return !TheMatch().IsPacketEmpty(); }
  void ReportFailure(const Packet& packet, const std::string& why, bool endsMatch) override {
    // The report goes out before the packets are cleared and the app restarts.
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::PACKET_PROXY_BROADCAST, packet, why);
    if (endsMatch) CriticalError::ClearPacketAndRestartApp();
  }
  void ReportDelayedEnd(const std::vector<std::string>& lines) override { DelayEndGameLog::SendLog(lines); }
};

MatchBattleHost host;
// This refers to host, so it must stay below it: statics of one file are built in order and
// destroyed in reverse.
const UseHost<BattleHost> inPlace(host);

}  // namespace
