#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

ENUM(Key, std::int32_t, Back, Return)

// Keys of the device.
class Keys {
 public:
  // Whether the key went down in this frame.
  static bool WentDown(Key key);
  // Whoever has answered it keeps it from the others.
  static void Take(Key key);
  // From the host, between two frames: it counts in the next one.
  static void Press(Key key);
};
