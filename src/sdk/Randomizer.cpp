/*
 * Draws numbers, bytes and texts from the generator that ThreadSafeRandom provides.
 */
#include "sdk/Randomizer.hpp"

#include "foundation/ThreadSafeRandom.hpp"

namespace golf::AccountUtil {

std::int32_t Randomizer::Next() { return ThreadSafeRandom::Next(); }
std::int32_t Randomizer::Next(std::int32_t min, std::int32_t max) {
  return ThreadSafeRandom::ThisThreadsRandom().Range(min, max);
}

std::int32_t Randomizer::NextWithoutZero() {
  std::int32_t number = 0;
  while (number == 0) number = Next();
  return number;
}

std::uint64_t Randomizer::NextUInt64() { return ThreadSafeRandom::ThisThreadsRandom().Next(); }

// Uses as many bits as the number holds, so that it never rounds up to 1.
double Randomizer::NextDouble() { return double(NextUInt64() >> 11) / double(std::uint64_t(1) << 53); }
// Keeps 24 bits, as many as a float holds exactly, so the largest result is 16777215 / 16777216
// and still below 1.
float Randomizer::NextFloat() { return float(NextUInt64() >> 40) / float(1 << 24); }

void Randomizer::NextBytes(std::span<std::uint8_t> buffer) {
  for (std::uint8_t& one : buffer) one = std::uint8_t(NextUInt64() >> 56);
}

std::string Randomizer::textOf(std::string_view letters, int length) {
  std::string text;
  // The maximum is excluded, so 62 letters give places 0 to 61. The letters must not be empty; a
  // length of 0 or less gives an empty text.
  for (int i = 0; i < length; ++i) text += letters[std::size_t(Next(std::int32_t(letters.size())))];
  return text;
}

}  // namespace golf::AccountUtil
