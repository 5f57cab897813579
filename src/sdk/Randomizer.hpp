#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>

// Random numbers and texts of every kind, for new ids and the like. Not for secrets: see RandomBytes.hpp.
namespace golf::AccountUtil {

class Randomizer {
 public:
  static constexpr std::string_view characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

  // --- Whole numbers. Where there is a maximum, it is excluded.
  static std::int32_t Next();  // never negative
  static std::int32_t Next(std::int32_t max) { return Next(0, max); }
  static std::int32_t Next(std::int32_t min, std::int32_t max);
  static std::int32_t NextWithoutZero();
  static std::int32_t NextPositiveInt() { return Next(); }
  static std::int32_t NextNegativeInt() { return Next(INT32_MIN, 0); }
  static std::uint32_t NextUInt32() { return std::uint32_t(Next()); }
  static std::uint32_t NextUInt32WithoutZero() { return std::uint32_t(NextWithoutZero()); }
  static std::int32_t NextPInt32() { return std::int32_t(NextUInt64() >> 33); }
  static std::uint64_t NextUInt64();
  static std::int64_t NextInt64() { return std::int64_t(NextUInt64()); }
  static std::int64_t NextPInt64() { return std::int64_t(NextUInt64() >> 1); }

  // --- Fractions, below 1 or from one number to another
  static double NextDouble();
  static float NextFloat();
  static double NextDouble(double min, double max) { return (max - min) * NextDouble() + min; }
  static float NextFloat(float min, float max) { return (max - min) * NextFloat() + min; }
  static bool Check(double ratio) { return ratio >= NextDouble(); }  // true in this share of all calls

  static std::string NextString(int length) { return textOf(characters, length); }
  static std::string NextStringUpper(int length) { return textOf(characters.substr(0, 26), length); }
  static std::string NextStringLower(int length) { return textOf(characters.substr(26, 26), length); }
  static void NextBytes(std::span<std::uint8_t> buffer);

  // Mixes a vector, an array, or whatever else has its items in a row.
  template <class List>
  static void Shuffle(List& list) {
    for (std::size_t i = std::size(list); i > 1; --i) std::swap(list[i - 1], list[std::size_t(Next(std::int32_t(i)))]);
  }

 private:
  static std::string textOf(std::string_view letters, int length);
};

}  // namespace golf::AccountUtil
