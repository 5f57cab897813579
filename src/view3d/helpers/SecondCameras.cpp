#include "view3d/helpers/SecondCameras.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Texture.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Layers.hpp"

COMPONENT(CopyFollowCamera)
COMPONENT(WaterDepthUpdator)

Camera& CopyFollowCamera::Below(Camera& source, std::string name) {
  SceneObject& object = SceneObject::Create(std::move(name), &source.Object());
  Camera& camera = object.Add<Camera>();
  object.Add<CopyFollowCamera>().mSrc = source;
  return camera;
}

void CopyFollowCamera::OnLateFrame() {
  const Ref<Camera> copy = Object().Get<Camera>();
  if (!mSrc || !copy) return;
  copy->FieldOfView = mSrc->FieldOfView;
  copy->NearClip = mSrc->NearClip;
  copy->FarClip = mSrc->FarClip;
  copy->Oblique = mSrc->Oblique;
}

// --- WaterDepthUpdator

void WaterDepthUpdator::CreateUpdator(HolePreset& hole, Camera& camera) {
  WaterDepthUpdator& updator = SceneObject::Create(camera.Name() + ".Updator").Add<WaterDepthUpdator>();
  updator.mPreset = hole;
  updator.mRealCamera = camera;
}

void WaterDepthUpdator::OnFrame() {
  if (!mRealCamera || !mPreset) return Object().Destroy();
  if (USE_WATER_DEPTH_UPDATOR && !mDepthCamera) init();
  if (!mDepthCamera) return;
  mDepthCamera->SetEnabled(USE_WATER_DEPTH_UPDATOR);
  const Vector2 screen = Canvas::ScreenSize();
  if (mDepthCamera->Target->Width != int(screen.x) || mDepthCamera->Target->Height != int(screen.y)) takeTexture();
}

// Makes copies of the ground for this camera, since the ground's own layer is for the rays of the flights.
void WaterDepthUpdator::init() {
  for (const Ref<MeshFilter>& ground : mPreset->mUnderWater) {
    const Ref<MeshRenderer> shown = ground ? ground->Object().Get<MeshRenderer>() : nullptr;
    if (!shown || !shown->IsEnabled()) continue;
    SceneObject& copy = SceneObject::Create("Depth", &ground->Object());
    copy.SetLayer(Layers::DEPTH);
    copy.Add<MeshFilter>().Mesh = ground->Mesh;
    copy.Add<MeshRenderer>().SharedMaterials = shown->SharedMaterials;
  }
  mDepthCamera = CopyFollowCamera::Below(*mRealCamera, "depthCamera");
  mDepthCamera->Mask = 1U << Layers::DEPTH;
  takeTexture();
}

void WaterDepthUpdator::takeTexture() {
  mDepthCamera->Target = Texture::OfScreenSize("_WaterDepthTexture");
  mDepthCamera->Target->IsDepth = true;
}
