/*
 * Keeps a ball and a mark for each other player, in four-ball modes also an aim and a picture, and
 * drives them from the packets of the match. The constructor registers the packet handlers, and
 * Initialize creates the rivals once. A shot packet computes the flight and starts the ball on it;
 * the packet for its rest only marks the ball, which OnLateFrame lays when it no longer renders.
 * Changes of the camera state and of the watched player decide which balls and aims are seen.
 */
#include "view3d/UiBallMarkController.hpp"

#include "battle/ProcessLog.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/InvalidPhysicsInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/PlayerFace.hpp"
#include "match/RoundHost.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "swing/aim/AimControlerNPC.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMark.hpp"

COMPONENT(UiBallMarkController)

using namespace PinewickRTNetClass;

namespace {

// Before the player can look around there are no other balls.
bool showsOthers(CAMERA_STATE state) {
  return state != CAMERA_STATE::WAIT_INIT && state != CAMERA_STATE::WAIT_INIT_FINISH && state != CAMERA_STATE::AIM &&
         state != CAMERA_STATE::DUMMY && state != CAMERA_STATE::COUNT;
}

bool isStroke() {
  const Ref<golf::Simulator> view = TheView();
  // Without a view the state counts as COUNT, so there is no stroke that could hide the balls.
  const CAMERA_STATE state = view ? view->mCameraManager->CurState() : CAMERA_STATE::COUNT;
  return state == CAMERA_STATE::IMPACT_TEE || state == CAMERA_STATE::IMPACT;
}

}  // namespace

UiBallMarkController::UiBallMarkController() {
  Host<RoundHost>().HearTurns(_handlers);
  hearAims();
  _handlers.On<NtTakeShotComplete>([this](const NtTakeShotComplete& shot) { shoot(shot); });
  // The turn finishes at once, but the ball may still be rendering its flight here. It is
  // therefore only marked, and OnLateFrame lays it afterwards.
  _handlers.On<NtBallFlightSync>([this](const NtBallFlightSync& rest) {
    TheMatch().TurnFinish(rest.UID);
    const auto rival = _rivals.find(rest.UID);
    if (rival == _rivals.end()) return;
    rival->second.Ball->ActiveTrail(false);
    rival->second.IsToBeLaid = true;
  });
}

UiBallMarkController::~UiBallMarkController() {
  // The balls and aims were made under this object, so they go with it. It is null if Initialize
  // has not run.
  if (_course) _course->Destroy();
}

// --- The balls

void UiBallMarkController::Initialize() {
  // The flag is set before any work, so the call that each shot makes returns here from the second
  // time on. The match's players and the view have to be there at the first call: rivals are added
  // and listeners attached only then.
  if (std::exchange(_isInitialized, true)) return;
  _course = SceneObject::Create("OtherBalls");
  for (const Ptr<Player>& player : TheMatch().Players()) {
    if (!LocalPlayer::Instance().Is(player->UserUID) && player->mConnected) add(player);
  }
  const Ref<golf::Simulator> view = TheView();
  if (!view) return;
  Listen(view->mCameraManager->WhenCameraStateChanged, [this](CAMERA_STATE state) {
    ActiveAllBallRenderer(showsOthers(state));
    SetAllBallsTranslucent(false);
    for (const auto& [uid, rival] : _rivals) rival.Ball->ShowGuide(state);
  });
  const auto colourGuides = [this](auto) {
    for (const auto& [uid, rival] : _rivals) rival.Ball->ColourGuide();
  };
  Listen(view->WhenWatchPlayerUidChanged, colourGuides);
  Listen(view->WhenWatchPlayerUidChanged, [this](auto) { updateAims(); });
  Own(view->WhenCurrentSimulatorClubTypeChanged(colourGuides));
  // While somebody is watched from behind, the ball that flies is the view's.
  Listen(view->WhenWatchPlayerUidChanged, [this, watched = std::int64_t(0)](std::int64_t next) mutable {
    // The exchange stores the new player and yields the one watched until now, whose ball is then
    // laid at his own position. When the watched player goes from 7 to 9, the ball of 7 is laid.
    if (const Ptr<Player> before = TheMatch().GetPlayerByUID(std::exchange(watched, next))) LayBall(*before);
  });
}

