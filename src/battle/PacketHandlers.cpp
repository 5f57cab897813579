/*
 * Compares a packet's id with the one that a fresh instance of its class carries.
 */
#include "battle/PacketHandlers.hpp"

#include <memory>
#include <typeindex>

#include "engine/host/Log.hpp"
#include "serialization/Union.hpp"

namespace PinewickRTNetClass {

void LogPacketMismatch(const GolfDataBase& packet) {
  Log::Warning("a battle packet is of another class than its id says: " + EnumName(packet.mID));
}

bool IsWhatItSays(const GolfDataBase& packet) {
  // Built once, at the first call, by making one instance of each listed class.
  static const auto idOf = [] {
    std::unordered_map<std::type_index, GOLF_DATA_ID> ids;
    for (const auto& member : GolfDataBase::Members().All()) {
      ids.emplace(member.Class, std::unique_ptr<GolfDataBase>(member.New())->mID);
    }
    return ids;
  }();
  const auto own = idOf.find(typeid(packet));
  // A class that isn't in the table passes; only a known class with another id fails.
  return own == idOf.end() || own->second == packet.mID;
}

}  // namespace PinewickRTNetClass
