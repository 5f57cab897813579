#pragma once

#include "battle/CameraPackets.hpp"
#include "battle/PacketQueue.hpp"
#include "battle/ShotPackets.hpp"

// What a player did last with camera, gauges and club: enough to show the view of that player to somebody who turns to
// it in the middle of a shot.
struct CurrentCameraSync {
  golf::PacketQueue mPacketSync;
  golf::PacketQueue mPacketCamera;
  golf::PacketQueue mPacketDrag;
  golf::PacketQueue mTakeShotComplete;
  Ptr<PinewickRTNetClass::SpinControl> mSpinControl;
  Ptr<PinewickRTNetClass::AckSetupShot> mAckSetup;
};
