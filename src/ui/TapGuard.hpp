#pragma once

#include "engine/Time.hpp"

// Ignores taps that follow an accepted one too soon. It counts on the player's watch: a pause or another scene doesn't
// leave a button dead.
class TapGuard {
 public:
  explicit TapGuard(double seconds) : _span(seconds) {}

  bool Accept() {
    const double now = Time::SinceStart();
    if (now <= _open) return false;
    _open = now + _span;
    return true;
  }

 private:
  double _span;
  double _open = -1;
};
