/*
 * Checks in each drawn frame of a flight whether the ball can be seen, and prints the result when
 * the flight is over. look runs with every Draw and counts frames while the ball is away from its
 * start and not in the hole. For each it asks inTheWay, which tries the edges of the screen, then
 * the images, then the terrain. Once the ball is no longer drawn, tell prints the shares and sets
 * the counters back for the next flight.
 */
#include "app/FlightWatch.hpp"

#include <algorithm>
#include <iostream>

#include "engine/Runtime.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

// The subscription holds this, so the object has to stay where it was made.
FlightWatch::FlightWatch() : _frames(Runtime::Current().Draw.Subscribe([this] { look(); })) {}

// What lies over a place of the screen.
static std::string coverOf(Vector2 place) {
  // The corners are compared with a place measured from the middle of the screen: on 1000 x 600,
  // the place (500, 300) becomes (0, 0).
  const Vector2 at = place - Canvas::ScreenSize() * 0.5f;
  for (const Ref<Image>& image : SceneObject::FindAll<Image>()) {
    const auto rect = image->Object().Get<RectTransform>();
    if (!image->IsEnabled() || !image->Shown() || image->Alpha() < 0.5f || !rect) continue;
    if (image->Shown().Name.ends_with("_ring")) continue;  // a ring is open in the middle
    const auto corners = rect->Corners();
    const bool isInside = corners[0].x < at.x && corners[0].y < at.y && corners[2].x > at.x && corners[2].y > at.y;
    if (isInside) return image->Object().Parent()->Name() + "/" + image->Name();
  }
  return "";
}

// What hides the ball; empty when the ball is seen.
static std::string inTheWay(const golf::Simulator& view) {
  const Camera& camera = *view.mCameraManager->mRealCamera;
  const Vector3 ball = view.mBallRenderer->BallPos(), eye = camera.Object().Position(),
                seen = camera.WorldToScreenPoint(ball);
  const Vector2 screen = Canvas::ScreenSize(), at{seen.x, seen.y};
  // A ball behind the camera may still get x and y within the screen, so the depth is checked as
  // well.
  if (seen.z <= 0 || at.x < 0 || at.y < 0 || at.x > screen.x || at.y > screen.y) return "outside";
  if (std::string cover = coverOf(at); !cover.empty()) return cover;
  RaycastHit hit;
  const float away = Distance(ball, eye);
  // Aims a little above the middle of the ball: 0.02 up to a distance of 5, and 0.2 at a distance
  // of 50.
  const Vector3 top = ball + Vector3::Up() * (0.02f * std::max(away / 5, 1.0f));  // from afar the ball is drawn larger
  // The ray ends 0.2 before its goal, so that the ground on which the ball lies doesn't count as
  // hiding it. From nearer than that the length is 0 and not negative.
  const bool isBehind =
      Physics::Raycast({eye, (top - eye).Normalized()}, std::max(away - 0.2f, 0.0f), Layers::MASK_TERRAIN_ALL, hit);
  if (!isBehind || hit.Collider->Component->Name() == "Pole") return "";  // a pole is thinner than a ball
  return "behind " + hit.Collider->Component->Name();
}

void FlightWatch::look() {
  const Ref<golf::Simulator> view = TheView();
  // This happens in every frame without a ball, but only the first one after a flight prints, as
  // tell does nothing without counted frames.
  if (!view || !view->mBallRenderer->IsRender()) return tell();
  const Vector3 ball = view->mBallRenderer->BallPos();
  const bool isStruck = Distance(ball, view->mTrajectoryData->StartPos()) > 0.05f;
  if (!isStruck || TheTerrain().IsInHolecup(ball)) return;
  const std::string what = inTheWay(*view);
  ++_all;
  _seen += what.empty();
  // Counts the frame as showing ground when the ray through the middle of the screen's edge at y =
  // 0 points downwards.
  _ground += view->mCameraManager->mRealCamera->ScreenPointToRay({Canvas::ScreenSize().x / 2, 0}).Direction.y < 0;
  if (what.empty()) return;
  std::string camera = EnumName(view->mCameraManager->CurState());
  const auto live = view->mCameraManager->mStateDrivenCamera->Live().As<MixingCamera>();
  if (live) camera += "/" + live->Child(live->Selected())->Name();
  ++_lost[camera + " " + what];
}

void FlightWatch::tell() {
  if (_all == 0) return;
  // Whole numbers, rounded down: 2 of 3 frames are 66 %.
  std::cout << FormatText("watched {0} frames: ball {1} %, ground {2} %", _all, _seen * 100 / _all,
                          _ground * 100 / _all);
  for (const auto& [what, frames] : _lost) std::cout << ", " << what << ' ' << frames;
  std::cout << std::endl;
  _all = _seen = _ground = 0;
  _lost.clear();
}
