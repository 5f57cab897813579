/*
 * Decides which player a view follows and feeds it that player's packets in order and at the right
 * moment. SetWatchPlayer publishes the new UID and then replays the packets kept in his
 * mCurrentCameraSync, so that camera, drag and shot catch up at once. ProcessPacket looks at the
 * front of his queue, tries to bring the camera to a waiting drag, and pops a packet only when
 * CanProcess agrees; otherwise it waits for a later call. ProcessPacketOnObserving goes without
 * those tests and serves all players. NtTakeShotComplete turns a finished shot into a flying ball.
 */
#include <algorithm>

#include "battle/ProcessLog.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Texture.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/CriticalError.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/RoundHost.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Util.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"
#include "view3d/states/AimStates.hpp"

// Chooses whom the view follows, and gives it that player's packets.

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::GOLF_DATA_ID;
using PinewickRTNetClass::SHOT_TYPE;

namespace golf {

Simulator::Simulator() : mTrajectoryData(Trajectory::Make()) {}
Simulator::~Simulator() = default;

void Simulator::OnWake() {
  mSimulator = this;
  // A recorded shot is followed as in a duel, whatever was played.
  if (SceneControler::IsIn(SCENE_TYPE::REPLAY)) useFourBattlePacketHandler = false;
  // Comes after the flag above has its final value, because the handler is made for this view and
  // its settings.
  _packetHandler = Host<RoundHost>().MakePacketHandler(*this);
  const auto& room = TheMatch().roomInfo;
  const bool four = useFourBattlePacketHandler && IsFourBalls(TheMatch().GetGameMode());
  if (four && IsFocusingSimulator() && UseWatchPlayerFocus) {
    if (const auto panel = Templates::Find("ObservingPlayerInfoRoot")) Copy(*panel, &Object());
  }
  const auto tour = room ? TheTables().TourDatas.Find(Number(room->byTourType)) : nullptr;
  // Each point of ArrowSpeedConst takes one percent off: 20 gives 1 + 20 * -0.01 = 0.8. Without a
  // tour the factor is 1.
  _arrowRotateParamByTour = tour ? 1 + static_cast<float>(tour->ArrowSpeedConst) * -0.01f : 1;
}

void Simulator::OnStart() {
  constexpr Vector2Int picture{256, 256};
  // The view that isn't in focus draws into a texture instead of onto the screen. Its size is
  // worked out from that of the screen and the 256 by 256 picture.
  if (!IsFocusingSimulator() && mCameraManager && mCameraManager->mRealCamera) {
    const Vector2 screen = Canvas::ScreenSize();
    const Vector2Int size = Util::AdjustScreenSize({Math::ToInt(screen.x), Math::ToInt(screen.y)}, picture);
    mCameraManager->mRealCamera->Target = Ptr<Texture>::Make(Texture{"observer", size.x, size.y});
  }
  if (mBallRenderer) mBallRenderer->InitBallScale();
  subscribeWatchPlayerChanged();
  if (!mAimControler) return;
  // When the mode turns critical during an aim, the last drag is repeated from the same screen
  // point, so that the aim fits the new mode without a move of the finger.
  Own(mAimControler->WhenCricitalModeChanged.Subscribe([this](AimControler::CRITICAL_MODE mode) {
    if (mode != AimControler::CRITICAL_MODE::CRITICAL || !mCameraManager) return;
    if (mCameraManager->CurState() != CAMERA_STATE::AIM_SECOND) return;
    const auto state = mCameraManager->GetCameraState<CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
    if (!state) return;
    const auto views = SimulatorManager::Instance();
    state->DragAim(mAimControler->LastScr(), mAimControler->DragPosition, true, true,
                   views && views->IsMyPlayerFocusing(), false);
  }));
}

// Works out the aim anew when the player takes another bag, with other clubs.
void Simulator::subscribeWatchPlayerChanged() {
  // Only the own player's bag is listened to. When the view turns to somebody else the old
  // subscription stays, which is why aimAgain checks once more who is watched.
  Own(WhenWatchPlayerUidChanged.Subscribe([this](std::int64_t uid) {
    const Ptr<Player> me = uid != 0 && !NowWatchingOtherPlayer() ? CurrentWatchPlayer() : nullptr;
    if (!me) return;
    _bagChange = me->equipModel.WhenChangedEquipIndex.SubscribeToChanges(
        [this, before = me->equipModel.WhenChangedEquipIndex.Get()](std::int32_t bag) mutable {
          // Only a change from one real bag to another counts. From 2 to 3 the aim is renewed;
          // from 0 to 2, when the first bag becomes known, or from 3 to 0 nothing happens.
          if (std::exchange(before, bag) >= 1 && bag > 0) aimAgain();
        });
  }));
}

void Simulator::aimAgain() {
  // An impact camera counts as well: the aim is made by then, but the shot isn't yet.
  const bool aims =
      mCameraManager && (mCameraManager->CurState() == CAMERA_STATE::AIM_SECOND || mCameraManager->IsImpactCamera());
  if (!aims || NowWatchingOtherPlayer()) return;
  if (const auto board = UIBallSpin::Instance()) board->WhenBagIdxChanged();  // these clubs may take less spin
  aimAt(mAimControler->DragPosition);
  // No finger will end the drag step that aimAt has just made, so it is ended here.
  mAimControler->EndDrag();
}

Ptr<Player> Simulator::CurrentWatchPlayer() const { return TheMatch().GetPlayerByUID(CurrentWatchPlayerUID()); }

// Only compares UIDs, so it can also be true while nobody is watched. Callers that need the player
// test CurrentWatchPlayer too.
bool Simulator::NowWatchingOtherPlayer() const { return CurrentWatchPlayerUID() != LocalPlayer::Instance().UID; }

// --- Turning to another player

void Simulator::SetWatchPlayer(std::int64_t uid, bool forcechange) {
  // Raised at each call, even for the player already watched, whereas WhenWatchPlayerUidChanged
  // below is set only for a new one or when forced.
  WhenSetWatchPlayer.Raise(uid);
  if (!forcechange && uid == CurrentWatchPlayerUID()) return;
  // Has to be set before the view catches up, because the methods below ask CurrentWatchPlayer().
  WhenWatchPlayerUidChanged = uid;
  if (mCameraManager->CurState() == CAMERA_STATE::OBSERVER) {
    setWatchPlayerObserver();
  } else if (IsFocusingSimulator()) {
    showWatchedPlayer();
  }
}

// For a loop whose packets may change the queue.
static std::vector<Simulator::Packet> copyOf(const PacketQueue& packets) { return {packets.begin(), packets.end()}; }

void Simulator::replayDrag(const Player& player) {
  const CurrentCameraSync& sync = player.mCurrentCameraSync;
  // The kept spin goes first, and only for a player who is dragging.
  if (player.IsDragCamera() && sync.mSpinControl) ProcessPacketPlayer(sync.mSpinControl, false);
  for (const Packet& packet : copyOf(sync.mPacketDrag)) ProcessPacketPlayer(packet, false);
}

// The time offset lets a flight that began some time ago be joined where it is by now; see
// replayOffset.
void Simulator::replayShot(const Player& player) {
  for (const Packet& packet : copyOf(player.mCurrentCameraSync.mTakeShotComplete)) ProcessPacketPlayer(packet, true);
}

static void showSpinBoard(const Player& player) {
  const auto board = UIBallSpin::Instance();
  if (!board) return;
  board->SetTarget(player.UserUID);
  board->BallSelectSetTarget(player);
}

// Without an acknowledged setup, wind and club options are left as they are.
void Simulator::takeSetup(const Player& player) {
  const auto& setup = player.mCurrentCameraSync.mAckSetup;
  if (!setup) return;
  SetWindInfo(Math::ToInt(setup->WindDirection), setup->WindSpeed);
  CastClubRandomOptions = setup->CastClubRandomOptions;
}

// Brings the view to where the player is, from the packets kept for it.
void Simulator::showWatchedPlayer() {
  mCameraManager->ClearDrag();
  const Ptr<Player> player = CurrentWatchPlayer();
  if (!player) return;
  showSpinBoard(*player);
  const CurrentCameraSync& sync = player->mCurrentCameraSync;
  for (const Packet& packet : copyOf(sync.mPacketSync)) {
    // Only the CameraSync packets at the head of the list are taken; the first one of another kind
    // ends the loop.
    if (!packet.As<PinewickRTNetClass::CameraSync>()) break;
    ProcessPacketPlayer(packet, false);
  }
  if (sync.mPacketCamera.Count() > 0) {
    // Blending is off during the replay, and each step is evaluated before the next packet. The
    // camera thus jumps through all the old steps and stands at the last one, instead of gliding
    // after them. RestorBlender has to follow on the same path.
    mCameraManager->ClearBlender();
    mCameraManager->Play(CAMERA_STATE::DUMMY, false);
    mCameraManager->Evaluate();
    for (const Packet& packet : copyOf(sync.mPacketCamera)) {
      ProcessPacketPlayer(packet, false);
      mCameraManager->Evaluate();
    }
    takeSetup(*player);
    Host<HudHost>().ShowWindInfo(true);
    // A shot already taken makes the drags before it pointless, so only one of the two is
    // replayed.
    if (sync.mTakeShotComplete.Count() > 0) {
      replayShot(*player);
    } else if (player->IsAim() || player->IsDragCamera()) {
      replayDrag(*player);
    }
    mCameraManager->RestorBlender();
  }
  if (TheMatch().isNearPinMode()) Host<HudHost>().SetTargetUserToPlaying(player->UserUID);
}

static bool takeTurnsInFour(const Simulator& view) {
  return view.useFourBattlePacketHandler && IsFourBalls(TheMatch().GetGameMode());
}

// Of four players the others are seen from above: what their cameras did only tells where they aim.
static void showAim(Simulator& view) {
  const Ptr<Player> player = view.NowWatchingOtherPlayer() ? view.CurrentWatchPlayer() : nullptr;
  if (!takeTurnsInFour(view) || !player || !(player->IsAim() || player->IsDragCamera())) return;
  for (const Simulator::Packet& packet : copyOf(player->mCurrentCameraSync.mPacketCamera)) {
    view.ProcessPacketPlayer(packet, false);
  }
}

void Simulator::setWatchPlayerObserver() {
  mCameraManager->ClearDrag();
  const Ptr<Player> player = CurrentWatchPlayer();
  // The own player needs no replay: his view has seen everything itself.
  if (!player || !NowWatchingOtherPlayer()) return;
  showAim(*this);
  if (player->IsAim()) replayDrag(*player);
  mCameraManager->ClearBlender();
  takeSetup(*player);
  // A player who isn't dragging may have shot already. If no shot is kept, replayShot does
  // nothing.
  if (player->IsDragCamera()) {
    replayDrag(*player);
  } else {
    replayShot(*player);
  }
  mCameraManager->RestorBlender();
  showSpinBoard(*player);
}

// Only the focusing view moves on. If the match offers no other player, it stays where it is.
void Simulator::FindNext() {
  if (!IsFocusingSimulator() || !CurrentWatchPlayer()) return;
  if (const Ptr<Player> next = TheMatch().SelectFocsingWatchTarget()) SetWatchPlayer(next->UserUID);
}

// Returns the UID of the chosen player, or 0 when nobody is left to watch. It sets the UID without
// SetWatchPlayer, so WhenSetWatchPlayer isn't raised and the camera isn't brought up to date
// beyond what showAim does.
std::int64_t Simulator::FindAndSetFarthestPlayerFromHole() {
  const Vector3 hole = mHoleCupTr->Position();
  std::int64_t farthest = 0;
  float most = 0;
  for (const Ptr<Player>& player : TheMatch().Players()) {
    const float distance = (player->CurPos() - hole).SqrMagnitude();
    // Squared distances are enough to compare: 30 and 40 units give 900 and 1600, and the second
    // wins. On a tie the earlier player stays, and one exactly at the hole is never chosen.
    if (player->HoleOut() || !player->mConnected || !(distance > most)) continue;
    most = distance;
    farthest = player->UserUID;
  }
  if (farthest == 0) return 0;
  WhenWatchPlayerUidChanged = farthest;
  // With his ball, and what the wind does to it.
  if (const auto board = UIBallSpin::Instance()) board->BallSelectSetTarget(*CurrentWatchPlayer());
  showAim(*this);
  return farthest;
}

// --- Packets

bool Simulator::CanProcess(const Packet& previous, const Packet& packet) const {
  const GOLF_DATA_ID id = packet->mID;
  const std::int64_t sender = packet->PlayerUID(), watched = CurrentWatchPlayerUID();
  ProcessLog("Simulator CanProcess start ID:{0} seq:{1}", id, packet->mRcvSequence);
  // Packets from others pass at once, since the waits below protect only what this view shows. A
  // sender of 0 is held to the same rules as the watched player.
  if (sender != 0 && sender != watched) {
    return ProcessLog("Simulator CanProcess success ID:{0} CurrentWatchPlayerUID:{1}", id, watched), true;
  }
  if (Host<HudHost>().IsTurnOverShown()) {
    return ProcessLog("Simulator CanProcess fail TimeLineTurnOver.Instance:True TimeLineTurnOver.Instance.IsPlay:True"),
           false;
  }
  if (previous && isTooEarly(*previous, *packet)) {
    return ProcessLog("Simulator CanProcess fail now:{0} previous received:{1} sent:{2} packet sent:{3}",
                      Time::SinceSceneLoad(), previous->mReceiveTime, previous->mSendTime, packet->mSendTime),
           false;
  }
  if (!canProcessDragPacket(packet)) return ProcessLog("Simulator CanProcess CanProcessDragPacket fail "), false;
  if (!_packetHandler->CanProcess(packet)) {
    return ProcessLog("Simulator CanProcess packetHandler fail packetHandler:True ID:{0}", id), false;
  }
  return ProcessLog("Simulator CanProcess success ID:{0} seq:{1}", id, packet->mRcvSequence), true;
}

// Packets of a movement keep the distance in time at which they were sent. Within a frame no time passes, so one of
// them passes a frame, unless the send times fall.
bool Simulator::isTooEarly(const PinewickRTNetClass::GolfDataBase& previous,
                           const PinewickRTNetClass::GolfDataBase& packet) const {
  if (!_packetHandler->NeedInterpolationProcess(packet.mID)) return false;
  if (!(previous.mSendTime > 0 && packet.mSendTime > 0)) return false;
  // mReceiveTime is when processSafely handled the packet, not when it arrived. For packets sent
  // at 1000 and 1050, with the first handled at 2.00 s, the second still waits at 2.03 s, as 30 <=
  // 50, and passes at 2.06 s. Without both send times there is no wait.
  const float passed = (Time::SinceSceneLoad() - previous.mReceiveTime) * 1000;
  return passed <= packet.mSendTime - previous.mSendTime;
}

static bool isGaugeDrag(const PinewickRTNetClass::GolfDataBase& packet) {
  return Simulator::IsImpactDragPacket(packet.mID) || Simulator::IsPuttingDragPacket(packet.mID);
}

// Drags wait until the gauge is ready for them, and a shot waits until its drag is over. Of four players who take
// turns, the others are watched from behind or above, without gauges: nothing has to wait.
bool Simulator::canProcessDragPacket(const Packet& packet) const {
  if (takeTurnsInFour(*this)) return true;
  const bool still = !mCameraManager->IsTransition();
  // The right camera isn't enough: it must also have finished its transition.
  if (IsImpactDragPacket(packet->mID)) return still && mCameraManager->IsImpactCamera();
  if (IsPuttingDragPacket(packet->mID)) return still && mCameraManager->IsPuttingCamera();
  return packet->mID != GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete ||
         (!mGaugeImpact->IsWaitEndDrag() && !mGaugePutting->IsWaitEndDrag());
}

bool Simulator::IsImpactDragPacket(GOLF_DATA_ID id) {
  return id == GOLF_DATA_ID::CAMERA_IMPACT_BEGIN_DRAG || id == GOLF_DATA_ID::CAMERA_IMPACT_DRAG;
}

bool Simulator::IsPuttingDragPacket(GOLF_DATA_ID id) {
  return id == GOLF_DATA_ID::CAMERA_PUTTING_BEGIN_DRAG || id == GOLF_DATA_ID::CAMERA_PUTTING_DRAG;
}

void Simulator::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  _packetHandler->ProcessPacketPlayer(packet, useTimeOffset);
}

