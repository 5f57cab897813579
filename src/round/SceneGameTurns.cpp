/*
 * Carries a hole from the setup of a shot to a player's completion of it. Setups reach
 * AckSetupShot directly or through NtShotSetup, which builds one from a notice. AckSetupShot keeps
 * the packet in _turn, turns the view if it may and calls showTurn when the view is on that
 * player. From there the way depends on the moment: setUpFirst for the start of a hole,
 * setUpForObserver for who looks on, setUpNext at once or after a short wait. _ackSetupHelper
 * holds whatever still waits, and FinishSetup can bring it to its end.
 */
#include <algorithm>
#include <limits>

#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Log.hpp"
#include "engine/shows/Director.hpp"
#include "engine/ui/Gestures.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIHoleIcon.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "hud/UiIngameBallBasket.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/SceneGame.hpp"
#include "round/SceneGameImplement.hpp"
#include "round/TimeLineHoleIntro.hpp"
#include "shot/ShotReports.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"

// From the server's word that a shot is next to the end of the hole.

using namespace PinewickRTNetClass;
using UiTurnType = UiTurnAlarm::TurnType;

namespace {

bool isMe(std::int64_t uid) { return LocalPlayer::Instance().Is(uid); }
// False while there is no SimulatorManager, so a setup then ends in AckSetupShot as it does for a
// player whom the view doesn't follow.
bool isFocused(std::int64_t uid) {
  const auto views = SimulatorManager::Instance();
  return views && views->IsFocusingPlayer(uid);
}
// Everybody plays at the same time: the turns of others aren't shown.
bool isAllAtOnce() { return IsAllAtOnce(TheMatch().GetGameMode()); }

bool isReplay() { return SceneControler::IsIn(SCENE_TYPE::REPLAY); }
// In a replay touches stay off whatever the caller asks for, so the callers needn't check for it.
void takeTouches(bool on) { GestureRecognizer::TakesTouches = on && !isReplay(); }
// Both callers send this for the own turn alone; without a PacketProxy nothing is sent.
void tellServer(const Ptr<AckSetupShot>& setup) {
  if (const auto hub = golf::PacketProxy::Instance()) hub->SendPacket(setup);
}

}  // namespace

// --- What the scene does with a packet when the match has dealt with it

void SceneGame::ProcessPacket(const Packet& packet) {
  using enum PinewickRTNetClass::GOLF_DATA_ID;
  // The ids with an empty case are listed on purpose: they break and so reach the Raise at the
  // end, while an id that isn't listed returns and raises nothing. Listeners hear of a packet when
  // the scene's own work on it has been started.
  switch (packet->mID) {
    case CMD_PacketCSAckSetupShot:
    case CMD_PacketCSNtSetupShot:
    case CMD_PacketCSNtMoveWaitRoom:
    case CMD_PacketCSNtScratchGiveInfo:
    case CMD_PacketCSNtEndTurn:
      break;
    case CMD_PacketCSNtLeaveRoomPlayerInGame: {
      const auto left = PacketAs<NtLeaveRoomPlayerInGame>(packet);
      if (const auto player = left ? TheMatch().GetPlayerByUID(left->UID) : nullptr) player->mConnected = false;
      // The views hear of the next turn first, and have stayed with him.
      const bool isLate = left && _turn && _turn->UID != left->UID && isFocused(left->UID) && !isAllAtOnce();
      // A copy of _turn is passed, not _turn itself: AckSetupShot writes to _turn while it still
      // reads its argument by reference, and the two must not be the same pointer. As the packet
      // is the one already kept there, the change of ball isn't handed to the player a second
      // time.
      if (isLate) AckSetupShot(Setup(_turn), false);
      break;
    }
    case CMD_PacketCSNtRetireLimitCountdown: {
      const auto clock = PacketAs<NtRetireLimitCountdown>(packet);
      if (const auto timer = UIIngameTimer::Instance(); timer && clock) timer->OnRetireLimitCountdown(*clock);
      break;
    }
    case CMD_PacketCSNtPingStateAndPlayTimeCountdown: {
      const auto state = PacketAs<NtPingState>(packet);
      if (const auto timer = UIIngameTimer::Instance(); timer && state) timer->OnPingStateAndPlayTimeCountdown(*state);
      break;
    }
    case CMD_PacketCSNtEndGame:
      // The leading :: reaches the packet type, since inside this class the plain name means the
      // method.
      NtEndGame(PacketAs<::NtEndGame>(packet));
      break;
    case CMD_PacketCSNtStrokeMoneyInfo: {
      const auto money = PacketAs<NtStrokeMoneyInfo>(packet);
      if (money && MatchManager::CanProcessTurnEnd(*money)) startTurnEndCut(money);
      break;
    }
    case CMD_PacketCSNtReLoginGameServerDone:
      TheMatch().PatchCurrentTour();
      break;
    default:
      return;
  }
  WhenProcessPacket.Raise(packet->mID);
}

