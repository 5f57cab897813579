#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "match/ISimulatorPacketHandler.hpp"

class Player;
namespace PinewickRTNetClass {
class PacketHandlers;
}
namespace golf {
class Simulator;
}

// All that the floors below ask of the scene that conducts a round. By itself there is none; src/round puts its answers
// there, and so can a test.
class RoundHost {
 public:
  struct NoPacketHandler : ISimulatorPacketHandler {
    bool ProcessPacketPlayer(const Packet&, bool) override { return false; }
    bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID) const override { return false; }
    bool CanProcess(const Packet&) const override { return true; }
  };

  virtual ~RoundHost() = default;

  // --- Packets
  // Applies a player's packets to the view, by the rules of the mode.
  virtual std::unique_ptr<ISimulatorPacketHandler> MakePacketHandler(golf::Simulator&) {
    return std::make_unique<NoPacketHandler>();
  }
  // Adds the scene's handlers for a player's packets.
  virtual void HearTurns(PinewickRTNetClass::PacketHandlers&) {}

  // --- How far the round is
  // While a hole is introduced: true, and the action follows.
  virtual bool AwaitIntro(std::function<void()> /*action*/) { return false; }
  // Whether the player's score is out of reach.
  virtual bool CheckDropOut(const Ptr<Player>& /*winner*/) { return false; }
  virtual std::int32_t PlayersOfReplay() { return 0; }  // 0 outside a replay
  virtual void GiveUp() {}
};
