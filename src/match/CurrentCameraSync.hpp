#pragma once

#include "battle/PacketQueue.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"

// What a player did last with camera, gauges and club: enough to show the view of that player to somebody who turns to
// it in the middle of a shot.
struct CurrentCameraSync {
  // Takes every packet of the player and keeps what still counts.
  void ProcessPacekt(const golf::PacketQueue::Packet& packet);
  void Clear();

  // With true, only the last of several packets of one kind in a row.
  golf::PacketQueue mPacketSync{true};
  golf::PacketQueue mPacketDrag{true};
  golf::PacketQueue mTakeShotComplete{true};  // until the ball rests
  golf::PacketQueue mPacketCamera;
  Ptr<PinewickRTNetClass::SpinControl> mSpinControl;
  Ptr<PinewickRTNetClass::AckSetupShot> mAckSetup;
};
