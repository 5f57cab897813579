#pragma once

#include "battle/PacketQueue.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"

namespace PinewickRTNetClass {
struct AckSetupShot;
struct SpinControl;
}  // namespace PinewickRTNetClass

// What a player did last with camera, gauges and club: enough to show the view of that player to somebody who turns to
// it in the middle of a shot.
class CurrentCameraSync {
 public:
  CurrentCameraSync();

  // Takes every packet of the player and keeps what still counts.
  void ProcessPacekt(const golf::PacketQueue::Packet& packet);
  void Clear();

  Signal<PinewickRTNetClass::GOLF_DATA_ID> WhenProcessPacket;  // only those that count here

  bool IsBallSpinUiOpened() const;
  Vector3 GetSpinAngle() const;

  // With true, only the last of several packets of one kind in a row.
  golf::PacketQueue mPacketSync{true};
  golf::PacketQueue mPacketDrag{true};
  golf::PacketQueue mPacketCamera;
  golf::PacketQueue mTakeShotComplete;  // until the ball rests
  const Ptr<PinewickRTNetClass::SpinControl> mSpinControl;
  Ptr<PinewickRTNetClass::AckSetupShot> mAckSetup;
};
