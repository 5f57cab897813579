/*
 * Plays a recorded flight back as a coroutine. RenderBallTrajectory stops the playback before,
 * starts play and, for a late watcher, runs the first part in fixed steps; the rest goes on frame
 * by frame. play places the ball, lets the drawn-back ball return, calls step until the data ends,
 * then waits for the cameras before it shows the result. One Playback holds clock and camera for
 * these methods. Both depend on each other: the camera state can slow the clock, and the clock's
 * sample decides which state comes next.
 */
#include <cmath>

#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Base64.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/OptionData.hpp"
#include "match/AchievementManager.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/CriticalError.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/SoundPlayers.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BoundEffectController.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/ParticleManager.hpp"
#include "view3d/states/SwingStates.hpp"

// How the ball renderer plays a flight back: the drawn-back ball returns, the ball flies, and the cameras decide how
// long its rest is looked at.

using golf::CameraManager;
using golf::CameraStateBase;
using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::OBJECT_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

constexpr float StepWithoutFrames = 0.033333335f;

CameraStateBase::CAMERA_STATE idOf(const Ref<CameraStateBase>& state) {
  return state ? state->CameraState() : CAMERA_STATE::COUNT;
}

std::int64_t watchedPlayer() {
  const Ref<golf::Simulator> view = TheView();
  return view ? view->CurrentWatchPlayerUID() : 0;
}

}  // namespace

// The state of one playback. It lives inside the coroutine play, which hands it by reference to
// step, finishFlight and waitForCameras, so nothing may keep it longer than that routine.
struct BallRenderer::Playback {
  Trajectory Data;
  FlightClock Clock;
  Ref<CameraStateBase> Camera;
  Quaternion Start;  // takes back the turn that the ball had before
};

// --- Start and end

// A player who comes late sees the rest of the flight: the part that is over runs through at once, in steps of its own.
// The first playback that begins so leaves out the drawn-back ball, later ones let it take its time.
void BallRenderer::RenderBallTrajectory(Trajectory trajectory, float startOffset) {
  // Stopping comes before the check, so a missing or empty trajectory still ends the flight that
  // was running. An offset that is not a finite number counts as 0, which means from the start.
  StopBallRender();
  if (!trajectory || trajectory->BallPosCount() == 0) return;
  const float offset = std::isfinite(startOffset) ? startOffset : 0;
  if (offset <= 0) {
    _isFastForwarding = false;
    // In practice a hole can be played again and again.
    if (ballPositSoundPlayer) ballPositSoundPlayer->TakeOutOfCup(watchedPlayer());
  }
  _playback.Start(*this, play(trajectory));
  _isFastForwarding = offset > 0;
  // An offset of 1 second runs about 30 steps at once. One beyond start, flight and longest wait
  // together is cut here, and Step ends the loop sooner when the routine is done. An offset of 0
  // or less skips the loop.
  const float longest = mStartBallTime + trajectory->MoveTime() + mMaxWaitStop;
  for (float passed = 0; passed < std::min(offset, longest) && _playback.Step(); passed += StepWithoutFrames) {
  }
  _isFastForwarding = false;
}

void BallRenderer::StopBallRender() {
  _playback.Stop();
  if (mSimulator && mSimulator->mCameraManager) mSimulator->mCameraManager->ClearLog();
  TheNetwork().MaskForcedOnOff(false);
}

float BallRenderer::deltaTime() const { return _isFastForwarding ? StepWithoutFrames : Time::Delta(); }

// Seconds among milliseconds: the other players are told this number.
float BallRenderer::CalculateRenderTime(const BallTrajectoryData& trajectory) const {
  const Ref<CameraManager> cameras = mSimulator ? mSimulator->mCameraManager : nullptr;
  const bool putt = BallFactors::IsPutter(trajectory.swingInfo.club);
  // Slow motion counts only for a full stroke with cameras: the blend from FLY_SECOND to SLOW,
  // times the scale of the slow renderer. A blend of 1.5 at a scale of 0.4 adds 0.6.
  const float slow = putt || !cameras ? 0
                                      : mSlowRenderer2.mTimeScale *
                                            cameras->GetBlendTime(CAMERA_STATE::FLY_SECOND, CAMERA_STATE::SLOW);
  const float time = mStartBallTime + (mFreezeAfterStop + (slow + Pace.LongestTime(trajectory)));
  const Ref<CameraStateBase> success = cameras ? cameras->GetCameraState(CAMERA_STATE::STOP_SUCCESS) : nullptr;
  return success ? time + success->MinStatePlayTime(trajectory) * 1000 : time;
}

