/*
 * Lists NtEndGame, alone in its group, for the union in GolfData.cpp.
 */
#include "protocol/battle/ResultPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList ResultPackets() { return MembersOf<GolfDataBase, NtEndGame>(); }

}  // namespace PinewickRTNetClass
