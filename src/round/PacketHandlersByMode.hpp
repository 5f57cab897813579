#pragma once

#include <memory>

#include "match/ISimulatorPacketHandler.hpp"
#include "round/SimulatorPacketHandlerOneVsOne.hpp"

// The rules of a match by which a view follows a player. Each mode adds to those of two players what is its own.

// For a view that keeps to the rules of the mode, and for any other view.
std::unique_ptr<ISimulatorPacketHandler> MakePacketHandler(golf::Simulator& view);

// Four players, turn by turn: the shots are seen as the balls of the others. The camera stays above.
class SimulatorPacketHandlerFourBattle : public ISimulatorPacketHandler {
 public:
  explicit SimulatorPacketHandlerFourBattle(golf::Simulator& view);

  bool ProcessPacketPlayer(const Packet& packet, bool) override { return _handlers.Handle(packet); }
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID) const override { return false; }
  bool CanProcess(const Packet& packet) const override;

 private:
  golf::Simulator& _view;
  PinewickRTNetClass::PacketHandlers _handlers;
};

// All at once.
class SimulatorPacketHandlerFreeForAll : public SimulatorPacketHandlerOneVsOne {
 public:
  using SimulatorPacketHandlerOneVsOne::SimulatorPacketHandlerOneVsOne;

  bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) override;
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID) const override { return false; }
  bool CanProcess(const Packet& packet) const override;
};

// All at once, against the clock.
class SimulatorPacketHandlerMaxTime : public SimulatorPacketHandlerOneVsOne {
 public:
  using SimulatorPacketHandlerOneVsOne::SimulatorPacketHandlerOneVsOne;

  bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) override;
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID) const override { return false; }
};
