/*
 * Puts the ball down before a shot, looks for a club and swing that reach the aim, and computes
 * and draws the guide. RefreshBall and RefreshBallWithoutCameraChange build a swing with makeAim
 * and hand it to StartRefreshCarry, where aim settles the club before the flight is computed, at
 * once or asynchronously. EndBallTrajectory and UpdateBallTrajectory then show the outcome, while
 * RefreshAim is a shorter way for a club that the caller names. These paths share mTrajectoryData,
 * so a new aim overwrites the flight computed before it. The club getters ask the watched player
 * at each call and return a neutral value when there is none.
 */
#include "battle/PacketProxy.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelBase.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/FlightHost.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/WindInfo.hpp"
#include "swing/gauge/DragBallController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/AimStates.hpp"

// The ball before the shot, the aim and its guide, the wind, and the watched player's clubs.

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace golf {

// --- Placing the ball

BallPhysics::Swing Simulator::RefreshBall(Vector3 source, Vector3 destination, JobFinish callback, REFRESH_TYPE type,
                                          bool withCamera) {
  // Cup and flag follow the hole on each refresh, since the hole may have changed since the last
  // one. Either object may be missing.
  for (const Ref<SceneObject>& hole : {mHoleCupTr, mHoleCupFlagTr}) {
    if (hole) hole->SetPosition(TheTerrain().GetHolePos());
  }
  SurfaceInfo below;
  const bool ground = TheTerrain().GetPosInfo(source, below);
  const bool onTee = TheTerrain().IsTeeShot(source, below.Type);
  if (!onTee && ground) {
    // The offset depends on the slope and the kind of ground, so that the ball rests on the
    // surface instead of sinking into it. On a tee, or with no ground below, the height given by
    // the caller stays.
    source.y = below.Height + TheBall().BallHeightOffsetWithNormal(below.Normal.y, below.Group);
  }
  mBallRenderer->ShowTeePin(onTee);
  mBallRenderer->Reset(source);
  // A flight still being computed belongs to the old position of the ball, so both kinds are
  // stopped before a new aim is made.
  BallPhysics::Instance()->StopAsyncShot(false);
  BallPhysics::Instance()->StopAsyncPutting(false);
  // On the green no club is searched and no guide computed. The result is null and callback isn't
  // called, so a caller must not wait for it here.
  if (below.Type == TERRAIN_TYPE::GREEN) {
    mCameraManager->Play(CAMERA_STATE::PUTTING_AIM, true);
    return nullptr;
  }
  mAimControler->DragPosition = destination;
  const Swing info = makeAim(source, destination);
  // The caller's callback comes before the guide is drawn, and the camera moves last. The lambda
  // holds a bare this; the Ref taken in StartRefreshCarry is what guards it when the flight is
  // async.
  const auto finish = [this, callback = std::move(callback), withCamera](const Swing& swing, const Trajectory& flight) {
    if (callback) callback(swing, flight);
    EndBallTrajectory(swing, flight);
    if (withCamera) mCameraManager->FirstAimView();
  };
  // For an async flight too, aim runs inside this call, so findResult can already be read on the
  // next line.
  StartRefreshCarry(info, mTrajectoryData, finish, type == REFRESH_TYPE::ASYNC);
  if (withCamera && !info->findResult) mCameraManager->FirstAimView();  // no club reaches the aim: the player aims anew
  return info;
}

// Snaps only the destination to the ground; source is used as it comes, so callers correct its
// height first. Accuracy and bounce are those of the club in CurrentSwing(), read before aim looks
// for one that suits the new destination.
BallPhysics::Swing Simulator::makeAim(Vector3 source, Vector3 destination) const {
  const auto info = Swing::Make();
  info->srcPos = source;
  info->destPos = TheTerrain().GetSnappedPos(destination, true);
  info->temperature = TheFactors().DEFAULT_TEMPERATURE;
  info->accuracy = Math::ToInt(GetPlayerTotalClubState(CLUB_ABIL_TYPE::ACCURACY));
  info->boundFactor = GetPlayerTotalClubState(CLUB_ABIL_TYPE::FIRST_BOUND);
  return info;
}

// Unlike RefreshBall it finds the aim itself, through FindWayPoint, and its flight is always
// async. On a green it ends once the ball is placed and hidden, with no guide and no change to the
// putting camera.
void Simulator::RefreshBallWithoutCameraChange(Vector3 source) {
  TERRAIN_TYPE surface;
  const Vector3 position = TheTerrain().GetSnappedPos(source, surface, true);
  mBallRenderer->Reset(position);
  mBallRenderer->HideBall();  // a player who is seen from above has a ball of his own there
  if (surface == TERRAIN_TYPE::GREEN) return;
  mBallRenderer->ShowTeePin(TheTerrain().IsTeeShot(position, TERRAIN_TYPE::NOWHERE));
  mAimControler->DragPosition = FindWayPoint(source);  // on the ground it isn't known for a tee shot any more
  StartRefreshCarry(
      makeAim(position, mAimControler->DragPosition), mTrajectoryData,
      [this](const Swing& swing, const Trajectory& flight) { EndBallTrajectory(swing, flight); }, true);
}

// Aims at the hole itself, not at a way point. The callback runs when the async flight is done,
// and not at all if no club gets there.
void Simulator::ResetBallToTee(JobFinish callback) {
  RefreshBall(TheTerrain().GetBallPosOnTee(), TheTerrain().GetHolePos(), std::move(callback), REFRESH_TYPE::ASYNC,
              true);
  mBallRenderer->ClearBallTrail();
}

// Places the ball 5 units from the hole and aims back at it. RefreshBall takes the height from the
// ground there, and switches to the putting camera if that ground is green.
void Simulator::ResetBallToHole() {
  const Vector3 hole = TheTerrain().GetHolePos();
  RefreshBall(hole - Vector3::Right() * 5, hole, nullptr, REFRESH_TYPE::ASYNC, true);
}

// --- The guide

void Simulator::StartRefreshCarry(const Swing& info, const Trajectory& trajectory, JobFinish callback, bool async) {
  // Without a watched player, or when aim finds no club, nothing is computed and callback is never
  // called.
  if (!CurrentWatchPlayer() || !aim(info, trajectory)) return;
  // A longer step means fewer points to compute: at the default of 100 ms, five seconds of flight
  // take about 50 steps. It is set after aim, so the search for a club comes before it.
  if (SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG) info->coarseStep = SimulatorManager::TRAJECTORY_PRECISION;
  BallPhysics& physics = *BallPhysics::Instance();
  if (async) {
    physics.StopAsyncShot(false);
    physics.AsyncShot(info, trajectory, [view = Ref(this), callback = std::move(callback)](auto& swing, auto& flight) {
      if (view && callback) callback(swing, flight);  // the scene may have changed meanwhile
    });
    return;
  }
  // Here the flight is complete when the callback runs, still within the caller's own call.
  physics.SyncShot(*info, *trajectory);
  if (callback) callback(info, trajectory);
}

// Lets the current physics model work out the swing, with the shortest and longest distance of the
// watched player's clubs as its limits. Without a player or a model info stays untouched, and
// callers read the findResult it came with.
void Simulator::FindSwing(SwingInfoEx& info) const {
  BallPhysicModelBase* model = BallPhysics::Instance()->CurModel();
  if (!CurrentWatchPlayer() || model == nullptr) return;
  model->FindSwingSpeedSync(
      info, [this](CLUB_TYPE club) { return GetPlayerTotalClubMinDistance(club); },
      [this](CLUB_TYPE club) { return GetPlayerTotalClubMaxDistance(club); });
}

// False when no club gets there.
bool Simulator::aim(const Swing& info, const Trajectory& trajectory) {
  // Kept because FindSwing gets info by reference and may change destPos. The circle is given both
  // points below.
  const Vector3 wanted = info->destPos;
  mAimControler->SnapArrowToTerrain(wanted);
  FindSwing(*info);
  // Clearing the flag in the current swing as well keeps UpdateDrag from aiming again at a point
  // that no club reaches.
  if (!info->findResult || info->club == CLUB_TYPE::TYPE_COUNT) {
    CurrentSwing().findResult = false;
    mAimControler->ProjectShake(false);
    return false;
  }
  trajectory->mGuideRate = GetPlayerTotalClubState(trajectory->swingInfo.club, CLUB_ABIL_TYPE::BALL_GUIDE);
  trajectory->CopySwingInfoEx(*info);
  info->isStopAtMaxBound = true;
  mAimControler->SnapCircleToTerrain(*info, info->destPos, wanted);
  if (mTargetTr) mTargetTr->SetPosition(info->destPos);
  mAimControler->RefreshContorlMoveCamTarget();
  return true;
}

void Simulator::EndBallTrajectory(const Swing& info, const Trajectory& trajectory) {
  trajectory->mGuideRate = GetPlayerTotalClubState(CLUB_ABIL_TYPE::BALL_GUIDE);
  // Both impact cameras are turned to this aim now, whichever of them the shot will use.
  for (const CAMERA_STATE state : {CAMERA_STATE::IMPACT_TEE, CAMERA_STATE::IMPACT}) {
    mCameraManager->RotateAndMove(state, info->srcPos, info->destPos);
  }
  UpdateBallTrajectory(info, trajectory);
}

// Shows a computed flight. A putter has no guide, so arrow, ball and tee pin are hidden; for other
// clubs the landing is stored and the guide drawn. RefreshAim calls this directly and so leaves
// the impact cameras where they are.
void Simulator::UpdateBallTrajectory(const Swing& info, const Trajectory& trajectory) {
  if (BallFactors::IsPutter(info->club)) {
    mAimControler->Show(false);
    mBallRenderer->Show(false);
    mBallRenderer->ShowTeePin(false);
  } else {
    CurrentSwing().resultPos = trajectory->ResultPos();
    CurrentSwing().resultTerrain = trajectory->ResultTerrainType();
    mBallRenderer->RenderAimGuide(*trajectory);
    const Ptr<Player> player = CurrentWatchPlayer();
    // An async flight may be done only after the player has left the aim, so the guide is made
    // visible only while he still aims and the aim marks show.
    if (player && player->IsAim() && mAimControler->IsShow()) mBallRenderer->Show(true);
    if (IsFocusingSimulator()) {
      mBallRenderer->ShowTeePin(TheTerrain().IsTeeShot(info->srcPos, CurrentSwing().startTerrain) &&
                                TheTerrain().IsBallPosIsOnTee(mBallRenderer->BallPos()));
    }
    mAimControler->ProjectShake(guideHitsObject(*trajectory));
  }
  Host<HudHost>().SetClubInfoUi(info->club);
  Host<FlightHost>().ShowCarry(*info);
}

// Whether something but the flagstick stands in the way before the ball lands.
bool Simulator::guideHitsObject(const BallTrajectoryData& trajectory) const {
  using OBJECT = PinewickRTNetClass::OBJECT_TYPE;
  // An index equal to the number of positions means that it never happened. With 200 positions, a
  // landing at 120 and an object at 80, the object counts; with the object at 150 the ball lands
  // first and the answer is false. Without a landing it is false too.
  const int first = trajectory.GetFirstBoundIndex(), object = trajectory.GetFirstObjectBoundIndex();
  const int none = trajectory.BallPosCount();
  if (first == none || object == none || first < object) return false;
  const OBJECT hit = trajectory.mBallBoundObject[0];
  return hit != OBJECT::POLE && hit != OBJECT::POLE_LOW;
}

// Sends the swing together with the guide as points at a fixed interval, so that a receiver can
// draw it without computing the flight. Without a PacketProxy nothing is sent.
void Simulator::SendRefreshCarry(const Swing& info, const Trajectory& trajectory) {
  constexpr float interval = 0.033333335f;
  const auto packet = Ptr<PinewickRTNetClass::CameraStateAimDragUpdate>::Make();
  packet->UID = LocalPlayer::Instance().UID;
  packet->Data = info;
  mTrajectoryData->ExtractTrajectory(packet->Points.Emplace(), interval, trajectory->GuideRate(),
                                     TheBall().MAX_GUIDE_POINT);
  if (const auto hub = PacketProxy::Instance()) hub->SendPacket(packet);
}

// Keeps to the club given. It ends early, with no new guide, if the aim camera state is missing,
// the swing can't fly or FindSwing has no result. With updateGuide false only the swing record and
// the aim marks are renewed.
void Simulator::RefreshAim(Vector3 source, Vector3 destination, CLUB_TYPE club, bool isResetBall, bool updateGuide) {
  const auto state = mCameraManager->GetCameraState<CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  if (!state) return;
  const Swing info = state->MakeSwingInfo(source, destination);
  info->SetClub(club);
  info->isLocalPlayer = true;
  if (!SwingInfoEx::CanFly(*info)) return;
  // Comes after the CanFly test, so that a refused swing doesn't move the ball.
  if (isResetBall) mBallRenderer->Reset(info->srcPos);
  mAimControler->SnapCircleToTerrain(info->srcPos, info->destPos, club);
  mAimControler->SnapArrowToTerrain(info->destPos);
  FindSwing(*info);
  if (!info->findResult) return;
  mTrajectoryData->mGuideRate = GetPlayerTotalClubState(info->club, CLUB_ABIL_TYPE::BALL_GUIDE);
  mTrajectoryData->CopySwingInfoEx(*info);
  if (!updateGuide) return;
  BallPhysics::Instance()->SyncShot(*info, *mTrajectoryData);
  // Hidden first, because for clubs other than the putter UpdateBallTrajectory only ever switches
  // the guide on, and only while the player aims.
  mBallRenderer->Show(false);
  UpdateBallTrajectory(info, mTrajectoryData);
}

// Aims from a tee at the way point of the hole's preset, if there is one, and otherwise at the
// hole. The point lies on the line to that target but never beyond it: for 200 units and a factor
// of 0.8 it is 160 away, for a factor of 1.2 it stays at 200.
Vector3 Simulator::FindWayPoint(Vector3 source) const {
  const bool tee = TheTerrain().IsTeeShot(source, TERRAIN_TYPE::NOWHERE) && HolePreset::Instance();
  const Vector3 target = tee ? HolePreset::Instance()->GetWayPoint(TheMatch().TeeIdx) : TheTerrain().GetHolePos();
  const Vector3 way = Util::GetXZVector(target - source);
  const float distance = way.Magnitude();
  const float nearer = distance * Host<FlightHost>().ShotBalance().AIM_POSITION_TO_HOLE_CONST;
  return TheTerrain().GetSnappedPos(source + way.Normalized() * std::min(distance, nearer), true);
}

// Repeats the current aim after something else about the shot has changed, such as the spin in
// ChangeSpin.
void Simulator::UpdateDrag() {
  if (CurrentSwing().findResult) aimAt(CurrentSwing().destPos);  // or nobody has aimed yet
}

// Repeats a drag step without a finger, from the watched player's position to destination, so that
// the aim state works everything out anew. Nothing happens before the terrain is ready.
void Simulator::aimAt(Vector3 destination) {
  if (mBallRenderer && mBallRenderer->IsRender()) return;  // the ball that flies uses the same record
  const auto state = mCameraManager->GetCameraState<CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  if (!TheTerrain().AleadyInitModel() || !state) return;
  state->Drag(PinewickRTNetClass::DRAG_STATE::UPDATE, TheMatch().CurPlayerPos(CurrentWatchPlayerUID()), destination);
}

void Simulator::ClearGesture() {
  CloseGauges();
  mCameraManager->ClearDrag();
}

void Simulator::SetBallObject(int ballId) {
  const Ref<SceneObject> ball = BallMaterials::Instance().GetBallTemplate(ballId);
  if (const auto look = ball ? ball->Get<BallObject>() : nullptr) look->SetPresets(BallObject::Preset::DEFAULT);
  mBallRenderer->SetBallObject(ball);
}

// Gives the ball that is dragged on each gauge this one material in place of its whole list. A
// gauge without such a ball is skipped.
void Simulator::SetBallMaterial(const Ptr<Material>& dragBall) {
  for (const SwingGauge* gauge :
       {static_cast<const SwingGauge*>(mGaugeImpact.Get()), static_cast<const SwingGauge*>(mGaugePutting.Get())}) {
    if (gauge == nullptr || !gauge->mDragBall || !gauge->mDragBall->rendererObject) continue;
    for (const Ref<MeshRenderer>& part : gauge->mDragBall->rendererObject->All<MeshRenderer>(true)) {
      part->SharedMaterials = {dragBall};
    }
  }
}

// --- Wind

void Simulator::SetWindInfo(int direction, float power) {
  // A direction far below -360 stays negative.
  WindDir = static_cast<int>((std::int64_t{direction} + 360) % 360);
  // Stored as it blows; resistance is taken off only when CalcWindPowerByBallStatus is asked, so a
  // change of club needs no new wind.
  WindPower = power;
  UpdateWindUI();
}

// Resistance counts in percent: a power of 5 with a resistance of 20 gives 5 * (20 * -0.01 + 1) =
// 4. Without a watched player resistance is 0 and the wind keeps its full power.
float Simulator::CalcWindPowerByBallStatus() const {
  return WindPower * (GetPlayerTotalClubState(CLUB_ABIL_TYPE::WIND_RESISTANCE) * -0.01f + 1);
}

// The wind display gets the power after resistance, while the text gets the full power and the
// fitting's share separately. Only the focusing view may write that text.
void Simulator::UpdateWindUI() {
  if (mWindInfo) mWindInfo->SetWindInfo(CalcWindPowerByBallStatus(), WindDir);
  if (!IsFocusingSimulator()) return;
  Host<HudHost>().UpdateWindText(WindPower, GetPlayerClubFittingOption(CLUB_ABIL_TYPE::WIND_RESISTANCE));
}

// --- Clubs and ball

Simulator::CLUB_TYPE Simulator::currentSimulatorClubType() const { return CurrentSwing().club; }

Subscription Simulator::WhenCurrentSimulatorClubTypeChanged(std::function<void(const CLUB_TYPE&)> handler) {
  return mTrajectoryData->WhenSetClubType(std::move(handler));
}

float Simulator::GetPlayerTotalClubMaxDistance(CLUB_TYPE type) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? player->GetClubTotalMaxDistance(type) : 0;
}

