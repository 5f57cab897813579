#pragma once

#include "engine/Enum.hpp"

ENUM(HapticPattern, std::int32_t, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact,
     RigidImpact, SoftImpact)

// Short touches that the device gives back. The shipped one has none to give.
class Haptics {
 public:
  virtual ~Haptics() = default;
  virtual void Play(HapticPattern) {}
};
