#pragma once

#include <vector>

#include "engine/Fields.hpp"

// A value over time: cubic between its keys, constant outside them.
struct Curve {
  struct Key {
    float Time = 0;
    float Value = 0;
    float InTangent = 0;  // slopes; an infinite one makes a step
    float OutTangent = 0;
    FIELDS(Time, Value, InTangent, OutTangent)
  };
  std::vector<Key> Keys;  // by rising time
  FIELDS(Keys)

  static Curve Constant(float value) { return {{{0, value}}}; }
  static Curve Linear(float timeStart, float valueStart, float timeEnd, float valueEnd);
  static Curve EaseInOut(float timeStart, float valueStart, float timeEnd, float valueEnd);

  // 0 without keys.
  float Evaluate(float time) const;
};