float BallRenderer::GetBallTrailTimeScale(const BallTrajectoryData& data, int frame, float timeScale) const {
  const Curve& pace = BallFactors::IsPutter(data.swingInfo.club) ? mTrailTimePutting : mTrailTimeImpact;
  return pace.Evaluate(data.GetMoveRate(frame)) * timeScale;
}

// The data is taken by value because a coroutine goes on after its caller has returned; a
// reference could then point at nothing. Placement has to come before the drawn-back ball, whose
// way starts from where the mesh stands.
Routine BallRenderer::play(Trajectory data) {
  const bool putt = BallFactors::IsPutter(data->swingInfo.club);
  placeForStroke(*data);
  mMoveInfo.Init(*data);
  Playback state{data, {}, {}, mBallMeshParent->LocalRotation().Inverse()};
  if (!_isFastForwarding) co_await returnDragBall(*data);
  mSimulator->CloseGauges();
  // strike turns the hit effect as the real camera stands, so it comes before FLY is played. A
  // putt has neither this effect nor the change of camera.
  if (!putt) {
    strike(*data);
    co_await EndOfFrame();
    mSimulator->mCameraManager->Play(CAMERA_STATE::FLY, true);
  }
  co_await NextFrame();

  SetTrailEnable(true);
  if (_ballObject) _ballObject->Show(true);
  while (step(state)) co_await NextFrame();
  finishFlight(state);
  co_await waitForCameras(state);
  showResult(data);
  if (!_isFastForwarding && mFreezeAfterStop > 0) {
    _renderWaitHelper.Init(mFreezeAfterStop);
    co_await _renderWaitHelper;
  }
  lookAround(*data);
  _puttingPowerPropertyValue = 0;
  mSimulator->mCameraManager->ClearLog();
}

// --- The stroke

void BallRenderer::placeForStroke(const BallTrajectoryData& data) {
  Vector3 pos = data.GetBallPos(0);
  const Vector3 snap{pos.x, data.mTerrainHeight[0], pos.z};
  const bool tee = TheTerrain().IsTeeShot(pos, TERRAIN_TYPE::NOWHERE);
  // A full stroke from the ground gets its height from the terrain sample plus the ball's offset
  // for slope and terrain group: ground 2.0 and offset 0.02 give 2.02. On a tee or for a putt the
  // recorded height stays.
  if (!BallFactors::IsPutter(data.swingInfo.club) && !tee) {
    const auto group = Terrain::GetTerrainGroupFromTerrainType(data.mBallTerrainType[0]);
    pos.y = snap.y + TheBall().BallHeightOffsetWithNormal(data.mTerrainNormal[0].y, group);
  }
  UpdatePostion(data.mBallTerrainType[0], pos, snap, data.mTerrainNormal[0]);
}

// Brings the ball back to its place within mStartBallTime seconds, by a rate that falls from 1 to
// 0. whenBallSwing comes at once; whenBallStart and the haptic come once, mHitHapticDelay before
// the end: with 0.5 and 0.1, in the first frame from 0.4 seconds on.
Routine BallRenderer::returnDragBall(const BallTrajectoryData& data) {
  const CLUB_TYPE club = data.swingInfo.club;
  const bool putt = BallFactors::IsPutter(club);
  whenBallSwing.Raise(club);
  if (mCloseGauge > 0) {
    _renderWaitHelper.Init(mCloseGauge);
    co_await _renderWaitHelper;
  }
  const Vector3 ball = mBallMesh->Position(), drawnBack = GetDragPosition(putt);
  const float power = data.swingInfo.dragPower;
  bool isStruck = false;
  for (float seconds = 0; seconds < mStartBallTime;) {
    const float rate = std::max(0.0f, 1 - seconds / mStartBallTime);
    const Vector3 point = DragBallMove(ball, drawnBack, power, rate);
    // The plane reaches zero before the ball is back, since a quarter is taken from the rate: at a
    // power of 0.8, a rate of 0.75 shows 0.4, and 0.25 or less shows 0.
    if (!SimulatorManager::DRAGUI_WITH_FIREDATA_CALC) showDragPlane(putt, std::max(0.0f, rate - 0.25f) * power, point);
    seconds += deltaTime();
    if (!isStruck && seconds >= mStartBallTime - mHitHapticDelay) {
      isStruck = true;
      playHaptic(data);
      whenBallStart.Raise(club);
    }
    if (seconds < mStartBallTime) co_await NextFrame();
  }
  // The flag is still down when mStartBallTime is 0 or less, because the loop does not run then.
  // Listeners still get their whenBallStart.
  if (!isStruck) {
    whenBallStart.Raise(club);
    playHaptic(data);
  }
  if (mSimulator->mGaugeImpact) mSimulator->mGaugeImpact->HideDragPlane();
}

