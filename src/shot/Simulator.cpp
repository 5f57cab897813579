/*
 * Turns the reading of a gauge into a swing, flies it and tells the match how it ended.
 * MakeShotInfo builds the swing from a copy of the current aim; Shot copies it into
 * mTrajectoryData and starts fireSend, which computes the flight, completes and sends the packet,
 * plays the ball and reports its resting place. Aim guides and shots share mTrajectoryData, so
 * each way of firing calls StopRefreshCarry before it writes there. StopFireSend breaks a running
 * shot off.
 */
#include "shot/Simulator.hpp"

#include <algorithm>

#include "battle/PacketProxy.hpp"
#include "engine/Template.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/MissionGroupExtension.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/CriticalError.hpp"
#include "match/HudHost.hpp"
#include "match/ImpactType.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/ShotReports.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelBase.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/SwingStates.hpp"

// Making and firing a shot. Whom the view follows is in SimulatorWatch.cpp, aim and wind are in SimulatorAim.cpp.

COMPONENT(golf::Simulator)

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace golf {

namespace {

const tb_Shot_Balance& balance() { return Host<FlightHost>().ShotBalance(); }
BallPhysics& physics() { return *BallPhysics::Instance(); }

}  // namespace

// The swing lives inside the trajectory, so a write through this reference changes both the aim
// that MakeShotInfo copies and the shot that fireSend flies.
SwingInfoEx& Simulator::CurrentSwing() const { return mTrajectoryData->swingInfo; }

// --- Making a shot

BallPhysics::Swing Simulator::MakeShotInfo(float powerRate, float curlAngle, float arrowAngle, float accuracyScale,
                                           float dragRate) {
  if (!CurrentSwing().findResult) return nullptr;
  const auto info = Swing::Make();
  // Works on a copy: the aim in CurrentSwing() stays as it is until Shot takes the result over.
  info->Copy(CurrentSwing());
  info->dragPower = powerRate;
  info->ignoreHolecup = info->isStopAtMaxBound = false;
  const float angle = CalArrowAngle(arrowAngle, accuracyScale, info->distancexz());
  // Takes the turn of the shot in degrees, as CalArrowAngle gives it, not the raw angle of the
  // arrow.
  const float power = GetArrowAngleErrorPower(powerRate, angle);
  info->useWind = true;
  info->windDir = WindDir;
  info->windPower = CalcWindPowerByBallStatus();
  info->sidespin = SideSpin;
  info->topspin = TopSpin;
  info->accuracy = Math::ToInt(GetPlayerTotalClubState(CLUB_ABIL_TYPE::ACCURACY));
  info->boundFactor = GetPlayerTotalClubState(CLUB_ABIL_TYPE::FIRST_BOUND);

  const Vector3 way = Util::GetXZVector(info->direction());
  // A way of length 200 and a power of 0.9 put the target 180 away on the same line. The miss
  // itself doesn't move the target sideways; it goes in through SetAngle below.
  const Vector3 target = info->srcPos + (way.Normalized() * way.Magnitude()) * power;
  // Beyond the map there is no height to aim at: the old one stays.
  info->destPos = TheTerrain().IsTerrainExist(target) ? TheTerrain().GetSnappedPos(target, true)
                                                      : Vector3{target.x, info->destPos.y, target.z};

  const bool critical = mGaugeImpact && mGaugeImpact->IsCritical(false, arrowAngle, dragRate);
  if (BallPhysicModelBase* model = physics().CurModel()) {
    model->MakeShotSwingSpeedSync(
        *info, [this](CLUB_TYPE club) { return GetPlayerTotalClubMaxDistance(club); }, critical);
  }
  info->SetAngle(curlAngle, angle);
  return info;
}

// Half the arrow angle is the miss, and what exceeds AIM_GRADE_MAX counts extra. With a grade of
// 10, a bad rate of 0.5 and a circle of 4, an angle of 30 gives 15, then 17.5, which is 7 to the
// side; at a distance of 100 that turns the shot by about 4 degrees. A miss equal to the grade
// lands exactly one circleSize aside. The sign of the angle is kept.
float Simulator::CalArrowAngle(float angle, float circleSize, float xzDistance) {
  const float grade = balance().AIM_GRADE_MAX;
  float miss = std::abs(angle) * 0.5f;
  if (miss > grade) miss += (miss - grade) * balance().IMPACT_ARROW_BAD_RATE;
  if (angle < 0) miss = -miss;
  return Math::Atan2(miss * (circleSize / grade), xzDistance) * Math::ToDegrees;
}

float Simulator::GetArrowAngleErrorPower(float power, float angle) {
  const float lost = Util::ArrayLerfValue(std::abs(angle) / balance().IMPACT_ARROW_ANGLE_ADJUST_UNIT,
                                          balance().SHOT_POWER_ON_IMPACT_ANGLE_ERROR.OrEmpty());
  // A looked-up loss of 0.2 leaves 0.8 of the power. The sign of the loss doesn't matter, so this
  // can't add power.
  return power * (1 - std::abs(lost));
}

IMPACT_TYPE Simulator::GetImpactType(float angle, float power) const {
  // Luck comes before everything else: neither angle nor power is looked at.
  if (GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType::LuckyShot)) return IMPACT_TYPE::LUCKY;
  const tb_Shot_Balance& b = balance();
  const bool putter = BallFactors::IsPutter(currentSimulatorClubType());
  const float away = std::abs(angle);
  // The ability is a percentage and widens the perfect window alone: 10 turns a limit of 5 into
  // 5.5, while the limits for nice and good stay.
  const float widened = 1 + GetPlayerTotalClubState(CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE) * 0.01f;
  if (away <= widened * (putter ? b.PUTTING_IMPACT_ANGLE_PERFECT : b.SHOT_IMPACT_ANGLE_PERFECT)) {
    return !putter && power >= b.POWER_DRAG_MAX ? IMPACT_TYPE::CRITICAL : IMPACT_TYPE::PERFECT;
  }
  if (away <= (putter ? b.PUTTING_IMPACT_ANGLE_NICE : b.SHOT_IMPACT_ANGLE_NICE)) return IMPACT_TYPE::NICE;
  if (away <= (putter ? b.PUTTING_IMPACT_ANGLE_GOOD : b.SHOT_IMPACT_ANGLE_GOOD)) return IMPACT_TYPE::GOOD;
  // A putt that misses all windows is just bad; a full swing also says to which side it went.
  if (putter || angle == 0) return IMPACT_TYPE::BAD;
  return angle < 0 ? IMPACT_TYPE::HOOK : IMPACT_TYPE::SLICE;
}