void UiBallMarkController::add(const Ptr<Player>& player) {
  Rival& rival = _rivals[player->UserUID];
  rival.Ball = ballTemplate.Make(_course.Get());
  rival.Ball->Initialize(player);
  rival.Ball->UpdatePosition(player->CurPos());
  rival.Ball->ActiveAll(false);
  rival.Mark = markTemplate.Make(&Object());
  rival.Mark->Initialize("", {});
  rival.Mark->SetCameraAndTarget(nullptr, rival.Ball->mBallRoot);
  rival.Ball->SetJudgement(rival.Mark->userProfileImage);
  // In other modes Aim and Picture stay null, so code that uses them has to test for that first.
  if (!IsFourBalls(TheMatch().GetGameMode())) return;
  rival.Aim = aimTemplate.Make(_course.Get());
  rival.Aim->Show(false);
  rival.Picture = aimProfileTemplate.Make(&Object());
  rival.Picture->SetActive(false);
  rival.Picture->Initialize(FaceOf(*player));
  if (TheView()) {
    rival.Picture->SetCameraAndTarget(TheView()->mCameraManager->mRealCamera, rival.Aim->arrow);
  }
  rival.Picture->FadeImage();
}

void UiBallMarkController::OnLateFrame() {
  for (auto& [uid, rival] : _rivals) {
    // The next turn may have begun before, and a lost ball goes back.
    if (rival.IsToBeLaid && !rival.Ball->IsRender()) {
      // Cleared before the ball is laid, so that one rest packet lays it once and not on each
      // later frame.
      rival.IsToBeLaid = false;
      if (const Ptr<Player> player = TheMatch().GetPlayerByUID(uid)) LayBall(*player);
    }
    if (rival.Mark) rival.Mark->UpdatePosition();
    if (!rival.Picture || !rival.Aim) continue;
    // The picture follows the aim's visibility. Its position is updated only while the aim shows,
    // as that update also switches the picture's follower on.
    rival.Picture->SetActive(rival.Aim->IsActive());
    if (rival.Aim->IsActive()) rival.Picture->UpdatePosition();
  }
}

Ref<BallRendererNPC> UiBallMarkController::RendererOf(std::int64_t player) const {
  const auto rival = _rivals.find(player);
  return rival == _rivals.end() ? nullptr : rival->second.Ball;
}

Maybe<Vector3> UiBallMarkController::BallPos(std::int64_t player) const {
  const auto ball = RendererOf(player);
  return ball ? Maybe<Vector3>(ball->BallPos()) : Maybe<Vector3>();
}

void UiBallMarkController::ResetBall(std::int64_t player, Vector3 pos) {
  if (const auto ball = RendererOf(player)) ball->Reset(pos);
}

void UiBallMarkController::LayBall(const Player& player) {
  const auto ball = RendererOf(player.UserUID);
  // Unlike ResetBall, this leaves a ball that is still rendering its flight alone, and puts a
  // resting one at the player's current position.
  if (ball && !ball->IsRender()) ball->Reset(player.CurPos());
}

void UiBallMarkController::SetBallObject(std::int64_t player, Ref<SceneObject> object) {
  // The caller gives the object away: it goes to the player's renderer or, for a player without
  // one, is destroyed below so that it does not stay behind in the scene.
  if (const auto ball = RendererOf(player)) return ball->SetBallObject(object);
  if (object) object->Destroy();
}

void UiBallMarkController::ActiveBallMesh(std::int64_t player) {
  if (const auto ball = RendererOf(player)) ball->ActiveBallMesh(true);
}

// --- All balls

void UiBallMarkController::ActiveAllBallRenderer(bool show) {
  // In the stroke states a call with true hides the balls as well, so the caller need not check
  // for them.
  const bool isNearPin = TheMatch().isNearPinMode(), mayShow = show && !isStroke();
  const Ref<golf::Simulator> view = TheView();
  for (const auto& [uid, rival] : _rivals) {
    const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
    // In a duel the view has the ball of the one who is watched.
    const bool isInView = view && IsOneVsOne(TheMatch().GetGameMode()) && view->CurrentWatchPlayerUID() == uid;
    // A player who has holed out loses his ball except in near-pin mode, and one the match no
    // longer knows loses it in every mode.
    rival.Ball->ActiveAll(mayShow && !isInView && player && (isNearPin || !player->HoleOut()));
  }
}