void BallRenderer::strike(const BallTrajectoryData& data) {
  const bool tee = TheTerrain().IsTeeShot(data.GetBallPos(0), TERRAIN_TYPE::NOWHERE);
  if (mImpactEffectRoot) {
    mImpactEffectRoot->SetPosition(BallPos() + (tee ? mImpactEffectOffsetTee : mImpactEffectOffset));
    mImpactEffectRoot->SetRotation(mSimulator->mCameraManager->mRealCamera->Object().Rotation());
  }
  attachHitEffect(mSimulator->currentImpactArrowAngle, data.swingInfo.dragPower, data.swingInfo.startTerrain);
}

void BallRenderer::attachHitEffect(float angle, float power, TERRAIN_TYPE surface) {
  const Ref<golf::Simulator> view = TheView();
  // Without a view the stroke counts as BAD and gets the ordinary effect. CRITICAL and PERFECT
  // share the better one. The two kinds of rough share a pair, and surfaces without a case take
  // the default pair.
  const golf::IMPACT_TYPE judgement = view ? view->GetImpactType(angle, power) : golf::IMPACT_TYPE::BAD;
  const bool perfect = judgement == golf::IMPACT_TYPE::CRITICAL || judgement == golf::IMPACT_TYPE::PERFECT;
  const auto choose = [perfect](ParticleType good, ParticleType other) { return perfect ? good : other; };
  const auto kind = [&] {
    switch (surface) {
      case TERRAIN_TYPE::TEE:
        return choose(ParticleType::PERFACT_HIT_TEE, ParticleType::NORMAL_HIT_TEE);
      case TERRAIN_TYPE::ROUGH_HEAVY:
      case TERRAIN_TYPE::ROUGH_SEMI:
        return choose(ParticleType::PERFACT_HIT_ROUGH, ParticleType::NORMAL_HIT_ROUGH);
      case TERRAIN_TYPE::BUNKER:
        return choose(ParticleType::PERFACT_HIT_BUNKER, ParticleType::NORMAL_HIT_BUNKER);
      default:
        return choose(ParticleType::PERFACT_HIT, ParticleType::NORMAL_HIT);
    }
  };
  ParticleManager::Play(kind(), mImpactEffectRoot, PoolReturnType::PlayOnce);
}

// The first effect of a kind would come late.
void BallRenderer::poolHitEffects() {
  using enum ParticleType;
  for (const ParticleType kind : {NORMAL_HIT, NORMAL_HIT_TEE, NORMAL_HIT_BUNKER, NORMAL_HIT_ROUGH, PERFACT_HIT,
                                  PERFACT_HIT_TEE, PERFACT_HIT_BUNKER, PERFACT_HIT_ROUGH}) {
    ParticleManager::Play(kind, mImpactEffectRoot, PoolReturnType::PlayOnce);
  }
}

void BallRenderer::playHaptic(const BallTrajectoryData& data) const {
  if (OptionData::GetIntValue(OptionData::OptionKey::Vibration, 1) == 0) return;
  const auto kind = [&] {
    if (BallFactors::IsPutter(data.swingInfo.club)) return mPuttingHapticType;
    // Judged by the angle alone, on either side: with a limit of 2, an angle of -1.5 is perfect.
    // The hit effect is judged with the power as well, so the two can differ.
    const bool perfect =
        std::abs(data.swingInfo.GetArrowAngle()) < Host<FlightHost>().ShotBalance().SHOT_IMPACT_ANGLE_PERFECT;
    return perfect ? mPerfectHapticType : mImpactHapticType;
  };
  Host<Haptics>().Play(kind());
}

// --- The flight

