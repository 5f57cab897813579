/*
 * Replays a computed flight by moving a clock forward and asking the trajectory where the ball is
 * at that moment. A set _data marks a running flight: StartRender sets it, step() advances the
 * clock, and finish() or StopRender drops it. One TrailRenderer serves two purposes, told apart by
 * Emits: true for the trail of a flight, false for the line of an aim. OnWake builds the parts
 * that the other methods use without testing, so it has to come first. Pace and bounce handling
 * are borrowed from the ball of the current view.
 */
#include "view3d/BallRendererNPC.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "match/HudHost.hpp"
#include "match/ImpactType.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/ParticleManager.hpp"
#include "view3d/helpers/ScreenSize.hpp"

COMPONENT(BallRendererNPC)

using golf::IMPACT_TYPE;
using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

constexpr float StepWithoutFrames = 0.033333335f;
constexpr Color NotWatched{109 / 255.0f, 88 / 255.0f, 1, 0.45f};

// Without a view this gives COUNT, which is none of the states tested here, so callers need no
// check of their own.
CAMERA_STATE cameraState() {
  const Ref<golf::Simulator> view = TheView();
  return view ? view->mCameraManager->CurState() : CAMERA_STATE::COUNT;
}

}  // namespace

BallRendererNPC::~BallRendererNPC() = default;

// --- The ball

void BallRendererNPC::OnWake() {
  build();
  // Scales only what hangs below mBall: a model one unit across comes out at BALL_DIAMETER, while
  // shadow and trail hang on the root and keep the sizes given in build().
  mBall->SetLocalScale(Vector3::One() * TheBall().BALL_DIAMETER);
}

void BallRendererNPC::build() {
  SceneObject& root = Object();
  mBallRoot = root;
  mBall = SceneObject::Create("BallMesh", &root);
  mBallParent = SceneObject::Create("BallMeshParent", mBall.Get());
  mBallShadowRenderer = BallShapes::Show(&root, "BallShadow", BallShapes::Turned("BallShadow", {{0, 0}, {0.025f, 0}}))
                            .Get<MeshRenderer>();
  mTrail = SceneObject::Create("Trail", &root).Add<TrailRenderer>();
  mTrail->InitialThickness = 0.05f;
  mTrail->Color = {1, 1, 1, 0.6f};
  mTrail->SetEnabled(false);
  BallGuideThicknessUpdater& width = mTrail->Object().Add<BallGuideThicknessUpdater>();
  // Switched on again only after its fields are set, so that it does not start without a trail to
  // work on.
  width.SetEnabled(false);
  width.mGuide = mTrail;
  width.mFadeDistance = 6;
  width.SetEnabled(true);
}

void BallRendererNPC::Initialize(const Ptr<Player>& shown) {
  _player = shown;
  SetBallObject(BallMaterials::Instance().GetBallTemplate(_player->currentSelectedBallId()));
  if (_ballObject) _ballObject->SetPresets(BallObject::Preset::DEFAULT);
  // A ball in the cup has no shadow.
  _shots = _player->ShotList().Added.Subscribe([this](const auto&) {
    if (_player->HoleOut()) mBallShadowRenderer->SetActive(false);
  });
}

// A null model leaves the present one in place. Otherwise the old model is destroyed, so pass a
// different object from the one shown.
void BallRendererNPC::SetBallObject(Ref<SceneObject> ball) {
  if (!ball) return;
  ball->SetParent(mBallParent.Get(), false);
  if (_ballRendererObject) _ballRendererObject->Destroy();
  _ballRendererObject = ball;
  ball->SetLayer(Layers::OBSERVING_BALL);
  _ballObject = ball->Get<BallObject>();
}

bool BallRendererNPC::hidesOnTee(Vector3 pos) const {
  return cameraState() == CAMERA_STATE::IMPACT_TEE && TheTerrain().IsTeeShot(pos, TERRAIN_TYPE::NOWHERE);
}

void BallRendererNPC::UpdatePostion(Vector3 pos) {
  const Terrain& terrain = TheTerrain();
  SurfaceInfo below;
  if (!terrain.GetPosInfo(pos, below)) return place(pos, pos.y, Vector3::Up());
  // On a tee the given height is kept and only the shadow drops to the ground. Elsewhere the ball
  // is set on the ground, raised by an offset that depends on slope and surface.
  if (!terrain.IsTeeShot(pos, TERRAIN_TYPE::NOWHERE)) {
    pos.y = below.Height + TheBall().BallHeightOffsetWithNormal(below.Normal.y, below.Group);
  }
  place(pos, below.Height, below.Normal);
}

// The root moves first because the shadow is its child and would be carried along. The shadow lies
// 0.01 above the ground so that the two surfaces do not flicker through each other. LookRotation
// points forward along the normal, and the 90 degrees about x bring the upper side of the flat
// disc there.
void BallRendererNPC::place(Vector3 pos, float height, Vector3 normal) {
  mBallRoot->SetPosition(pos);
  mBall->SetLocalRotation({});
  SceneObject& shadow = mBallShadowRenderer->Object();
  shadow.SetPosition({pos.x, height + 0.01f, pos.z});
  shadow.SetRotation(Quaternion::LookRotation(normal) * Quaternion::Euler(90, 0, 0));
}

