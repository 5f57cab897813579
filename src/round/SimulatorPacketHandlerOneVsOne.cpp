/*
 * Turns the packets of a turn into calls on the view of the course. The constructor fills one
 * table with a handler for each packet type it follows, and ProcessPacketPlayer passes each packet
 * to that table. CanProcess and NeedInterpolationProcess change nothing; they answer from the
 * packet's id and the state of the view. The handlers hold references to the simulator and to this
 * object, so the simulator must outlive the table.
 */
#include "round/SimulatorPacketHandlerOneVsOne.hpp"

#include <exception>

#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "match/CriticalError.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/FollowDrag.hpp"
#include "round/SceneGame.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/AimControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/AimStates.hpp"
#include "view3d/states/SwingStates.hpp"

using namespace PinewickRTNetClass;

namespace {

// Whether there can be such a club, ball and aim.
bool isSound(CLUB_TYPE club, Vector3 ball, Vector3 aim = {}) {
  // A caller that gives no aim, as the putt does, has its club and ball tried with a default
  // Vector3 as the destination.
  SwingInfo swing(club);
  swing.srcPos = ball;
  swing.destPos = aim;
  return SwingInfoEx::CanFly(swing);
}

}  // namespace

SimulatorPacketHandlerOneVsOne::SimulatorPacketHandlerOneVsOne(golf::Simulator& simulator) : _simulator(simulator) {
  followCamera();
  followDrags();
  followMatch();
}

// The lambdas capture a local reference by reference, which binds them to the simulator itself, so
// they stay valid after this method has returned.
void SimulatorPacketHandlerOneVsOne::followCamera() {
  golf::Simulator& view = _simulator;
  // A packet without swing data leaves the aim as it was. An impact packet still switches the
  // camera in that case, because only this step is skipped.
  const auto refreshAim = [&view](const Ptr<SwingInfo>& aimed) {
    if (aimed) view.RefreshAim(aimed->srcPos, aimed->destPos, aimed->club, true, true);
  };
  _handlers.On<CameraSync>([&view](const CameraSync& sync) {
    if (HasUsableNumbers(sync)) view.mCameraManager->CopyToVirtualCamera(sync, sync.mCamera);
  });
  _handlers.On<CameraStateAimEnter>([&view](const CameraStateAimEnter& aim) {
    // The check stands before the first change, so a refused packet moves neither the ball, the
    // aim marks nor the camera.
    if (!isSound(aim.mClub, aim.mSrc, aim.mDst)) return;
    view.mBallRenderer->Reset(aim.mSrc);
    view.mAimControler->SnapCircleToTerrain(aim.mSrc, aim.mDst, aim.mClub);
    view.mAimControler->SnapArrowToTerrain(aim.mDst);
    view.mCameraManager->Play(CAMERA_STATE::AIM, true);
  });
  _handlers.On<CameraStateAimSecondEnter>([&view](const CameraStateAimSecondEnter& aim) {
    view.RefreshAim(aim.mSrc, aim.mDst, aim.mClub, true, true);
    // A player who comes back gets a new camera: during the intro his was still on its way.
    const bool isMine = LocalPlayer::Instance().Is(aim.UID);
    // Both aim cameras take the sent pose before AIM_SECOND is played. Without a usable pose, or
    // for the local player, the state is played with the cameras as they stand.
    if (!isMine && aim.mSync && HasUsableNumbers(*aim.mSync)) {
      view.mCameraManager->CopyToVirtualCamera(*aim.mSync, CAMERA_STATE::AIM);
      view.mCameraManager->CopyToVirtualCamera(*aim.mSync, CAMERA_STATE::AIM_SECOND);
    }
    view.mCameraManager->Play(CAMERA_STATE::AIM_SECOND, true);
  });
  _handlers.On<CameraStateAimDragUpdate>([=](const CameraStateAimDragUpdate& aim) { refreshAim(aim.Data); });
  _handlers.On<CameraStateImpactEnter>([=, &view](const CameraStateImpactEnter& impact) {
    refreshAim(impact.Data);
    view.mCameraManager->Play(impact.mCamreaState);
  });
  _handlers.On<CameraStatePuttingEnter>([&view](const CameraStatePuttingEnter& putt) {
    if (!isSound(putt.mClub, putt.mSrc)) return;
    view.mTrajectoryData->SetClubType(putt.mClub);
    view.mBallRenderer->Reset(putt.mSrc);
    view.mCameraManager->Play(CAMERA_STATE::PUTTING_AIM);
  });
}

