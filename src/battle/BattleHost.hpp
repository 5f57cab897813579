#pragma once

#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/host/Host.hpp"

namespace PinewickRTNetClass {
struct GolfDataBase;
}

// All that the battle connection asks of and tells the match, in one place. By itself it knows no match; the match puts
// its own answers there.
class BattleHost {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  virtual ~BattleHost() = default;

  // A step on the way into a match: a text key and what follows its translation.
  virtual void ShowMatchingStep(const std::string&, const std::string&) {}
  // Whether packets that were handed on are still to be processed.
  virtual bool HasWaitingPackets() { return false; }
  // A packet that couldn't be handed on. `endsMatch` when the match can't go on without it.
  virtual void ReportFailure(const Packet& packet, const std::string& why, bool endsMatch);
  // The end of a game that was received and not processed, with what happened meanwhile.
  virtual void ReportDelayedEnd(const std::vector<std::string>& lines);
};
