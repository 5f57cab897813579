#pragma once

#include "engine/Signal.hpp"
#include "protocol/CommonEnums.hpp"
#include "ui/Countdown.hpp"
#include "ui/ViewModel.hpp"

// The keys of the star chests come back one after the other, up to a number; and one can be had for a video now and
// then. Visible while a key is on its way. It lives as long as the program, and counts while the game is paused.
class KeyTimerModel : public ViewModel {
 public:
  KeyTimerModel();
  ~KeyTimerModel() override;

  Property<std::int32_t> RemainSec;    // until the next key
  Property<std::int32_t> RemainAdSec;  // until there is one for a video again
  Signal<> WhenTimerIsOver;            // another key has come

  void SetRemainTimeSec(std::int32_t seconds, std::int32_t keyCount);
  // What a premium pass leaves of the time.
  static float GetKeyTimerFactor(PinewickCommon::ePrimiumPassType pass);

  void Dispose() override;

 private:
  void whenKeyHasCome();
  void listenToPass();
  void startAdTimer(std::int32_t seconds);

  Countdown _key, _video;
  Subscriptions _subscriptions;
};
