/*
 * Writes bytes as a code of 32 different characters, five bits each, and reads such codes back,
 * both by way of a BitStream.
 */
#include "foundation/Coupon.hpp"

#include <algorithm>
#include <stdexcept>

#include "foundation/BitStream.hpp"

namespace G::Util::Coupon {

namespace {

constexpr std::string_view couponTable = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

std::uint8_t valueOf(char character) {
  if (character >= 'a' && character <= 'z') character = char(character - 'a' + 'A');
  if (character < '2' || character > 'Z') throw std::out_of_range("no character of a coupon code");
  const auto value = couponTable.find(character);
  return value == std::string_view::npos ? 0 : std::uint8_t(value);  // I, O and the signs between 9 and A
}

}  // namespace

std::string ToString(ByteView buffer, int dash) {
  BitStream bits{Bytes(buffer)};
  std::string code;
  while (bits.Length() - bits.Position >= 5) {
    // Position grows in steps of five, so a dash count of 20 puts dashes before the bits 20, 40
    // and so on.
    if (dash > 0 && bits.Position > 0 && bits.Position % dash == 0) code += '-';
    std::uint8_t symbol = 0;
    bits.Read({&symbol, 1}, 0, 5);
    code += couponTable[symbol >> 3];
  }
  return code;
}

Bytes FromString(std::string_view s) {
  std::string code(s);
  std::erase_if(code, [](char c) { return c == '-' || c == ' '; });
  // Rounded up to whole bytes: three characters are 15 bits and give two bytes, whose last bit
  // stays 0.
  BitStream bits((5 * code.size() + 7) / 8);
  for (const char character : code) {
    const std::uint8_t symbol = valueOf(character);
    // The value sits in the lower five bits of the symbol, so the upper three are skipped.
    bits.Write({&symbol, 1}, 3, 5);
  }
  return std::move(bits.Source);
}

}  // namespace G::Util::Coupon
