#pragma once

#include "engine/Operations.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/SceneType.hpp"

class UiFreeForAllResult;
class UiLoadingTipBoard;

// Freezes the screen in a picture, and lets the picture dissolve into what came after it.
class UISceneChangeEffectMaker : public SingletonMono<UISceneChangeEffectMaker> {
 public:
  Ref<RawImage> prefSceneImage;
  float fadeSecond = 0.5f;
  float fadeSpeed = 0.05f;  // a frame; the picture is gone after as many frames on every device
  FIELDS(prefSceneImage, fadeSecond, fadeSpeed)

  // These three end when the picture is done; starting another one stops the first.
  Routine CaptureScreen();
  Routine CaptureTextureRoutine();  // keeps the picture without showing it
  Routine StartSceneFadeDirection();

  void ShowImmediately() { show(1); }
  void OffCapturedTexture() { prefSceneImage->SetActive(false); }

  void OnWake() override { OffCapturedTexture(); }

 private:
  Routine capture();
  Routine fade();
  void show(float alpha);

  RoutineSlot _captureRoutine;
  RoutineSlot _effectRoutine;
  Ptr<Texture> _capturedTexture;
};

// Covers the way from one scene to the next: a gauge, a tip, and the ranking between the rounds of a match.
class UiSceneChangeMask : public SingletonMono<UiSceneChangeMask> {
 public:
  Ref<Image> sceneChangeMask;
  Ref<Image> gauge;
  Ref<Label> gaugeText;
  Ref<UiLoadingTipBoard> loadingTipBoard;
  Ref<SceneObject> freeForAllRank;
  Ref<UiFreeForAllResult> uiFreeForAllResult;
  float freeForAllRankVisibleMinimumTime = 3;
  float fakeGaugeUpTime = 1;
  // As far as the gauge fills by itself, as long as nothing more is known than that the next scene is on its way.
  float fakeGaugeMax = 0.5f;
  Ref<UISceneChangeEffectMaker> sceneChangeEffectMaker;
  Ref<SceneObject> loadingTipText;
  FIELDS(sceneChangeMask, gauge, gaugeText, loadingTipBoard, freeForAllRank, uiFreeForAllResult,
         freeForAllRankVisibleMinimumTime, fakeGaugeUpTime, fakeGaugeMax, sceneChangeEffectMaker, loadingTipText)

  // Shows or hides the mask and ends when that is done. Whatever the mask was doing stops.
  Routine ShowSceneChangeDirection(bool show, SCENE_TYPE scene);
  void OffSceneChangeMask() { MaskObject().SetActive(false); }
  void SetDefault() { OffSceneChangeMask(); }
  void StopFadeEvent() { _fadeInFinished.Raise(); }
  SceneObject& MaskObject() const { return sceneChangeMask->Object(); }

  Signal<> WhenCovers;                                                      // the mask is about to come
  Signal<> WhenUncovers;                                                    // the mask is about to go
  const Signal<>& WhenFadeOutFinished() const { return _fadeOutFinished; }  // the mask is gone
  const Signal<>& WhenFadeInFinished() const { return _fadeInFinished; }    // the new scene is there

  void OnWake() override;

 private:
  Routine cover(SCENE_TYPE scene);
  Routine uncover();
  Routine raiseGauge();
  void updateGauge(float value);
  void layOut(SCENE_TYPE scene);
  void showNearPinBoard();
  SceneObject* nearPinBoard() const;  // null for none

  RoutineSlot _currentRoutine;
  RoutineSlot _fakeGaugeUpRoutine;
  float _fadeStartTime = 0;
  Signal<> _fadeOutFinished;
  Signal<> _fadeInFinished;
};

// Blocks the start scene while a service is being waited for.
class UiStartLoadingMask : public SingletonMono<UiStartLoadingMask> {
 public:
  Ref<SceneObject> rootObject;
  FIELDS(rootObject)
  void Show(bool show) { rootObject->SetActive(show); }
};

// Asks in the start scene whether to quit.
class UiStartSceneYesNoPopup : public SingletonMono<UiStartSceneYesNoPopup> {
 public:
  Ref<SceneObject> rootObject;
  Ref<Button> noButton;
  Ref<Button> yesButton;
  FIELDS(rootObject, noButton, yesButton)

  void OnWake() override;
  bool isRootActivate() const { return rootObject->IsActiveSelf(); }
  void ShowPopup();
  void ClosePopup() { rootObject->SetActive(false); }
  void ApplicationQuit();
  OPERATIONS(ShowPopup, ClosePopup, ApplicationQuit)
};