bool Simulator::IsPerfect(float angle, float power) const {
  const IMPACT_TYPE type = GetImpactType(angle, power);
  return type == IMPACT_TYPE::CRITICAL || type == IMPACT_TYPE::PERFECT || type == IMPACT_TYPE::LUCKY;
}

float Simulator::GetArrowRotateDuration(float power, float factor) const {
  const tb_Shot_Balance& b = balance();
  const CLUB_TYPE club = currentSimulatorClubType();
  float impact = 0;
  // Without ball data the impact of the club is left out too, and the plain duration for the club
  // remains.
  if (const auto ball = GetPlayerBallStatus()) {
    impact = GetPlayerTotalClubState(CLUB_ABIL_TYPE::IMPACT) + static_cast<float>(ball->ImpActValue);
  }
  const float duration = (impact * 0.01f * factor + 1) * BallFactors::Entry(b.ARROW_MAX_CONTROL_ROTATE_DURATION, club) *
                         _arrowRotateParamByTour;
  if (power <= 1) return duration;
  // Over-power starts with a jump, which IMPACT_OP can shrink to 0 but not below. With a start of
  // 0.1 and a rate of 2, a power of 1.1 makes 0.3, so a duration of 1.2 falls to 0.84, provided
  // the club's maximum allows 0.3.
  const float start =
      std::max(0.0f, b.ARROW_OVER_POWER_ROTATE_START_VALUE - GetPlayerTotalClubState(CLUB_ABIL_TYPE::IMPACT_OP));
  const float faster = (power - 1) * BallFactors::Entry(b.ARROW_OVER_POWER_ROTATE_RATE, club) + start;
  return duration * (1 - std::min(faster, BallFactors::Entry(b.ARROW_OVER_POWER_ROTATE_RATE_MAX, club)));
}