// Plays one frame. False when the ball has come to the end.
bool BallRenderer::step(Playback& state) {
  // The order within a frame counts. The cameras decide first, on the sample before the move,
  // because SLOW changes how far the clock goes. A bounce is passed before the final place is set,
  // so the ball ends where the clock says. At a pace of 0.5, a frame of 0.02 seconds hands the
  // clock 0.01.
  const BallTrajectoryData& data = *state.Data;
  const float seconds = deltaTime(), before = state.Clock.Frame;
  const Vector3 lastPos = mBallMesh->Position();
  CameraManager& cameras = *mSimulator->mCameraManager;

  float pace = Pace.TimeScale(data, before);
  state.Camera = updateNextState(cameras.GetCurrentCameraState(), state);
  if (idOf(state.Camera) == CAMERA_STATE::SLOW) {
    pace = mSlowRenderer2.TimeScale(FlightClock::FrameAt(state.Clock.Seconds + seconds * pace));
  }
  state.Clock.Advance(data, seconds * pace);
  mMoveInfo.mRealFrame = state.Clock.Frame;
  const int sample = state.Clock.Sample(data);

  passBounce(state, before);
  if (mTrail) mTrail->TimeScale = GetBallTrailTimeScale(data, sample, pace);
  moveCameras(seconds);
  if (state.Camera) state.Camera->UpdateTerrainHeight();
  place(data, state.Clock.Frame, sample);
  // The turn from the first direction of flight to the present one. At the first sample both are
  // the same, so just Start is left.
  mBallMeshParent->SetLocalRotation(state.Start *
                                    Quaternion::FromToRotation(data.GetVelocity(0), data.GetVelocity(sample)));
  if (mBallRendererObject) BallSpin(BallPos() - lastPos, *mBallRendererObject);
  return !state.Clock.IsOver(data);
}

// While a late flight catches up, the cameras have to be moved by hand; otherwise they follow by themselves.
void BallRenderer::moveCameras(float seconds) const {
  if (!_isFastForwarding) return;
  mSimulator->mCameraManager->mAnimator->Evaluate(seconds);
  mSimulator->mCameraManager->mStateDrivenCamera->Refresh(seconds);
}

void BallRenderer::place(const BallTrajectoryData& data, float frame, int sample) {
  float height;
  Vector3 normal;
  const Vector3 pos = data.GetBallPosFromFrame(frame, height, normal);
  UpdatePostion(data.mBallTerrainType[static_cast<std::size_t>(sample)], pos, {pos.x, height, pos.z}, normal);
}

// The ball is seen exactly where it bounced, however long the frames are.
void BallRenderer::passBounce(Playback& state, float before) {
  const BallTrajectoryData& data = *state.Data;
  int number = 0;
  const int bounce = data.FindBoundIndex(Math::ToInt(before), state.Clock.Sample(data), number);
  // Following frames may look at the same samples, so a bounce whose number is already kept was
  // played before and is left out.
  if (bounce < 0 || number == state.Clock.Bounds) return;
  LerpBoundFrame(data, true, bounce, number, watchedPlayer());
  state.Clock.Bounds = number;
  // The ball stands at the bounce just long enough for the trails to take that point; step then
  // moves it on. From sample 10 to 16 with a bounce at 13, the trail gets its corner at 13 and not
  // a straight cut.
  place(data, static_cast<float>(bounce), bounce);
  if (data.GetTerrainType(static_cast<float>(bounce)) == TERRAIN_TYPE::WATERHAZARD) HideBall();  // it goes under
  if (mTrail && mTrail->IsEnabled()) mTrail->EmitNow();
  if (_ballObject) _ballObject->AddPoint(BallPos());
}

void BallRenderer::LerpBoundFrame(const BallTrajectoryData& data, bool soundEvent, int boundIndex, int boundCount,
                                  std::int64_t targetUid) {
  // boundIndex is a sample of the flight, boundCount the number of the bounce: type and object go
  // by the number, place and surface by the sample. With soundEvent false the ground effect is
  // still shown, but a hit object does nothing.
  const BOUND_RESULT kind = data.GetBoundType(boundCount);
  if (kind == BOUND_RESULT::DOWN || kind == BOUND_RESULT::FRONT) {
    const TERRAIN_TYPE surface = data.GetTerrainType(static_cast<float>(boundIndex));
    if (soundEvent && ballPositSoundPlayer) {
      ballPositSoundPlayer->PlayTerrainBoundSound(surface, data.IsHoleIn(), targetUid);
    }
    if (boundEffectController) boundEffectController->AttachBoundEffect(data, boundIndex);
  } else if (soundEvent && TerrainExtension::IsObjectBound(kind)) {
    hitObject(data.GetBallPos(boundIndex), data.GetBoundObject(boundCount));
  }
}

