#pragma once

#include <cstdint>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "foundation/Singleton.hpp"

// The look of a ball.
class BallObject : public Component {
 public:
  ENUM_MEMBER(Preset, std::int32_t, DEFAULT)
  void SetPresets(Preset) {}
};

// The models of the balls.
class BallMaterials : public Singleton<BallMaterials> {
 public:
  // A new one; none when there is no such ball.
  Ref<SceneObject> GetBallTemplate([[maybe_unused]] int ballId) { return nullptr; }
};