// The handlers look for the scene at each packet instead of holding it, so they may outlive it: a
// packet that finds no scene is dropped.
void SceneGame::HearTurns(PacketHandlers& handlers) {
  handlers.On<::AckSetupShot>([](const Setup& packet) {
    if (const Ptr<SceneGame> scene = Instance()) scene->AckSetupShot(packet, false);
  });
  handlers.On<NtSetupShot>([](const Ptr<NtSetupShot>& packet) {
    if (const Ptr<SceneGame> scene = Instance()) scene->NtShotSetup(packet);
  });
  handlers.On<::NtPlayComplete>([](const Ptr<::NtPlayComplete>& packet) {
    if (const Ptr<SceneGame> scene = Instance()) scene->NtPlayComplete(packet);
  });
}

// --- A shot is next

void SceneGame::NtShotSetup(const Ptr<NtSetupShot>& packet) {
  if (const auto log = NtSetupLogger::Instance()) log->OnProcess(*packet);
  const Ptr<Player> player = TheMatch().GetPlayerByUID(packet->UID);
  // The list that comes with a setup counts for everybody: all must see the same luck.
  if (!packet->CastClubRandomOptions && player) packet->CastClubRandomOptions = player->MakeCastClubRandomOption();

  // The notice is turned into the other kind of packet, so that both take the same way from here.
  // The shot count is 255 when the match doesn't know the player, and the hole is 0 without a
  // room. The club options are copied last, when the lines above have filled them in if the server
  // sent none.
  const auto setup = Setup::Make();
  setup->UID = packet->UID;
  setup->IsPenalty = packet->IsPenalty;
  setup->CurrentCount = packet->CurrentCount;
  setup->WindSpeed = packet->WindSpeed;
  setup->WindDirection = packet->WindDirection;
  setup->bChangeBall = packet->bChangeBall;
  setup->ShotCount = player ? std::uint8_t(player->ShotCount()) : 255;
  setup->HoleNo = TheMatch().roomInfo ? TheMatch().roomInfo->HoleNo : 0;
  setup->CastClubRandomOptions = packet->CastClubRandomOptions;
  AckSetupShot(setup, true);

  // This comes after AckSetupShot because bChangeBall is read from the player, who has been given
  // the packet's value there.
  if (const auto board = UIBallSpin::Instance(); board && player) {
    if (IsFourBalls(TheMatch().GetGameMode())) board->BallSelectSetTarget(*player);
    if (player->ShotCount() != 1 && player->bChangeBall) board->ShowSpinUi(true, true);
  }
  _waitFreeForAllEndGame = false;
}

