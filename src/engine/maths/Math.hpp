#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

// Numbers that come out the same on every device. Library functions differ in single precision, so they run in double
// and are narrowed once.
namespace Math {

inline constexpr float Pi = 3.1415927f;
inline constexpr float ToRadians = 0.017453292f;
inline constexpr float ToDegrees = 57.29578f;
inline constexpr float Epsilon = std::numeric_limits<float>::denorm_min();

inline float Sin(float radians) { return static_cast<float>(std::sin(static_cast<double>(radians))); }
inline float Cos(float radians) { return static_cast<float>(std::cos(static_cast<double>(radians))); }
inline float Tan(float radians) { return static_cast<float>(std::tan(static_cast<double>(radians))); }
inline float Asin(float x) { return static_cast<float>(std::asin(static_cast<double>(x))); }
inline float Acos(float x) { return static_cast<float>(std::acos(static_cast<double>(x))); }
inline float Atan2(float y, float x) {
  return static_cast<float>(std::atan2(static_cast<double>(y), static_cast<double>(x)));
}
inline float Pow(float x, float power) {
  return static_cast<float>(std::pow(static_cast<double>(x), static_cast<double>(power)));
}
inline float Exp2(float x) { return static_cast<float>(std::exp2(static_cast<double>(x))); }

// The one way from a fraction to an integer: cuts toward zero, stops at the ends of the range, takes "not a number" as
// 0.
template <class Int = std::int32_t>
constexpr Int ToInt(double x) {
  constexpr double low = static_cast<double>(std::numeric_limits<Int>::min());
  constexpr double end = -low;  // max + 1, which a double holds exactly
  static_assert(std::numeric_limits<Int>::is_signed);
  if (x != x) return 0;
  if (x <= low) return std::numeric_limits<Int>::min();
  if (x >= end) return std::numeric_limits<Int>::max();
  return static_cast<Int>(x);
}
inline std::int32_t FloorToInt(double x) { return ToInt(std::floor(x)); }
inline std::int32_t CeilToInt(double x) { return ToInt(std::ceil(x)); }

// Halves go to the even neighbour.
inline double RoundEven(double x) { return std::nearbyint(x); }
inline std::int32_t RoundToInt(double x) { return ToInt(RoundEven(x)); }
// Halves go away from zero.
inline double RoundAway(double x) { return std::round(x); }

constexpr float Clamp01(float x) { return x < 0 ? 0 : x > 1 ? 1 : x; }
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
// 0 where there is no whole.
constexpr float Ratio(float part, float whole) { return whole == 0 ? 0 : part / whole; }
constexpr float InverseLerp(float a, float b, float x) { return a == b ? 0 : Clamp01((x - a) / (b - a)); }
inline float MoveTowards(float from, float to, float most) {
  if (std::abs(to - from) <= most) return to;
  return to > from ? from + most : from - most;
}

inline bool Approximately(float a, float b) {
  return std::abs(b - a) < std::max(0.000001f * std::max(std::abs(a), std::abs(b)), Epsilon * 8);
}

// Folds x into [0, length).
inline float Repeat(float x, float length) { return std::clamp(x - std::floor(x / length) * length, 0.0f, length); }
// The shortest turn from one heading to another, in degrees: (-180, 180].
inline float DeltaAngle(float from, float to) {
  const float turn = Repeat(to - from, 360);
  return turn > 180 ? turn - 360 : turn;
}
inline float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }

}  // namespace Math
