/*
 * Supplies the material, mesh and model of a ball by its id, and switches how a ball in the scene
 * looks. A model is a template if one exists, and otherwise is put together here from plain
 * shapes, with a stripe and, for higher grades, a trail. Materials and models are kept by id until
 * the app restarts. Callers get their own copy of a model, but share its mesh and the cached
 * material. BallObject sits on the ball itself and handles showing, translucency and the presets.
 */
#include "view3d/BallMaterials.hpp"

#include <algorithm>

#include "engine/Template.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Clubs.hpp"
#include "view3d/BallShapes.hpp"

COMPONENT(BallStatePreset)
COMPONENT(BallObject)

void BallStatePreset::SetMode() const {
  // Hiding comes first, so whatever stands in both lists ends up shown.
  for (const auto& trail : hideTrails) trail->SetEnabled(false);
  for (const auto& trail : showTrails) trail->SetEnabled(true);
  for (const auto& object : hideObjects) object->SetActive(false);
  for (const auto& object : showObjects) object->SetActive(true);
}

// --- BallObject

void BallObject::OnWake() {
  if (!translucentMaterial) {
    translucentMaterial = Ptr<Material>::Make();
    translucentMaterial->Name = "BallSheer";
  }
  // Remembered so that SetAlpha can return to it. The trail's material is read only after the
  // ball's has been put there, so the trail returns to the same look.
  if (mBallRenderer && !mBallRenderer->SharedMaterials.empty()) _baseMaterial = mBallRenderer->SharedMaterials.front();
  if (!mTrailRenderer) return;
  if (_baseMaterial) mTrailRenderer->Materials = {_baseMaterial};  // takes the ball's colour
  if (!mTrailRenderer->Materials.empty()) _baseTrailMaterial = mTrailRenderer->Materials.front();
}

void BallObject::Show(bool show) {
  if (mTrailRenderer) {
    // Old points are dropped only when the trail goes from hidden to shown; showing a visible ball
    // again keeps its line.
    if (show && !mTrailRenderer->IsEnabled()) mTrailRenderer->Clear();
    mTrailRenderer->SetEnabled(show);
  }
  if (mTrailParticle && show) mTrailParticle->Play();
  if (mTrailParticle && !show) mTrailParticle->Stop();
  if (mBallRenderer) mBallRenderer->SetEnabled(show);
}

void BallObject::Clear() {
  if (mTrailParticle) mTrailParticle->Clear();
  if (mTrailRenderer) mTrailRenderer->Clear();
}

void BallObject::AddPoint(Vector3 position) {
  if (!mTrailRenderer) return;
  TrailRenderer& trail = *mTrailRenderer;
  trail.Points.push_back(
      {.Position = position, .Color = trail.Color, .Thickness = trail.InitialThickness, .Life = trail.Life});
}

void BallObject::SetAlpha(bool translucent) {
  const auto config = GlobalConfig::Instance();
  const bool allowed = config && config->Contents.npcBallTranslucentWhenPutt;
  // The state is noted only when a swap really follows, so a call that came too early, before the
  // config or a material was there, can be repeated with effect.
  if (!allowed || translucent == _alphaState || !_baseMaterial || !translucentMaterial) return;
  _alphaState = translucent;
  // Relies on the renderer still having the material slot from which OnWake took _baseMaterial.
  mBallRenderer->SharedMaterials.front() = translucent ? translucentMaterial : _baseMaterial;
  // Without a translucent material for the trail, the ball alone changes.
  if (!mTrailRenderer || !translucentTrailMaterial || !_baseTrailMaterial) return;
  mTrailRenderer->Materials.front() = translucent ? translucentTrailMaterial : _baseTrailMaterial;
}

void BallObject::SetPresets(Preset state) {
  // The first preset for the state wins, empty entries are passed over, and a state without one
  // falls back to the default.
  const auto found =
      std::find_if(modePresets.begin(), modePresets.end(), [=](auto& one) { return one && one->ballState == state; });
  const Ref<BallStatePreset> preset = found != modePresets.end() ? *found : Ref<BallStatePreset>(defaultPreset);
  if (preset) preset->SetMode();
}

