/*
 * Turns a player's packets into what his view shows. Camera packets go through the handlers that
 * the constructor registers, while a completed shot goes straight to the simulator. CanProcess is
 * the gate that keeps such a shot waiting until the ball can take it. The handlers refer to the
 * simulator and don't own it, so it has to outlive this object.
 */
#include "match/SimulatorPacketHandlerOneVsOne.hpp"

#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "swing/AimControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

using namespace PinewickRTNetClass;

namespace {

// Whether there can be such a club, ball and aim.
bool isSound(CLUB_TYPE club, Vector3 ball, Vector3 aim = {}) {
  // A throwaway swing carries the three values, so that the rule for what can fly stays in CanFly
  // alone. A putt gives no aim and is tested with the zero vector.
  SwingInfo swing(club);
  swing.srcPos = ball;
  swing.destPos = aim;
  return SwingInfoEx::CanFly(swing);
}

}  // namespace

// The camera goes where the player's camera went: only there can the gauges follow, and the shot waits for them.
SimulatorPacketHandlerOneVsOne::SimulatorPacketHandlerOneVsOne(golf::Simulator& simulator) : _simulator(simulator) {
  // The handlers below copy this lambda, since the local variable ends with the constructor. A
  // packet without a swing leaves the aim as it was.
  const auto refreshAim = [&simulator](const Ptr<SwingInfo>& aimed) {
    if (aimed) simulator.RefreshAim(aimed->srcPos, aimed->destPos, aimed->club, true, true);
  };
  _handlers.On<CameraStateAimEnter>([&simulator](const CameraStateAimEnter& aim) {
    // An impossible aim is dropped whole: neither ball, markers nor camera move.
    if (!isSound(aim.mClub, aim.mSrc, aim.mDst)) return;
    simulator.mBallRenderer->Reset(aim.mSrc);
    simulator.mAimControler->SnapCircleToTerrain(aim.mSrc, aim.mDst, aim.mClub);
    simulator.mAimControler->SnapArrowToTerrain(aim.mDst);
    simulator.mCameraManager->Play(CAMERA_STATE::AIM, true);
  });
  _handlers.On<CameraStateAimSecondEnter>([&simulator](const CameraStateAimSecondEnter& aim) {
    simulator.RefreshAim(aim.mSrc, aim.mDst, aim.mClub, true, true);
    simulator.mCameraManager->Play(CAMERA_STATE::AIM_SECOND, true);
  });
  _handlers.On<CameraStateAimDragUpdate>([=](const CameraStateAimDragUpdate& aim) { refreshAim(aim.Data); });
  _handlers.On<CameraStateImpactEnter>([=, &simulator](const CameraStateImpactEnter& impact) {
    refreshAim(impact.Data);
    // The camera moves even if the packet brought no swing to aim with.
    simulator.mCameraManager->Play(impact.mCamreaState);
  });
  _handlers.On<CameraStatePuttingEnter>([&simulator](const CameraStatePuttingEnter& putt) {
    if (!isSound(putt.mClub, putt.mSrc)) return;
    simulator.mTrajectoryData->SetClubType(putt.mClub);
    simulator.mBallRenderer->Reset(putt.mSrc);
    simulator.mCameraManager->Play(CAMERA_STATE::PUTTING_AIM);
  });
}

bool SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  // A shot is picked out before the handlers because it alone needs the time offset, which they
  // aren't given.
  if (const auto shot = PacketAs<NtTakeShotComplete>(packet)) {
    _simulator.NtTakeShotComplete(shot, useTimeOffset);
    return true;
  }
  return _handlers.Handle(packet);
}

bool SimulatorPacketHandlerOneVsOne::NeedInterpolationProcess(GOLF_DATA_ID id) const {
  return id == GOLF_DATA_ID::CAMERA_AIM_SECOND_DRAG || id == GOLF_DATA_ID::CAMERA_IMPACT_DRAG ||
         id == GOLF_DATA_ID::CAMERA_PUTTING_DRAG;
}

bool SimulatorPacketHandlerOneVsOne::CanProcess(const Packet& packet) const {
  // Only a completed shot ever has to wait. The packet is read without a test, so it must not be
  // null.
  return packet->mID != GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete ||
         _simulator.mBallRenderer->mMoveInfo.CanReceiveTakeshot();
}