// --- Firing

void Simulator::StopRefreshCarry() {
  // The flag is shared by all views, so it is cleared before the small view returns.
  SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG = false;
  if (!IsFocusingSimulator()) return;  // the small view has none
  physics().StopAsyncShot(false);
  physics().StopAsyncPutting(false);
}

void Simulator::Shot(const SwingInfoEx& info) {
  StopRefreshCarry();
  ShotNews::Instance().SetPlayed(false);
  CurrentSwing().Copy(info);
  physics().SyncShot(CurrentSwing(), *mTrajectoryData);
}

void Simulator::Shot(const Swing& info, const ShotPacket& packet) {
  StopRefreshCarry();
  // Written into the caller's swing before the copy, so that both agree about the cup.
  info->ignoreHolecup = isIgnoreHoleCup(info->ignoreHolecup);
  CurrentSwing().Copy(*info);
  _fireSendCo = StartRoutine(fireSend(packet, 0, true));
}

void Simulator::reconnectShot(const SwingInfoEx& info, const ShotPacket& packet) {
  StopRefreshCarry();
  CurrentSwing().Copy(info);
  GestureRecognizer::TakesTouches = false;  // the stroke is made
  // The flight is computed again and its end is still sent as a sync, but the shot packet is not.
  _fireSendCo = StartRoutine(fireSend(packet, replayOffset(*packet), false));
}

void Simulator::FireFinish(const Swing&, const Trajectory& trajectory) {
  if (mBallRenderer) mBallRenderer->RenderBallTrajectory(trajectory, 0);
}

void Simulator::StopFireSend() {
  // If the routine ran on, it would find the ball no longer rendered, send the sync and report a
  // stop.
  _fireSendCo.Stop();
  _fireSendCo = {};
  if (mBallRenderer) mBallRenderer->StopBallRender();
  CloseGauges();
}

void Simulator::CloseGauges() {
  if (mGaugeImpact) mGaugeImpact->Close();
  if (mGaugePutting) mGaugePutting->Close();
}

// Some challenges are about the stroke alone: the ball flies over the cup.
bool Simulator::isIgnoreHoleCup(bool origin) const {
  const MatchManager& match = TheMatch();
  // A swing that already ignores the cup keeps doing so. Outside challenges nothing changes, and a
  // challenge without a stage or mission entry counts the cup as usual.
  if (origin || match.GetGameMode() != PinewickCommon::ZRGameMode::CHALLENGE) return origin;
  const auto stage = TheTables().TbChallenge.Find(match.roomInfo->ChallengeStageIdx);
  const auto mission = stage ? TheTables().GetMissionDatas(stage->MissionIdX1) : nullptr;
  return mission && PinewickRTNetClass::IgnoreHoleCup(PinewickRTNetClass::MissionGroup(mission->MissionType));
}

