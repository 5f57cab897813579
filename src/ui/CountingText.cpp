/*
 * Writes an amount into a label, either at once or through a routine that steps from the old one
 * to the new. Both ways pass through Show, which stops a count still running.
 */
#include "ui/CountingText.hpp"

#include <algorithm>
#include <cstdlib>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"

COMPONENT(CountingText)

void CountingText::Show(std::int64_t amount) {
  _counting.Stop();
  target->SetText(FormatText("{0:n0}", amount));
}

void CountingText::Count(std::int64_t before, std::int64_t now) {
  Show(before);
  if (IsActive()) {
    _counting.Start(*this, count(before, now));
  } else {
    Show(now);
  }
}

void CountingText::Throb(SceneObject& place, float delay, Tween& motion) {
  constexpr float beat = 0.12f;
  motion.Kill();
  place.SetLocalScale(Vector3::One());
  // Four loops there and back make two beats and end at the normal scale.
  motion = ScaleTo(place, Vector3::One() * 1.12f, beat).SetDelay(delay).SetLoops(4, LoopType::Yoyo);
}

Routine CountingText::count(std::int64_t before, std::int64_t now) {
  const std::int64_t change = now - before;
  const std::int64_t steps = std::min<std::int64_t>(std::abs(change), MostSteps);
  co_await RealSeconds(startTime + 1.0f / 30);
  for (std::int64_t i = 1; i < steps; ++i) {
    // The division drops the remainder: 0 to 57 goes in fives up to 45, and the line after the
    // loop writes 57 exactly.
    target->SetText(FormatText("{0:n0}", before + change / steps * i));
    co_await RealSeconds(0.1f);
  }
  target->SetText(FormatText("{0:n0}", now));
}
