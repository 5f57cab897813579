/*
 * Keeps those camera and shot packets that still describe what a player sees now. ProcessPacekt
 * sorts each packet into a queue or the spin state, throws away what it makes stale, and then
 * tells listeners its id.
 */
#include "match/CurrentCameraSync.hpp"

#include "battle/PacketHandlers.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ShotPackets.hpp"

using namespace PinewickRTNetClass;

CurrentCameraSync::CurrentCameraSync() : mSpinControl(Ptr<SpinControl>::Make()), mAckSetup(Ptr<AckSetupShot>::Make()) {}

bool CurrentCameraSync::IsBallSpinUiOpened() const { return mSpinControl->mOpenDialog; }

Vector3 CurrentCameraSync::GetSpinAngle() const { return mSpinControl->mBallAngle; }

// Leaves mAckSetup alone, and empties the spin state in place, so mSpinControl stays the same
// object.
void CurrentCameraSync::Clear() {
  for (golf::PacketQueue* queue : {&mPacketSync, &mPacketDrag, &mTakeShotComplete, &mPacketCamera}) queue->Clear();
  *mSpinControl = {};
}

// Whoever turns to the player sees his aim where it is now, not where it was at first.
static void moveAim(golf::PacketQueue& camera, const Ptr<CameraStateAimDragUpdate>& moved) {
  const auto entered = PacketAs<CameraStateAimSecondEnter>(camera.GetLast());
  if (!entered || !moved || !moved->Data) return;
  // A copy, because the queued packet may be held elsewhere too and must not change there.
  const auto now = Ptr<CameraStateAimSecondEnter>::Make(*entered);
  now->mSrc = moved->Data->srcPos;
  now->mDst = moved->Data->destPos;
  now->mClub = moved->Data->club;
  camera.Clear();
  camera.Enqueue(now);
}

void CurrentCameraSync::ProcessPacekt(const golf::PacketQueue::Packet& packet) {
  using enum GOLF_DATA_ID;
  switch (packet->mID) {
    case CAMERA_SYNC:
      mPacketSync.Enqueue(packet);
      break;
    case CAMERA_AIM_ENTER:
    case CAMERA_AIM_SECOND_ENTER:
    case CAMERA_IMPACT_ENTER:
    case CAMERA_PUTTING_ENTER:
      // A new camera state makes earlier drags, shots and states stale, so mPacketCamera holds
      // just the latest one.
      mPacketDrag.Clear();
      mPacketCamera.Clear();
      mTakeShotComplete.Clear();
      mPacketCamera.Enqueue(packet);
      break;
    case CAMERA_AIM_SECOND_BEGIN_DRAG:
    case CAMERA_IMPACT_BEGIN_DRAG:
    case CAMERA_PUTTING_BEGIN_DRAG:
      // A new drag drops the one before, then falls through to be queued as the first of its own.
      mPacketDrag.Clear();
      [[fallthrough]];
    case CAMERA_AIM_SECOND_DRAG:
    case CAMERA_IMPACT_DRAG:
    case CAMERA_PUTTING_DRAG:
      mPacketDrag.Enqueue(packet);
      break;
    case CAMERA_AIM_SECOND_END_DRAG:
    case CAMERA_IMPACT_END_DRAG:
    case CAMERA_PUTTING_END_DRAG:
      // Nothing of a finished drag is kept, not even its end.
      mPacketDrag.Clear();
      break;
    case CAMERA_AIM_DRAG_UPDATE:
      moveAim(mPacketCamera, PacketAs<CameraStateAimDragUpdate>(packet));
      break;
    case SPIN_CONTROL:
      if (const auto spin = PacketAs<SpinControl>(packet)) *mSpinControl = *spin;
      break;
    case CMD_PacketCSNtSetupShot:
      Clear();
      break;
    case CMD_PacketCSAckSetupShot:
      Clear();
      mAckSetup = PacketAs<AckSetupShot>(packet);
      break;
    case CMD_PacketCSNtTakeShotComplete:
      mTakeShotComplete.Enqueue(packet);
      break;
    case CMD_PacketCSNtBallFlightSync:
      mTakeShotComplete.Dequeue();
      break;
    default:
      // Other packets change nothing here, so listeners don't hear of them.
      return;
  }
  // Raised last, so that listeners already find the new state.
  WhenProcessPacket.Raise(packet->mID);
}
