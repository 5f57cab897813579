#include "screens/progress/ChestOpenTutorialManager.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/RectTransform.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiTutorialMask)
COMPONENT(ChestOpenTutorialManager, "Tutorial/ChestTutorial")
SCENE_POPUP(ChestOpenTutorialManager, Home)
SCENE_POPUP(ChestOpenTutorialManager, Result)

void UiTutorialMask::OnWake() {
  EndTutorial();
  Listen(targetImage->Clicked, [this] {
    if (!_shrinking) _whenTapped();
  });
}

void UiTutorialMask::SetStep(Ref<SceneObject> target, Callback<> whenTapped, const std::string& descriptionKey) {
  if (!target) return;
  _target = std::move(target);
  _whenTapped = std::move(whenTapped);
  descriptionObject->SetActive(false);
  descriptionText->SetText(descriptionKey.empty() ? "" : tblStringEx::GetText(descriptionKey));
  targetImage->SetActive(true);
  targetImage->Object().SetLocalScale(Vector3::One() * initScale);
  _shrinking.Kill();
  _shrinking =
      ScaleTo(targetImage->Object(), Vector3::One() * targetScale, directionTime).OnComplete([this] { whenShrunk(); });
}

void UiTutorialMask::whenShrunk() {
  descriptionObject->SetActive(!descriptionText->Text().empty());
  SoundManager::Play(SoundKeys::TUTORIAL_MASKING_STOP);
}

void UiTutorialMask::EndTutorial() {
  _shrinking.Kill();
  _target = nullptr;
  touchBlockObject->SetActive(false);
  descriptionObject->SetActive(false);
  targetImage->SetActive(false);
}

void UiTutorialMask::OnLateFrame() {
  if (!_target) return;
  constexpr float margin = 10;  // it frames what it points at
  targetImage->Object().SetPosition(_target->Position());
  RectTransform::Of(*targetImage).SetSize(RectTransform::Of(*_target).Size() + Vector2{margin, margin} * 2);
  Vector3 bubble = descriptionObject->Position();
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
