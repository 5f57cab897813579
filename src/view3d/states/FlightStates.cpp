/*
 * Chooses the camera that shows the ball from the stroke to rest. A state sets up its virtual
 * cameras when it is entered or when drawing of the ball begins, and its NextState then answers
 * COUNT to stay or names the state that follows. The index it gets counts samples of the
 * trajectory. FLY_SECOND and PUTTING_MOVE take their exit index from the mixing child found in
 * OnBallRenderEnter, so that call has to come before NextState.
 */
#include "view3d/states/FlightStates.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Camera.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/GaugeImpact.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/MixingCameraChild.hpp"
#include "view3d/Sight.hpp"
#include "view3d/VirtualCameraHelper.hpp"

COMPONENT(golf::CameraStateFly)
COMPONENT(golf::CameraStateFlySecond)
COMPONENT(golf::CameraStateFlySuccess)
COMPONENT(golf::CameraStateSlow)
COMPONENT(golf::CameraStateStop)
COMPONENT(golf::CameraStateStopHold)
COMPONENT(golf::CameraStateStopGreen)
COMPONENT(golf::CameraStatePuttingSuccess)
COMPONENT(golf::CameraStateHoleFadeout)
COMPONENT(golf::CameraStatePuttingMove)
COMPONENT(golf::CameraStateStopFadeout)

namespace golf {

using CAMERA_STATE = CameraStateBase::CAMERA_STATE;

namespace {

Vector3 cup() { return TheTerrain().GetHolePos(); }

// Where the ball ends: in the cup, or on the ground.
Vector3 endOf(const BallTrajectoryData& data) { return data.IsHoleIn() ? cup() : data.ResultPos(); }

}  // namespace

// --- FLY

void CameraStateFly::OnStart() { MixingSelector.Init(manager()); }

// Later choices overrule earlier ones: first the tutorial's or the random pick, then the fallback
// for a hidden end, then slow motion. The exit index is asked for last, from the final choice.
void CameraStateFly::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().CopyToVirtualCamera(*manager().mRealCamera, CameraState());
  const BallTrajectoryData& data = *simulator().mTrajectoryData;
  if (SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE)) {
    MixingSelector.SetNextMixType(FLY_SECOND_TYPE::WAIT_FIRST_BOUND);
  } else {
    const int chosen = MixingSelector.SelectRandomNext(Number(FLY_SECOND_TYPE::FOLLOW_FROM_TOP));
    // This camera would keep its place, so it is taken only if the end can be seen from here.
    const bool stays = chosen == Number(FLY_SECOND_TYPE::FOLLOW_FROM_START);
    if (stays && !Sight::ShowsTheEnd(GetCurrentCameraPosition(), data)) {
      MixingSelector.SetNextMixType(FLY_SECOND_TYPE::WAIT_STOP);
    }
  }
  if (simulator().mBallRenderer->mSlowRenderer2.NeedSlow(data, manager())) {
    MixingSelector.SetNextMixType(FLY_SECOND_TYPE::FOLLOW_FROM_TOP);
  }
  _exitFrameIndex = MixingSelector.GetExitStateIndexOffset(data, 0);
}

void CameraStateFly::OnStateExit() {
  if (simulator().mGaugeImpact) simulator().mGaugeImpact->Close();
}

// The earlier limit wins: with the last move at 120 and the exit at 80, index 79 stays and 80 goes
// on. An exit beyond the last move does not hold the state.
CAMERA_STATE CameraStateFly::NextState(const BallTrajectoryData& data, int curIndex, float) {
  return curIndex < std::min(data.BeforeLastMoveIndex(), _exitFrameIndex) ? CAMERA_STATE::COUNT
                                                                          : CAMERA_STATE::FLY_SECOND;
}

// --- FLY_SECOND

void CameraStateFlySecond::OnBallRenderEnter(const BallTrajectoryData& data, int curIndex, float) {
  _currentChild = FindCurrentMixChild();
  if (_currentChild) _currentChild->OnEnterRender(data, curIndex, manager());
  // Read after OnEnterRender, which gets the flight's data. Without a child, 0 ends the state at
  // the first question.
  _exitIndex = _currentChild ? _currentChild->ExitIndex : 0;
}

