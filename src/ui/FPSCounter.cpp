/*
 * Divides the frames made during each wait by the time that really passed, which can exceed the
 * frequency: 31 frames in 0.52 seconds give 60.
 */
#include "ui/FPSCounter.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(FPSCounter)

Routine FPSCounter::measure() {
  for (;;) {
    const std::int64_t frame = Time::Frame();
    const double start = Time::SinceStart();
    co_await Seconds(frequency);
    FramesPerSec = Math::RoundToInt(double(Time::Frame() - frame) / (Time::SinceStart() - start));
  }
}
