/*
 * Remembers for each key the one frame in which it counts as pressed; an older entry stays but
 * matches no later frame.
 */
#include "engine/host/Keys.hpp"

#include <map>

#include "engine/Runtime.hpp"
#include "engine/Time.hpp"

namespace {
std::map<Key, std::int64_t> pressed;  // in which frame
}

bool Keys::WentDown(Key key) {
  const auto found = pressed.find(key);
  return found != pressed.end() && found->second == Time::Frame();
}

void Keys::Take(Key key) { pressed.erase(key); }

void Keys::Press(Key key) {
  if (pressed.empty()) Runtime::AtEnd([] { pressed.clear(); });
  pressed[key] = Time::Frame() + 1;
}