// CameraStateSlow calls this too, relying on the exit index kept from the last OnBallRenderEnter.
// Slow motion is asked first, so it wins even past that index.
CAMERA_STATE CameraStateFlySecond::NextState(const BallTrajectoryData&, int curIndex, float) {
  const BallSlowRenderer2& slow = simulator().mBallRenderer->mSlowRenderer2;
  if (slow.BlendTime() > 0 && slow.GetCurrentCamera(curIndex) == CAMERA_STATE::SLOW) return CAMERA_STATE::SLOW;
  if (curIndex < _exitIndex) return CAMERA_STATE::COUNT;
  const bool holds =
      _currentChild && _currentChild->MixIndex() == Number(CameraStateFly::FLY_SECOND_TYPE::FOLLOW_FROM_START);
  return holds ? CAMERA_STATE::STOP_HOLD : CAMERA_STATE::STOP;
}

// --- SLOW

void CameraStateSlow::OnStateEnter() {
  _playPassSound = false;
  CameraStateBase::OnStateEnter();
  SoundManager::Play("SLOW_EFFECT_SOUND");
}

void CameraStateSlow::OnBallRenderEnter(const BallTrajectoryData& data, int, float) {
  manager().CopyToVirtualCamera(*manager().mRealCamera, CameraState());
  manager().Rotate(CameraState(), data.GetBallPos(data.mMinHoleDistanceIndex), cup());
}

CAMERA_STATE CameraStateSlow::NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) {
  // Compared with >=, since drawing may step over the exact sample; the flag limits the sound to
  // once per entry.
  if (!_playPassSound && curIndex >= data.mMinHoleDistanceIndex && !data.IsHoleIn()) {
    _playPassSound = true;
    SoundManager::Play("SLOW_EFFECT_SOUND_AFTER_NOT_HOLEIN");
  }
  if (simulator().mBallRenderer->mSlowRenderer2.GetCurrentCamera(curIndex) == CAMERA_STATE::SLOW) {
    return CAMERA_STATE::COUNT;
  }
  if (data.IsHoleIn()) return CAMERA_STATE::STOP_SUCCESS;
  // With the slow part over, FLY_SECOND is asked what it would do now. Its COUNT means that its
  // own camera still has samples left; passed on unchanged, it would hold the slow camera. With an
  // exit index of 300, sample 250 leads back to FLY_SECOND and sample 310 to a stop.
  const Ref<CameraStateBase> flight = manager().GetCameraState(CAMERA_STATE::FLY_SECOND);
  const CAMERA_STATE next = flight ? flight->NextState(data, curIndex, timeAccum) : CAMERA_STATE::STOP;
  return next == CAMERA_STATE::COUNT ? CAMERA_STATE::FLY_SECOND : next;
}

// --- STOP

void CameraStateStop::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  const Ref<Simulator> focused = TheView();
  const Ref<Simulator> view = focused ? focused : mSimulator;
  const Ref<VirtualCamera> camera = Object().First<VirtualCamera>();
  if (camera && view && view->mBallRenderer) camera->Follow = view->mBallRenderer->Object();
  // The camera comes closer from the side from which it sees the ball already.
  manager().MoveCamera(CameraState(), GetCurrentCameraPosition());
}

CAMERA_STATE CameraStateStop::NextState(const BallTrajectoryData& data, int curIndex, float) {
  // The camera ends exactly at its offset, give or take a rounding error.
  constexpr float Tolerance = 0.05f;
  const float away = Util::GetXZDistance(data.GetBallPos(curIndex), GetCurrentCameraPosition());
  const float rest = Util::GetMagXZ(manager().GetTargetFirstOffset(CameraState(), 0));
  // The camera may rest farther off than mFadeDistance, and that limit alone might not be met
  // before the samples end. With the default 5, an offset of 8 gives 8.05 and one of 3 gives 5.05.
  if (curIndex < data.BallPosCount() && away > std::max(mFadeDistance, rest) + Tolerance) return CAMERA_STATE::COUNT;
  return data.IsHoleIn() ? CAMERA_STATE::STOP_SUCCESS : CAMERA_STATE::STOP_FADEOUT;
}

