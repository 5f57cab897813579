/*
 * Gathers the camera, spin, ball and bag packets into one list of `GolfDataBase` members. The
 * template arguments fix that list when the program is compiled, so a new packet of this group
 * joins it only by being named here.
 */
#include "battle/CameraPackets.hpp"

#include "battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList CameraPackets() {
  return MembersOf<GolfDataBase, CameraSync, CameraStateAimEnter, CameraStateAimSecondEnter, CameraStateAimBeginDrag,
                   CameraStateAimDrag, CameraStateAimEndDrag, CameraStateAimPinch, CameraStateAimRotate,
                   CameraStateImpactEnter, CameraStateImpactExit, CameraStateImpactBeginDrag, CameraStateImpactDrag,
                   CameraStateImpactEndDrag, CameraStatePuttingEnter, CameraStatePuttingExit,
                   CameraStatePuttingBeginDrag, CameraStatePuttingDrag, CameraStatePuttingEndDrag,
                   CameraStateAimDragUpdate, SpinControl, ChangeBall, EquipBall, ChangeBag, EquipBag>();
}

}  // namespace PinewickRTNetClass
