/*
 * Turns the velocity of a scrolling list into animator triggers, comparing it with that of the
 * frame before to find where a movement starts and ends. Swing and PlayRemove work beside this,
 * with tweens on the object's rotation and scale. Each ends its own earlier tween first, and
 * enabling the object brings back its full scale.
 */
#include "ui/ChainAnimatorController.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(ChainAnimatorController)

void ChainAnimatorController::OnStart() {
  if (!scrollPositionController) scrollPositionController = Object().Above<ScrollPositionController>();
}

void ChainAnimatorController::OnEnable() {
  _prevVelocity = 0;
  PutBack();
  if (!animator->Object().IsActive()) return;
  animator->ResetTrigger("StopTrigger");
  animator->ResetTrigger("RemoveTrigger");
}

void ChainAnimatorController::OnFrame() {
  if (!scrollPositionController) return;
  const float velocity = scrollPositionController->Velocity;
  // A movement starts only from a velocity of exactly 0: with the default limits, -0.02 then gives
  // RightStartS and 0.05 gives LeftStartL.
  if (_prevVelocity == 0 && velocity != 0) {
    const char* size = std::abs(velocity) <= slowVelocity ? "S" : "L";
    animator->SetTrigger(std::string(velocity < 0 ? "RightStart" : "LeftStart") + size);
    animator->ResetTrigger("StopTrigger");
  } else if (_prevVelocity != 0 && std::abs(velocity) < thresholdSpeed) {
    animator->SetTrigger("StopTrigger");
  }
  _prevVelocity = velocity;
}

void ChainAnimatorController::Swing(float degrees) {
  const bool comesToRest = degrees == 0;
  _swing.Kill();
  _swing = TurnTo(Object(), {0, 0, degrees}, comesToRest ? 1 : 0.15f)
               .SetEase(comesToRest ? Ease::OutElastic : Ease::OutQuad);
}

void ChainAnimatorController::PlayRemove() {
  SoundManager::Play("TOUR_OPEN_01");
  animator->ResetTrigger("RemoveTrigger");
  animator->Play("Remove");
  _removal.Kill();
  _removal = ScaleTo(Object(), {}, RemoveAniPlayTime()).SetEase(Ease::InBack);
  if (descriptionObject) descriptionObject->SetActive(false);
}

void ChainAnimatorController::PutBack() {
  // A removal still running would go on shrinking the object after its scale was put back.
  _removal.Kill();
  Object().SetLocalScale(Vector3::One());
}
