#include "round/SceneGameImplement.hpp"

#include "battle/PacketHandlers.hpp"
#include "engine/Guard.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/SceneGame.hpp"
#include "round/TimeLineHoleIntro.hpp"
#include "shot/ShotReports.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "ui/PopupManager.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"

using namespace PinewickRTNetClass;

namespace {

SimulatorManager& views() { return *SimulatorManager::Instance(); }

void playIntro() {
  if (const auto intro = TimeLineHoleIntro::Instance()) intro->Play();
}

// The player is done with the hole, or the ball lies still.
bool isAtRest(const NtInGamePlayerShotProcess& state) {
  return state.PlayState == GolfPlayState::PAR_COMPLETE || state.PlayState == GolfPlayState::PLAY_END;
}

}  // namespace

Routine SceneGameImplementNormal::WaitFinishReady() {
  co_await _scene.RefreshFocusBall(TheMatch().MyPlayerData());
  TheMatch().SendLoadingDone();
  playIntro();
  co_await NextFrame();
}

bool SceneGameImplementNormal::CheckNeedRefreshBall(const AckSetupShot& packet, Vector3 ball) const {
  const bool isOpening = packet.CurrentCount == 0 && TheMatch().ChallengeStage();
  return !isOpening || TheTerrain().GetTerrainType(ball) != TERRAIN_TYPE::GREEN;
}

// --- Back into a match

// The player whose shot is on the screen first.
SceneGameImplementReconnect::SnapShot SceneGameImplementReconnect::focus() const {
  const auto& players = TheMatch().PlayerSnapShotData();
  if (ModeOf(TheMatch().GetGameMode()).Rejoin == MatchMode::Restorer::FreeForAll) {
    const SnapShot* mine = players.Find(TheUser().UID());
    return mine != nullptr ? *mine : nullptr;
  }
  for (const auto& [uid, state] : players) {
    if (TheMatch().IsPlayerTurnBySnapShotData(uid)) return state;
  }
  return nullptr;
}

Routine SceneGameImplementReconnect::WaitFinishReady() {
  golf::CameraManager& camera = *views().mFocusing->mCameraManager;
  camera.ClearBlender();
  camera.mRealCamera->SetEnabled(false);  // the match is restored unseen
  if (const auto log = NtSetupLogger::Instance()) log->ResetLog();
  if (const auto effects = ImageFontManager::Instance()) effects->DisableAllObjects();
  if (const auto intro = TimeLineHoleIntro::Instance()) intro->Stop();

  restoreShots();  // before anybody aims from where the ball lies
  const SnapShot focused = focus();
  const Ptr<Player> player = focused ? TheMatch().GetPlayerByUID(focused->UID) : nullptr;
  const bool isLoadedByAll = TheMatch().IsAllLoadDone();
  const bool isBetweenTurns = isLoadedByAll && !focused && TheMatch().IsTurnMode();
  const bool isMyTurn = focused && TheUser().IsMyID(focused->UID);
  const bool isAbove = isLoadedByAll && !isMyTurn && IsFourBalls(TheMatch().GetGameMode());
  if (!isLoadedByAll || isAbove || (focused && !focused->camera_enter)) {
    // Not inside the call: the compiler destroys what a choice makes there twice.
    const Ptr<Player> shown = player ? player : TheMatch().MyPlayerData();
    co_await _scene.RefreshFocusBall(shown);
  } else if (isBetweenTurns) {
    // An empty tee is nothing to look at.
    if (const Ptr<Player> next = _scene.SelectObserveWatchTarget()) co_await _scene.RefreshFocusBall(next);
  }
  if (isAbove) camera.Play(CAMERA_STATE::OBSERVER, true);  // like every turn of the others among four
  if (!isLoadedByAll) {
    playIntro();
    TheMatch().SendLoadingDone();
  }
  restoreEquipment();
  if (player) restoreSetup(focused);
  co_await restorePlayers(focused);

  TheMatch().processReconnect = false;
  TheUser().modeInfo.isReconnect = false;
  camera.mRealCamera->SetEnabled(true);
  camera.RestorBlender();
  if (const auto hud = UIInGameBase::Instance()) {
    hud->ShowMainUi(true);
    if (hud->courseInfo) hud->courseInfo->SetActive(false);               // the player has read the banner before
    if (isBetweenTurns || camera.CurState() == CAMERA_STATE::OBSERVER) {  // the rest is for who plays
      hud->ShowHidingUi(false);
      hud->ShowViewButton(false);
    }
    // Where all play at once the order of the players and the clock stay, also while the own ball flies.
    if (hud->leaderBoard && IsAllAtOnce(TheMatch().GetGameMode())) hud->leaderBoard->ShowLeaderBoard(true);
  }
  OnExit();
}

void SceneGameImplementReconnect::OnExit() {
  if (const auto popups = PopupManager::Instance()) popups->OffWaitPopup(PopupManager::WaitPopUpType::Reconnect);
  TheNetwork().MaskForcedOnOff(false);
}

void SceneGameImplementReconnect::restoreShots() {
  for (const auto& [uid, state] : TheMatch().PlayerSnapShotData()) {
    if (const Ptr<Player> player = TheMatch().GetPlayerByUID(uid)) {
      player->MakeShotList(state->CurrentShotCount, state->last_position);
    }
  }
}