// Each call pairs a lookup of the camera state with the step to run on it. The lookup is handed
// over as a function, so no state has to exist while the table is being filled.
void SimulatorPacketHandlerOneVsOne::followDrags() {
  const auto aim = [this](auto&) {
    return _simulator.mCameraManager->GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  };
  FollowDrag<CameraStateAimBeginDrag>(_handlers, aim, [](auto& state, auto& drag) { state.BeginDrag(drag.state); });
  FollowDrag<CameraStateAimDrag>(_handlers, aim,
                                 [](auto& state, auto& drag) { state.Drag(drag.state, drag.srcPos, drag.destPos); });
  FollowDrag<CameraStateAimEndDrag>(_handlers, aim, [](auto& state, auto&) { state.EndDrag(); });
  FollowDrag<CameraStateAimPinch>(_handlers, aim, [](auto& state, auto& pinch) { state.Pinch(pinch.move); });
  FollowDrag<CameraStateAimRotate>(_handlers, aim,
                                   [](auto& state, auto& turn) { state.Rotation(turn.euler, turn.touch, turn.angle); });

  // The aim and the putt each have one fixed camera state, but a swing names its own in the
  // packet, so the same three handlers serve whichever impact state is being dragged.
  const auto swing = [this](auto& drag) {
    return _simulator.mCameraManager->GetCameraState<golf::CameraStateImpact>(drag.mCamreaState);
  };
  FollowDrag<CameraStateImpactBeginDrag>(
      _handlers, swing, [](auto& state, auto& drag) { state.BeginDrag(drag.mDragState, drag.mArrowAngle); });
  FollowDrag<CameraStateImpactDrag>(_handlers, swing, [](auto& state, auto& drag) {
    state.Drag(drag.mDragState, drag.mCast, drag.mPower, drag.mCurlAngle, drag.mDragBall, drag.mDragRate);
  });
  // The end of a swing or putt hands over the whole packet through WaitEndDrag, while the end of
  // an aim drag needs no data.
  FollowDrag<CameraStateImpactEndDrag>(_handlers, swing, [](auto& state, auto& drag) { state.WaitEndDrag(drag); });

  const auto putt = [this](auto&) {
    return _simulator.mCameraManager->GetCameraState<golf::CameraStatePutting>(CAMERA_STATE::PUTTING);
  };
  FollowDrag<CameraStatePuttingBeginDrag>(_handlers, putt,
                                          [](auto& state, auto& drag) { state.BeginDrag(drag.mDragState); });
  FollowDrag<CameraStatePuttingDrag>(_handlers, putt, [](auto& state, auto& drag) {
    state.Drag(drag.mDragState, drag.mCast, drag.mPower, drag.mCurlAngle, drag.mDragBall);
  });
  FollowDrag<CameraStatePuttingEndDrag>(_handlers, putt, [](auto& state, auto& drag) { state.WaitEndDrag(drag); });
}

void SimulatorPacketHandlerOneVsOne::followMatch() {
  SceneGame::HearTurns(_handlers);
  _handlers.On<NtTakeShotComplete>([this](const Ptr<NtTakeShotComplete>& shot) {
    // A setup that still waits would take the ball out of the air.
    if (const auto scene = SceneGame::Instance()) scene->FinishSetup();
    _simulator.NtTakeShotComplete(shot, _useTimeOffset);
    // A turn ends in one of two places: here at once for TIME_OVER, or in the next handler when
    // the report of the ball at rest comes in. A shot without data does not count as time over.
    const bool isTimeOver = shot->Data && shot->Data->shotType == SHOT_TYPE::TIME_OVER;
    if (isTimeOver) TheMatch().TurnFinish(shot->UID);
  });
  _handlers.On<NtBallFlightSync>([](const NtBallFlightSync& rest) { TheMatch().TurnFinish(rest.UID); });
  _handlers.On<NtShotLimitCountdown>([](const NtShotLimitCountdown& clock) {
    const auto views = SimulatorManager::Instance();
    const auto board = IngameLeaderBoard::Instance();
    // A countdown for a player who is not in focus is dropped, so the board shows only the clock
    // of the one being watched.
    if (board && views && views->IsFocusingPlayer(clock.PlayerUID())) board->UpdateShotLimitCountDown(clock);
  });
}

