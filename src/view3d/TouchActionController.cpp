#include "view3d/TouchActionController.hpp"

#include "engine/ui/Button.hpp"
#include "engine/ui/Toggle.hpp"
#include "engine/ui/Touches.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundEvents.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(TouchActionController)

void TouchActionController::OnStart() {
  constexpr int sparks = 5;
  particlePool = std::make_unique<ObjectPool<ParticleObject>>(*touchParticle, sparks, Object());
}

// The button or toggle at a point of the screen.
static Ref<SceneObject> controlAt(Vector2 position) {
  const Ref<SceneObject> object = Touches::At(position);
  const Ref<TouchArea> area = object ? object->Above<TouchArea>() : nullptr;
  if (!area || (!area.As<Button>() && !area.As<Toggle>())) return nullptr;
  return area->Object();
}

void TouchActionController::OnFrame() {
  if (Touches::WentDown()) {
    firstPos = Touches::Position();
    const Ref<SceneObject> control = controlAt(firstPos);
    _isOnButton = bool(control);
    _hasOwnSound = control && control->Get<UiButtonSound>();
  }
  // By now the button may have closed its own window.
  const bool isTap = Touches::WentUp() && Distance(firstPos, Touches::Position()) <= soundActiveMinDistance;
  if (isTap && _isOnButton) answer();
}

void TouchActionController::answer() const {
  if (!SceneControler::IsIn(SCENE_TYPE::GAME)) {
    for (const Touch& touch : Touches::All()) {
      ParticleObject& spark = particlePool->GetItem(PoolReturnType::PlayOnce);
      spark.ActivateParticle(true, nullptr);
      spark.Object().SetPosition(cam->ScreenToWorldPoint({touch.Position.x, touch.Position.y, 0}));
    }
  }
  if (ownClick) return ownClick->Play();
  if (!_hasOwnSound) SoundManager::Play(SoundKeys::NORMAL_TOUCH_01);
}