// ntSetup is true for a setup built from a notice, and that turns the view in any mode. It is
// false for a packet that came as AckSetupShot or is run again after somebody has left; then it
// depends on the watched player and the mode whether the view turns.
void SceneGame::AckSetupShot(const Setup& packet, bool ntSetup) {
  if (const auto emoticons = UiEmoticonManager::Instance()) {
    emoticons->IsGameStart = true;  // also for who plays second
    if (IsOneVsOne(TheMatch().GetGameMode())) emoticons->ShowEmoticonWindow(false);
  }
  const auto marks = UiBallMarkController::Instance();
  if (marks) marks->ActiveBallMesh(packet->UID);
  const Ptr<Player> player = TheMatch().GetPlayerByUID(packet->UID);
  // A setup for somebody the match doesn't know ends here, before _turn is touched, so the last
  // valid turn stays the one to be run again.
  if (!player) return;
  // The exchange stores the new turn and compares it with the old one in a single step. A fresh
  // packet differs and sets the change of ball; one that is run again is equal and leaves it
  // alone.
  if (std::exchange(_turn, packet) != packet) player->SetbChangeBall(packet->bChangeBall);

  golf::Simulator& view = *TheView();
  const Ptr<Player> watched = view.CurrentWatchPlayer();
  // Until somebody has teed off, the view stands behind the own ball for nothing but the intro.
  const bool opensHole = TheMatch().IsTurnMode() && !TheMatch().IsAllLoadDone() && !TheMatch().processReconnect;
  // Without a notice the view stays with the watched player as long as he can be a target, unless
  // the hole is just opening. In the modes where everybody plays at once even a free view stays:
  // with ntSetup false and nobody watched, mayTurn is true, but the next condition fails.
  const bool mayTurn = ntSetup || opensHole || !watched || !watched->CanTarget();
  if (mayTurn && (ntSetup || !isAllAtOnce())) {
    player->SetCameraState(CAMERA_STATE::AIM);
    view.SetWatchPlayer(packet->UID);
    if (const auto board = IngameLeaderBoard::Instance()) board->SetTargetUserToPlaying(packet->UID);
  }
  // Asked after the view may have turned, so a player it has just turned to counts as focused. For
  // the others the mark of the ball is put in its place and the setup ends, with no banner and no
  // change to the HUD. _turn is kept all the same.
  if (!isFocused(packet->UID)) {
    if (marks) marks->ResetBall(packet->UID, player->CurPos());
    return;
  }
  // Wind and club options go to the view before showTurn, which may refresh the ball within the
  // same call.
  view.SetWindInfo(Math::ToInt(packet->WindDirection), packet->WindSpeed);
  view.CastClubRandomOptions = packet->CastClubRandomOptions;
  if (const auto board = IngameLeaderBoard::Instance()) board->InitShotLimitCountDown();
  const auto balls = UIBallSpin::Instance() ? UIBallSpin::Instance()->uiBallSelectBoard : nullptr;
  if (balls && player->bChangeBall) balls->CheckInventory(*player);  // the last one of a kind lasts for one hole
  if (!isMe(packet->UID)) {
    if (isAllAtOnce()) return;
    const CAMERA_STATE state = view.mCameraManager->CurState();
    // Players look around with these cameras.
    takeTouches(state == CAMERA_STATE::OBSERVER || state == CAMERA_STATE::OBSERVER_SPEED);
  }
  showTurn(packet);
}

// --- Whose turn it is

