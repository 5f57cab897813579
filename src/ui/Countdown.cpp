/*
 * Fixes the end on the real clock and compares with it every frame, so slow frames don't add up to
 * an error.
 */
#include "ui/Countdown.hpp"

#include <algorithm>
#include <memory>

void Countdown::Start(TimeSpan left, std::function<void(int seconds)> tell) {
  const std::int64_t end = Time::Real().Ticks + left.Ticks;
  const auto secondsLeft = [end] {
    const std::int64_t ticks = std::max<std::int64_t>(end - Time::Real().Ticks, 0);
    // Rounds up, so 2.1 seconds left are told as 3, and 0 comes only at the end itself.
    return int((ticks + TimeSpan::TicksPerSecond - 1) / TimeSpan::TicksPerSecond);
  };
  const int now = secondsLeft();
  _ticks.End();
  if (now > 0) {
    _ticks = EveryFrame([this, secondsLeft, tell, told = now]() mutable {
      const int seconds = secondsLeft();
      if (seconds == told) return;
      told = seconds;
      const auto telling = tell;  // the listener may start this countdown again
      // Stops before telling, or it would end a countdown that the listener has just started.
      if (seconds == 0) Stop();
      telling(seconds);
    });
  }
  tell(now);
}
