#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// A number as decimal digits, the way a person rounds and groups them.
struct DecimalNumber {
  bool Negative = false;
  std::string Digits;  // without zeros at either end; empty for 0
  int Point = 0;       // how many digits stand before the decimal point
  int Precision = 0;   // how many digits the number's type can hold

  static DecimalNumber FromInteger(std::uint64_t magnitude, bool negative);
  // Only as many digits as the type holds for sure: 0.1f is 0.1, not 0.100000001.
  static DecimalNumber FromFloating(double value, int precision);

  // Halves go away from zero.
  void Round(int decimals);
};

// How the player's language separates thousands and decimals. It counts for what is written for him, which are "N2" and
// pictures such as "#,##0.#"; a number that programs read has another format.
void SetNumberSigns(char group, char point);

// Appends the number in a format such as "N2" or "#,##0.##;-#"; false when the format doesn't suit it.
bool WriteNumber(std::string& to, const DecimalNumber& number, std::string_view format);