void BallRendererNPC::Reset(Vector3 pos) {
  // Cleared before the move, or the trail would join the old place to the new.
  mTrail->Clear();
  if (_ballObject) _ballObject->Clear();
  UpdatePostion(pos);
  if (hidesOnTee(pos)) ActiveAll(false);
}

void BallRendererNPC::ActiveAll(bool show) {
  ActiveBallMesh(show);
  mBallShadowRenderer->SetActive(show);
  ActiveTrail(show);
}

void BallRendererNPC::ShowBall(bool show) {
  if (_ballObject) _ballObject->Show(show);
  // A trail that was off may still hold points from where it stopped; one that is on keeps its
  // line.
  if (show && !mTrail->IsEnabled()) mTrail->Clear();
  mTrail->SetEnabled(show);
  mBallShadowRenderer->SetEnabled(show);
}

void BallRendererNPC::SetBallAlpha(bool translucent) {
  if (_ballObject) _ballObject->SetAlpha(translucent);
  mTrail->Color.a = translucent ? 0.3f : 0.6f;
}

void BallRendererNPC::StopTrailRender() {
  mTrail->Clear();
  mTrail->SetEnabled(false);
}

// --- The player's aim

void BallRendererNPC::RenderImpactGuide(const std::vector<Vector3>& points) {
  // The old line goes even when too few points arrive, so an empty list removes the guide.
  mTrail->Clear();
  mTrail->Emits = false;
  if (points.size() < 2 || !_player) return;
  TrailRenderer::Point point;
  point.Thickness = mTrail->InitialThickness;
  const auto add = [&](Vector3 position) {
    point.Position = position;
    mTrail->Points.push_back(point);
  };
  // The line has to begin at the player's position, which is put in front unless the points
  // already start there.
  if (!(_player->CurPos() == points.front())) add(_player->CurPos());
  std::ranges::for_each(points, add);
  ColourGuide();
  ShowGuide(cameraState());
}

void BallRendererNPC::ColourGuide() {
  const Ref<golf::Simulator> view = TheView();
  // Colours are written into the points that exist now, so this must run again when the watched
  // player or the club changes. The trail of a flight is left alone.
  if (!view || !_player || mTrail->Emits) return;
  const bool isWatched = view->CurrentWatchPlayerUID() == _player->UserUID;
  const Color color = isWatched ? _player->GetClubGradeColor(view->currentSimulatorClubType()) : NotWatched;
  for (TrailRenderer::Point& point : mTrail->Points) point.Color = color;
}

void BallRendererNPC::ShowGuide(CAMERA_STATE state) {
  // Both tests are needed: after a flight IsRender() is false, but Emits stays true until the next
  // guide, so what is left of the flight is not taken for a guide.
  const bool isGuide = !IsRender() && !mTrail->Emits;
  if (isGuide) mTrail->SetEnabled(state == CAMERA_STATE::OBSERVER || state == CAMERA_STATE::AIM_SECOND);
}

void BallRendererNPC::SetJudgement(const Ref<Image>& picture) {
  _takeShotCompleteObject = picture;
  picture->SetActive(false);
}

void BallRendererNPC::WhenReceiveTakeShotComplete(const PinewickRTNetClass::NtTakeShotComplete& shot) {
  const bool isShot = shot.Data && shot.Data->shotType == PinewickRTNetClass::SHOT_TYPE::SHOT;
  if (!_takeShotCompleteObject || !_player || shot.UID != _player->UserUID || !isShot ||
      cameraState() != CAMERA_STATE::OBSERVER_SPEED) {
    return;
  }
  static constexpr const char* pictures[] = {"spectate_critical", "spectate_perfect", "spectate_nice", "spectate_good",
                                             "spectate_hook",     "spectate_slice",   "spectate_bad"};
  // The judgement is used as an index, so the order of the pictures must follow its numbers. A
  // number beyond the seven names gives an empty picture name.
  auto judgement = std::size_t(shot.Data->shotPerfectType);
  const bool isPutt = shot.Data->club == PinewickRTNetClass::CLUB_TYPE::TYPE_LP;
  // A perfect shot with shotOverPower 2 moves to slot 0, "spectate_critical"; with TYPE_LP it
  // keeps its own slot.
  if (judgement == std::size_t(IMPACT_TYPE::PERFECT) && shot.Data->shotOverPower == 2 && !isPutt) judgement = 0;
  _takeShotCompleteObject->Sprite = {judgement < std::size(pictures) ? pictures[judgement] : ""};
  _takeShotCompleteObject->SetActive(true);
  // The callback holds the picture itself instead of this renderer, and tests it because it may be
  // gone after 1.5 seconds.
  _judgement = After(1.5f, [picture = Ref<Image>(_takeShotCompleteObject)] {
    if (picture) picture->SetActive(false);
  });
}

// --- A flight

