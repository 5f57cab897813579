#pragma once

#include "battle/PacketHandlers.hpp"
#include "match/ISimulatorPacketHandler.hpp"

namespace golf {
class Simulator;
}

// For matches of two players, and for every mode without rules of its own.
class SimulatorPacketHandlerOneVsOne : public ISimulatorPacketHandler {
 public:
  explicit SimulatorPacketHandlerOneVsOne(golf::Simulator& simulator);

  bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) override;
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID id) const override;
  bool CanProcess(const Packet& packet) const override;

 private:
  golf::Simulator& _simulator;
  PinewickRTNetClass::PacketHandlers _handlers;
};
