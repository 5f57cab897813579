#pragma once

#include <cstdint>
#include <functional>

#include "ui/Countdown.hpp"

// How long something lasts that the server runs. A moment after its end the server is asked what comes next.
class ServerCountdown {
 public:
  Property<std::int64_t> Remaining;  // seconds

  void Start(std::int32_t seconds, std::function<void()> askAgain);
  void Stop() { _seconds.Stop(); }

 private:
  Countdown _seconds;
  bool _hasAsked = false;  // and the server has told of no time since
};