namespace {

// An error in a packet ends the match on this device, not the program.
template <class Action>
bool processSafely(const Simulator::Packet& packet, Action process) {
  try {
    // Marks the moment of handling, from which isTooEarly and replayOffset count. It is set first,
    // so that it holds while the packet is processed.
    packet->mReceiveTime = Time::SinceSceneLoad();
    process();
    return true;
  } catch (const std::exception& error) {
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::SIMULATOR_PROCESS_PACKET_CRASH, packet, error.what());
    CriticalError::ClearPacketAndRestartApp();
    // Tells the callers to leave their loops, because the match they were serving has been given
    // up.
    return false;
  }
}

}  // namespace

// A drag waits for the camera with which it was made. When the view has missed the way to that camera, because it still
// showed the last flight, this leads it there.
void Simulator::catchUp(const Player& player, const Packet& next) {
  if (!isGaugeDrag(*next) || canProcessDragPacket(next)) return;
  // A camera on its way may still arrive by itself, and a flying ball must be watched to its end.
  if (mCameraManager->IsTransition() || mBallRenderer->IsRender()) return;
  // Repeats the kept camera packets past the queue. Nothing is popped, and the caller tests the
  // waiting drag again.
  for (const Packet& packet : copyOf(player.mCurrentCameraSync.mPacketCamera)) ProcessPacketPlayer(packet, false);
}