void SceneGame::showTurn(const Setup& packet) {
  // The player must be known to the match, as he is dereferenced below for the banner's text.
  // AckSetupShot has made sure of that before it calls.
  const Ptr<Player> player = TheMatch().GetPlayerByUID(packet->UID);
  const Ref<golf::Simulator> view = TheView();
  if (!view) return Log::Error("SimulatorManager.Instance is null");
  view->ClearGesture();
  view->StopFireSend();
  view->StopRefreshCarry();

  // The banner may show long after this method has returned, when the intro or the black
  // transition is over. So it holds the packet itself, and what decides the turn is worked out
  // now. The count in the packet is of strokes already played: with 2 the banner announces the
  // 3rd.
  const auto showBanner = [packet, turn = isMe(packet->UID) ? UiTurnType::MYTURN : UiTurnType::OTHERSTURN,
                           info = UiTurnAlarm::WhatDecides(*player)] {
    const auto effects = ImageFontManager::Instance();
    if (!effects) return Log::Error("ImageFontManager.Instance is null");
    effects->ShowTurnAlarm(packet->UID, packet->CurrentCount + 1, turn, info);
  };
  const auto mode = TheMatch().GetGameMode();
  // A hole's first turn, while loading isn't done yet. One on one, the banner is left to the
  // intro; with a free for all it shows at once; in other modes there is none.
  if (packet->CurrentCount == 0 && !TheMatch().IsAllLoadDone()) {
    const auto intro = TimeLineHoleIntroOneOnOne::Instance();
    if (IsOneVsOne(mode) && intro) intro->RegisterTurnAlram(showBanner);
    if (IsFreeForAll(mode)) showBanner();
    return setUpFirst(packet);
  }

  // Taken now and passed along by value, so the delayed ways below work with the place the ball
  // had when the turn began.
  const Vector3 ball = player->CurPos();
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (view->useFourBattlePacketHandler && IsFourBalls(mode) && me) {
    // The others are seen from above, before the own next shot and after the last one.
    const bool isAbove = view->mCameraManager->CurState() == CAMERA_STATE::OBSERVER && !isMe(packet->UID);
    // A banner that came later might find the turn over.
    if (isAbove && !me->HoleOut() && !TheMatch().processReconnect) showBanner();
    // Two cases meet here: an onlooker from above who still has to play, and a player who is done
    // whatever his camera. Neither gets the black transition or the HUD of a normal turn.
    if (isAbove || me->HoleOut()) {
      _ackSetupHelper.Start(setUpForObserver(packet, ball));
      return;
    }
  }
  // The picture goes black between two turns, and the banner shows when it is back. Who comes back has seen neither.
  if (!TheMatch().processReconnect) {
    Director& transition = *view->mBallRenderer->mBlackTransition;
    transition.Play();
    transition.WhenStopped(showBanner);
  }
  // After a reconnect or in a replay the setup is complete when this method returns, so a packet
  // that follows directly finds it done. Otherwise it waits half a second behind the transition.
  if (TheMatch().processReconnect || isReplay()) {
    setUpNext(packet, ball);
  } else {
    _ackSetupHelper.Start(setUpLater(packet, ball));
  }
}

// --- The player can shoot

void SceneGame::setUpFirst(const Setup& packet) {
  // Only the own first shot is reported to the server and can switch touches on. For somebody
  // else's the event is raised, the room counts as playing and the ball spin is hidden.
  const bool mine = isMe(packet->UID);
  if (mine) tellServer(packet);
  WhenFirstNtSetup.Raise(mine ? UiTurnType::MYTURN : UiTurnType::OTHERSTURN);
  // The hole is introduced only once: the first shots of the others come like any other turn.
  if (TheMatch().roomInfo) TheMatch().roomInfo->RoomState = ZRGameRoomState::PLAYING;
  if (!mine) {
    if (const auto hud = UIInGameBase::Instance()) hud->ShowBallSpinUi(false);
    return;
  }
  const auto intro = TimeLineHoleIntro::Instance();
  if (!intro || intro->IsEnd()) {
    ShowFirstSetupShotUI(*packet);  // a player who has come back sees no intro, which would do this
    return takeTouches(true);
  }
  intro->RegisterStopEvent([] {
    const Ptr<Player> me = TheMatch().MyPlayerData();
    takeTouches(me && !me->HoleOut());  // the only rival may have left meanwhile, and decided the match
  });
}

// Packet and place are taken by value: the routine sleeps past the end of the call that started
// it, when references would no longer hold.
Routine SceneGame::setUpLater(Setup packet, Vector3 ball) {
  co_await Seconds(0.5f);
  setUpNext(packet, ball);
}

