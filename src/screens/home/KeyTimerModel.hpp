#pragma once

#include "engine/Signal.hpp"
#include "protocol/CommonEnums.hpp"
#include "ui/Countdown.hpp"
#include "ui/ViewModel.hpp"

// Counts the time until the next key for star chests. Keys come back one by one, up to a number; one may come for a
// video. Visible while a key is on its way. Lives as long as the program, and counts while the game is paused.
class KeyTimerModel : public ViewModel {
 public:
  KeyTimerModel();
  ~KeyTimerModel() override;

  Property<std::int32_t> RemainSec;    // until the next key comes
  Property<std::int32_t> RemainAdSec;  // until a key can be had for a video again
  Signal<> WhenTimerIsOver;            // another key has come

  void SetRemainTimeSec(std::int32_t seconds, std::int32_t keyCount);
  // The part of the waiting time that is left with a premium pass.
  static float GetKeyTimerFactor(PinewickCommon::ePrimiumPassType pass);

  void Dispose() override;

 private:
  void awaitKey(std::int32_t seconds, std::int32_t keyCount);
  void whenKeyHasCome();
  void listenToPass();
  void startAdTimer(std::int32_t seconds);

  Countdown _key, _video;
  TimeSpan _keyComes;  // by Time::Real
  Subscriptions _subscriptions;
};
