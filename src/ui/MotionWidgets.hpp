#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/Operations.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/shows/TweenAnimation.hpp"
#include "engine/ui/Carousel.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/ScrollView.hpp"

// Puts a list back to its start whenever it is shown.
class UiScrollRectInitializer : public Component {
 public:
  bool useScrollRectVelocityReset = false;  // also stops it
  Ref<ScrollView> scrollRect;
  FIELDS(useScrollRectVelocityReset, scrollRect)

  void OnWake() override { initPosit = Object().LocalPosition(); }
  void OnEnable() override;

 protected:
  // The place to go back to; only y comes from the start.
  virtual Vector3 start(Vector3 now) const { return {now.x, initPosit.y, now.z}; }
  Vector3 initPosit;
};
class UiScrollRectInitializerX : public UiScrollRectInitializer {
  Vector3 start(Vector3 now) const override { return {initPosit.x, now.y, now.z}; }
};

// Makes a carousel go on as fast as the finger was.
class UiScrollSensitivityController : public Component {
 public:
  float factor = 0.003f;
  Ref<ScrollPositionController> scrollPositionController;
  FIELDS(factor, scrollPositionController)
  void OnWake() override;

 private:
  float beginDragTime = 0;
  float beginXPosit = 0;
};

// Move the picture on a surface, in its widths a second.
class Ui_ImageScroll : public Component {
 public:
  float xSpeed = 0;
  float ySpeed = 0;
  FIELDS(xSpeed, ySpeed)
  void OnFrame() override;
};
class UI_uvFlow : public Component {
 public:
  Vector2 imageFlowSpeed;
  FIELDS(imageFlowSpeed)
  void OnWake() override;
  void OnFrame() override;

 private:
  Ref<RawImage> img;
};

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
  float RemoveAniPlayTime() const { return animator->LengthOf("Remove"); }  // in seconds

  void OnEnable() override;
  void OnFrame() override;

 private:
  float prevVelocity = 0;
};

// Lets an animation call operations of another component, some time later.
class UiAnimationEventConnector : public Component {
 public:
  struct Call {
    std::string Name;
    float Delay = 0;
    FIELDS(Name, Delay)
  };
  Ref<Component> target;
  std::array<Call, 4> anims;
  FIELDS(target, anims)

  void Anim1() { call(anims[0]); }
  void Anim2() { call(anims[1]); }
  void Anim3() { call(anims[2]); }
  void Anim4() { call(anims[3]); }
  OPERATIONS(Anim1, Anim2, Anim3, Anim4)

 private:
  void call(const Call& one);
};

// Restarts tweens whenever its object is shown: those that are listed, or all below it.
class TweenAnimationHandler : public Component {
 public:
  bool activeRestart = false;
  std::vector<Ref<TweenAnimation>> tweenComponents;
  FIELDS(activeRestart, tweenComponents)
  void OnStart() override;
  void OnEnable() override;
};

// Plays a popup's opening whenever it is shown.
class UIPopupAnimator : public Component {
 public:
  OptionalRef<Animator> animator;
  std::string enableTriggerName = "Enable";
  std::string disableTriggerName = "Disable";
  FIELDS(animator, enableTriggerName, disableTriggerName)
  void OnWake() override;
  void OnEnable() override;
};

class UiAlwaysKeepNativeSize : public Component {
 public:
  Ref<Image> image;
  FIELDS(image)
  void OnWake() override { prefSprite = image->Sprite; }
  void OnFrame() override;

 private:
  Sprite prefSprite;
};

// Stays where its target is.
class UiParticleEndPointSetter : public Component {
 public:
  OptionalRef<SceneObject> target;
  FIELDS(target)
  void SetTarget(Ref<SceneObject> object) { target = object; }
  void OnFrame() override;
};

class BezierCurveScript : public Component {};