// Touches go off first and come back in the last line for the own turn alone, so nobody can aim
// while ball and HUD are being changed, and an opponent's turn leaves them off.
void SceneGame::setUpNext(const Setup& packet, Vector3 ball) {
  takeTouches(false);
  if (const auto words = ImageFontManager::Instance()) words->DisableAllObjects();  // about the last stroke
  if (const auto hud = UIInGameBase::Instance()) {
    hud->ShowBallDistance(false);
    hud->ReceiveSetUpShot();
  }
  const bool mine = isMe(packet->UID);
  if (mine) tellServer(packet);
  const Ref<golf::Simulator> view = TheView();
  const Ptr<Player> player = TheMatch().GetPlayerByUID(packet->UID);
  // Stays NOWHERE when the player has left during the wait. showSetup then gets no player and
  // skips all that depends on him.
  TERRAIN_TYPE surface = TERRAIN_TYPE::NOWHERE;
  if (player) {
    surface = TheTerrain().GetTerrainType(player->CurPos());
    if (isFocused(packet->UID)) {
      if (const auto board = UIBallSpin::Instance()) board->ResetSpinUi(false);
      // Empty unless it is the own turn and nothing is being caught up with. The callback holds
      // the view itself, as the refresh may call it later.
      golf::Simulator::JobFinish tellOthers;
      if (mine && !TheMatch().processReconnect) {
        tellOthers = [view](const auto& swing, const auto& flight) { view->SendRefreshCarry(swing, flight); };
      }
      // Without an _implement the ball is refreshed, as in the common case. If it can stay as it
      // is, no flight is worked out anew, and the branch below sends the others the one the view
      // already has, with a copy of the current swing.
      if (!_implement || _implement->CheckNeedRefreshBall(*packet, ball)) {
        view->RefreshBall(ball, view->FindWayPoint(ball), tellOthers, golf::REFRESH_TYPE::SYNC, true);
      } else if (tellOthers) {
        const auto swing = Ptr<SwingInfoEx>::Make();
        swing->Copy(view->CurrentSwing());
        tellOthers(swing, view->mTrajectoryData);
      }
    }
  }
  showSetup(*packet, player, surface);
  if (const auto basket = UiIngameBallBasket::Instance()) basket->PlayAnim();
  if (mine) takeTouches(true);
}

// A player who is done with the hole sees those who still play, always the one farthest away.
Routine SceneGame::setUpForObserver(Setup packet, Vector3 ball) {
  if (const auto hud = UIInGameBase::Instance()) hud->ShowBallDistance(false);
  // After a penalty the ball isn't refreshed here. For the rest it is moved without the camera,
  // which belongs to the onlooker.
  if (isFocused(packet->UID) && !packet->IsPenalty) TheView()->RefreshBallWithoutCameraChange(ball);
  co_await NextFrame();
  const Ptr<Player> me = TheMatch().MyPlayerData();
  // Asked again after the frame. A player who only looks on before his own next shot keeps the
  // view he has; one who is done is taken to the farthest player.
  if (me && me->HoleOut()) TheView()->FindAndSetFarthestPlayerFromHole();
}

void SceneGame::showSetup(const PinewickRTNetClass::AckSetupShot& packet, const Ptr<Player>& player,
                          TERRAIN_TYPE surface) const {
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  const Ref<golf::Simulator> view = TheView();
  const bool isGreen = surface == TERRAIN_TYPE::GREEN;
  hud->ShowHidingUi(true);
  const auto board = IngameLeaderBoard::Instance();
  // With the putting camera the board is left as it is and not hidden; ShowFirstSetupShotUI does
  // hide it.
  if (board && !view->mCameraManager->IsPuttingCamera()) board->ShowLeaderBoard(true);
  if (player) {
    // Off the green the aim, club and carry come up only for a player who is aiming; otherwise
    // they stay as they were. On the green club and carry are closed in any case. So a fairway
    // shot by a rival who aims shows his club, but neither the view button nor the spin, which are
    // for the own turn.
    if (!isGreen && player->IsAim()) {
      view->mAimControler->Show(true);
      view->mBallRenderer->Show(true);
      if (hud->holeIcon) hud->holeIcon->ShowData(false);
      hud->ShowClubInfoUI(true);
      if (hud->uiCarryInfo) hud->uiCarryInfo->Toggle(UICarryInfo::SET_STATE::CAM_MODE);
    }
    if (isGreen) {
      hud->ShowClubInfoUI(false);
      if (hud->uiCarryInfo) hud->uiCarryInfo->Toggle(UICarryInfo::SET_STATE::CLOSE);
    }
    hud->ShowViewButton(!isGreen && isMe(packet.UID));
  }
  if (isFocused(packet.UID)) {
    hud->ShowWindInfo(!isGreen);
    hud->ShowBallSpinUi(!isGreen && isMe(packet.UID));
  }
}

