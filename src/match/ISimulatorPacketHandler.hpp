#pragma once

#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

// Applies the packets of the player whom a view watches to that view, by the rules of a mode.
class ISimulatorPacketHandler {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  virtual ~ISimulatorPacketHandler() = default;

  // True when the packet was applied. With the time offset a shot is shown as late as the packet is.
  virtual bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) = 0;
  // Whether packets of this kind keep the distance in time at which they were sent.
  virtual bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID id) const = 0;
  virtual bool CanProcess(const Packet& packet) const = 0;
};
