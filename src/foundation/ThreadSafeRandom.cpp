/*
 * Hands out random numbers from a thread-local generator, so callers need no lock. A thread's
 * generator is made and seeded at its first draw, so BeginAt has to be called before that to have
 * an effect on it.
 */
#include "foundation/ThreadSafeRandom.hpp"

#include <atomic>

#include "engine/Time.hpp"
#include "foundation/RandomExtensions.hpp"

namespace ThreadSafeRandom {

namespace {

std::atomic<std::int64_t> beginning = 0;

// Threads that begin in the same millisecond differ by their number.
std::uint32_t seed() {
  static std::atomic<std::uint32_t> threads = 0;
  // With a beginning of 1000 and a clock at 5, the first thread gets 1005 * 31 + 1 = 31156.
  return std::uint32_t(beginning + Time::Milliseconds()) * 31 + ++threads;
}

}  // namespace

void BeginAt(std::int64_t systemTime) { beginning = systemTime; }

Random& ThisThreadsRandom() {
  thread_local Random random(seed());
  return random;
}

std::int32_t Next() { return Next(INT32_MAX); }
std::int32_t Next(std::int32_t maxValue) { return ThisThreadsRandom().Range(0, maxValue); }

std::int32_t Next(std::int32_t minValue, std::int32_t maxValue, bool includeMax) {
  return PinewickData::Util::Next(ThisThreadsRandom(), minValue, maxValue, includeMax);
}

float NextFloat(float minValue, float maxValue, int digits, bool includeMax) {
  return PinewickData::Util::NextFloat(ThisThreadsRandom(), minValue, maxValue, digits, includeMax);
}

std::int32_t NextPercentage() { return Next(1, 100, true); }

}  // namespace ThreadSafeRandom
