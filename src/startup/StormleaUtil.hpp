#pragma once

#include "engine/Signal.hpp"

// What the whole program can be asked to do with itself.
class StormleaUtil {
 public:
  // The program begins anew without leaving the process.
  static inline Signal<> WhenRestartIOSApp;
};