void UiBallMarkController::ShowAllBallRenderer(bool show) {
  const bool mayShow = show && !isStroke();
  for (const auto& [uid, rival] : _rivals) {
    const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
    // Neither near-pin mode nor the watched player matters here, so this is not the same test as
    // in ActiveAllBallRenderer.
    rival.Ball->ShowBall(mayShow && player && !player->HoleOut());
  }
}

void UiBallMarkController::SetAllBallsTranslucent(bool translucent) {
  for (const auto& [uid, rival] : _rivals) rival.Ball->SetBallAlpha(translucent);
}

void UiBallMarkController::ShowCourse(bool show) {
  if (_course) _course->SetActive(show);  // the course may have gone with the scene
}

void UiBallMarkController::StopAllBallMove() {
  for (const auto& [uid, rival] : _rivals) {
    if (rival.Ball) rival.Ball->StopRender();
  }
}

void UiBallMarkController::WhenResult() {
  for (auto& [uid, rival] : _rivals) {
    rival.Ball->StopTrailRender();
    if (rival.Aim) rival.Aim->Show(false);
    rival.Flight->Clear();
  }
}

void UiBallMarkController::OnFocusUserEnterGreen() {
  for (const auto& [uid, rival] : _rivals) {
    if (rival.Aim) rival.Aim->Show(false);
  }
}

// --- Packets

void UiBallMarkController::ProcessPacket(const Ptr<GolfDataBase>& packet, bool) {
  _handlers.Handle(packet);
  // NtPlayComplete ends the trail as well, after the handlers have had the packet.
  if (packet->mID != NtPlayComplete::Id) return;
  if (const auto ball = RendererOf(packet->PlayerUID())) ball->ActiveTrail(false);
}

// Says no while the player's ball still renders a flight, so that what comes next for him can wait
// for its end. A player without a rival, such as the local one, has no flight here to wait for,
// and once a free-for-all match is over nobody waits.
bool UiBallMarkController::CanProcess(std::int64_t player) const {
  ProcessLog("UiBallMarkController CanProcess start");
  if (IsFreeForAll(TheMatch().GetGameMode()) && TheMatch().IsEndGame()) return true;
  const auto rival = _rivals.find(player);
  if (rival == _rivals.end() || !rival->second.Ball->IsRender()) {
    return ProcessLog("UiBallMarkController CanProcess success"), true;
  }
  // The swing is encoded only when the log is on, as this is of no use otherwise.
  if (golf::PacketProxy::IsProcessLogOn()) {
    const BallTrajectoryData& flight = *rival->second.Flight;
    const Vector3 end = flight.ResultPos();
    ProcessLog("UiBallMarkController CanProcess fail UID:{0} dataPosCount:{1} resultPos:{2}", player,
               flight.BallPosCount(), FormatText("{0}, {1}, {2}", end.x, end.y, end.z));
    ProcessLog("UiBallMarkController CanProcess fail UID:{0} swing:{1}", player,
               ToBase64(Encode(SwingInfo(flight.swingInfo))));
  }
  return false;
}

void UiBallMarkController::shoot(const NtTakeShotComplete& shot) {
  if (!shot.Data) return;
  // A turn that ran out of time has no flight and no rest to wait for, so it is finished here.
  if (shot.Data->shotType == SHOT_TYPE::TIME_OVER) {
    if (const auto ball = RendererOf(shot.UID)) ball->ClearTrail();  // the aim leads to no shot
    return TheMatch().TurnFinish(shot.UID);
  }
  // Makes sure that the rivals exist before the first flight is shown; later calls do nothing.
  Initialize();
  const auto rival = _rivals.find(shot.UID);
  if (rival == _rivals.end()) return;
  BallRendererNPC& ball = *rival->second.Ball;
  ball.ActiveTrail(true);
  ball.WhenReceiveTakeShotComplete(shot);
  // Where two play, the view that watches the other one shows the flight.
  if (IsOneVsOne(TheMatch().GetGameMode()) || !SwingInfoEx::CanFly(*shot.Data)) return;
  BallTrajectoryData& flight = *rival->second.Flight;
  // The swing has to be copied first, because the simulation below reads it from flight.swingInfo
  // and works on the same flight.
  flight.CopySwingInfo(*shot.Data);
  BallPhysics::Instance()->SyncShot(flight.swingInfo, flight);
  // Only the master compares the packet with the computed flight, so that one bad shot is not
  // reported by every client.
  if (TheMatch().IsMaster(LocalPlayer::Instance().UID)) {
    const auto report = InvalidPhysicsInfo::Check(shot, flight);
    if (report) PinewickLog::GolfClientLogger::WebLog(*report);
  }
  rival->second.IsToBeLaid = false;  // the last shot's packets may have come together with this one
  ball.StartRender(rival->second.Flight, 0);
  // This has to follow the simulation, because the aim is hidden by the positions that the flight
  // now holds.
  updateAims();
}

