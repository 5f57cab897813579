/*
 * Renders the watched player's ball into a square texture, from an eye that is placed anew in each
 * late frame while the camera is enabled and the ball is found.
 */
#include "hud/WatchCamera.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Texture.hpp"
#include "match/Player.hpp"
#include "sim/Terrain.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/UiBallMarkController.hpp"

COMPONENT(WatchCamera)

void WatchCamera::OnWake() {
  constexpr int pixels = 192;
  _camera = Object().Add<Camera>();
  _camera->Target = Ptr<Texture>::Make(Texture{"watched", pixels, pixels});
  _camera->SetEnabled(false);
}

void WatchCamera::OnLateFrame() {
  constexpr float behind = 3, above = 1.3f;  // metres
  const auto marks = UiBallMarkController::Instance();
  const Ref<BallRendererNPC> ball = marks && Watched ? marks->RendererOf(Watched->UserUID) : nullptr;
  const Terrain& terrain = TheTerrain();
  if (!_camera->IsEnabled() || !ball || !terrain.AleadyInitModel()) return;
  const Vector3 place = ball->BallPos(), left = terrain.GetHolePos() - place;
  const Vector3 way = Vector3{left.x, 0, left.z}.Normalized();
  Vector3 eye = place - way * behind;
  // The higher of ground and ball counts, so a slope behind the ball doesn't swallow the eye. On
  // flat ground at height 0, with the ball at the origin and the hole at z = 100, the eye is at
  // (0, 1.3, -3) and looks at (0, 0, 1).
  eye.y = std::max(terrain.GetSnappedPos(eye, true).y, place.y) + above;
  Object().SetPosition(eye);
  Object().SetRotation(Quaternion::LookRotation(place + way - eye));
}