Routine Simulator::fireSend(ShotPacket packet, float startOffset, bool sendShotPacket) {
  // Both ways leave the finished flight in mTrajectoryData; the first spreads the work over
  // several frames.
  if (SimulatorManager::SEND_FIREDATA_OVER_TIME) {
    co_await flyOverTime();
  } else {
    physics().SyncShot(CurrentSwing(), *mTrajectoryData);
  }

  const MatchManager& match = TheMatch();
  // Has to come after the flight, whose result it copies, and before the checks and the sending,
  // which read it from the packet. The caller must have set packet->Data with the start of the
  // stroke in it.
  fillResult(*packet);
  WaterErrorReport::CheckError(*packet->Data);
  HoleInCheckLog::CheckError(*mTrajectoryData);
  if (IsFocusingSimulator()) Host<HudHost>().ShowViewButton(false);
  if (mTrajectoryData->BallPosCount() >= BallTrajectoryData::REPORT_MAX_POS) {
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::MAX_POS, packet,
                                       FormatText("BallPos:{0} ResultTerrain:{1}", mTrajectoryData->BallPosCount(),
                                                  mTrajectoryData->ResultTerrainType()));
  }
  const bool isNew = sendShotPacket && !SceneControler::IsIn(SCENE_TYPE::REPLAY);
  ShotNews::Instance().SetPlayed(isNew);
  // The event carries references to the packet and the flight, so a listener that needs them later
  // must copy them.
  if (!NowWatchingOtherPlayer()) ShotNews::Instance().WhenShotFlown.Raise({*packet, *mTrajectoryData, isNew});
  const auto hub = PacketProxy::Instance();
  if (sendShotPacket && hub) hub->SendPacket(packet);
  if (const Ptr<Player> sender = match.GetPlayerByUID(packet->UID)) sender->ProcessPacket(packet);
  if (mBallRenderer) mBallRenderer->RenderBallTrajectory(mTrajectoryData, startOffset);

  // Filled before the playback, since mTrajectoryData also takes aim guides and may hold another
  // flight by the time the ball stops. The position is the final one, even when it is sent early.
  auto sync = Ptr<PinewickRTNetClass::NtBallFlightSync>::Make();
  sync->UID = LocalPlayer::Instance().UID;
  sync->BallPosition = mTrajectoryData->ResultPos();
  sync->IsCompletion = true;
  sync->IsHoleCupCompletion = packet->Data->holeIn;
  sync->ShotCount = packet->ShotCount;
  sync->HoleNo = packet->HoleNo;
  // An empty sync means that it was dealt with, so the loop and the line after it can't send it
  // twice.
  const auto send = [&] {
    if (hub) hub->SendPacket(sync);
    sync.Reset();
  };

  // In modes in which other players only see where a ball ends, its place is sent while the ball still rolls here.
  const bool early = IsUseObservingUi(match.GetGameMode()) || IsSingleMode(match.GetGameMode());
  // Without a renderer the loop is skipped and the sync goes out at once.
  while (mBallRenderer && mBallRenderer->IsRender()) {
    if (sync && early && mBallRenderer->CanSendBallSync()) send();
    co_await NextFrame();
  }
  if (sync) send();
  if (const auto logger = NtSetupLogger::Instance()) logger->OnBallStop();
}

// A piece of the flight in each frame, while the gauge lets the ball go.
Routine Simulator::flyOverTime() {
  const bool animate = SimulatorManager::DRAGUI_WITH_FIREDATA_CALC && mBallRenderer;
  const bool putter = BallFactors::IsPutter(CurrentSwing().club);
  const Vector3 from = mBallRenderer ? mBallRenderer->GetDragPosition(putter) : Vector3{};
  float seconds = 0;
  const auto showGauge = [&] {
    // Falls from 1 to 0 within a quarter of a second: 0.6 after 0.1 seconds. A long frame can take
    // it below 0.
    const float rate = 1 - 4 * seconds, power = CurrentSwing().dragPower;
    if (putter) {
      const auto state = mCameraManager->GetCameraState<CameraStatePutting>(CAMERA_STATE::PUTTING);
      mBallRenderer->RenderUIBallMovePutt(state, power, from, rate);
    } else {
      const bool tee = TheTerrain().IsTeeShot(mTrajectoryData->StartPos(), TERRAIN_TYPE::NOWHERE);
      const auto state =
          mCameraManager->GetCameraState<CameraStateImpact>(tee ? CAMERA_STATE::IMPACT_TEE : CAMERA_STATE::IMPACT);
      mBallRenderer->RenderUIBallMoveImpact(state, power, from, rate);
    }
  };

  int steps = 0;
  // If the shot can't be set up, no step is made and fireSend goes on with the trajectory as it
  // is.
  if (physics().InitShot(CurrentSwing(), *mTrajectoryData)) {
    while (!physics().StepShot(CurrentSwing(), *mTrajectoryData, SimulatorManager::SEND_FIREDATA_FRAME_DIVISION)) {
      ++steps;
      seconds += Time::Delta();
      if (animate) showGauge();
      co_await EndOfFrame();
    }
    // A flight that is computed sooner still lets the gauge finish: after 0.06 seconds of steps,
    // the animation goes on until 0.25.
    while (animate && seconds < 0.25f) {
      seconds += Time::Delta();
      showGauge();
      co_await EndOfFrame();
    }
    // Adds the frame of the last step, which left the loop before its time was counted; only the
    // log below uses it.
    seconds += Time::Delta();
  }
  Log::Info(FormatText("FirestepOverFrame : {0} with {1:F2}ms", steps, seconds * 1000));
}

