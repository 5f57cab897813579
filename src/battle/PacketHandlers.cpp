#include "battle/PacketHandlers.hpp"

#include "engine/host/Log.hpp"

namespace PinewickRTNetClass {

void LogPacketMismatch(const GolfDataBase& packet) {
  Log::Warning("a battle packet is of another class than its id says: " + EnumName(packet.mID));
}

}  // namespace PinewickRTNetClass
