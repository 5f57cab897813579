#pragma once

#include <cstdint>

// Our own generator: the library's distributions give other numbers with every compiler.
class Random {
 public:
  explicit Random(std::uint64_t seed) : _state(seed) {}

  std::uint64_t Next() {
    std::uint64_t z = _state += 0x9E3779B97F4A7C15u;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return z ^ (z >> 31);
  }

  // From min up to max, which is excluded unless they are equal.
  std::int32_t Range(std::int32_t min, std::int32_t max) {
    const bool down = max < min;
    const auto count = static_cast<std::uint64_t>(down ? std::int64_t{min} - max : std::int64_t{max} - min);
    if (count == 0) return min;
    const auto step = static_cast<std::int64_t>((Next() >> 32) * count >> 32);
    return static_cast<std::int32_t>(down ? min - step : min + step);
  }

  // From min to max, both included.
  float Range(float min, float max) {
    const float t = static_cast<float>(Next() >> 40) / 16777215.0f;
    return min * (1 - t) + max * t;
  }

 private:
  std::uint64_t _state;
};
