/*
 * Sets up the two views, the extra light and the impact sounds, starts and stops the views, and
 * passes on the packets that wait with the players. When the camera of mFocusing is in its
 * OBSERVER state, that view takes the packets of all players; otherwise it takes those of its own
 * player, and processOthers deals with the players whom no view watches. StartProcessPacket and
 * StopProcessPacket switch this on and off and collect log lines, which ProcessPacket writes out
 * once logging is on. CanProcess only answers the match and takes nothing from a queue. mFocusing
 * has to be set, while mObserving may be missing.
 */
#include "shot/SimulatorManager.hpp"

#include <exception>

#include "battle/ProcessLog.hpp"
#include "engine/Scenes.hpp"
#include "engine/Template.hpp"
#include "engine/cameras/VirtualCamera.hpp"
#include "engine/host/StackTrace.hpp"
#include "engine/shows/Light.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/CriticalError.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/PacketId.hpp"
#include "shot/Simulator.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/ImpactSoundPlayer.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"
#include "view3d/helpers/Facing.hpp"

COMPONENT(SimulatorManager)

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::GOLF_DATA_ID;

void SimulatorManager::OnWake() {
  golf::Simulator::SetViewer(mFocusing, mObserving);
  if (mObserving) mObserving->mSimulatorType = WATCH_TYPE::OBSERVING;
  // A light set in the scene is kept as it is. Either way it starts switched off.
  if (!mSubLight) {
    mSubLight = SceneObject::Create("SubLight", &Object()).Add<Light>();
    mSubLight->Object().SetRotation(Quaternion::LookRotation({-0.6f, -0.5f, 0.6f}));
    mSubLight->Intensity = 0.3f;
  }
  mSubLight->SetEnabled(false);
  // Created inactive, so that the sound player has its gauges and its blanks filled before it
  // wakes.
  SceneObject& sounds = SceneObject::Create("ImpactSounds", &Object(), false);
  ImpactSoundPlayer& player = sounds.Add<ImpactSoundPlayer>();
  player.gaugeImpact = mFocusing->mGaugeImpact;
  player.gaugePutting = mFocusing->mGaugePutting;
  Templates::FillBlanks(player);
  sounds.SetActive(true);
}

// --- The views

bool SimulatorManager::IsFocusingPlayer(std::int64_t player) const {
  return mFocusing && mFocusing->CurrentWatchPlayerUID() == player;
}

bool SimulatorManager::IsMyPlayerFocusing() const { return IsFocusingPlayer(LocalPlayer::Instance().UID); }

// When both views follow the same player, the focusing one is returned.
Ref<golf::Simulator> SimulatorManager::GetSimulator(std::int64_t player) const {
  if (IsFocusingPlayer(player)) return mFocusing;
  return mObserving && mObserving->CurrentWatchPlayerUID() == player ? mObserving : nullptr;
}

void SimulatorManager::StartSimul() {
  // The view comes on before the still camera from StopAll is destroyed, so that there is a camera
  // throughout.
  mFocusing->SetActive(true);
  if (_stillEye) _stillEye->Object().Destroy();
  if (mObserving) mObserving->SetActive(false);
  TheTerrain().Init(TheMatch().TeeIdx);
  const Ref<HolePreset>& hole = HolePreset::Instance();
  if (hole && hole->mEffectRoot) hole->mEffectRoot->GetOrAdd<BillBoardPlane>();
  mFocusing->mBallRenderer->InitBallScale();
}

// Ball and gauges are stopped while their view is still active, and only then is it switched off.
void SimulatorManager::StopAll() {
  mFocusing->mBallRenderer->StopBallRender();
  mFocusing->ClearGesture();
  mFocusing->SetActive(false);
  // A camera in the same place goes on showing the course to the player.
  if (!_stillEye) _stillEye = SceneObject::Create("StillEye", &Object()).Add<Camera>();
  // The pose is copied at each stop, since the camera may have moved since the last one; the still
  // camera itself is made once and reused until StartSimul.
  CameraPose::Of(*mFocusing->mCameraManager->mRealCamera).ApplyTo(*_stillEye);
  if (const auto marks = UiBallMarkController::Instance()) marks->StopAllBallMove();
}

// --- Packets

void SimulatorManager::StartProcessPacket() {
  _isProcessing = true;
  logSwitch("StartProcessPacket");
}

void SimulatorManager::StopProcessPacket() {
  // A second stop in a row does nothing and leaves no lines in the log.
  if (!std::exchange(_isProcessing, false)) return;
  logSwitch("StopProcessPacket");
}

// Only collects lines: the switch itself, the state of the match's packets and the call stack.
// They wait here because logging may not be on yet.
void SimulatorManager::logSwitch(std::string_view what) {
  const auto scenes = SceneControler::Instance();
  _processOnOffLog.push_back(FormatText("SimulatorManager {0} SCENE:{1} HOLE:{2}", what,
                                        scenes ? scenes->curScene() : SCENE_TYPE::COUNT, Scenes::Active().Name()));
  _processOnOffLog.push_back(TheMatch().GetPacketLog());
  _processOnOffLog.push_back(StackTrace());
}

