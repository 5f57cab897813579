/*
 * Keeps a model of the equipped ball in its place on the course: changes of the ball index lead to
 * Show, while a task one frame after the start drops the object onto the ground.
 */
#include "screens/home/UiHomeMainBall.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Tasks.hpp"
#include "engine/physics/Physics.hpp"
#include "screens/bag/EquipModel.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "ui/ViewModelContainer.hpp"
#include "view3d/BallMaterials.hpp"

COMPONENT(UiHomeMainBall)

void UiHomeMainBall::OnStart() {
  _landing = AfterFrames(1, [this] { lieOnGround(); });  // until then the course of the last match is there, too
  const auto equipment = TheModels().SafeResolve<EquipModel>();
  Listen(equipment->BallIndex(), &UiHomeMainBall::Show);
  if (!_ballMeshRendererChild) Show(TbBallEx::defaultBallIdx);
}

// The ray starts 20 above and reaches 40 down, so ground up to 20 above or below is found; without
// a hit the object stays where it is.
void UiHomeMainBall::lieOnGround() {
  constexpr float above = 20;
  const Vector3 place = Object().Position();
  RaycastHit ground;
  if (!Physics::Raycast({place + Vector3{0, above, 0}, {0, -1, 0}}, 2 * above, ~0u, ground)) return;
  Object().SetPosition(ground.Point + Vector3{0, Object().Scale().y / 2, 0});
}

void UiHomeMainBall::Show(std::int32_t ball) {
  const Ref<SceneObject> next = BallMaterials::Instance().GetBallTemplate(ball);
  // Without a template the ball shown before stays.
  if (!next) return;
  next->SetParent(ballMeshRenderer.Get(), false);
  if (_ballMeshRendererChild) _ballMeshRendererChild->Destroy();
  _ballMeshRendererChild = next;
  if (const Ref<BallObject> look = next->Get<BallObject>()) look->SetPresets(BallObject::Preset::UI_HOME);
}
