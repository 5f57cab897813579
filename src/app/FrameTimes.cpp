/*
 * Collects how long the frames took, apart for a moving and a standing camera. look runs at each
 * Draw and files the time of the frame before under what the camera did then; Take makes a text of
 * both lists and empties them.
 */
#include "app/FrameTimes.hpp"

#include <algorithm>
#include <utility>

#include "engine/Runtime.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "window/WorldPainter.hpp"

FrameTimes::FrameTimes() : _frames(Runtime::Current().Draw.Subscribe([this] { look(); })) {}

// Notes how long the last frame took. Only now is that known.
void FrameTimes::look() {
  (_wasMoving ? _moving : _still).push_back(Host<Display>().FrameWork);
  const Ref<Camera> eye = WorldPainter::Eye();
  const Vector3 place = eye ? eye->Object().Position() : Vector3{};
  const Quaternion turn = eye ? eye->Object().Rotation() : Quaternion{};
  // Both exchanges stand outside the condition below, because || would skip the second and leave
  // an old turn behind.
  const bool isSamePlace = std::exchange(_eye, place) == place, isSameTurn = std::exchange(_turn, turn) == turn;
  _wasMoving = !isSamePlace || !isSameTurn;
}

// Sorts the caller's list in place, which does no harm as Take clears it right after.
static std::string tell(const char* which, std::vector<float>& times) {
  if (times.empty()) return "";
  std::ranges::sort(times);
  // The index is rounded down: of 101 times, 0.5 takes number 50 and 0.99 number 99, counted from
  // 0.
  const auto at = [&](double part) { return times[std::size_t(double(times.size() - 1) * part)]; };
  constexpr float longest = 8;
  const auto slow = times.end() - std::ranges::upper_bound(times, longest);
  return FormatText(
      "{0}: {1} frames, half of them within {2:F1} ms, 99 of 100 within {3:F1}, all within {4:F1}; {5:F1} % above 8\n",
      which, times.size(), at(0.5), at(0.99), times.back(), 100 * double(slow) / double(times.size()));
}

std::string FrameTimes::Take() {
  std::string told = tell("moving", _moving) + tell("still", _still);
  _moving.clear();
  _still.clear();
  return told;
}