// --- How the others aim, where players take turns and can be watched

void UiBallMarkController::hearAims() {
  _handlers.On<CameraStateAimSecondEnter>([this](const CameraStateAimSecondEnter& aim) {
    placeAim(aim.UID, aim.mSrc, aim.mDst, aim.mClub);
    updateAims();
  });
  // Other kinds of drag leave the aim where it is. Visibility is not worked out anew here, as a
  // drag only moves the aim.
  _handlers.On<CameraStateAimDrag>([this](const CameraStateAimDrag& drag) {
    if (drag.state == DRAG_STATE::DRAG_TARGET) placeAim(drag.UID, drag.srcPos, drag.destPos, drag.clubType);
  });
  // Data and Points may each be missing: without Data the aim stays in place, and without Points
  // drawGuide returns at once.
  _handlers.On<CameraStateAimDragUpdate>([this](const CameraStateAimDragUpdate& aim) {
    if (aim.Data) placeAim(aim.UID, aim.Data->srcPos, aim.Data->destPos, aim.Data->club);
    updateAims();
    drawGuide(aim.UID, aim.Points);
  });
  _handlers.On<CameraStatePuttingDrag>(
      [this](const CameraStatePuttingDrag& putt) { drawGuide(putt.UID, putt.Points); });
  // Takes away the line that the putting drags have drawn. The mode is tested because drawGuide
  // draws in four-ball modes only, and the trail of other modes is to be left alone.
  _handlers.On<CameraStatePuttingEndDrag>([this](const CameraStatePuttingEndDrag& putt) {
    const auto ball = RendererOf(putt.UID);
    if (ball && IsFourBalls(TheMatch().GetGameMode())) ball->ClearTrail();
  });
}

// Only places the circle and the arrow; whether they are seen is up to updateAims. The player's
// accuracy with this club goes into the circle, so the club has to be the one he aims with.
void UiBallMarkController::placeAim(std::int64_t uid, Vector3 source, Vector3 destination, CLUB_TYPE club) const {
  const auto rival = _rivals.find(uid);
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  if (rival == _rivals.end() || !rival->second.Aim || !player) return;
  const float accuracy = player->GetClubTotalAbility(club, CLUB_ABIL_TYPE::ACCURACY);
  rival->second.Aim->SnapCircleToTerrain(source, destination, club, Math::ToInt(accuracy));
  rival->second.Aim->SnapArrowToTerrain(destination);
}

void UiBallMarkController::drawGuide(std::int64_t player, const Maybe<std::vector<Vector3>>& points) const {
  const auto ball = RendererOf(player);
  if (!ball || !points || !IsFourBalls(TheMatch().GetGameMode())) return;
  ball->ActiveTrail(true);  // the last flight has hidden it
  ball->RenderImpactGuide(*points);
}

// Works out the visibility of each aim anew from the present state and keeps nothing between
// calls. It therefore has to be called after a change to the flight, the watched player or the
// aiming, and an extra call does no harm.
void UiBallMarkController::updateAims() const {
  const Ref<golf::Simulator> view = TheView();
  for (const auto& [uid, rival] : _rivals) {
    const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
    if (!rival.Aim) continue;
    const bool aims = player && player->mConnected && player->IsAim() && !player->HoleOut() && !player->HoleIn();
    // This asks for stored positions and not for IsRender, so the aim stays hidden until the
    // flight's data is cleared.
    const bool isFlying = rival.Flight->BallPosCount() > 0;
    const bool isWatched = view && view->CurrentWatchPlayerUID() == uid;
    // For a null player aims is false and ends the test before player->IsGreen() is reached, so
    // aims has to stay in front.
    rival.Aim->Show(aims && !isFlying && !isWatched && !player->IsGreen());
  }
}