// Drops a drag that fits no camera which its player has told of, once it has waited long enough. It would hold up his
// shot, the next turns and the end of the match; so all drags up to a shot share the time that cameras need.
bool Simulator::dropDragInTheWay(Player& player, const Packet& next) {
  constexpr float most = 3;  // seconds
  // Only a shot at the front starts the count anew; a drag that gets through doesn't.
  if (next->mID == GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete) _dragsWaited = 0;
  if (!isGaugeDrag(*next) || canProcessDragPacket(next) || mBallRenderer->IsRender()) return false;
  // Adds up the frames in which a drag is stuck. At 60 frames a second the first one is dropped
  // after about 180 of them, and further stuck drags then go at once, because the sum stays above
  // the limit until the shot. A dropped drag reaches neither player nor view.
  _dragsWaited += Time::Delta();
  if (_dragsWaited <= most) return false;
  player.PopFrontPacket();
  return true;
}

void Simulator::ProcessPacket() {
  ProcessLog("Simulator ProcessPacket Start");
  const Ptr<Player> player = CurrentWatchPlayer();
  if (!player) return ProcessLog("Simulator ProcessPacket fail player is null UID:{0}", CurrentWatchPlayerUID());
  Packet previous;  // the last one with a send time
  while (const Packet next = player->PeekFrontPacket()) {
    ProcessLog("Simulator ProcessPacket step1 ID:{0} seq:{1}", next->mID, next->mRcvSequence);
    // The order matters: catchUp may free a drag that would otherwise be counted as stuck, and
    // only then is it dropped or tested. A refused packet stays at the front, so nothing behind it
    // can overtake.
    catchUp(*player, next);
    if (dropDragInTheWay(*player, next)) continue;
    if (!CanProcess(previous, next)) break;
    const Packet packet = player->PopFrontPacket();
    ProcessLog("Simulator ProcessPacket step2 success ID:{0}", packet->mID);
    const bool fine = processSafely(packet, [&] {
      // The player changes first, so that the view's handler already finds his new state.
      player->ProcessPacket(packet);
      ProcessPacketPlayer(packet, false);
      const auto marks = UiBallMarkController::Instance();
      // processOthers leaves out a player whom the observing view watches, so his ball mark gets
      // the packets here.
      if (marks && !IsFocusingSimulator() && packet->PlayerUID() != LocalPlayer::Instance().UID) {
        marks->ProcessPacket(packet, false);
      }
    });
    if (!fine) return;
    if (packet->mSendTime > 0) previous = packet;
  }
  ProcessLog("Simulator ProcessPacket End");
}

