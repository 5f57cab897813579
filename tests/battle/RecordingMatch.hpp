/*
 * Stands in for the game in the proxy tests: it registers itself as the BattleHost, answers
 * whether it is busy from a flag that the test sets, and records the calls.
 */
#pragma once

#include <string>
#include <vector>

#include "battle/BattleHost.hpp"

// A match that keeps what the connection tells it.
class RecordingMatch : public BattleHost {
 public:
  void ShowMatchingStep(const std::string& text, const std::string& detail) override {
    Steps.push_back(text + "|" + detail);
  }
  bool HasWaitingPackets() override { return IsBusy; }
  // Once set, the flag stays: a later failure that doesn't end the match can't clear it.
  void ReportFailure(const Packet&, const std::string&, bool endsMatch) override { HasEnded |= endsMatch; }
  void ReportDelayedEnd(const std::vector<std::string>& lines) override { DelayedEnds.push_back(lines); }

  std::vector<std::string> Steps;
  std::vector<std::vector<std::string>> DelayedEnds;
  bool IsBusy = false;
  bool HasEnded = false;

 private:
  UseHost<BattleHost> _use{*this};
};
