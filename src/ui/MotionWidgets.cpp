/*
 * Small components that put parts of the screen in motion: they reset lists, throw carousels on,
 * swing a chain, shift textures and start animations. The engine drives them through its wake,
 * start, enable and frame calls. Two of them meet in the velocity of a ScrollPositionController:
 * one writes it when a drag ends, the other reads it on every frame to swing the chain.
 */
#include "ui/MotionWidgets.hpp"

#include <algorithm>
#include <limits>

#include "engine/Time.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiScrollRectInitializer)
COMPONENT(UiScrollRectInitializerX)
COMPONENT(UiScrollSensitivityController)
COMPONENT(Ui_ImageScroll)
COMPONENT(UI_uvFlow)
COMPONENT(ChainAnimatorController)
COMPONENT(UiAnimationEventConnector)
COMPONENT(TweenAnimationHandler)
COMPONENT(UIPopupAnimator)
COMPONENT(UiAlwaysKeepNativeSize)
COMPONENT(UiParticleEndPointSetter)
COMPONENT(BezierCurveScript)

// --- Lists

void UiScrollRectInitializer::OnEnable() {
  // With the reset on, the object goes to its local origin, and start() isn't asked.
  Object().SetLocalPosition(useScrollRectVelocityReset ? Vector3{} : start(Object().LocalPosition()));
  if (!scrollRect) return;
  if (useScrollRectVelocityReset) scrollRect->Velocity = {};
  scrollRect->SetNormalizedPosition({0, 1});  // the list knows by itself where its start is
}

void UiScrollSensitivityController::OnWake() {
  if (!scrollPositionController) return;
  Listen(scrollPositionController->DragBegun, [this](const PointerEvent& event) {
    beginDragTime = Time::SinceSceneLoad();
    beginXPosit = event.Position.x;
  });
  Listen(scrollPositionController->DragEnded, [this](const PointerEvent& event) {
    // A drag that begins and ends at the same moment would divide by zero; with no distance
    // either, the result is now 0 and not NaN.
    const float seconds = std::max(Time::SinceSceneLoad() - beginDragTime, std::numeric_limits<float>::denorm_min());
    const float end = std::clamp(event.Position.x, 0.0f, Canvas::ScreenSize().x);
    // A finger that goes left gives a positive velocity: from x 600 to 300 in 0.5 s, with a factor
    // of 0.003, it is 300 / 0.5 * 0.003 = 1.8.
    scrollPositionController->Velocity = (beginXPosit - end) / seconds * factor;
  });
}

void ChainAnimatorController::OnEnable() {
  prevVelocity = 0;
  if (!animator->Object().IsActive()) return;
  // A trigger left from the last showing would otherwise move the chain at once.
  animator->ResetTrigger("StopTrigger");
  animator->ResetTrigger("RemoveTrigger");
}

void ChainAnimatorController::OnFrame() {
  if (!scrollPositionController) return;
  const float velocity = scrollPositionController->Velocity;
  // Starts only out of a full standstill. With a slowVelocity of 0.03, a velocity of -0.02 sets
  // "RightStartS" and 0.5 sets "LeftStartL".
  if (prevVelocity == 0 && velocity != 0) {
    const char* size = std::abs(velocity) <= slowVelocity ? "S" : "L";
    animator->SetTrigger(std::string(velocity < 0 ? "RightStart" : "LeftStart") + size);
    animator->ResetTrigger("StopTrigger");
  } else if (prevVelocity != 0 && std::abs(velocity) < thresholdSpeed) {
    animator->SetTrigger("StopTrigger");
  }
  // Kept as it is, even below the threshold, so the next swing needs a frame with a velocity of
  // exactly 0 first.
  prevVelocity = velocity;
}

void ChainAnimatorController::PlayRemove() {
  SoundManager::Play("TOUR_OPEN_01");
  animator->ResetTrigger("RemoveTrigger");
  animator->Play("Remove");
  descriptionObject->SetActive(false);
}

// --- Pictures

void Ui_ImageScroll::OnFrame() {
  const Ref<Graphic> graphic = Object().Get<Graphic>();
  if (!graphic) return;
  const float time = float(Time::Game().TotalSeconds());
  graphic->OwnMaterial().Floats["_X_Offset"] = time * xSpeed;
  graphic->OwnMaterial().Floats["_Y_Offset"] = time * ySpeed;
}

void UI_uvFlow::OnWake() {
  img = Object().Get<RawImage>();
  // OnFrame uses the image without a check, so the component can't stay without one.
  if (!img) Destroy();
}

void UI_uvFlow::OnFrame() {
  const Vector2 moved = img->UvPosition + imageFlowSpeed * Time::Delta();
  // Only the fraction is kept, so the offset doesn't grow: 1.25 becomes 0.25, and -0.25 becomes
  // 0.75.
  img->UvPosition = {moved.x - std::floor(moved.x), moved.y - std::floor(moved.y)};
}

void UiAlwaysKeepNativeSize::OnFrame() {
  // OnWake notes the first sprite, so the size it came with stays until another sprite is set.
  if (image->Sprite == prefSprite) return;
  image->SetNativeSize();
  prefSprite = image->Sprite;
}

// --- Animations

void UiAnimationEventConnector::call(const Call& one) {
  if (!target || one.Name.empty()) return;
  // Takes copies and looks at the target again, as it may be gone when the delay is over.
  Own(After(one.Delay, [target = target, name = one.Name] {
    if (target) target->OnMessage(name, "");
  }));
}

void TweenAnimationHandler::OnStart() {
  if (tweenComponents.empty()) tweenComponents = Object().All<TweenAnimation>();
}
void TweenAnimationHandler::OnEnable() {
  if (!activeRestart) return;
  for (const Ref<TweenAnimation>& tween : tweenComponents) {
    if (tween) tween->Restart();
  }
}

void UIPopupAnimator::OnWake() {
  if (!animator) animator = Object().Get<Animator>();
}
void UIPopupAnimator::OnEnable() {
  if (animator) animator->SetTrigger(enableTriggerName);
}

void UiParticleEndPointSetter::OnFrame() {
  // Only the position follows; rotation and scale stay the object's own.
  if (target) Object().SetPosition(target->Position());
}
