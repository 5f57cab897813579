/*
 * Blends the two keys around the time; the later one lies strictly behind it, so keys with equal
 * times never cause a division by zero.
 */
#include "engine/maths/Gradient.hpp"

#include <algorithm>

Color Gradient::Evaluate(float time) const {
  if (Keys.empty()) return {1, 1, 1, 1};
  const auto next =
      std::upper_bound(Keys.begin(), Keys.end(), time, [](float wanted, const Key& key) { return wanted < key.Time; });
  if (next == Keys.begin()) return Keys.front().Color;
  if (next == Keys.end()) return Keys.back().Color;
  const Key& before = next[-1];
  return Lerp(before.Color, next->Color, (time - before.Time) / (next->Time - before.Time));
}
