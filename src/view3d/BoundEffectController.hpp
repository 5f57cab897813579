#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"
#include "ui/ParticleObject.hpp"

class BallTrajectoryData;

// Lets grass, sand or water splash where a ball bounces.
class BoundEffectController : public Component {
 public:
  // Each bounce has its own size, or long hops have a larger one.
  ENUM_MEMBER(ScaleDetermineType, std::int32_t, Bound, Distance)
  struct BoundInfo {
    float distance = 0;  // of the hop before, in metres
    float scale = 1;
    FIELDS(distance, scale)
  };

  ScaleDetermineType scaleType = ScaleDetermineType::Bound;
  std::vector<BoundInfo> grass{{0.5f, 1}, {0.5f, 0.6f}, {0.3f, 0.4f}};
  std::vector<BoundInfo> sand{{0.5f, 1}, {0.3f, 0.6f}};
  // There a ball goes under, however often it has bounced before.
  std::vector<BoundInfo> water = std::vector<BoundInfo>(10, {0, 1});
  FIELDS(scaleType, grass, sand, water)

  void AttachBoundEffect(const BallTrajectoryData& data, int index);

  // END where nothing splashes.
  static ParticleType EffectOf(PinewickRTNetClass::TERRAIN_TYPE surface);
  // 0 for no effect. Bounces count from 0.
  float Scale(ParticleType type, float hop, std::size_t bounce) const;
};
