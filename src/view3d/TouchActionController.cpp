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
  _particlePool = std::make_unique<ObjectPool<ParticleObject>>(*touchParticle, sparks, Object());
}

// The control that takes input at a point of the screen, unless it is switched off.
static Ref<Control> controlAt(Vector2 position) {
  const Ref<SceneObject> object = Touches::At(position);
  const Ref<TouchArea> area = object ? object->Above<TouchArea>() : nullptr;
  const Ref<Control> control = area.As<Control>();
  return control && control->IsInteractable() ? control : nullptr;
}

void TouchActionController::OnFrame() {
  if (Touches::WentDown()) {
    _firstPos = Touches::Position();
    const Ref<Control> control = controlAt(_firstPos);
    _isOnControl = bool(control);
    _clicks = (control.As<Button>() || control.As<Toggle>()) && !control->Object().Get<UiButtonSound>();
  }
  // What was touched is known from the finger's way down: by now the button may have closed its own window.
  const bool isTap = Touches::WentUp() && Distance(_firstPos, Touches::Position()) <= soundActiveMinDistance;
  if (isTap && _isOnControl) answer();
}

void TouchActionController::answer() const {
  if (!SceneControler::IsIn(SCENE_TYPE::GAME)) {
    for (const Touch& touch : Touches::All()) {
      ParticleObject& spark = _particlePool->GetItem(PoolReturnType::PlayOnce);
      spark.ActivateParticle(true, nullptr);
      spark.Object().SetPosition(cam->ScreenToWorldPoint({touch.Position.x, touch.Position.y, 0}));
    }
  }
  if (_clicks) SoundManager::Play(SoundKeys::NORMAL_TOUCH_01);
}
