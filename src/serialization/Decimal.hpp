#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"

class Reader;
class Writer;
template <class T>
struct Format;

// A number with decimal places, as exact as it was written: prices are such. Travels as its text.
class Decimal {
 public:
  static constexpr int MostPlaces = 28;

  Decimal() = default;
  Decimal(std::int64_t whole);

  // Takes only a whole number or one with a point, and nothing around it. Zeros at the end of its places don't count.
  static Maybe<Decimal> Parse(std::string_view text);
  std::string ToText() const;

  friend bool operator==(const Decimal&, const Decimal&) = default;

 private:
  // All digits as one number, the lowest part first.
  std::array<std::uint32_t, 3> _digits{};
  std::uint8_t _places = 0;
  bool _isNegative = false;
};

template <>
struct Format<Decimal> {
  static void Write(Writer& out, const Decimal& value);
  static void Read(Reader& in, Decimal& value);
};