// Takes packets as they come, without CanProcess and so without waits for time or camera. All
// players pass through the ball marks, and the watched one also through the view's handler.
void Simulator::ProcessPacketOnObserving() {
  const auto marks = UiBallMarkController::Instance();
  const auto players = TheMatch().Players();
  for (const Ptr<Player>& player : players) {
    while (const Packet packet = player->PopFrontPacket()) {
      const bool fine = processSafely(packet, [&] {
        player->ProcessPacket(packet);
        // View and ball mark both listen for the next turn, which must begin only once.
        const bool isSetup = packet->mID == GOLF_DATA_ID::CMD_PacketCSNtSetupShot ||
                             packet->mID == GOLF_DATA_ID::CMD_PacketCSAckSetupShot;
        const bool isWatched = player->UserUID == CurrentWatchPlayerUID();
        if (isWatched) ProcessPacketPlayer(packet, false);
        if (marks && !(isWatched && isSetup)) marks->ProcessPacket(packet, false);
      });
      if (!fine) return;
      // Tested after a packet rather than before one, so each player with a waiting packet gets at
      // least one through per call. A busy ball mark then leaves the rest of his queue for later,
      // without holding up the other players.
      if (marks && !marks->CanProcess(player->UserUID)) break;
    }
  }
}

float Simulator::replayOffset(const PinewickRTNetClass::GolfDataBase& packet) {
  return packet.mReceiveTime != 0 ? Time::SinceSceneLoad() - packet.mReceiveTime : 0;
}

