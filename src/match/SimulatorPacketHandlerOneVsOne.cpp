#include "match/SimulatorPacketHandlerOneVsOne.hpp"

#include "battle/CameraPackets.hpp"
#include "battle/ShotPackets.hpp"
#include "sim/Simulator.hpp"
#include "view3d/BallRenderer.hpp"

using namespace PinewickRTNetClass;

bool SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  if (const auto shot = packet.As<NtTakeShotComplete>()) {
    _simulator.NtTakeShotComplete(shot, useTimeOffset);
    return true;
  }
  if (const auto aim = packet.As<CameraStateAimDragUpdate>(); aim && aim->Data) {
    _simulator.RefreshAim(aim->Data->srcPos, aim->Data->destPos, aim->Data->club, true, true);
    return true;
  }
  return false;
}

bool SimulatorPacketHandlerOneVsOne::NeedInterpolationProcess(GOLF_DATA_ID id) const {
  return id == GOLF_DATA_ID::CAMERA_AIM_SECOND_DRAG || id == GOLF_DATA_ID::CAMERA_IMPACT_DRAG ||
         id == GOLF_DATA_ID::CAMERA_PUTTING_DRAG;
}

bool SimulatorPacketHandlerOneVsOne::CanProcess(const Packet& packet) const {
  return packet->mID != GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete ||
         _simulator.mBallRenderer->mMoveInfo.CanReceiveTakeshot();
}
