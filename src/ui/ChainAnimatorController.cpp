#include "ui/ChainAnimatorController.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(ChainAnimatorController)

void ChainAnimatorController::OnEnable() {
  prevVelocity = 0;
  if (!animator->Object().IsActive()) return;
  animator->ResetTrigger("StopTrigger");
  animator->ResetTrigger("RemoveTrigger");
}

void ChainAnimatorController::OnFrame() {
  if (!scrollPositionController) return;
  const float velocity = scrollPositionController->Velocity;
  if (prevVelocity == 0 && velocity != 0) {
    const char* size = std::abs(velocity) <= slowVelocity ? "S" : "L";
    animator->SetTrigger(std::string(velocity < 0 ? "RightStart" : "LeftStart") + size);
    animator->ResetTrigger("StopTrigger");
  } else if (prevVelocity != 0 && std::abs(velocity) < thresholdSpeed) {
    animator->SetTrigger("StopTrigger");
  }
  prevVelocity = velocity;
}

void ChainAnimatorController::PlayRemove() {
  SoundManager::Play("TOUR_OPEN_01");
  animator->ResetTrigger("RemoveTrigger");
  animator->Play("Remove");
  descriptionObject->SetActive(false);
}