void SimulatorManager::ProcessPacket() {
  if (!_isProcessing) return;
  // Packets stay in the players' queues during a reconnect, and a later call takes them.
  if (TheMatch().processReconnect) {
    return ProcessLog("SimulatorManager ProcessPacket fail IsProcessReconnect:{0}", TheMatch().processReconnect);
  }
  if (golf::PacketProxy::IsProcessLogOn()) {
    // The member is emptied before the loop, so each line is written once.
    for (const std::string& line : std::exchange(_processOnOffLog, {})) golf::PacketProxy::ProcessLog(line);
    mFocusing->mCameraManager->GetLog();
  }
  ProcessLog("SimulatorManager ProcessPacket start");
  try {
    // An observing camera shows the whole course, so the view empties all queues itself. Calling
    // processOthers as well would have two loops take from the same queues.
    if (mFocusing->mCameraManager->CurState() == CAMERA_STATE::OBSERVER) {
      mFocusing->ProcessPacketOnObserving();
    } else {
      mFocusing->ProcessPacket();
      processOthers();
    }
  } catch (const std::exception& error) {
    // Errors within a single packet are caught closer to it. What arrives here comes from the
    // steps around them, such as a test that fails, and also ends the match on this device.
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::SIMULATOR_MANAGER_PROCESS_PACKET, nullptr, "", &error);
    CriticalError::ClearPacketAndRestartApp();
  }
  ProcessLog("SimulatorManager ProcessPacket end");
}

void SimulatorManager::processOthers() {
  ProcessLog("SimulatorManager ProcessPacketNPC start");
  const auto marks = UiBallMarkController::Instance();
  // Without ball marks nothing is popped, and the packets go on waiting.
  if (!marks) return ProcessLog("SimulatorManager ProcessPacketNPC fail UiBallMarkController.Instance:False");
  for (const Ptr<Player>& player : TheMatch().Players()) {
    ProcessLog("SimulatorManager ProcessPacketNPC step1 Player:{0}", player->Name());
    if (!IsWatchingPlayer(player->UserUID)) {
      processOther(*player, *marks);
    } else {
      ProcessLog("SimulatorManager ProcessPacketNPC IsWatchingPlayer continue player:{0} watching:{1}", player->UserUID,
                 mFocusing->CurrentWatchPlayerUID());
    }
  }
  ProcessLog("SimulatorManager ProcessPacketNPC end");
}

void SimulatorManager::processOther(Player& player, UiBallMarkController& marks) {
  using enum CriticalError::ErrorType;
  Packet packet;  // none before the first one
  try {
    // Looks before it takes, so a packet that has to wait stays at the front and the order holds.
    // The player changes first, then his ball mark. Both tests are repeated for each packet,
    // because the one before may have changed whom a view watches.
    while (const Packet next = player.PeekFrontPacket()) {
      if (IsWatchingPlayer(player.UserUID) || !canProcessOther(next)) return;  // the view takes the rest of his packets
      ProcessLog("SimulatorManager ProcessPacketNPC step2");
      packet = player.PopFrontPacket();
      player.ProcessPacket(packet);
      marks.ProcessPacket(packet, false);
    }
  } catch (const std::exception& error) {
    // An empty packet means that the test of the first one failed. Later the last packet taken is
    // reported, even if it was the test of the next one that threw.
    CriticalError::SendErrorStackTrace(
        packet ? SIMULATOR_NPC_PROCESS_PACKET_CRASH : SIMULATOR_MANAGER_NPC_CAN_PROCCESS_PACKET_CRASH, packet, "",
        &error);
    CriticalError::ClearPacketAndRestartApp();
  }
}

// What follows a shot is seen when its ball has come to rest. Where players take turns, the next one begins when the
// last ball has.
bool SimulatorManager::canProcessOther(const Packet& packet) const {
  // Instance() needs no check here, because processOthers returns early without it.
  if (!UiBallMarkController::Instance()->CanProcess(packet->PlayerUID())) {
    return ProcessLog("SimulatorManager ProcessPacketNPC UiBallMarkController.Instance.CanProcess continue"), false;
  }
  ProcessLog("SimulatorManager CanProcessNPC start");
  const bool isSetup =
      packet->mID == GOLF_DATA_ID::CMD_PacketCSNtSetupShot || packet->mID == GOLF_DATA_ID::CMD_PacketCSAckSetupShot;
  const auto mode = TheMatch().GetGameMode();
  if (isSetup && (IsOneVsOne(mode) || IsFourBalls(mode))) {
    const Ptr<Player> watched = mFocusing->CurrentWatchPlayer();
    // The packet comes from another player, yet the watched one is asked: his turn must be over
    // before a new one is set up.
    if (watched && !watched->CanProcess(packet)) {
      ProcessLog(
          "SimulatorManager CanProcessNPC fail null != mFocusing.CurrentWatchPlayer:True "
          "&&!mFocusing.CurrentWatchPlayer.CanProcess(packet)");
      return false;
    }
    // A ball still flying on the full screen holds back the next turn.
    if (mFocusing->mBallRenderer->IsRender()) {
      return ProcessLog("SimulatorManager CanProcessNPC fail mFocusing.mBallRenderer.IsRender:True"), false;
    }
  }
  return ProcessLog("SimulatorManager CanProcessNPC success"), true;
}

bool SimulatorManager::CanProcess(const Packet& packet) const {
  // What a player does with camera, gauges and equipment is only for the views. They have their own rules for it, and
  // by now they are done: here those rules would hold up everything behind such a packet.
  const bool isForViews = bool(packet.As<PinewickRTNetClass::GolfData>());
  // No previous packet is given, so the view doesn't test the distance in time between packets.
  if (!isForViews && !mFocusing->CanProcess(nullptr, packet)) {
    return ProcessLog("SimulatorManager CanProcess fail mFocusing.CanProcess"), false;
  }
  const Ptr<Player> player = TheMatch().GetPlayerByUID(packet->PlayerUID());
  // A sender who isn't among the players holds nothing up.
  if (player && !player->CanProcess(packet)) {
    return ProcessLog("SimulatorManager CanProcess fail player.CanProcess"), false;
  }
  return ProcessLog("SimulatorManager CanProcess success"), true;
}
