#pragma once

#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "ui/SoundKeys.hpp"

// Hands the timed events of this object's animations on.
class AnimationEventHandler : public Component {
 public:
  const Signal<AnimationEvent>& WhenEventOccur() const { return _whenEventOccur; }
  const Signal<AnimationEvent>& WhenSoundOccur() const { return _whenSoundOccur; }

  void EventFire(const AnimationEvent& event) { _whenEventOccur.Raise(event); }
  void SoundFire(const AnimationEvent& event) { _whenSoundOccur.Raise(event); }
  void OnAnimationEvent(const AnimationEvent& event) override;

 private:
  Signal<AnimationEvent> _whenEventOccur;
  Signal<AnimationEvent> _whenSoundOccur;
};

// Plays the sounds that this object's animations ask for.
class SoundTrigger : public Component {
 public:
  void OnWake() override;
};

// Lets popups grow as they open, and be heard when they open and close, but for those that have sounds of their own.
class PopupOpenings : public Component {
 public:
  void OnWake() override;

 private:
  void follow();
  std::vector<Ref<SceneObject>> _open;
};

// Gives a button its own sound.
class UiButtonSound : public Component {
 public:
  std::string soundName;
  OptionalRef<Button> button;  // without one the button on the same object
  FIELDS(soundName, button)
  void OnWake() override;

 private:
  Subscription _click;
};