// --- BallMaterials

static Ptr<const golf::TbBall> rowOf(int ballId) { return TheTables().BallDatas.Find(ballId); }

void BallMaterials::OnInstance() {
  _restarts = StormleaUtil::WhenRestartIOSApp.Subscribe([this] { ClearDictionary(); });
}

Ptr<Material> BallMaterials::GetBallMaterial(int ballId) {
  // An unknown id leaves an empty entry, which counts as not found, so the table is asked again
  // next time.
  Ptr<Material>& known = _dicMaterials[ballId];
  const auto row = known ? nullptr : rowOf(ballId);
  if (row) {
    known = Ptr<Material>::Make();
    known->Name = row->BallMaterialId.OrEmpty();
  }
  return known;
}

// Adds a stripe, so that everybody near by sees how the ball turns.
static void addStripe(SceneObject& ball) {
  SceneObject& stripe = BallShapes::Show(&ball, "BallStripe", BallShapes::Stripe());
  // The BallObject must be on the ball already, so model() adds it before calling this.
  BallObject& look = *ball.Get<BallObject>();
  BallStatePreset& plain = SceneObject::Create("Plain", &ball).Add<BallStatePreset>();
  plain.hideObjects = {stripe};
  look.defaultPreset = plain;
  BallStatePreset& striped = SceneObject::Create("Striped", &ball).Add<BallStatePreset>();
  // The stripe shows only in this state; every other state falls back to the plain preset, which
  // hides it.
  striped.ballState = BallObject::Preset::INGAME_UI_SPIN;
  striped.showObjects = {stripe};
  look.modePresets = {striped};
}

// Adds the line in the air by which a special ball is known.
static void addTrail(SceneObject& ball) {
  TrailRenderer& trail = SceneObject::Create("BallTrail", &ball).Add<TrailRenderer>();
  trail.InitialThickness = 0.015f;
  trail.Color.a = 0.8f;
  trail.Life = 1;
  trail.Lengthwise = 0.2f;  // as the ball's other one
  trail.SetEnabled(false);  // until the ball flies
  ball.Get<BallObject>()->mTrailRenderer = trail;
}

Ref<SceneObject> BallMaterials::model(int ballId) {
  // The reference stays good while GetBallMaterial runs, because that fills the other dictionary.
  Ref<SceneObject>& known = _dicObjects[ballId];
  if (known) return known;
  const auto row = rowOf(ballId);
  if (!row) return nullptr;
  known = Templates::Find("Ball/" + row->BallResourceId.OrEmpty());
  if (known) return known;
  // Built on the shelf, not in the scene, and kept as the pattern for later copies.
  known = BallShapes::Show(&Templates::Shelf(), row->BallMaterialId.OrEmpty(), BallShapes::GolfBall());
  known->Get<MeshRenderer>()->SharedMaterials = {GetBallMaterial(ballId)};
  known->Add<BallObject>().mBallRenderer = known->Get<MeshRenderer>();
  addStripe(*known);
  // A ball of grade 0 gets no trail of its own here.
  if (row->Grade > 0) addTrail(*known);
  return known;
}

Ref<SceneObject> BallMaterials::GetBallTemplate(int ballId) {
  const Ref<SceneObject> drawn = model(ballId);
  if (!drawn) return nullptr;
  // A copy, so that a caller can change or destroy its ball without touching the kept model.
  return Copy(*drawn);
}

Ptr<const Mesh> BallMaterials::GetBallMesh(int ballId) {
  const Ref<SceneObject> drawn = model(ballId);
  const Ref<MeshFilter> shape = drawn ? drawn->Get<MeshFilter>() : nullptr;
  return shape ? shape->Mesh : nullptr;
}

void BallMaterials::ClearDictionary() {
  _dicMaterials.clear();
  _dicObjects.clear();
}
