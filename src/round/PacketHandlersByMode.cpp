#include "round/PacketHandlersByMode.hpp"

#include "battle/PacketHandlers.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/FollowDrag.hpp"
#include "round/SceneGame.hpp"
#include "round/SimulatorPacketHandlerPractice.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/ObserverStates.hpp"

using namespace PinewickRTNetClass;

std::unique_ptr<ISimulatorPacketHandler> MakePacketHandler(golf::Simulator& view) {
  using enum MatchMode::Handler;
  switch (view.useFourBattlePacketHandler ? ModeOf(TheMatch().GetGameMode()).PacketHandler : OneVsOne) {
    case FourBattle:
      return std::make_unique<SimulatorPacketHandlerFourBattle>(view);
    case FreeForAll:
      return std::make_unique<SimulatorPacketHandlerFreeForAll>(view);
    case MaxTime:
      return std::make_unique<SimulatorPacketHandlerMaxTime>(view);
    case Practice:
      return std::make_unique<SimulatorPacketHandlerPractice>(view);
    default:
      return std::make_unique<SimulatorPacketHandlerOneVsOne>(view);
  }
}

// --- Four players

SimulatorPacketHandlerFourBattle::SimulatorPacketHandlerFourBattle(golf::Simulator& view) : _view(view) {
  SceneGame::HearTurns(_handlers);
  // The balls of the others are seen from above, without this view. The own one flies on for who comes back meanwhile.
  _handlers.On<NtTakeShotComplete>([&view](const Ptr<NtTakeShotComplete>& shot) {
    if (!TheMatch().processReconnect || !LocalPlayer::Instance().Is(shot->UID)) return;
    if (const auto scene = SceneGame::Instance()) scene->FinishSetup();
    view.NtTakeShotComplete(shot, true);
  });
  _handlers.On<NtBallFlightSync>([&view](const NtBallFlightSync& rest) {
    TheMatch().TurnFinish(rest.UID);
    // This packet comes while the ball still rolls. After the flight the view goes up by itself.
    if (!view.mBallRenderer->IsRender() && view.mCameraManager->CurState() != CAMERA_STATE::OBSERVER) {
      view.mCameraManager->Play(CAMERA_STATE::OBSERVER, true);
    }
  });
  const auto refreshAim = [&view](std::int64_t player, Vector3 from, Vector3 to, CLUB_TYPE club) {
    view.RefreshAim(from, to, club, true, true);
    // The player's own ball lies there already.
    if (!LocalPlayer::Instance().Is(player)) view.mBallRenderer->HideBall();
  };
  _handlers.On<CameraStateAimSecondEnter>(
      [=](const CameraStateAimSecondEnter& aim) { refreshAim(aim.UID, aim.mSrc, aim.mDst, aim.mClub); });
  _handlers.On<CameraStateImpactEnter>([=, &view](const CameraStateImpactEnter& impact) {
    if (impact.Data) refreshAim(impact.UID, impact.Data->srcPos, impact.Data->destPos, impact.Data->club);
    // A player who comes back stands at his ball again, or sees it fly from there.
    if (LocalPlayer::Instance().Is(impact.UID)) view.mCameraManager->Play(impact.mCamreaState);
  });
  // A putt is seen from above, too, but its club is told.
  _handlers.On<CameraStatePuttingEnter>([&view](const CameraStatePuttingEnter& putt) {
    if (BallFactors::IsPutter(putt.mClub)) view.mTrajectoryData->SetClubType(putt.mClub);
  });
  const auto above = [&view](auto&) {
    return view.mCameraManager->GetCameraState<CameraStateObserver>(CAMERA_STATE::OBSERVER);
  };
  FollowDrag<CameraStateAimBeginDrag>(_handlers, above, [](auto& state, auto& drag) { state.BeginDrag(drag.state); });
  FollowDrag<CameraStateAimDrag>(_handlers, above,
                                 [](auto& state, auto& drag) { state.Drag(drag.state, drag.srcPos, drag.destPos); });
  FollowDrag<CameraStateAimEndDrag>(_handlers, above, [](auto& state, auto&) { state.EndDrag(); });
}

// The next turn and the end of the match wait until the player has seen his ball come to its end.
bool SimulatorPacketHandlerFourBattle::CanProcess(const Packet& packet) const {
  const BallRenderer& ball = *_view.mBallRenderer;
  if (packet->mID == GOLF_DATA_ID::CMD_PacketCSNtSetupShot) return !ball.IsRender() || ball.mMoveInfo.mHolein;
  return packet->mID != GOLF_DATA_ID::CMD_PacketCSNtEndGame || !ball.IsRender();
}

// --- All at once

namespace {

// Says why the hole is over for the player; then the view goes on to the others.
void showHoleOver(const Ptr<NtPlayComplete>& over, const char* handler) {
  const auto banner = TimeLineTurnOver::Instance();
  if (!over || !banner || TheMatch().isNearPinMode()) return;
  banner->Play(over->FinishType, [over, handler] {
    TheView()->mCameraManager->Play(
        CAMERA_STATE::OBSERVER_SPEED, false, true,
        FormatText("Finish:{0} isholeIn:{1} handler:{2}", over->FinishType, over->IsHoleInSuccess, handler));
  });
}

}  // namespace

bool SimulatorPacketHandlerFreeForAll::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  showHoleOver(PacketAs<NtPlayComplete>(packet), "FreeforAll");
  return SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(packet, useTimeOffset);
}

bool SimulatorPacketHandlerFreeForAll::CanProcess(const Packet& packet) const {
  const bool isFlying = _simulator.mBallRenderer->IsRender();
  switch (packet->mID) {
    case GOLF_DATA_ID::CMD_PacketCSNtSetupShot:
      return !isFlying;
    case GOLF_DATA_ID::CMD_PacketCSNtPlayComplete: {
      const auto over = PacketAs<NtPlayComplete>(packet);
      if (over && over->IsHoleInSuccess) return _simulator.mBallRenderer->mMoveInfo.CanReceivePlayComplete();
      return !isFlying || !over || over->FinishType != PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE;
    }
    case GOLF_DATA_ID::CMD_PacketCSNtEndGame: {
      const Ptr<Player> watched = _simulator.CurrentWatchPlayer();
      return !isFlying || !watched || !watched->HoleIn();
    }
    default:
      return SimulatorPacketHandlerOneVsOne::CanProcess(packet);
  }
}

bool SimulatorPacketHandlerMaxTime::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  const MatchManager& match = TheMatch();
  if (const auto clock = PacketAs<NtShotLimitCountdown>(packet)) {
    const auto board = IngameLeaderBoard::Instance();
    if (board && LocalPlayer::Instance().Is(clock->PlayerUID())) board->UpdateShotLimitCountDown(*clock);
  }
  showHoleOver(PacketAs<NtPlayComplete>(packet), "maxTime");
  const auto shot = PacketAs<NtTakeShotComplete>(packet);
  const Ptr<Player> watched = _simulator.CurrentWatchPlayer();
  const auto banner = TimeLineTurnOver::Instance();
  // The first time that the clock runs out on a player is said; the second one ends the hole.
  if (shot && shot->Data && shot->Data->shotType == SHOT_TYPE::TIME_OVER && banner && watched &&
      shot->UID == watched->UserUID && !match.IsMaxShotCount(watched->ShotCount()) && watched->TimeOverCount() <= 1) {
    banner->Play(TimeLineTurnOver::PLAY_TYPE::TIME_OVER);
  }
  return SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(packet, useTimeOffset);
}
