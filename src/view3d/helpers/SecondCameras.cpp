/*
 * Films the ground below the water with a second camera that stands below the first one and shares
 * its lens. The updater checks in every frame that the camera and the hole still exist, and builds
 * the second camera when the switch is first found on. After that it only turns that camera on or
 * off and renews its texture when the screen's size changes. The lens is copied in every late
 * frame, so a zoom of the first camera reaches the second.
 */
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
  updator._preset = hole;
  updator._realCamera = camera;
}

void WaterDepthUpdator::OnFrame() {
  // CreateUpdator() hands nothing back to its caller, so the updater removes its own object once
  // either of the two is gone.
  if (!_realCamera || !_preset) return Object().Destroy();
  if (USE_WATER_DEPTH_UPDATOR && !_depthCamera) init();
  if (!_depthCamera) return;
  _depthCamera->SetEnabled(USE_WATER_DEPTH_UPDATOR);
  const Vector2 screen = Canvas::ScreenSize();
  if (_depthCamera->Target->Width != int(screen.x) || _depthCamera->Target->Height != int(screen.y)) takeTexture();
}

// Makes copies of the ground for this camera, since the ground's own layer is for the rays of the flights.
void WaterDepthUpdator::init() {
  for (const Ref<MeshFilter>& ground : _preset->mUnderWater) {
    const Ref<MeshRenderer> shown = ground ? ground->Object().Get<MeshRenderer>() : nullptr;
    // Ground that is not shown at this moment gets no copy, and init() does not run again while
    // the depth camera exists.
    if (!shown || !shown->IsEnabled()) continue;
    SceneObject& copy = SceneObject::Create("Depth", &ground->Object());
    copy.SetLayer(Layers::DEPTH);
    copy.Add<MeshFilter>().Mesh = ground->Mesh;
    copy.Add<MeshRenderer>().SharedMaterials = shown->SharedMaterials;
  }
  _depthCamera = CopyFollowCamera::Below(*_realCamera, "depthCamera");
  // Limits the camera to the layer that the copies were put on.
  _depthCamera->Mask = 1U << Layers::DEPTH;
  takeTexture();
}

void WaterDepthUpdator::takeTexture() {
  // Also called after a change of the screen's size, so the new texture has to be marked as depth
  // each time.
  _depthCamera->Target = Texture::OfScreenSize("_WaterDepthTexture");
  _depthCamera->Target->IsDepth = true;
}
