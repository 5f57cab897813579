#pragma once

#include <cstdint>

#include "engine/maths/Random.hpp"

// Random numbers from a generator that each thread has for itself.
namespace ThreadSafeRandom {

// Milliseconds for which the system was running when the program began. Without them, as in tests, luck is always the
// same.
void BeginAt(std::int64_t systemTime);

Random& ThisThreadsRandom();

std::int32_t Next();  // not negative
std::int32_t Next(std::int32_t maxValue);
std::int32_t Next(std::int32_t minValue, std::int32_t maxValue, bool includeMax);
float NextFloat(float minValue, float maxValue, int digits, bool includeMax);
std::int32_t NextPercentage();  // from 1 to 100

}  // namespace ThreadSafeRandom
