/*
 * Sizes objects and the points of lines by how far they are from a camera, so that they look alike
 * from near and far. Some components use the straight distance, others only its part along the
 * camera's view. Those that multiply a starting scale keep it apart, so that the results of
 * earlier frames do not build up.
 */
#include "view3d/helpers/ScreenSize.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/cameras/VirtualCamera.hpp"
#include "engine/maths/Math.hpp"
#include "shot/Simulator.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(BallGuideThicknessUpdater)
COMPONENT(FixedScaler)
COMPONENT(LineWidthRelativeToCamera)
COMPONENT(ScalerByCameraDistance)
COMPONENT(ScaleRelativeToCamera)

Ref<Camera> SizedByCamera::camera() const {
  if (cam) return cam;
  const auto view = TheView();
  return view ? Ref<Camera>(view->mCameraManager->mRealCamera) : nullptr;
}

float SizedByCamera::away() const {
  const Ref<Camera> eye = camera();
  return eye ? Distance(eye->Object().Position(), Object().Position()) : 0;
}

void BallGuideThicknessUpdater::OnEnable() {
  // resize() runs only through this subscription, which is why it uses mGuide without a check.
  if (mGuide) _points = mGuide->WhenPointsUpdated.Subscribe([this] { resize(); });
}

void BallGuideThicknessUpdater::resize() const {
  const Ref<Camera> eye = camera();
  if (!eye || !eye->IsActive()) return;
  for (TrailRenderer::Point& point : mGuide->Points) {
    const float distance = Distance(point.Position, eye->Object().Position());
    // With mMinDistance at 50, a point 100 away is twice as thick as at first, and one 20 away is
    // unchanged. The limit below comes second and may make even near points thinner.
    point.Thickness = mGuide->InitialThickness * std::max(distance / mMinDistance, 1.0f);
    if (mMostWide > 0) point.Thickness = std::min(point.Thickness, distance * mMostWide);
    if (mFadeDistance <= 0 || !mGuide->Emits) continue;  // a line that is drawn by hand has colours of its own
    // With mFadeDistance at 10, a point is invisible at 3, half as opaque as the guide at 6.5 and
    // fully so at 10.
    point.Color.a = mGuide->Color.a * Math::InverseLerp(mFadeDistance * 0.3f, mFadeDistance, distance);
  }
}

void FixedScaler::SetMeshFilter(const Ref<MeshFilter>& filter) {
  mMeshFilter = filter;
  // Every later size is a multiple of this scale, so it must be read before OnFrame() has changed
  // the object.
  if (filter) _bound = filter->Object().LocalScale();
}

void FixedScaler::OnFrame() {
  const Ref<Camera> eye = camera();
  if (!eye || !eye->IsActive() || !mMeshFilter) return;
  // The width that the camera sees at this distance. 10 away with a field of 90 degrees it sees 20
  // in height, and at an aspect of 0.5 a width of 10.
  const float width = away() * 2 * Math::Tan(eye->FieldOfView * 0.5f * Math::ToRadians) * Lens::Aspect();
  mMeshFilter->Object().SetLocalScale(_bound * (width * mDefaultScreenWidthRate));
}

void LineWidthRelativeToCamera::OnLateFrame() {
  const Ref<Camera> eye = camera();
  if (!eye || !line) return;
  for (TrailRenderer::Point& point : line->Points) {
    const float ahead = Dot(point.Position - eye->Object().Position(), eye->Object().Forward());
    point.Thickness = std::max(ahead, 0.0f) * width * 0.01f;
  }
}

void ScalerByCameraDistance::OnLateFrame() {
  // Without a camera away() is 0 and minSize remains. With the defaults minSize holds up to about
  // 8.8 from the camera.
  Object().SetLocalScale(Vector3::One() * std::max(minSize, away() * FixedSize));
}

void ScaleRelativeToCamera::OnWake() {
  _initialScale = Object().LocalScale();
  OnLateFrame();
}

void ScaleRelativeToCamera::SetScale(float scale) {
  objectScale = scale;
  OnLateFrame();
}

void ScaleRelativeToCamera::OnLateFrame() {
  const Ref<Camera> eye = camera();
  if (!eye) return;
  const float ahead = Dot(Object().Position() - eye->Object().Position(), eye->Object().Forward());
  if (ahead > 0) Object().SetLocalScale(_initialScale * (ahead * objectScale));
}
