/*
 * Lists the five packets that carry a shot from setup to finished hole, as members under
 * GolfDataBase.
 */
#include "protocol/battle/ShotPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList ShotPackets() {
  return MembersOf<GolfDataBase, NtSetupShot, AckSetupShot, NtTakeShotComplete, NtBallFlightSync, NtPlayComplete>();
}

}  // namespace PinewickRTNetClass