void BallRenderer::hitObject(Vector3 pos, OBJECT_TYPE type) {
  if (ballPositSoundPlayer) ballPositSoundPlayer->PlayObjectBoundSound(type);
  if (type != OBJECT_TYPE::POLE || !mFlagTing) return;
  mFlagTing->SetPosition(pos);
  // Off and on again starts the effect anew when it is still active from an earlier hit.
  mFlagTing->SetActive(false);
  mFlagTing->SetActive(true);
}

// The state of the cameras after this frame's decisions. Several may pass in one frame.
Ref<CameraStateBase> BallRenderer::updateNextState(Ref<CameraStateBase> current, const Playback& state) {
  if (!current) return nullptr;
  const BallTrajectoryData& data = *state.Data;
  const int sample = state.Clock.Sample(data);
  // Holds current by reference, so after each change it asks the state entered last. The loop
  // below ends at END, COUNT or a state that cannot be entered; states must therefore not name
  // each other in a circle for the same sample.
  const auto ask = [&] { return current->NextState(data, sample, state.Clock.Seconds); };
  CAMERA_STATE next = ask();
  const bool holed = data.IsHoleIn() && mMoveInfo.CanPlayHolein();
  // A holed ball overrides what the state wanted. Once STOP_SUCCESS is reached its own answer
  // counts, otherwise it would be entered again in each frame.
  if (holed && idOf(current) != CAMERA_STATE::STOP_SUCCESS) next = CAMERA_STATE::STOP_SUCCESS;
  while (next != CAMERA_STATE::END && next != CAMERA_STATE::COUNT) {
    const Ref<CameraStateBase> entered =
        mSimulator->mCameraManager->PlayBallRenderState(next, data, sample, state.Clock.Seconds, true);
    if (!entered) break;
    current = entered;
    next = ask();
  }
  return current;
}

// --- The rest

static void countFlight(const BallTrajectoryData& data) {
  AchievementManager& achievements = AchievementManager::Instance();
  data.IsHoleIn() ? achievements.WhenHoleCupIn() : achievements.WhenBallStop();
  ComboMissionManager::Instance().CheckHoleOut(data);
  ComboMissionManager::Instance().CheckOnGreen(data);
}

void BallRenderer::finishFlight(const Playback& state) {
  const BallTrajectoryData& data = *state.Data;
  if (data.IsHoleIn()) holeIn();
  if (mTrail) mTrail->TimeScale = 1;
  // Achievements and combos count only when ShotNews says that the shot was played; WhenFlightSeen
  // is raised in either case.
  if (golf::ShotNews::Instance().IsPlayed()) countFlight(data);
  golf::ShotNews::Instance().WhenFlightSeen.Raise(data);
  const Ref<golf::Simulator> view = TheView();
  if (view && view->mGaugePutting) view->mGaugePutting->SetFlagAnim(false, true);
  const auto timer = UIIngameTimer::Instance();
  const bool isOver = Host<HudHost>().IsTurnOverShown() || (timer && timer->IsTimeOver);
  // The surface is told when the flight was watched at normal speed, did not end in the cup, and
  // the turn is not over. When IsObjectOB holds, OB_ROAD is told, whatever ground the ball lies
  // on.
  const bool isSeen = !_isFastForwarding && !data.IsHoleIn() && state.Camera && !isOver;
  if (isSeen && idOf(state.Camera) != CAMERA_STATE::STOP_SUCCESS) {
    presentSurface(data.IsObjectOB() ? TERRAIN_TYPE::OB_ROAD : data.ResultTerrainType());
  }
}

void BallRenderer::holeIn() {
  const Ref<golf::Simulator> view = TheView();
  _holeInEffect =
      ParticleManager::Play(ParticleType::HOLE_CUP_IN, view ? view->mHoleCupTr : nullptr, PoolReturnType::ByDisable);
}

