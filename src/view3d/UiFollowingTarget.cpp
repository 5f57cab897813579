/*
 * Places a widget over something on the course each time FollowingUpdate() is called. The target's
 * position goes through the camera to screen pixels, is shifted so that the middle of the screen
 * is zero, and then gets the scaled offset. Initialize() has to come first: without a target or a
 * camera the update returns false and moves nothing.
 */
#include "view3d/UiFollowingTarget.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/TouchArea.hpp"
#include "shot/Simulator.hpp"
#include "ui/UIManager.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UiFollowingTarget)

void UiFollowingTarget::Initialize(Ref<SceneObject> target, Ref<Camera> camera) {
  _target = target;
  _camera = camera;
  const auto view = TheView();
  if (!_camera && view) _camera = view->mCameraManager->mRealCamera;
  // Its pictures may float over the ball, which fingers must reach.
  for (const Ref<Graphic>& picture : Object().All<Graphic>(true)) {
    if (!picture->Object().Above<TouchArea>()) picture->TakesTouches = false;
  }
}

bool UiFollowingTarget::FollowingUpdate() {
  const Maybe<Vector3> place = _target ? PlaceOf(_target->Position()) : Maybe<Vector3>();
  if (!place) return false;
  const auto ui = UIManager::Instance();
  const float scale = ui && ui->UiMainCanvas() ? ui->UiMainCanvas()->ScaleFactor() : 1;
  Object().SetPosition(*place + Vector3{offsetPixel.x, offsetPixel.y, 0} * scale);
  return true;
}

Maybe<Vector3> UiFollowingTarget::PlaceOf(Vector3 point) {
  if (!_camera) return {};
  const SceneObject& eye = _camera->Object();
  IsTargetFrontOfCamera = Dot(eye.Forward(), point - eye.Position()) > 0;
  if (!IsTargetFrontOfCamera) return {};
  const Vector2 screen = Canvas::ScreenSize();
  Vector3 seen = _camera->WorldToScreenPoint(point);
  if (_margin) {
    // The upper bound is never below the margin, as std::clamp needs: a screen 100 wide with a
    // margin of 60 gives 60, not 40.
    seen.x = std::clamp(seen.x, *_margin, std::max(*_margin, screen.x - *_margin));
    seen.y = std::clamp(seen.y, *_margin, std::max(*_margin, screen.y - *_margin));
  }
  return Vector3{seen.x - screen.x / 2, seen.y - screen.y / 2, 0};
}
