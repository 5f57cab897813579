#include "protocol/battle/GolfData.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

const Union<GolfDataBase>& GolfDataBase::Members() {
  static const Union<GolfDataBase> members(
      "PinewickRTNetClass.GolfDataBase",
      {CameraPackets(), LoginPackets(), RoomPackets(), ShotPackets(), ResultPackets()});
  return members;
}

}  // namespace PinewickRTNetClass

template struct Format<PinewickRTNetClass::GolfData>;