void SceneGameImplementReconnect::restoreEquipment() {
  for (const auto& [uid, state] : TheMatch().PlayerSnapShotData()) {
    for (const Packet& packet : {state->equip_ball, state->equip_bag, state->play_complete}) replay(packet);
  }
}

// Sets the shot up again that is under way. If it is the player's own, the server gets the answer that it may still
// wait for.
void SceneGameImplementReconnect::restoreSetup(const SnapShot& focused) {
  if (PacketAs<NtSetupShot>(focused->setup_shot)) return replay(focused->setup_shot);
  const auto answered = PacketAs<AckSetupShot>(focused->ack_setup_shot);
  if (!answered || !TheUser().IsMyID(focused->UID)) return replay(answered);
  const auto setup = Ptr<NtSetupShot>::Make();
  setup->UID = answered->UID;
  setup->CastClubRandomOptions = answered->CastClubRandomOptions;
  setup->IsPenalty = answered->IsPenalty;
  setup->CurrentCount = answered->CurrentCount;
  setup->WindSpeed = answered->WindSpeed;
  setup->WindDirection = answered->WindDirection;
  setup->bChangeBall = answered->bChangeBall;
  replay(setup);
}

Routine SceneGameImplementReconnect::restorePlayers(SnapShot focused) {
  const Packet camera = focused ? focused->camera_enter : nullptr;
  const bool isAiming =
      focused && (!camera || PacketAs<CameraStateAimEnter>(camera) || PacketAs<CameraStateAimSecondEnter>(camera));
  if (!isAiming) {
    _scene.FinishSetup();
    BallPhysics::Instance()->StopAsyncShot(true);
  }
  co_await NextFrame();

  const OrderedMap<std::int64_t, SnapShot> players = TheMatch().PlayerSnapShotData();
  for (const auto& [uid, state] : players) {
    // An answer whose shot is over would take the view away from whoever has the turn.
    if (state != focused && TheMatch().IsPlayerTurnBySnapShotData(uid)) replay(state->ack_setup_shot);
    replay(state->camera_enter);
    co_await NextFrame();
    if (!TheUser().IsMyID(uid)) replay(state->camera_sync);
  }
  co_await NextFrame();
  for (const auto& [uid, state] : players) {
    Guarded("the shot of a player can't be restored", [&, &state = state] { restoreShot(*state); });
    const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
    const auto marks = UiBallMarkController::Instance();
    // The ball was put onto the tee before anybody knew of the player's shots.
    if (player && marks) marks->LayBall(*player);
    const auto board = IngameLeaderBoard::Instance();
    if (!board) continue;
    player && player->HoleIn() && player->HoleOut() ? board->ShowHoleOut(*player) : board->ChangeTargetShotCount(uid);
  }
  // Live it comes with the words about the shot.
  if (const auto board = IngameLeaderBoard::Instance()) board->ShowMyNearpinDist();

  const Ptr<Player> me = TheMatch().MyPlayerData();
  const bool isFreeForAll = ModeOf(TheMatch().GetGameMode()).Rejoin == MatchMode::Restorer::FreeForAll;
  if (isFreeForAll && me && me->HoleOut()) views().mFocusing->mCameraManager->Play(CAMERA_STATE::OBSERVER_SPEED);
}

void SceneGameImplementReconnect::restoreShot(const NtInGamePlayerShotProcess& state) {
  replay(state.aim_update_sync);
  replay(state.spin_control);
  views().mFocusing->mAimControler->Clear();
  if (!views().IsMyPlayerFocusing()) {
    replay(state.drag_begin_sync);
    replay(state.drag_sync);
  }
  const auto shot = PacketAs<NtTakeShotComplete>(state.takeshot_complete);
  if (!isAtRest(state)) {
    if (!shot) return;
    BallPhysics::Instance()->StopAsyncShot(true);
    // The flight is shown from where the ball is for the others.
    shot->mReceiveTime = Time::SinceSceneLoad() - float(state.ball_flight_past_time) * 0.001f;
    return replay(shot);
  }
  const auto rest = Ptr<NtBallFlightSync>::Make();
  rest->UID = state.UID;
  rest->BallPosition = state.last_position ? state.last_position->resultPos : TheTerrain().GetTeePos();
  rest->IsCompletion = !shot || !shot->Data || shot->Data->shotType != SHOT_TYPE::TIME_OVER;
  rest->IsHoleCupCompletion = shot && shot->Data && shot->Data->holeIn;
  replay(rest);
}

// Deals with a packet at once in all the places through which it goes when it comes live.
void SceneGameImplementReconnect::replay(const Packet& packet) {
  if (!packet) return;
  TheMatch().ProcessPacketSystem(packet);
  _scene.ProcessPacket(packet);
  const std::int64_t sender = packet->PlayerUID();
  if (const Ptr<Player> player = TheMatch().GetPlayerByUID(sender)) player->ProcessPacket(packet);
  if (views().IsFocusingPlayer(sender)) {
    views().mFocusing->ProcessPacketPlayer(packet, true);
  } else if (const auto marks = UiBallMarkController::Instance()) {
    marks->ProcessPacket(packet, false);
  }
}
