/*
 * Holds the drawn ball together: its place, shadow, tee pin, model and trail. OnWake builds the
 * rig when there is none, then OnStart sets size and layer and prepares guides and hit effects.
 * Both forms of UpdatePostion end in the longer one, which places root, tee pin and shadow; the
 * short one first looks for the ground below. Reset stops a running flight before it places the
 * ball, because the next step would move it away again.
 */
#include "view3d/BallRenderer.hpp"

#include "engine/ComponentKind.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "ui/SoundPlayers.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallRig.hpp"
#include "view3d/BoundEffectController.hpp"

// The ball on the course. Flights are in BallPlayback.cpp, guides in BallGuides.cpp.

COMPONENT(BallRenderer)

BallRenderer::BallRenderer() = default;
BallRenderer::~BallRenderer() = default;

void BallRenderer::OnWake() {
  if (!mBallRoot) BallRig::Build(*this);
}

void BallRenderer::OnStart() {
  if (mTouchObject && mSimulator) {
    mTouchObject->SetLayer(mSimulator->IsFocusingSimulator() ? Layers::BALL : Layers::OBSERVING_BALL);
  }
  InitBallScale();
  startGuides();
  poolHitEffects();
  // The waits of a playback are passed over while a late flight catches up.
  _renderWaitHelper.SetSkipFunc([this] { return _isFastForwarding; });
}

void BallRenderer::OnDestroyed() {
  _overPowerTween.Kill();
  _guide.Stop();
}

void BallRenderer::Reset(Vector3 pos) {
  StopBallRender();
  UpdatePostion(pos);
  mBallMeshParent->SetActive(true);
  ClearBallTrail();
  if (mSimulator) mSimulator->CloseGauges();
  // From now on it may be that of another ball.
  if (const auto effect = std::exchange(_holeInEffect, nullptr)) effect->SetActive(false);
}

void BallRenderer::HideBall() {
  // UpdatePostion may switch the shadow on again, but not this parent; Reset does that.
  mBallMeshParent->SetActive(false);
  if (mBallShadowRenderer) mBallShadowRenderer->SetEnabled(false);
}

// --- Placement

void BallRenderer::UpdatePostion(Vector3 pos) {
  const Terrain& terrain = TheTerrain();
  SurfaceInfo below;
  // Where no ground is found, the ball stays at the given height and takes the normal that was
  // found last.
  if (!terrain.GetPosInfo(pos, below)) return UpdatePostion(TERRAIN_TYPE::OB_ROAD, pos, pos, BallPosNormal);
  BallPosNormal = below.Normal;
  if (!terrain.IsTeeShot(pos, TERRAIN_TYPE::NOWHERE)) {
    pos.y = below.Height + TheBall().BallHeightOffsetWithNormal(below.Normal.y, below.Group);
  }
  UpdatePostion(below.Type, pos, {pos.x, below.Height, pos.z}, below.Normal);
}

void BallRenderer::UpdatePostion(TERRAIN_TYPE surface, Vector3 pos, Vector3 snapPos, Vector3 snapNormal) {
  const Terrain& terrain = TheTerrain();
  mBallRoot->SetPosition(pos);
  mBallMesh->SetLocalPosition({});
  if (terrain.IsTeeShot(pos, surface)) {
    mBallMesh->SetLocalRotation({});
  } else {
    ShowTeePin(false);
  }
  if (mTeePin) mTeePin->SetPosition(pos - Vector3{0, mBallMesh->LocalScale().y, 0});
  if (!mBallShadowRenderer) return;
  mBallShadowRenderer->SetEnabled(!terrain.IsInHolecup(pos) && !Terrain::IsHazard(surface));
  SceneObject& shadow = mBallShadowRenderer->Object();
  // A little above the ground, because two faces in one plane flicker. The quarter turn about x
  // lays the shadow's own up axis along the normal.
  shadow.SetPosition(snapPos + Vector3{0, 0.01f, 0});
  shadow.SetRotation(Quaternion::LookRotation(snapNormal) * Quaternion::Euler(90, 0, 0));
}

void BallRenderer::InitBallScale() {
  const Vector3 size = Vector3::One() * TheBall().BALL_DIAMETER;
  mBallMesh->SetLocalScale(size);
}

void BallRenderer::SetScale(Vector3 scale) { mBallRoot->SetLocalScale(scale); }

void BallRenderer::SetBallObject(Ref<SceneObject> ball) {
  if (!ball) return;
  ball->SetParent(mBallMeshParent.Get(), false);
  if (mBallRendererObject) mBallRendererObject->Destroy();
  mBallRendererObject = ball;
  ball->SetLayer(Layers::BALL);
  _ballObject = ball->Get<BallObject>();
}

void BallRenderer::ShowTeePin(bool show) {
  if (mTeePin) mTeePin->SetActive(show);
}

void BallRenderer::ShowBlockingBall(bool show) {
  if (mBallBlockingRenderer) mBallBlockingRenderer->SetActive(show);
}

void BallRenderer::ClearBallTrail() {
  if (mTrail) mTrail->Clear();
  if (_ballObject) _ballObject->Clear();
}

void BallRenderer::SetTrailEnable(bool enable) {
  if (mTrail) mTrail->SetEnabled(enable);
}

void BallRenderer::BallSpin(Vector3 move, SceneObject& model) {
  // The axis lies flat and square to the move: a move along z gives (-1, 0, 0), and the negative
  // angle turns the model about +x. Multiplying from the left turns it about the axes of the
  // world, whatever turn it already has.
  const Vector3 axis = Cross(move, Vector3::Up()).Normalized();
  const float angle = move.Magnitude() / TheBall().BALL_DIAMETER * 1000 * Math::ToDegrees / 360;
  model.SetRotation(Quaternion::Euler(axis * -angle) * model.Rotation());
}

// --- Distance to the cup

float BallRenderer::GetHoleLength() const {
  const Ref<golf::Simulator> view = TheView();
  // The flight kept by showResult goes before that of the view. Without either the answer is -1,
  // and for a holed ball 0, so callers must tell -1 from a distance.
  const Trajectory shot = _saveNearpinChallengeData ? _saveNearpinChallengeData
                          : view                    ? view->mTrajectoryData
                                                    : nullptr;
  if (!shot) return -1;
  if (shot->IsHoleIn()) return 0;
  const auto rest = [&] {
    if (Terrain::IsOB(shot->ResultTerrainType())) return shot->StartPos();  // the ball goes back there
    // Where all play at once, the view may show somebody else's ball.
    const MatchManager& match = TheMatch();
    // The own player's place counts once they have a shot; before that, and in other modes, the
    // drawn ball does.
    const Ptr<Player> me = IsAllAtOnce(match.GetGameMode()) ? match.MyPlayerData() : nullptr;
    return me && !me->ShotList().Items().empty() ? me->CurPos() : BallPos();
  };
  return Distance(rest(), TheTerrain().GetHolePos());
}