std::uint8_t Simulator::watchedShotCount() const {
  const Ptr<Player> player = CurrentWatchPlayer();
  // 255 stands for nobody being watched.
  return player ? static_cast<std::uint8_t>(player->ShotCount()) : 255;
}

void Simulator::fillResult(PinewickRTNetClass::NtTakeShotComplete& packet) const {
  const MatchManager& match = TheMatch();
  const BallTrajectoryData& flight = *mTrajectoryData;
  packet.ShotCount = watchedShotCount();
  packet.HoleNo = match.roomInfo ? match.roomInfo->HoleNo : 0;
  // This value stays only when there is no renderer to work out the time.
  packet.MaxMoveTime = 10000;
  if (mBallRenderer) {
    packet.MaxMoveTime = mBallRenderer->CalculateRenderTime(flight);
  } else {
    Host<FlightHost>().ReportProcessError("Simulator.FireSend",
                                          "FireSend mTrajectoryData[False] mBallRenderer [True] 813");
  }
  PinewickRTNetClass::SwingInfo& record = *packet.Data;
  record.bCheating = false;
  record.posCount = flight.BallPosCount();
  record.resultPos = flight.ResultPos();
  record.resultTerrain = flight.ResultTerrainType();
  record.holeIn = flight.IsHoleIn();
  record.shotType = flight.IsOB() ? PinewickRTNetClass::SHOT_TYPE::OB : PinewickRTNetClass::SHOT_TYPE::SHOT;
  // The index kept by the match, whereas HoleNo of the packet comes from the room.
  record.holeNo = match.holeIdx;
  fillForAchievements(record);
}

void Simulator::fillForAchievements(PinewickRTNetClass::SwingInfo& record) const {
  const BallTrajectoryData& flight = *mTrajectoryData;
  record.startTerrain = TheTerrain().GetTerrainType(record.srcPos);
  const float power = flight.swingInfo.dragPower;
  // With a POWER_DRAG_MAX of 1.2, a power of 1 gives 0, 1.1 gives 1 and 1.2 gives 2.
  record.shotOverPower = power >= balance().POWER_DRAG_MAX ? 2 : power > 1 ? 1 : 0;
  // One bounce on any other surface makes this false. It is also true for a flight without
  // bounces, so it says nothing about holing out unless holeIn is set as well.
  record.directHoleOut = std::all_of(flight.mBallBoundIndex.begin(), flight.mBallBoundIndex.end(), [&](int index) {
    const TERRAIN_TYPE surface = flight.mBallTerrainType[index];
    return surface == TERRAIN_TYPE::HOLE || surface == TERRAIN_TYPE::NOWHERE;
  });
  // The camera decides which gauge is asked, because a full swing and a putt each have their own.
  const bool full = mCameraManager && mCameraManager->IsImpactCamera();
  const bool arrow = full ? mGaugeImpact && mGaugeImpact->HasArrow() : mGaugePutting && mGaugePutting->HasArrow();
  IMPACT_TYPE judged = IMPACT_TYPE::BAD;
  if (arrow) judged = full ? mGaugeImpact->impactType : mGaugePutting->impactType;
  // The record knows no grade above perfect, so critical and lucky shots are folded into it;
  // without an arrow it stays at bad.
  if (judged == IMPACT_TYPE::CRITICAL || judged == IMPACT_TYPE::LUCKY) judged = IMPACT_TYPE::PERFECT;
  record.shotPerfectType = static_cast<std::uint8_t>(judged);
}

}  // namespace golf
