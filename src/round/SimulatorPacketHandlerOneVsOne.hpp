#pragma once

#include "battle/PacketHandlers.hpp"
#include "match/ISimulatorPacketHandler.hpp"

namespace golf {
class Simulator;
}

// For matches of two players, and for every mode without rules of its own: the view goes where the watched player's
// camera went. Only there can the gauges follow, and the shot waits for them.
class SimulatorPacketHandlerOneVsOne : public ISimulatorPacketHandler {
 public:
  explicit SimulatorPacketHandlerOneVsOne(golf::Simulator& simulator);

  bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) override;
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID id) const override;
  bool CanProcess(const Packet& packet) const override;

 protected:
  golf::Simulator& _simulator;

 private:
  void followCamera();
  void followDrags();
  void followMatch();
  static void beginTurn();

  PinewickRTNetClass::PacketHandlers _handlers;
  bool _useTimeOffset = false;  // of the packet at work
};
