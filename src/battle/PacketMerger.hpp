#pragma once

#include <vector>

#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

namespace golf {

// Thins out the camera packets of a player while a match is being restored: of a burst only the newest counts.
class PacketMerger {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  // True when the packet is held here, in place of older ones of its kind.
  bool Merge(const Packet& packet);
  // Lets go of the packets held. With `checkTime` all are kept when the last time was a moment ago.
  std::vector<Packet> Clear(bool checkTime);

  // Clocks go past the merger.
  static bool IgnorePacket(PinewickRTNetClass::GOLF_DATA_ID id);

 private:
  std::vector<Packet> _held;
  float _lastClearTime = 0;  // in seconds since the scene was loaded
};

}  // namespace golf