// Does for a player without an intro what showSetup does for later shots, but without asking for
// the terrain: a first shot gets club and carry unconditionally, and just the view button depends
// on the green.
void SceneGame::ShowFirstSetupShotUI(const PinewickRTNetClass::AckSetupShot& packet) const {
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  hud->ReceiveSetUpShot();
  hud->ShowClubInfoUI(true);
  if (hud->holeIcon) hud->holeIcon->ShowData(false);
  if (hud->uiCarryInfo) hud->uiCarryInfo->Toggle(UICarryInfo::SET_STATE::CAM_MODE);
  hud->ShowHidingUi(true);
  hud->ShowBallDistance(false);
  if (const auto board = UIBallSpin::Instance()) board->ResetSpinUi(true);
  hud->ShowViewButton(isMe(packet.UID) && me && !me->IsGreen());
  const auto board = IngameLeaderBoard::Instance();
  if (board) board->ShowLeaderBoard(!TheView()->mCameraManager->IsPuttingCamera());
}

Ptr<Player> SceneGame::SelectObserveWatchTarget() const {
  if (TheMatch().IsInvalidTurnInfo()) {  // a player who has started the program anew doesn't know the order
    const Ptr<Player> other = TheMatch().SelectFocsingWatchTarget();
    return other ? other : TheMatch().MyPlayerData();
  }
  // The chain is followed without checks and relies on the test above. The order must name at
  // least one player: {me, 7, 9} gives 7, and {me} falls back to its first entry, me.
  const auto& order = *TheMatch().WhenCountdownInfoChanged.Get()->TurnInfo->TurnSequence;
  const auto other = std::ranges::find_if(order, [](std::int64_t uid) { return !isMe(uid); });
  return TheMatch().GetPlayerByUID(other == order.end() ? order.front() : *other);
}

// True when the player can't even draw level any more. Against a winner with 3 strokes, 2 played
// strokes give 2 + 1 = 3, which isn't more, so he may go on; with 3 played it is 4 and he is out.
// A ball already in counts as 0 and never drops out, and neither does the winner himself.
bool SceneGame::CheckDropOut(const Ptr<Player>& winner) const {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!winner || !me || isMe(winner->UserUID)) return false;
  return (me->HoleIn() ? 0 : me->ShotCount() + 1) > winner->ShotCount();
}

// Without a player the view goes to the tee. Camera, watched player and ball follow one another a
// frame apart, and the way point is worked out once so that camera and ball agree on the
// direction.
Routine SceneGame::RefreshFocusBall(Ptr<Player> focus) {
  golf::Simulator& view = *TheView();
  const Vector3 ball = focus ? focus->CurPos() : TheTerrain().GetTeePos();
  const Vector3 target = view.FindWayPoint(ball);
  view.mCameraManager->RotateAndMove(CAMERA_STATE::AIM, ball, target);
  co_await NextFrame();
  if (focus) view.SetWatchPlayer(focus->UserUID);
  co_await NextFrame();
  view.RefreshBall(ball, target, nullptr, golf::REFRESH_TYPE::SYNC, true);
}

bool SceneGame::IsDontUpdateToAimViewWhenRefreshBall() const {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  return TheMatch().processReconnect || (isAllAtOnce() && me && (me->HoleOut() || me->HoleIn()));
}

