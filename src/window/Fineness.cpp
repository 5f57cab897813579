#include "window/Fineness.hpp"

#include <algorithm>
#include <utility>

namespace {

constexpr float Longest = 6;  // milliseconds; the game itself needs one, too
// Milliseconds; finer frames must stay clearly below Longest, or the next ones would go to and fro.
constexpr float Quick = 5;
constexpr int QuickFrames = 40;  // for so many frames
constexpr float Alike = 0.4f;    // the part of a frame's time that doesn't depend on how finely the world is painted

}  // namespace

// The time that such a frame would take at another step.
float Fineness::after(float milliseconds, std::size_t step) const {
  const float sides = Scales[step] / Scales[_step];
  return milliseconds * (Alike + (1 - Alike) * sides * sides);
}

void Fineness::Took(float milliseconds) {
  // A single slow frame has waited for something else, so two in a row are needed.
  const float surely = std::min(milliseconds, std::exchange(_last, milliseconds));
  if (surely > Longest) {
    std::size_t step = _step;
    while (step + 1 < Scales.size() && after(surely, step) > Longest) ++step;
    _step = step;
    _last = 0;
    _quick = 0;
    return;
  }
  const bool isQuick = _step > 0 && after(milliseconds, _step - 1) < Quick;
  _quick = isQuick ? _quick + 1 : 0;
  if (_quick < QuickFrames) return;
  --_step;
  _last = 0;
  _quick = 0;
}
