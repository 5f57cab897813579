/*
 * Builds a ball, a stripe and a camera of its own under one object and draws them into a texture.
 * The camera is disabled, so the picture changes when SetBall or Turn renders it. Both need what
 * OnWake makes. SetBall swaps the model under the turning node, so the turn is kept.
 */
#include "view3d/BallPortrait.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Texture.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallShapes.hpp"

COMPONENT(BallPortrait)

BallPortrait& BallPortrait::Create() { return SceneObject::Create("BallPortrait").Add<BallPortrait>(); }

void BallPortrait::OnWake() {
  constexpr float below = -3000, apart = 10, away = 2, ballWide = 1;
  constexpr int places = 100, pixels = 256;
  Object().SetPosition({apart * static_cast<float>(Object().Id() % places), below, 0});
  _turns = SceneObject::Create("Turns", &Object());
  _model = BallShapes::Show(_turns.Get(), "Ball", BallShapes::GolfBall());
  BallShapes::Show(_model.Get(), "BallStripe", BallShapes::Stripe());

  SceneObject& eye = SceneObject::Create("Camera", &Object());
  eye.SetLocalPosition({0, 0, -away});
  _camera = eye.Add<Camera>();
  _camera->IsOrthographic = true;
  // Half the height of the view: 0.52 for a ball 1 wide leaves 0.02 free above and below.
  _camera->OrthographicSize = ballWide * 0.52f;
  _camera->NearClip = 0.1f;
  _camera->FarClip = 2 * away;
  _camera->UsesAllLights = true;
  _camera->Target = Ptr<Texture>::Make(Texture{"ball", pixels, pixels});
  _camera->SetEnabled(false);  // takes a picture only when it is asked to
  Turn(0, 0, 0);
}

void BallPortrait::SetBall(int ballId) {
  const Ref<SceneObject> ball = BallMaterials::Instance().GetBallTemplate(ballId);
  // An unknown ball leaves the model and the picture as they were.
  if (!ball) return;
  if (const auto look = ball->Get<BallObject>()) look->SetPresets(BallObject::Preset::INGAME_UI_SPIN);
  ball->SetParent(_turns.Get(), false);
  _model->Destroy();
  _model = ball;
  _camera->Render();
}

void BallPortrait::Turn(float pitch, float yaw, float roll) {
  const Quaternion rest = Quaternion::Euler(20, 0, 35);  // the stripe tells of a turn about each axis
  _turns->SetLocalRotation(Quaternion::Euler(pitch, yaw, roll) * rest);
  _camera->Render();
}