void Simulator::NtTakeShotComplete(const ShotPacket& packet, bool useTimeOffset) {
  const bool timeOver = packet->Data && packet->Data->shotType == SHOT_TYPE::TIME_OVER;
  // A shot that ran out of time is never flown, so it doesn't have to pass CanFly. A packet
  // without data, or with a swing that can't fly, is reported and dropped before listeners hear of
  // it.
  if (!packet->Data || (!timeOver && !SwingInfoEx::CanFly(*packet->Data))) {
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::SIMULATOR_PROCESS_PACKET_CRASH, packet,
                                       "a shot that can't be flown was dropped");
    return;
  }
  // Raised for a shot that ran out of time too, and before any ball moves.
  WhenTakeShotCompleteEvent.Raise(packet);
  if (timeOver) {
    if (IsFocusingSimulator() && packet->UID == CurrentWatchPlayerUID()) Host<HudHost>().TimeOver();
    return;
  }

  SwingInfoEx info;
  // A copy is worked on, because the packet may be kept for the player and replayed when a view
  // turns to him.
  info.Copy(*packet->Data);
  if (IsFocusingSimulator()) {
    Host<HudHost>().ShowViewButton(false);
    // After a reconnect the own shot comes back as a packet, and reconnectShot takes it over
    // instead of the usual path below.
    if (TheMatch().processReconnect && packet->UID == LocalPlayer::Instance().UID) {
      Host<HudHost>().ShowHidingUi(false);
      reconnectShot(info, packet);
      return;
    }
  }
  // This view has seen neither the swing nor its end.
  const bool isLate = IsFocusingSimulator() && !mGaugeImpact->isShot;
  if (isLate && !BallFactors::IsPutter(info.club)) Host<GaugeDisplay>().FullSwingDone(info, {}, false);
  Shot(info);
  if (!mBallRenderer) return;
  // Needs the flight in mTrajectoryData, so it comes after Shot. Only the focusing view joins a
  // flight midway; the other one shows it from the start.
  mBallRenderer->RenderBallTrajectory(mTrajectoryData,
                                      useTimeOffset && IsFocusingSimulator() ? replayOffset(*packet) : 0);
}

// Listeners are told before the aim and the ball are switched off, so they still find both as the
// shot left them.
void Simulator::WhenResult() {
  WhenResultCalled.Raise();
  if (mAimControler) mAimControler->Object().SetActive(false);
  if (mBallRenderer) mBallRenderer->Object().SetActive(false);
}

}  // namespace golf
