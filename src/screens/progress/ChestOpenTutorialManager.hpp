#pragma once

#include <string>

#include "engine/PerRuntime.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"

// Darkens the screen but for a spot of light, which shrinks onto a button. Only the button in it can be tapped.
class UiTutorialMask : public Component {
 public:
  Ref<SceneObject> touchBlockObject;
  Ref<SceneObject> descriptionObject;
  Ref<Label> descriptionText;
  Ref<Button> targetImage;
  Ref<SceneObject> maskObject;           // the dark around the spot
  Ref<ParticleSystem> particle;          // once the spot has found its place
  Ref<SceneObject> descriptionFollowTr;  // as high as this stands what is explained
  float initScale = 5;
  float targetScale = 1.2f;
  float directionTime = 1.5f;
  FIELDS(touchBlockObject, descriptionObject, descriptionText, targetImage, maskObject, particle, descriptionFollowTr,
         initScale, targetScale, directionTime)

  void SetStep(Ref<SceneObject> target, Callback<> whenTapped, const std::string& descriptionKey);
  void ShowTouchBlockMask(bool show) { touchBlockObject->SetActive(show); }
  void EndTutorial();

  void OnWake() override;
  void OnLateFrame() override;

 private:
  void whenShrunk();
  void followTarget();

  Ref<SceneObject> _target;
  Callback<> _whenTapped;
  Tween _shrinking;
  Subscription _dark;
};

// Leads a new player through opening his first chest. Each screen on the way shows its own step.
class ChestOpenTutorialManager : public SingletonMono<ChestOpenTutorialManager> {
 public:
  // While a step is on the screen, others hold back their popups.
  static inline PerRuntime<bool> nowPlayingtutorial;

  Ref<UiTutorialMask> uiTutorialMask;
  FIELDS(uiTutorialMask)

  std::int32_t chestTour = 0;  // the tour whose chest is to be opened

  void SetStep(Ref<SceneObject> target, Callback<> whenTapped, const std::string& descriptionKey);
  void ShowTouchBlockMask(bool show);
  void EndChestTutorial();
};
