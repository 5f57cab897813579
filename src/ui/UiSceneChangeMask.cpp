/*
 * Hides the change between scenes behind a picture of the screen. UISceneChangeEffectMaker
 * captures the screen, shows the capture and fades it, while UiSceneChangeMask switches what lies
 * beneath: cover turns the mask on, uncover turns it off. Both keep the order capture, switch,
 * fade. They share one routine slot, so a new call stops the one before, while the gauge fills in
 * a slot of its own. _fadeStartTime carries the moment of covering over to uncover. The popup of
 * the start scene stands apart from this.
 */
#include "ui/UiSceneChangeMask.hpp"

#include <algorithm>
#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Texture.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/ScreensHost.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "ui/LoadingTips.hpp"

COMPONENT(UISceneChangeEffectMaker)
COMPONENT(UiSceneChangeMask)
COMPONENT(UiStartLoadingMask)
COMPONENT(UiStartSceneYesNoPopup)

// --- UISceneChangeEffectMaker

Routine UISceneChangeEffectMaker::CaptureTextureRoutine() {
  // The screen is only complete once the frame has been drawn.
  co_await EndOfFrame();
  _capturedTexture = Texture::OfScreenSize("screen");
  _capturedTexture->IsStill = _capturedTexture->IsOpaque = true;
}

Routine UISceneChangeEffectMaker::capture() {
  co_await CaptureTextureRoutine();
  prefSceneImage->Texture = _capturedTexture;
  // From here on the picture hides whatever is switched below it, until it fades.
  ShowImmediately();
}

Routine UISceneChangeEffectMaker::CaptureScreen() { co_await _captureRoutine.Start(*this, capture()); }

Routine UISceneChangeEffectMaker::StartSceneFadeDirection() {
  // Without a picture there is nothing to fade, and the routine ends at once.
  if (prefSceneImage->Texture) co_await _effectRoutine.Start(*this, fade());
}

Routine UISceneChangeEffectMaker::fade() {
  for (float alpha = 1; alpha >= 0;) {
    // With 0.05 and 0.5 the picture loses 0.1 a frame and is gone after about ten frames. The tiny
    // lower bound avoids a division by zero: a fadeSecond of 0 ends the loop after one pass.
    alpha -= fadeSpeed / std::max(fadeSecond, std::numeric_limits<float>::denorm_min());
    show(alpha);
    co_await NextFrame();
  }
  OffCapturedTexture();
}

void UISceneChangeEffectMaker::show(float alpha) {
  prefSceneImage->Color = {1, 1, 1, alpha};
  prefSceneImage->SetActive(true);
}

// --- UiSceneChangeMask

// Puts the gauge, the tip and the boards below the mask, so that they come and go with it.
void UiSceneChangeMask::OnWake() {
  for (SceneObject* part : {&gauge->Object(), &gaugeText->Object(), &loadingTipBoard->Object(), loadingTipText.Get(),
                            freeForAllRank.Get(), nearPinBoard()}) {
    // Skips parts that are null and those that already stand below the mask.
    if (part != nullptr && !part->IsBelow(MaskObject())) part->SetParent(&MaskObject(), false);
  }
  if (nearPinBoard() != nullptr) nearPinBoard()->SetActive(false);
  OffSceneChangeMask();
}

SceneObject* UiSceneChangeMask::nearPinBoard() const {
  const Ref<Component> board = uiFreeForAllResult.As<Component>();
  return board ? &board->Object() : nullptr;
}

Routine UiSceneChangeMask::ShowSceneChangeDirection(bool show, SCENE_TYPE scene) {
  (show ? WhenCovers : WhenUncovers).Raise();
  const RoutineHandle direction = _currentRoutine.Start(*this, show ? cover(scene) : uncover());
  co_await direction;
}

Routine UiSceneChangeMask::cover(SCENE_TYPE scene) {
  sceneChangeMask->SetEnabled(true);
  loadingTipBoard->ActiveTipBoard(scene);
  _fadeStartTime = float(Time::Game().TotalSeconds());
  updateGauge(0);
  // Not awaited: the gauge goes on filling while the next scene loads, until it is full enough or
  // uncover stops it.
  _fakeGaugeUpRoutine.Start(*this, raiseGauge());
  // Has to come before the mask is switched on, or the picture would show the mask instead of the
  // old scene.
  co_await sceneChangeEffectMaker->CaptureScreen();
  MaskObject().SetActive(true);
  layOut(scene);
  co_await sceneChangeEffectMaker->StartSceneFadeDirection();
}

