/*
 * Turns animation events, popups and button presses into sounds, and lets popups grow as they
 * open. An animation event passes through AnimationEventHandler, whose sound signal SoundTrigger
 * hands to SoundManager. PopupOpenings instead compares the popups after each layout with those it
 * kept from the last one.
 */
#include "ui/SoundEvents.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "ui/BackButton.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIPopupAnimator.hpp"

COMPONENT(AnimationEventHandler)
COMPONENT(PopupOpenings)
COMPONENT(SoundTrigger)
COMPONENT(UiButtonSound)

void AnimationEventHandler::OnAnimationEvent(const AnimationEvent& event) {
  if (event.Operation == "EventFire") EventFire(event);
  if (event.Operation == "SoundFire") SoundFire(event);
}

void SoundTrigger::OnWake() {
  // Adds the handler if the object has none yet, so the order in which the components wake doesn't
  // matter.
  Listen(Object().GetOrAdd<AnimationEventHandler>().WhenSoundOccur(),
         [](const AnimationEvent& event) { SoundManager::Play(event.Text); });
}

// Popups begin to grow before their first picture, so that nobody sees them in full size yet.
void PopupOpenings::OnWake() { Listen(Layout::WhenArranged(), &PopupOpenings::follow); }

void PopupOpenings::follow() {
  std::vector<Ref<SceneObject>> open;
  for (const Ref<SceneObject>& popup : Layout::Popups()) {
    const Ref<BackButtonHandler> own = popup ? popup->Get<BackButtonHandler>() : nullptr;
    if (popup && popup->IsActive() && !(own && own->isPopup)) open.push_back(popup);
  }
  // Kept even during a change of scene, before the return below; popups that opened meanwhile
  // would otherwise count as new afterwards.
  const std::vector<Ref<SceneObject>> before = std::exchange(_open, open);
  const auto& scenes = SceneControler::Instance();
  if (scenes && scenes->IsChangeProcess()) return;
  const auto isMissingIn = [](const auto& list) {
    return [&list](const Ref<SceneObject>& popup) { return std::ranges::find(list, popup) == list.end(); };
  };
  for (const Ref<SceneObject>& popup : open) {
    if (isMissingIn(before)(popup)) popup->GetOrAdd<UIPopupAnimator>().Grow();
  }
  // One sound at most: if A closes while B opens, only the opening is heard.
  if (std::ranges::any_of(open, isMissingIn(before))) {
    SoundManager::Play(SoundKeys::POPUP_OPEN_01);
  } else if (std::ranges::any_of(before, isMissingIn(open))) {
    SoundManager::Play(SoundKeys::POPUP_CLOSE_01);
  }
}

void UiButtonSound::OnWake() {
  // A button set in the fields goes first.
  if (!button) button = Object().Get<Button>();
  // Without Listen, which ends with this component: a press that takes its own popup away is heard, too.
  if (button) _click = button->Clicked.Subscribe([this] { SoundManager::Play(soundName); });
}