void BallRenderer::presentSurface(TERRAIN_TYPE surface) {
  if (SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE) && std::exchange(_showInTutorial, true)) return;
  const Ref<golf::Simulator> view = TheView();
  if (!view || !view->CurrentWatchPlayer()) return;
  whenBallStop.Raise(surface);
  Host<HudHost>().ShowSurface(surface);
  static constexpr const char* sounds[] = {"",      "FAIRWAY", "GREEN", "EDGE", "ROUGH",
                                           "ROUGH", "BUNKER",  "ROAD",  "",     "WATER"};
  // The number of the surface is its place in the table, so both must keep the same order: 6 plays
  // BUNKER. A negative number becomes very large as std::size_t and falls behind the end of the
  // table.
  const auto index = static_cast<std::size_t>(Number(surface));
  const bool lost = surface >= TERRAIN_TYPE::OB_FAIRWAY && surface <= TERRAIN_TYPE::OB_WATERHAZARD;
  const std::string sound = lost ? "OB" : index < std::size(sounds) ? sounds[index] : "";
  // A putt that stays on the green is no news.
  const bool isNews = surface != TERRAIN_TYPE::GREEN || Host<HudHost>().IsGreenNews();
  if (!sound.empty() && isNews) SoundManager::Play(sound);
}

// Until a camera state says that there is nothing more to see. One that never does is reported and left.
Routine BallRenderer::waitForCameras(Playback& state) {
  const BallTrajectoryData& data = *state.Data;
  // The limit in seconds: the length of the samples in milliseconds divided by 1000, plus
  // mMaxWaitStop. With 300 samples of 20 ms and a wait of 10, it is 16.
  const float most = mMaxWaitStop + TheBall().TIME_DELTA_MIN() * static_cast<float>(data.BallPosCount()) / 1000;
  while (state.Camera &&
         state.Camera->NextState(data, state.Clock.Sample(data), state.Clock.Seconds) != CAMERA_STATE::END) {
    state.Camera = updateNextState(state.Camera, state);
    co_await NextFrame();
    moveCameras(deltaTime());
    // The clock goes on without pace although the ball rests, because the states and the limit
    // measure their time from it.
    state.Clock.Seconds += deltaTime();
    state.Clock.Frame = FlightClock::FrameAt(state.Clock.Seconds);
    if (idOf(state.Camera) == CAMERA_STATE::STOP_SUCCESS || state.Clock.Seconds <= most) continue;
    const std::string shot = ToBase64(Encode(static_cast<const PinewickRTNetClass::SwingInfo&>(data.swingInfo)));
    CriticalError::SendErrorStackTrace(
        CriticalError::ErrorType::MAX_WAIT_STOP_FADE_OUT_CAMERA, nullptr,
        FormatText("cur Camera:{0} curTime:{1} shot:{2}", state.Camera ? state.Camera->StateName() : "",
                   state.Clock.Seconds, shot));
    co_return;
  }
}

void BallRenderer::showResult(const Trajectory& data) {
  // Stored first, since GetHoleLength below prefers this flight. A simulator out of focus keeps it
  // too but shows no result.
  _saveNearpinChallengeData = data;
  if (mSimulator->mGaugeImpact) mSimulator->mGaugeImpact->Close();
  if (!mSimulator->IsFocusingSimulator()) return;
  if (data->IsHoleIn()) HideBall();
  if (!TheMatch().isNearPinMode()) return;
  const float distance = GetHoleLength();
  Host<HudHost>().ShowDistanceToCup(distance);
  if (golf::ShotNews::Instance().IsPlayed() && !IsNearPinChallenge(TheMatch().GetGameMode())) {
    ComboMissionManager::Instance().CheckNearPinHoleDistance(distance);
  }
}

// Lets a player look on who is done with the hole, in a match of several.
void BallRenderer::lookAround(const BallTrajectoryData& data) {
  // One against one keeps its camera. After a holed ball or a near-pin shot OBSERVER_SPEED is
  // played; when it already runs, near-pin mode plays it again and other modes leave it. In
  // four-ball play a shot that is not holed leads to OBSERVER.
  const MatchManager& match = TheMatch();
  CameraManager& cameras = *mSimulator->mCameraManager;
  if (IsOneVsOne(match.GetGameMode())) return;
  if (data.IsHoleIn() || match.isNearPinMode()) {
    if (cameras.CurState() == CAMERA_STATE::OBSERVER_SPEED && !match.isNearPinMode()) return;
    return cameras.Play(CAMERA_STATE::OBSERVER_SPEED, true, false);
  }
  // Of four players who take turns, the others are seen from above.
  if (IsFourBalls(match.GetGameMode())) {
    Host<HudHost>().HideWord();  // about the own ball
    cameras.Play(CAMERA_STATE::OBSERVER, true);
  }
}