float Simulator::GetPlayerTotalClubMinDistance(CLUB_TYPE type) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? player->GetClubTotalMinDistance(type) : 0;
}

float Simulator::GetPlayerTotalClubState(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? player->GetClubTotalAbility(type, ability) : 0;
}

// Speaks of the club in CurrentSwing(), which during a search is still the one chosen before.
float Simulator::GetPlayerTotalClubState(CLUB_ABIL_TYPE ability) const {
  return GetPlayerTotalClubState(currentSimulatorClubType(), ability);
}

float Simulator::GetPlayerClubFittingOption(CLUB_ABIL_TYPE ability) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? player->GetClubFittingOption(currentSimulatorClubType(), ability) : 0;
}

const TbClubStatus* Simulator::GetPlayerClubState(CLUB_TYPE type) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? player->TryGetClubStatus(type).Get() : nullptr;
}

// The player's status for this type gives the index under which the club stands in the table.
Ptr<TbClubEx> Simulator::GetPlayerClubDataEx(CLUB_TYPE type) const {
  const TbClubStatus* club = GetPlayerClubState(type);
  return club != nullptr ? TheTables().ClubDatas.Find(club->ClubIdX) : nullptr;
}

Ptr<const TbBall> Simulator::GetPlayerBallStatus() const {
  const Ptr<Player> player = CurrentWatchPlayer();
  return player ? TheTables().BallDatas.Find(player->currentSelectedBallId()) : nullptr;
}

// Opaque black is the answer when TheView() has no data for the club or nobody is watched.
Color Simulator::GetFocusingClubGradeColor(CLUB_TYPE type) const {
  const auto view = TheView();
  const bool known = view && view->GetPlayerClubDataEx(type);
  const Ptr<Player> player = CurrentWatchPlayer();
  return known && player ? player->GetClubGradeColor(type) : Color{0, 0, 0, 1};
}

// The first entry that fits both the club in hand and the type decides, and later ones are
// ignored. No entry, or no list, means off.
bool Simulator::GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType type) const {
  const Ptr<Player> player = CurrentWatchPlayer();
  const int club = player ? player->GetInvenClubIdx(currentSimulatorClubType()) : -1;
  for (const auto& option : CastClubRandomOptions.OrEmpty()) {
    if (option && option->ClubIdx == club && option->OptionType == Number(type)) return option->On;
  }
  return false;
}

}  // namespace golf
