#pragma once

#include "engine/Component.hpp"

// The panel that tells of the player whom this one watches.
class UiObservingInfo : public Component {
 public:
  void ShowObservingUi(bool show) { SetActive(show); }
};

// The time that is left of the round.
class UiObservingInfoTimerView : public Component {
 public:
  virtual void StopTimer() {}
};

// Controls that don't react while another player is watched.
class UINotReactionInObserving : public Component {
 public:
  void ReactionOnOff([[maybe_unused]] bool on) {}
};