// While scenes change, some frames aren't drawn; the full gauge would never be seen.
static constexpr float FullGaugeTime = 0.05f;

Routine UiSceneChangeMask::uncover() {
  sceneChangeMask->SetEnabled(true);
  MaskObject().SetActive(true);
  co_await NextFrame();
  if (freeForAllRank && freeForAllRank->IsActive()) {
    // Counted from the start of cover: if 1.2 of 3 seconds have passed, the ranking stays for
    // another 1.8.
    const float shown = float(Time::Game().TotalSeconds()) - _fadeStartTime;
    if (shown < freeForAllRankVisibleMinimumTime) co_await Seconds(freeForAllRankVisibleMinimumTime - shown);
  }
  co_await loadingTipBoard->LetRead();
  // Stopped before the gauge is filled, since raiseGauge would otherwise write its smaller value
  // over the 100%.
  _fakeGaugeUpRoutine.Stop();
  updateGauge(1);
  co_await Seconds(FullGaugeTime);
  // This time the picture shows the mask. It takes the mask's place while that is switched off,
  // and its fading reveals the new scene.
  co_await sceneChangeEffectMaker->CaptureScreen();
  MaskObject().SetActive(false);
  _fadeOutFinished.Raise();
  co_await sceneChangeEffectMaker->StartSceneFadeDirection();
  if (freeForAllRank) freeForAllRank->SetActive(false);
  _fadeInFinished.Raise();
}

Routine UiSceneChangeMask::raiseGauge() {
  for (float time = 0; time < fakeGaugeUpTime; time += Time::Delta()) {
    // With a maximum of 0.5 and a time of 1 s, the gauge stands at 30% after 0.6 s. A time of 0
    // skips the loop and leaves it at 0.
    updateGauge(fakeGaugeMax * Math::Clamp01(time / fakeGaugeUpTime));
    co_await NextFrame();
  }
}

void UiSceneChangeMask::updateGauge(float value) {
  gauge->SetFill(value);
  gaugeText->SetText(std::to_string(Math::ToInt(value * 100)) + "%");
}

void UiSceneChangeMask::layOut(SCENE_TYPE scene) {
  MatchHost& match = Host<MatchHost>();
  const bool betweenRounds = match.Round() > 1 && scene == SCENE_TYPE::GAME;
  const bool ranking = betweenRounds && IsAllAtOnce(match.Mode()) && !match.IsNearPin();
  const bool isAway = scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::REPLAY || scene == SCENE_TYPE::REPLAY_SELECT;
  // On the way home or to a replay, a near-pin match in MatchHost no longer counts.
  const bool isNearPinNext = match.IsNearPin() && !isAway;

  // At most one of ranking, tip board and near-pin board is on. Round 2 of a mode that is played
  // all at once shows the ranking on the way to GAME; round 1 shows the tips.
  if (freeForAllRank) freeForAllRank->SetActive(ranking && !isNearPinNext);
  loadingTipBoard->SetActive(!ranking && !isNearPinNext);
  loadingTipText->SetActive(!isNearPinNext);
  if (isNearPinNext) {
    showNearPinBoard();
  } else if (nearPinBoard() != nullptr) {
    nearPinBoard()->SetActive(false);
  }
}

// On the way to the next stage of a near-pin match: a board with those who go on.
void UiSceneChangeMask::showNearPinBoard() {
  if (nearPinBoard() == nullptr || IsNearPinChallenge(Host<MatchHost>().Mode())) return;
  if (Host<ScreensHost>().ShowWhoGoesOn(*nearPinBoard())) {
    // Fills only _capturedTexture. The picture on prefSceneImage stays that of the old scene,
    // which cover fades next.
    StartRoutine(sceneChangeEffectMaker->CaptureTextureRoutine());
  }
}

// --- The start scene

void UiStartSceneYesNoPopup::OnWake() {
  ClosePopup();
  Listen(noButton->Clicked, &UiStartSceneYesNoPopup::ClosePopup);
  Listen(yesButton->Clicked, &UiStartSceneYesNoPopup::ApplicationQuit);
}

void UiStartSceneYesNoPopup::ShowPopup() {
  Object().SetIndex(-1);
  rootObject->SetActive(true);
}
void UiStartSceneYesNoPopup::ApplicationQuit() { Norvik::ThreadSafeDispatcher::ApplicationQuit(); }
