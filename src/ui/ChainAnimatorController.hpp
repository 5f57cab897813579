#pragma once

#include "engine/Operations.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Carousel.hpp"

// The chain over something locked: it swings while the list moves, and can be taken off.
class ChainAnimatorController : public Component {
 public:
  Ref<Animator> animator;
  float thresholdSpeed = 0.0015f;  // slower is standing still
  float slowVelocity = 0.03f;
  Ref<ScrollPositionController> scrollPositionController;
  Ref<SceneObject> descriptionObject;
  FIELDS(animator, thresholdSpeed, slowVelocity, scrollPositionController, descriptionObject)

  void PlayRemove();
  void PutBack();
  // Lets the chain hang to one side; with 0 it swings until it hangs still.
  void Swing(float degrees);
  OPERATIONS(Swing)
  float RemoveAniPlayTime() const { return animator->LengthOf("Remove"); }  // in seconds

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

 private:
  float _prevVelocity = 0;
  Tween _swing, _removal;
};