float CameraStateStop::MinStatePlayTime(const BallTrajectoryData&) { return manager().GetBlendTime(CameraState()); }

// --- STOP_HOLD

void CameraStateStopHold::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().CopyToVirtualCamera(*manager().mRealCamera, CameraState());
}

CAMERA_STATE CameraStateStopHold::NextState(const BallTrajectoryData&, int curIndex, float) {
  // Holds until the sample at which the helper's camera begins. Without a helper, the first
  // question already leads to NextStopCamera.
  return ExitHelper && curIndex < ExitHelper->EnterIndex ? CAMERA_STATE::COUNT : NextStopCamera;
}

// --- States that look at the cup

void LookAtCup::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().Rotate(CameraState(), endOf(*simulator().mTrajectoryData) + Vector3{0, mMinTerrainHeight, 0}, cup());
}

CAMERA_STATE LookAtCup::NextState(const BallTrajectoryData& data, int curIndex, float) {
  const CAMERA_STATE next = data.IsHoleIn() ? CAMERA_STATE::HOLE_FADEOUT : CAMERA_STATE::STOP_FADEOUT;
  const Ref<CameraStateBase> state = manager().GetCameraState(next);
  const float blend = state ? state->MinStatePlayTime(data) : 0;
  const int samples = std::min(Math::ToInt(blend * 1000 / TheBall().TIME_DELTA_MIN()), 2);
  return curIndex > data.BallPosCount() - samples ? next : CAMERA_STATE::COUNT;
}

float LookAtCup::MinStatePlayTime(const BallTrajectoryData&) { return manager().GetBlendTime(CameraState()); }

// --- PUTTING_MOVE

void CameraStatePuttingMove::OnBallRenderEnter(const BallTrajectoryData& data, int curIndex, float) {
  _child = FindCurrentMixChild();
  // Set before the child is checked, so that without one the putt still runs to its end.
  _exitIndex = data.BallPosCount() - 1;  // the last sample that is played
  if (!_child) return;
  _child->OnEnterRender(data, curIndex, manager());
  _exitIndex = std::min(_child->ExitIndex, _exitIndex);
  _stopLength = Util::GetXZDistance(data.ResultPos(), _child->Object().Position());
  // Takes back the rise that NextState gave this camera in an earlier putt.
  if (const auto offset = _child->Object().Get<CameraOffset>()) offset->Offset.y = 0;
}

CAMERA_STATE CameraStatePuttingMove::NextState(const BallTrajectoryData&, int curIndex, float timeAccum) {
  if (curIndex >= _exitIndex) return CAMERA_STATE::STOP;
  constexpr int hold = 2;  // PUTTING_MOVE_TYPE::STOP_HOLD
  const auto offset = _child && _child->MixIndex() == hold ? _child->Object().Get<CameraOffset>() : nullptr;
  if (offset) {
    // The time to the exit index in seconds: 300 steps of 10 ms make 3. After 1.5 s, with the
    // default curves and a ball that stops 10 away, the height is 1.75 * 0.5 = 0.875. The return
    // above keeps the divisor from being 0.
    const float whole = TheBall().TIME_DELTA_MIN() * static_cast<float>(_exitIndex) * 0.001f;
    offset->Offset.y = mStopHeight.Evaluate(_stopLength) * mStopUpSpeed.Evaluate(timeAccum / whole);
  }
  return CAMERA_STATE::COUNT;
}

// --- STOP_FADEOUT

void CameraStateStopFadeout::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().Rotate(CameraState(), simulator().mTrajectoryData->ResultPos(), cup());
}

CAMERA_STATE CameraStateStopFadeout::NextState(const BallTrajectoryData& data, int, float timeAccum) {
  // Both must be over: with a move time of 6 and the default wait, the state stays up to 6.2, and
  // longer during a transition.
  const bool waits = timeAccum <= data.MoveTime() + mWaitTime || manager().IsTransition();
  return waits ? CAMERA_STATE::COUNT : CAMERA_STATE::END;
}

// LookAtCup asks for this before the state begins, to time its hand-over, so it must not depend on
// OnStateEnter.
float CameraStateStopFadeout::MinStatePlayTime(const BallTrajectoryData&) {
  return manager().GetBlendTime(CameraState());
}

}  // namespace golf
