#include "view3d/BallMaterials.hpp"

#include <algorithm>

#include "engine/Template.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Clubs.hpp"
#include "view3d/BallShapes.hpp"

COMPONENT(BallStatePreset)
COMPONENT(BallObject)

void BallStatePreset::SetMode() const {
  for (const auto& trail : hideTrails) trail->SetEnabled(false);
  for (const auto& trail : showTrails) trail->SetEnabled(true);
  for (const auto& object : hideObjects) object->SetActive(false);
  for (const auto& object : showObjects) object->SetActive(true);
}

// --- BallObject

void BallObject::OnWake() {
  if (mBallRenderer && !mBallRenderer->SharedMaterials.empty()) baseMaterial = mBallRenderer->SharedMaterials.front();
  if (mTrailRenderer && !mTrailRenderer->Materials.empty()) baseTrailMaterial = mTrailRenderer->Materials.front();
}

void BallObject::Show(bool show) {
  if (mTrailRenderer) {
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
  if (mTrailRenderer) mTrailRenderer->Points.push_back({.Position = position, .Life = mTrailRenderer->Life});
}

void BallObject::SetAlpha(bool translucent) {
  const auto config = GlobalConfig::Instance();
  const bool allowed = config && config->Contents.npcBallTranslucentWhenPutt;
  if (!allowed || translucent == alphaState || !baseMaterial || !translucentMaterial) return;
  alphaState = translucent;
  mBallRenderer->SharedMaterials.front() = translucent ? translucentMaterial : baseMaterial;
  if (!mTrailRenderer || !translucentTrailMaterial || !baseTrailMaterial) return;
  mTrailRenderer->Materials.front() = translucent ? translucentTrailMaterial : baseTrailMaterial;
}

void BallObject::SetPresets(Preset state) {
  const auto found =
      std::find_if(modePresets.begin(), modePresets.end(), [=](auto& one) { return one && one->ballState == state; });
  const Ref<BallStatePreset> preset = found != modePresets.end() ? *found : Ref<BallStatePreset>(defaultPreset);
  if (preset) preset->SetMode();
}

// --- BallMaterials

static Ptr<const golf::TbBall> rowOf(int ballId) {
  const auto balls = TableManager::Instance().BallDatas();
  return balls ? FindRow(*balls, ballId) : nullptr;
}

Ptr<Material> BallMaterials::GetBallMaterial(int ballId) {
  const auto row = rowOf(ballId);
  if (!row) return nullptr;
  const auto look = Ptr<Material>::Make();
  look->Name = row->BallMaterialId.OrEmpty();
  return look;
}

Ref<SceneObject> BallMaterials::GetBallTemplate(int ballId) {
  const auto row = rowOf(ballId);
  if (!row) return nullptr;
  if (const auto drawn = Templates::Find("Ball/" + row->BallResourceId.OrEmpty())) return Copy(*drawn);
  SceneObject& ball = BallShapes::Show(nullptr, row->BallMaterialId.OrEmpty(), BallShapes::Ball());
  ball.Add<BallObject>().mBallRenderer = ball.Get<MeshRenderer>();
  return ball;
}
