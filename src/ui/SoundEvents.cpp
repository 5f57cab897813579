#include "ui/SoundEvents.hpp"

#include "engine/ComponentKind.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(AnimationEventHandler)
COMPONENT(SoundTrigger)
COMPONENT(UiButtonSound)

void AnimationEventHandler::OnAnimationEvent(const AnimationEvent& event) {
  if (event.Operation == "EventFire") EventFire(event);
  if (event.Operation == "SoundFire") SoundFire(event);
}

void SoundTrigger::OnWake() {
  Listen(Object().GetOrAdd<AnimationEventHandler>().WhenSoundOccur(),
         [](const AnimationEvent& event) { SoundManager::Play(event.Text); });
}

void UiButtonSound::OnWake() {
  if (!button) button = Object().Get<Button>();
  if (button) Listen(button->Clicked, [this] { SoundManager::Play(soundName); });
}