// Steps the waiting setup through to its end within this call instead of over the coming frames.
// With nothing waiting the loop ends at once.
void SceneGame::FinishSetup() {
  while (_ackSetupHelper.MoveNext()) {
  }
}

// --- A player is done with the hole

// The hole ended without the ball in the cup, but not because somebody else had won.
static bool isGivenUp(PlayCompleteType type) {
  return type == PlayCompleteType::MAX_PAR_OF_SHOT_TIMEOVER || type == PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE ||
         type == PlayCompleteType::TIME_ATTACK_TIMEOVER ||
         type == PlayCompleteType::FORCE_PLAYEND_OF_TIMEOVER_SHOTCOUNT;
}

void SceneGame::NtPlayComplete(const Ptr<PinewickRTNetClass::NtPlayComplete>& packet) {
  const Ptr<Player> player = packet ? TheMatch().GetPlayerByUID(packet->UID) : nullptr;
  if (!player) return;
  const bool mine = isMe(packet->UID);
  player->mPlayComplete = packet;
  player->RefreshShotInfo(packet->ShotCount);
  const Ref<golf::Simulator> view = TheView();
  // The rival's completion leaves touches and camera alone, and so does the own one under the
  // OBSERVER_SPEED camera, where touches serve to look around.
  if (mine && view && view->mCameraManager->CurState() != CAMERA_STATE::OBSERVER_SPEED) {
    takeTouches(false);
    // A quick rival has decided the match with a putt that is still to be seen: the gauge is his.
    isFocused(packet->UID) ? view->ClearGesture() : view->mCameraManager->ClearDrag();
  }

  const auto board = IngameLeaderBoard::Instance();
  if (packet->IsHoleInSuccess) {
    // For the player's own ball, the board changes when that has been celebrated.
    if (board && !(mine && isFocused(packet->UID))) {
      board->TargetHoleOut(packet->UID, packet->ShotCount, packet->HoleOutIngamePastTime);
    }
  } else if (board && isAllAtOnce() && isGivenUp(packet->FinishType)) {
    // A result is put together just to have the shot count worked out for a hole that wasn't
    // completed. The greatest possible time goes with it, so no real finishing time can be later.
    ZRGameResult result;
    result.ParResult = ParResult::NOT_COMPLETE;
    result.MainHolePar = TheMatch().RoundPar();
    result.ShotCount = packet->ShotCount;
    board->TargetHoleOut(packet->UID, ZRGameResultEx::GetShotCount(result), std::numeric_limits<std::int32_t>::max());
  }
  const auto views = SimulatorManager::Instance();
  // Near the pin the ranking changes with the own completion even if the ball isn't in; elsewhere
  // it takes a ball in the cup.
  if (mine && (TheMatch().isNearPinMode() || packet->IsHoleInSuccess) && views && views->uiIngameHoleRankView) {
    views->uiIngameHoleRankView->RenewalRank();
  }
}

// --- Between two turns of four players

void SceneGame::startTurnEndCut(const Ptr<NtStrokeMoneyInfo>& money) {
  // A cut that still runs is stopped first, so two of them can't overlap when money packets come
  // quickly.
  _turnEndCutCO.Stop();
  _turnEndCutCO = TheView()->StartRoutine(turnEndCut(money));
}

Routine SceneGame::turnEndCut(Ptr<NtStrokeMoneyInfo> money) {
  // In other modes the routine ends without doing anything. With four balls the timer is cleared
  // in any case, while the effect needs somebody who has holed out. The wait at the end keeps the
  // routine running for as long as the effect takes.
  if (IsFourBalls(TheMatch().GetGameMode())) {
    if (const auto timer = UIIngameTimer::Instance()) timer->Clear();
    const auto board = IngameLeaderBoard::Instance();
    if (board && TheMatch().hasHoleInUser()) {
      board->StartStrokeEffect(*money);
      co_await Seconds(board->GetStrokeDirectionTime());
    }
  }
}
