#pragma once

#include <vector>

#include "protocol/battle/GolfData.hpp"
#include "serialization/Union.hpp"

// The packets that travel, in one list for each source file that makes their code.
namespace PinewickRTNetClass {

using PacketList = std::vector<UnionMember<GolfDataBase>>;

PacketList CameraPackets();
PacketList HolePackets();
PacketList LoginPackets();
PacketList ResultPackets();
PacketList RoomPackets();
PacketList ShotPackets();

}  // namespace PinewickRTNetClass
