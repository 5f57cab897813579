#pragma once

#include <cstdint>

#include "engine/Component.hpp"

namespace PinewickRTNetClass {
struct ZRGameResult;
}

// A player's row between two rounds.
class SceneChangeResultUserView : public Component {
 public:
  // What a round counts. Who didn't finish the hole gets strokes for it.
  static std::int32_t GetShotCount(const PinewickRTNetClass::ZRGameResult& round);
};