// Runs before the setup's own handlers. The finished marks are cleared only if the match reports
// the turn as finished, but the red frame goes in either case.
void SimulatorPacketHandlerOneVsOne::beginTurn() {
  MatchManager& match = TheMatch();
  if (match.IsTurnFinish(0)) match.TurnFinishClear();
  if (const auto timer = UIIngameTimer::Instance()) timer->ShowRedFrame(false);
}

bool SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  // The handlers receive only the packet, so the flag has to be stored before the dispatch; the
  // shot handler reads it from there.
  _useTimeOffset = useTimeOffset;
  try {
    if (packet->mID == NtSetupShot::Id || packet->mID == AckSetupShot::Id) beginTurn();
    return _handlers.Handle(packet);
  } catch (const std::exception& error) {
    // The simulator is held by reference and cannot be null, hence the fixed false. The other
    // three values tell which part of the view was absent when the handler threw.
    const std::string missing = FormatText(
        "OneVsOne ProcessPacketPlayer Packet[{0}] simulator null[{1}] aimController null [{2}] acameraManager "
        "null[{3}] "
        "ballRenderer null[{4}]",
        packet->mID, false, !_simulator.mAimControler, !_simulator.mCameraManager, !_simulator.mBallRenderer);
    // The report goes out before the packets are cleared and the app restarts.
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::SIMULATOR_ONEVSONE_PROCESS_PACKET_CRASH, packet,
                                       missing, &error);
    CriticalError::ClearPacketAndRestartApp();
    return true;
  }
}

bool SimulatorPacketHandlerOneVsOne::NeedInterpolationProcess(GOLF_DATA_ID id) const {
  // Only the moves between the start and the end of a drag qualify. The packets that begin or end
  // one answer false.
  return id == GOLF_DATA_ID::CAMERA_AIM_SECOND_DRAG || id == GOLF_DATA_ID::CAMERA_IMPACT_DRAG ||
         id == GOLF_DATA_ID::CAMERA_PUTTING_DRAG;
}

bool SimulatorPacketHandlerOneVsOne::CanProcess(const Packet& packet) const {
  const Ref<BallRenderer>& ball = _simulator.mBallRenderer;
  // A ball counts as seen to the end once it is no longer drawn or has dropped into the cup.
  const auto isSeenToEnd = [&ball] { return !ball->IsRender() || ball->mMoveInfo.mHolein; };
  switch (packet->mID) {
    case GOLF_DATA_ID::CAMERA_PUTTING_BEGIN_DRAG: {  // or the setup would put the gauge away again
      const auto scene = SceneGame::Instance();
      return !scene || !scene->IsSetupWaiting();
    }
    case GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete:
      return ball->mMoveInfo.CanReceiveTakeshot();
    case GOLF_DATA_ID::CMD_PacketCSNtSetupShot:
      return isSeenToEnd();
    case GOLF_DATA_ID::CMD_PacketCSNtPlayComplete: {
      const auto over = PacketAs<NtPlayComplete>(packet);
      // The condition covers both tests before the question mark. A holed ball has its own rule,
      // and a hole that ended otherwise waits like a setup does.
      return over && over->IsHoleInSuccess ? ball->mMoveInfo.CanReceivePlayComplete() : isSeenToEnd();
    }
    case GOLF_DATA_ID::CMD_PacketCSNtEndGame:
      // Stricter than for a setup: a holed ball that is still drawn lets a setup through but holds
      // back the end of the game.
      return !ball->IsRender();
    default:
      return true;
  }
}
