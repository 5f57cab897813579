#pragma once

#include <vector>

#include "engine/Enum.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/SceneType.hpp"

// Covers the screen with a colour, in some scenes, and uncovers it again.
class FadeScreen : public Component {
 public:
  Color startColor{0, 0, 0, 0};
  float targetAlpha = 1;
  Ref<Image> image;
  float fadeTime = 1;
  std::vector<SCENE_TYPE> sceneTypes{SCENE_TYPE::GAME, SCENE_TYPE::MATCHING, SCENE_TYPE::RESULT, SCENE_TYPE::HOME};
  FIELDS(startColor, targetAlpha, image, fadeTime, sceneTypes)

  // False when the scene has no fade or one is running. With an object to follow the cover stays until that is hidden;
  // otherwise it goes when the fade ends.
  bool StartFadeIn(SCENE_TYPE scene, Ref<SceneObject> follow = nullptr, bool useFadeOut = false);
  void StartFadeOut();
  const Signal<>& WhenCompleted() const { return _whenCompleted; }

  void OnDestroyed() override { _tweener.Kill(); }

 private:
  void fade(Color from, float alpha, Callback<> then);
  void complete();
  void leaveWith(SceneObject& object);
  void hide();

  Tween _tweener;
  bool _isRunning = false;
  Signal<> _whenCompleted;
  Ref<SceneObject> _followObject;
  Subscription _following;
};

// Freezes what a camera sees and fades the still picture.
class UIIntroCameraFade : public SingletonMono<UIIntroCameraFade> {
 public:
  Ref<RawImage> CaptureTexture;
  FIELDS(CaptureTexture)

  void Capture(Camera& camera);
  // In.
  Routine StartEffect(Ref<Camera> camera, float fadeTime);
  // Fades the picture out while it grows by `targetSize` times its size.
  Routine FadeOut(Ref<Camera> camera, float fadeTime, float targetSize);

 private:
  Subscription _taken;
};

// Shows the contents of a mask only when the mask has been there for a while.
class UiMaskSlowActivator : public Component {
 public:
  std::vector<Ref<SceneObject>> activeSlowlyObjects{1};
  float requireTime = 1;
  FIELDS(activeSlowlyObjects, requireTime)

  void OnEnable() override { StartRoutine(showLater()); }
  void OnDisable() override { show(false); }

 private:
  Routine showLater();
  void show(bool visible);
};
