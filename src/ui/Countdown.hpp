#pragma once

#include <functional>

#include "engine/DateTime.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"

// Tells the whole seconds that are left, at once and then each time one has passed; 0 is the last.
//
//   _remaining.Start(TimeSpan::FromSeconds(answer.RemainSec), [this](int seconds) { … });
//
// Seconds go on while the game is paused. Starting again or destroying it ends what it was doing.
class Countdown {
 public:
  Countdown() = default;
  Countdown(const Countdown&) = delete;

  void Start(TimeSpan left, std::function<void(int seconds)> tell);
  void Stop() { _ticks.End(); }
  bool IsRunning() const { return bool(_ticks); }

 private:
  Subscription _ticks;
};
