/*
 * Joins the six packet lists into one union and gives packet numbers their names.
 */
#include "protocol/battle/GolfData.hpp"

#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

// The leading :: matters: without it this function would call itself without end.
std::string EnumName(GOLF_DATA_ID id) { return ::EnumName(id); }

const Union<GolfDataBase>& GolfDataBase::Members() {
  // Built on the first call, then shared by later ones.
  static const Union<GolfDataBase> members(
      "PinewickRTNetClass.GolfDataBase",
      {CameraPackets(), HolePackets(), LoginPackets(), RoomPackets(), ShotPackets(), ResultPackets()});
  return members;
}

}  // namespace PinewickRTNetClass

template struct Format<PinewickRTNetClass::GolfData>;
