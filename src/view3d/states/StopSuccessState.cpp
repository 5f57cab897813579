/*
 * Keeps the camera turned to the cup until the player's hole is over, celebrates, and then lets
 * the camera go on. CheckPlay is asked once on entry and again from NextState until HoleOut()
 * holds; PlayHolein then starts a celebration or goes straight to the hole-out display. Both ways
 * set _playComplete, without which NextState never returns END.
 */
#include "view3d/states/StopSuccessState.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/AchievementManager.hpp"
#include "match/CriticalError.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(golf::CameraStateStopSuccess)

using PinewickRTNetClass::ParResult;
using PinewickRTNetClass::PlayCompleteType;

namespace golf {

void CameraStateStopSuccess::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  _holeInDirector = nullptr;
  _playComplete = false;
  manager().Rotate(CameraState(), TheTerrain().GetHolePos(), GetCurrentCameraPosition());
  CheckPlay();
}

void CameraStateStopSuccess::OnStateExit() { waitForMatch(false); }

// Keeps the player from going on before the server has said that his hole is over.
void CameraStateStopSuccess::waitForMatch(bool wait) {
  // std::exchange gives the old value, so the mask is touched only when the wish changes.
  // CheckPlay may thus ask again and again, and OnStateExit may call this when nothing was waited
  // for.
  if (std::exchange(_isWaiting, wait) != wait) TheNetwork().MaskForcedOnOff(wait);
}

void CameraStateStopSuccess::CheckPlay() {
  const Simulator& view = simulator();
  if (!view.mBallRenderer || !view.mBallRenderer->mMoveInfo.CanPlayHolein()) return;
  const Ptr<Player> player = view.CurrentWatchPlayer();
  if (!player) return;
  try {
    if (player->HoleOut()) {
      waitForMatch(false);
      // NextState keeps calling CheckPlay while the celebration runs; without both conditions it
      // would start anew each time.
      if (!_holeInDirector && !_playComplete) PlayHolein(player);
    } else if (SceneControler::Instance()->curScene() != SCENE_TYPE::TUTORIAL_SINGLE) {
      waitForMatch(true);
    }
  } catch (const std::exception& error) {
    CriticalError::SendErrorStackTrace(
        CriticalError::ErrorType::CHECK_PLAY, nullptr,
        FormatText("Null Check mSimulator:{0} mBallRenderer:{1} mMoveInfo:{2} CurrentWatch:{3} SceneControler:{4} "
                   "ClientNetworkManager:{5}",
                   false, !view.mBallRenderer, view.mBallRenderer->mMoveInfo.Log(), !player,
                   !SceneControler::Instance(), false),
        &error);
    CriticalError::ClearPacketAndRestartApp();
    throw;
  }
}

void CameraStateStopSuccess::PlayHolein(const Ptr<Player>& player) {
  if (IsAllAtOnce(TheMatch().GetGameMode())) Host<HudHost>().ShowMainUi(false);
  const auto over = player->mPlayComplete;
  if (over && over->FinishType == PlayCompleteType::HOLE_COMPLETE) {
    const ParResult result = TheMatch().GetParResult(player->ShotCount());
    _holeInDirector = Host<HudHost>().Celebrate(result);
    if (ShotNews::Instance().IsPlayed()) AchievementManager::Instance().WhenShowMyParResult(result);
  }
  // Without a celebration no stop is ever reported, so the state has to be completed here.
  if (!_holeInDirector) {
    Host<HudHost>().ShowHoleOut(*player);
    _playComplete = true;
    return;
  }
  // The state can be gone when the celebration stops, hence the test of self. The captured player
  // stays available for the display.
  _holeInDirector->WhenStopped([self = Ref(this), player] {
    if (!self) return;
    self->_holeInDirector = nullptr;
    self->_playComplete = true;
    Host<HudHost>().ShowHoleOut(*player);
  });
}

CameraStateBase::CAMERA_STATE CameraStateStopSuccess::NextState(const BallTrajectoryData&, int, float) {
  if (!_playComplete) {
    CheckPlay();
    // COUNT names no state to go to, so the camera stays here.
    return CAMERA_STATE::COUNT;
  }
  if (!IsOneVsOne(TheMatch().GetGameMode())) Host<HudHost>().ShowMainUi(true);
  return CAMERA_STATE::END;
}

float CameraStateStopSuccess::MinStatePlayTime(const BallTrajectoryData&) {
  constexpr float withoutCelebration = 5;
  if (IsOneVsOne(TheMatch().GetGameMode())) return 0;
  if (!_holeInDirector) return withoutCelebration;
  // The freeze after the stop is taken off what is left of the celebration: 6 seconds left and a
  // freeze of 2 give 4, while 1 second left gives 0 and not -1.
  return std::max(0.0f, _holeInDirector->TimeLeft() - simulator().mBallRenderer->mFreezeAfterStop);
}

}  // namespace golf