void BallRendererNPC::StartRender(const Trajectory& data, float offset) {
  _data = nullptr;
  if (!data || data->BallPosCount() == 0) return;
  _data = data;
  _clock = {};
  // Read before Reset, because place() overwrites this rotation.
  _start = mBall->LocalRotation().Inverse();
  Reset(data->GetBallPos(0));
  mTrail->Emits = true;
  mTrail->SetEnabled(true);
  hideOnTee();
  // Catches up in small steps instead of one jump, since the pace depends on the frame reached and
  // bounces are looked for step by step. An offset of 0.05 takes two steps, so the ball may be up
  // to one step ahead. The loop ends early if the flight does.
  for (float passed = 0; passed < offset && _data; passed += StepWithoutFrames) {
    if (!step(StepWithoutFrames)) finish();
  }
}

void BallRendererNPC::OnFrame() {
  if (_data && !step(Time::Delta())) finish();
}

void BallRendererNPC::OnDisable() {
  // Drops the flight without finish(): no effect at the cup, no new distance, and the trajectory
  // is not cleared.
  StopRender();
  if (_takeShotCompleteObject) _takeShotCompleteObject->SetActive(false);
}

// Returns false when the flight is over or the view is gone; the caller must then call finish().
// The pace is taken at the frame before the step, and a bounce on the way is handled before the
// ball goes to its final place for this frame.
bool BallRendererNPC::step(float seconds) {
  const Ref<golf::Simulator> view = TheView();
  if (!view) return false;
  const BallTrajectoryData& data = *_data;
  const Vector3 last = BallPos();
  const float before = _clock.Frame, pace = view->mBallRenderer->Pace.TimeScale(data, before);
  _clock.Seconds += seconds * pace;
  _clock.Frame = FlightClock::FrameAt(_clock.Seconds);
  passBounce(before);
  const int sample = _clock.Sample(data);
  mTrail->TimeScale = view->mBallRenderer->GetBallTrailTimeScale(data, sample, pace);
  placeAt(_clock.Frame);
  const Vector3 pos = BallPos();
  // The turn from the launch direction to the present one, worked out afresh each time so that no
  // error adds up.
  mBallParent->SetLocalRotation(_start * Quaternion::FromToRotation(data.GetVelocity(0), data.GetVelocity(sample)));
  if (_ballRendererObject) BallRenderer::BallSpin(pos - last, *_ballRendererObject);
  if (_player && TheMatch().IsFreeForAllNearPin()) {
    const float distance = Distance(pos, TheTerrain().GetHolePos());
    Host<HudHost>().UpdateDistanceToHole(_player->UserUID, distance, false);
  }
  hideOnTee();
  return !_clock.IsOver(data);
}

void BallRendererNPC::hideOnTee() {
  if (!hidesOnTee(_data->GetBallPos(0))) return;
  // Seen from the tee, ball and name stay hidden until the clock reaches mTopIndex.
  const bool show = _clock.Frame >= float(_data->mTopIndex);
  ActiveAll(show);
  if (_player) Host<HudHost>().ShowName(_player->UserUID, show);
}

// Only the cup is loud enough to be heard from afar.
void BallRendererNPC::passBounce(float before) {
  int number = 0;
  const int bounce = _data->FindBoundIndex(Math::ToInt(before), _clock.Sample(*_data), number);
  // Bounds remembers the last bounce handled, so one that is found again in the next step does not
  // sound twice.
  if (bounce < 0 || number == _clock.Bounds) return;
  const bool isHole = _data->GetTerrainType(float(bounce)) == TERRAIN_TYPE::HOLE;
  TheView()->mBallRenderer->LerpBoundFrame(*_data, isHole, bounce, number, _player ? _player->UserUID : 0);
  _clock.Bounds = number;
  // Puts a trail point exactly on the bounce. If it lies at frame 42 and the clock goes from 41.5
  // to 42.7, the trail would otherwise cut the corner above the ground.
  placeAt(float(bounce));
  mTrail->EmitNow();
}

void BallRendererNPC::placeAt(float frame) {
  float height;
  Vector3 normal;
  const Vector3 pos = _data->GetBallPosFromFrame(frame, height, normal);
  place(pos, height, normal);
}

void BallRendererNPC::finish() {
  // _data is emptied first, so IsRender() is already false for whatever is called below. The local
  // copy keeps the trajectory alive until it has been read and cleared.
  const Trajectory data = std::exchange(_data, nullptr);
  if (_player) {
    if (playHoleInEffect(*data)) {
      mBallShadowRenderer->SetActive(false);
    } else {
      _player->SetBallDistanceByTakeShotComplete();
    }
  }
  data->Clear();
  ActiveTrail(false);
}

bool BallRendererNPC::playHoleInEffect(const BallTrajectoryData& data) const {
  // The camera test also guards the next line: OBSERVER can only come from an existing view.
  if (cameraState() != CAMERA_STATE::OBSERVER || !data.IsHoleIn()) return false;
  return bool(ParticleManager::Play(ParticleType::HOLE_CUP_IN, TheView()->mHoleCupTr, PoolReturnType::PlayOnce));
}
