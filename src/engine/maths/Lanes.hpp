#pragma once

#include "engine/maths/Vector.hpp"

#ifdef __SSE2__
#include <emmintrin.h>
#endif

// Four numbers that are worked on at once. Each operation rounds like its plain twin, on every processor.
using Lanes = float __attribute__((vector_size(16)));
using LaneBits = int __attribute__((vector_size(16)));
using LaneBytes = unsigned char __attribute__((vector_size(16)));

inline Lanes ToLanes(Vector3 v) { return Lanes{v.x, v.y, v.z, 0}; }
inline Vector3 ToVector(Lanes v) { return {v[0], v[1], v[2]}; }

// The second one where one of them is not a number.
inline Lanes Min(Lanes a, Lanes b) { return a < b ? a : b; }
inline Lanes Max(Lanes a, Lanes b) { return a > b ? a : b; }
inline Lanes Cross(Lanes a, Lanes b) {
  const Lanes yzx = __builtin_shufflevector(a, a, 1, 2, 0, 3), zxy = __builtin_shufflevector(a, a, 2, 0, 1, 3);
  return yzx * __builtin_shufflevector(b, b, 2, 0, 1, 3) - zxy * __builtin_shufflevector(b, b, 1, 2, 0, 3);
}
inline float Magnitude(Lanes v) {
  const Lanes square = v * v;
  return std::sqrt((square[0] + square[1]) + square[2]);
}

// One bit for each lane that holds true.
inline unsigned LanesThatHold(LaneBits lanes) {
#ifdef __SSE2__
  return static_cast<unsigned>(_mm_movemask_ps(reinterpret_cast<__m128>(lanes)));
#else
  return (lanes[0] & 1) | (lanes[1] & 2) | (lanes[2] & 4) | (lanes[3] & 8);
#endif
}
inline unsigned LanesThatHold(LaneBytes lanes) {
#ifdef __SSE2__
  return static_cast<unsigned>(_mm_movemask_epi8(reinterpret_cast<__m128i>(lanes)));
#else
  unsigned all = 0;
  for (int i = 0; i < 16; ++i) all |= (lanes[i] & 1u) << i;
  return all;
#endif
}
