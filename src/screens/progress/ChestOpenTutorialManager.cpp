/*
 * Shows one tutorial step at a time: a spot shrinks onto a target, and a tap on it runs the
 * callback of the step. The manager passes the steps on to the mask and keeps nowPlayingtutorial,
 * which SetStep and ShowTouchBlockMask raise and EndChestTutorial lowers. While a target is set,
 * OnLateFrame lays the spot over it anew, so that it keeps up with a button that moves.
 */
#include "screens/progress/ChestOpenTutorialManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/ui/RectTransform.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiTutorialMask)
COMPONENT(ChestOpenTutorialManager, "Tutorial/ChestTutorial")
SCENE_POPUP(ChestOpenTutorialManager, Home)
SCENE_POPUP(ChestOpenTutorialManager, Result)

void UiTutorialMask::OnWake() {
  EndTutorial();
  NewsPlace::WaitWhileActive(&targetImage->Object());
  Listen(targetImage->Clicked, [this] {
    // Taps are ignored until the spot has finished shrinking.
    if (!_shrinking) _whenTapped();
  });
}

void UiTutorialMask::SetStep(Ref<SceneObject> target, Callback<> whenTapped, const std::string& descriptionKey) {
  // Without a target the step before stays as it is, with its callback.
  if (!target) return;
  _target = std::move(target);
  _whenTapped = std::move(whenTapped);
  descriptionObject->SetActive(false);
  descriptionText->SetText(descriptionKey.empty() ? "" : GameText(descriptionKey));
  particle->SetActive(false);
  maskObject->SetActive(false);
  targetImage->SetActive(true);
  followTarget();
  // The dark comes a frame after the spot has been placed and scaled up. EndTutorial drops this
  // subscription, so that the dark can't come up after the end.
  _dark = AfterFrames(1, [this] { maskObject->SetActive(true); });
  targetImage->Object().SetLocalScale(Vector3::One() * initScale);
  // A step may follow while the spot still shrinks. The old tween has to go first, or two would
  // scale the same object and the old one would call whenShrunk too early.
  _shrinking.Kill();
  _shrinking =
      ScaleTo(targetImage->Object(), Vector3::One() * targetScale, directionTime).OnComplete([this] { whenShrunk(); });
}

void UiTutorialMask::whenShrunk() {
  // A step without a description key has an empty text and gets no bubble.
  descriptionObject->SetActive(!descriptionText->Text().empty());
  particle->SetActive(true);
  SoundManager::Play(SoundKeys::TUTORIAL_MASKING_STOP);
}

void UiTutorialMask::EndTutorial() {
  _shrinking.Kill();
  _target = nullptr;
  _dark = {};
  particle->SetActive(false);
  maskObject->SetActive(false);
  touchBlockObject->SetActive(false);
  descriptionObject->SetActive(false);
  targetImage->SetActive(false);
}

// The spot is as large as the button that it shows, with a margin as far as the button's picture reaches.
void UiTutorialMask::followTarget() {
  constexpr float margin = 10;
  const auto cornerOf = [this](SceneObject& object, std::size_t corner) {
    return Object().ToLocal(RectTransform::Of(object).Corners()[corner]);
  };
  SceneObject& ground = *_target->Parent();
  const Vector3 low = cornerOf(*_target, 0), lowest = cornerOf(ground, 0);
  const Vector3 high = cornerOf(*_target, 2), highest = cornerOf(ground, 2);
  // Each edge moves out by up to the margin but not past the parent, and never cuts into the
  // button. With the button's left edge at 100, a parent starting at 0 gives 90, one at 95 gives
  // 95, and one at 120 leaves 100.
  const Vector3 from{std::clamp(lowest.x, low.x - margin, low.x), std::clamp(lowest.y, low.y - margin, low.y), 0};
  const Vector3 to{std::clamp(highest.x, high.x, high.x + margin), std::clamp(highest.y, high.y, high.y + margin), 0};
  RectTransform::Of(*targetImage).SetSize({to.x - from.x, to.y - from.y});
  targetImage->Object().SetPosition(Object().ToWorld((from + to) * 0.5f));
}

void UiTutorialMask::OnLateFrame() {
  if (!_target) return;
  followTarget();
  Vector3 bubble = descriptionObject->Position();
  // Only the height is taken over, so the bubble keeps its place from side to side.
  bubble.y = descriptionFollowTr->Position().y;
  descriptionObject->SetPosition(bubble);
}

void ChestOpenTutorialManager::SetStep(Ref<SceneObject> target, Callback<> whenTapped,
                                       const std::string& descriptionKey) {
  nowPlayingtutorial = true;
  uiTutorialMask->SetStep(std::move(target), std::move(whenTapped), descriptionKey);
}

void ChestOpenTutorialManager::ShowTouchBlockMask(bool show) {
  nowPlayingtutorial = true;
  Object().SetIndex(-1);
  uiTutorialMask->ShowTouchBlockMask(show);
}

void ChestOpenTutorialManager::EndChestTutorial() {
  nowPlayingtutorial = false;
  uiTutorialMask->EndTutorial();
}
