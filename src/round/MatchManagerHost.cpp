/*
 * Implements MatchHost by passing each request on to the match, the current view, the simulator
 * manager or the game scene. The host has no fields: it looks these objects up anew in every call,
 * so it can't hold on to one from an earlier match. Where a view, a manager or a scene may be
 * absent, the answer is false or nothing is done.
 */
#include <algorithm>

#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/MatchHost.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "match/MatchManager.hpp"
#include "match/PhysicsVersionInfo.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "round/SceneGame.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallFactors.hpp"
#include "sim/SwingInfoEx.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

// Answers what the floors below ask of the match, and does what they want of it.

namespace {

// A drawn ball stops counting as moving at the bound frame. With a bound of 120, frame 119 is
// still moving and frame 120 is not.
bool isBallMoving(const golf::Simulator& view) {
  const BallRenderer& ball = *view.mBallRenderer;
  return ball.IsRender() && ball.mMoveInfo.mRealFrame < ball.mMoveInfo.mHolecupBoundFrame;
}

// Of four players the others are watched from above, whatever their own cameras do.
bool isRivalSeenPlaying(const golf::Simulator& view) {
  const bool isAbove = view.mCameraManager->CurState() == PinewickRTNetClass::CAMERA_STATE::OBSERVER;
  const Ptr<Player> rival = isAbove && view.NowWatchingOtherPlayer() ? view.CurrentWatchPlayer() : nullptr;
  return rival && rival->CanTarget();
}

class MatchManagerHost : public MatchHost {
 public:
  // --- What is played
  ZRGameMode Mode() override { return TheMatch().GetGameMode(); }
  std::int32_t Tour() override { return TheMatch().tourIdx; }
  // Without a room the round is 0.
  std::int32_t Round() override { return TheMatch().roomInfo ? TheMatch().roomInfo->Round : 0; }
  bool IsNearPin() override { return TheMatch().isNearPinMode(); }
  bool IsRejoining() override { return TheMatch().processReconnect; }
  bool IsShotPlayed() override {
    const auto view = TheView();
    return view && (UIIngameTimer::CanShowTimeEffect(view->mCameraManager->CurState()) || isBallMoving(*view) ||
                    isRivalSeenPlaying(*view));
  }
  bool IsOtherWatched() override {
    const auto& views = SimulatorManager::Instance();
    return views && !views->IsMyPlayerFocusing();
  }
  // True only while someone else who is connected still plays. The own player can't be the one
  // that any_of finds, because HoleOut() already holds for him. If the only others left are
  // disconnected, there is nobody to wait for.
  bool IsWaiting() override {
    const Ptr<Player> me = TheMatch().MyPlayerData();
    const auto plays = [](const Ptr<Player>& one) { return one->mConnected && !one->HoleOut(); };
    const auto& views = SimulatorManager::Instance();
    const bool isRanked = views && views->uiIngameHoleRankView && views->uiIngameHoleRankView->IsToBeRead();
    return IsAllAtOnce(Mode()) && me && me->HoleOut() && !isRanked && std::ranges::any_of(TheMatch().Players(), plays);
  }

  // --- The way in
  void Initialize() override {
    PhysicsVersionInfo::InitVersion();
    TheMatch().Initialize();
  }
  void ForgetRoom() override { TheMatch().RoomInfoClear(); }
  // This calls ClearRoomInfo and ForgetRoom calls RoomInfoClear, two separate methods of the
  // match.
  void AwaitRoom(std::int32_t seconds) override {
    TheMatch().ClearRoomInfo();
    TheMatch().MatchingExpectTimeSecond = seconds;
  }
  bool Start(const PinewickGame::BattleConnectRes& answer, const PinewickGame::BattleConnectReq& request,
             std::int32_t hole, std::int32_t playMode, std::int32_t gameMode, std::int32_t develGameMode) override {
    return TheMatch().MatchStart(answer, request, hole, playMode, gameMode, develGameMode);
  }
  void Rejoin(const std::string& host, std::int32_t port) override {
    TheMatch().ReconnectMatchStart(host, port, LocalPlayer::Instance().UID, 0);
  }
  void Rejoin() override { TheMatch().ReconnectMatchStart(); }
  void PatchTour() override { TheMatch().PatchCurrentTour(); }
  void StartGame() override {
    if (const auto scene = SceneGame::Instance()) scene->StartGame();
  }
};

// Must stay above inPlace: objects in one file are built from top to bottom, so the host exists
// before it is handed over.
MatchManagerHost host;
const UseHost<MatchHost> inPlace(host);

}  // namespace
