/*
 * Shortens the guide in camera packets that carry one, and lists the packet types of this group
 * for the packet union.
 */
#include "protocol/battle/CameraPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

namespace {

template <class T>
Ptr<GolfDataBase> shortened(const Ptr<GolfDataBase>& packet, std::size_t bytes) {
  constexpr std::size_t bytesOfPoint = 16;
  // Rounds up to whole points, so at least the wanted bytes go: 20 bytes take 2 points, 16 take 1.
  const std::size_t points = (bytes + bytesOfPoint - 1) / bytesOfPoint;
  const Ptr<T> original = packet.As<T>();
  if (!original || original->Points.OrEmpty().size() < points) return nullptr;
  // The points are cut from a copy, so the packet passed in keeps its full guide.
  const Ptr<T> copy = Ptr<T>::Make(*original);
  copy->Points->resize(copy->Points->size() - points);
  return copy;
}

}  // namespace

Ptr<GolfDataBase> WithShorterGuide(const Ptr<GolfDataBase>& packet, std::size_t bytes) {
  // A packet of another type gives null here, and the second type is then tried.
  if (const auto entered = shortened<CameraStateImpactEnter>(packet, bytes)) return entered;
  return shortened<CameraStateAimDragUpdate>(packet, bytes);
}

PacketList CameraPackets() {
  return MembersOf<GolfDataBase, CameraSync, CameraStateAimEnter, CameraStateAimSecondEnter, CameraStateAimBeginDrag,
                   CameraStateAimDrag, CameraStateAimEndDrag, CameraStateAimPinch, CameraStateAimRotate,
                   CameraStateImpactEnter, CameraStateImpactExit, CameraStateImpactBeginDrag, CameraStateImpactDrag,
                   CameraStateImpactEndDrag, CameraStatePuttingEnter, CameraStatePuttingExit,
                   CameraStatePuttingBeginDrag, CameraStatePuttingDrag, CameraStatePuttingEndDrag,
                   CameraStateAimDragUpdate, SpinControl, ChangeBall, EquipBall, ChangeBag, EquipBag>();
}

}  // namespace PinewickRTNetClass
