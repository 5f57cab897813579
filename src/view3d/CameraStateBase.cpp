/*
 * Holds what the camera states have in common: setting up on entry, deciding whether other players
 * are told, keeping the camera above the ground and choosing among mixed cameras. SetManager()
 * must come first, since the other methods reach the cameras and the simulator through what it
 * stores. On entry the state looks up its offsetter, which the terrain methods then adjust.
 */
#include "view3d/CameraStateBase.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/Time.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "swing/UIBallSpin.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/MixingCameraChild.hpp"
#include "view3d/VirtualCameraHelper.hpp"

namespace golf {

void CameraStateBase::SetManager(CameraManager& manager) {
  // The simulator is taken over once, so a state doesn't notice if the manager is given another
  // one later.
  mManager = manager;
  mSimulator = manager.mSimulator;
}

CameraManager& CameraStateBase::manager() const { return *mManager; }
Simulator& CameraStateBase::simulator() const { return *mSimulator; }

Ref<VirtualCameraHelper> CameraStateBase::firstCamera() const {
  const CameraManager::Helpers& cameras = manager().GetVirtualCameraHelpers(CameraState());
  return cameras.empty() ? nullptr : cameras.front();
}

void CameraStateBase::OnStateEnter() {
  if (const auto board = UIBallSpin::Instance()) board->DequeueSimulatorBallChangeEvent();
  if (const auto camera = firstCamera()) camera->ChangeFovToDefault();
  // The player record is only touched on the device that has the shot; a watcher or a replay
  // leaves it as it is.
  const Ptr<Player> me = IsNeedSendID() ? TheMatch().MyPlayerData() : nullptr;
  if (me) me->SetCameraState(CameraState());
  findOffsetter();
}

void CameraStateBase::findOffsetter() {
  for (const auto& camera : manager().GetVirtualCameraHelpers(CameraState())) {
    mOffseter = camera->Object().Get<CameraOffsetter>();
  }
}

// --- Telling the other players

bool CameraStateBase::IsNeedSendID() const {
  if (!mSimulator || mSimulator->NowWatchingOtherPlayer() || !mSimulator->IsFocusingSimulator()) return false;
  return !TheMatch().processReconnect && !SceneControler::IsIn(SCENE_TYPE::REPLAY);
}

bool CameraStateBase::NeedSendPacket(PinewickRTNetClass::GolfData& packet) const {
  // When the answer is false the packet stays unfilled, and the template version returns none, so
  // callers test for that before sending.
  if (!IsNeedSendID()) return false;
  packet.UID = LocalPlayer::Instance().UID;
  return true;
}

void CameraStateBase::send(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) {
  // Without a hub the packet is dropped silently.
  if (const auto hub = PacketProxy::Instance()) hub->SendPacket(packet);
}

// --- Cameras

Vector3 CameraStateBase::GetCurrentCameraPosition() const { return manager().mRealCamera->Object().Position(); }

void CameraStateBase::UpdateTerrainHeight() {
  if (!mOffseter) return;
  // Ground at 12 and a minimum of 0.3 ask for a camera height of 12.3.
  UpdateTerrainHeight(TheTerrain().GetSnappedPos(GetCurrentCameraPosition(), true).y + mMinTerrainHeight);
}

void CameraStateBase::UpdateTerrainHeight(float height) {
  if (!mOffseter) return;
  // The height that the camera would have without its present lift: otherwise it would hop up and down with every
  // frame.
  const SceneObject& camera = manager().mRealCamera->Object();
  // The offset counts in the camera's own axes, hence the rotation. A level camera at 10.5 with a
  // lift of 0.5 has an own height of 10: a wanted 10.3 gives a lift of 0.3, a wanted 9 gives 0, as
  // the view is never pushed down.
  const float own = (camera.Position() - camera.Rotation() * mOffseter->m_Offset).y;
  mOffseter->m_Offset = {0, std::max(height - own, 0.0f), 0};
}

void CameraStateBase::SelectMixChild(int index) {
  // The mixer is found through the rig by the state's name. Without a rig, a camera or a mixer the
  // call does nothing.
  const auto rig = manager().mStateDrivenCamera;
  const Ref<CameraView> camera = rig ? rig->CameraOf(StateName()) : nullptr;
  const Ref<MixingCamera> mixer = camera ? camera->Object().Get<MixingCamera>() : nullptr;
  if (mixer) mixer->Select(index);
}

Ref<MixingCameraChild> CameraStateBase::FindCurrentMixChild() const {
  const Ref<MixingCamera> mixer = Object().Get<MixingCamera>();
  const Ref<CameraView> child = mixer ? mixer->Child(mixer->Selected()) : nullptr;
  return child ? child->Object().Get<MixingCameraChild>() : nullptr;
}

void CameraStateBase::StartFovDecrease(float share, float seconds) {
  if (const auto camera = firstCamera()) camera->StartFovDecrease(share, seconds);
}

void CameraStateBase::ResetFovToDefault(float seconds) {
  if (const auto camera = firstCamera()) camera->ChangeFovToDefault(seconds);
}

std::string CameraStateBase::CurLog() const {
  // The simulator's type is the last argument but is printed first; it stays empty before
  // SetManager().
  return FormatText("Simulator:{3} Type:{0} Time:{1} Frame:{2}", StateName(), Time::SinceStart(), Time::Frame(),
                    mSimulator ? EnumName(mSimulator->mSimulatorType) : "");
}

}  // namespace golf
