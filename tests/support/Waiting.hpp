#pragma once

#include <chrono>
#include <thread>

#include "support/Stage.hpp"

// For tests with real sockets: runs frames in real time until something has happened, and gives up after so many
// seconds, which are enough on a busy machine, too. Longer frames and shorter rests let the program's time run faster
// than the network's.
template <class Condition>
bool RunUntil(Stage& stage, Condition happened, TimeSpan frame = TimeSpan::FromMilliseconds(1), int seconds = 120,
              std::chrono::microseconds rest = std::chrono::milliseconds(1)) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
  while (!happened()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(rest);
    stage.runtime.Frame(frame);
  }
  return true;
}
