/*
 * Holds one observable flag for whoever watches the clock: it is true from the start, Clear()
 * makes it false when the time runs, and StopTimer() makes it true again.
 */
#pragma once

#include "foundation/SingletonMono.hpp"

namespace PinewickRTNetClass {
struct NtPingState;
struct NtRetireLimitCountdown;
}  // namespace PinewickRTNetClass

// The time that is left for a shot.
class UIIngameTimer : public SingletonMono<UIIngameTimer> {
 public:
  Property<bool> WhenTimerStop{true};

  void Clear() { WhenTimerStop = false; }
  void StopTimer() { WhenTimerStop = true; }
  void ShowRedFrame([[maybe_unused]] bool show) {}
  void OnRetireLimitCountdown(const PinewickRTNetClass::NtRetireLimitCountdown&) {}
  void OnPingStateAndPlayTimeCountdown(const PinewickRTNetClass::NtPingState&) {}
};
