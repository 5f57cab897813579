/*
 * Writes bytes as letters and digits and reads them back, with a BitStream keeping the place
 * between characters of five and six bits. Both directions have to agree on the two short
 * characters and on the last one, which fills up its byte.
 */
#include "foundation/Base62.hpp"

#include <stdexcept>

#include "foundation/BitStream.hpp"

namespace G::Util::Base62 {

namespace {

constexpr std::string_view alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
constexpr int valueOfY = 60;
constexpr int valueOfZ = 61;

void append(BitStream& bits, int value, int count) {
  // BitStream takes bits from the top of a byte, so the value is moved up there; -1 becomes
  // nothing but one-bits.
  const auto byte = std::uint8_t(value << (8 - count));
  bits.Write({&byte, 1}, 0, count);
}

void appendWhole(BitStream& bits, int value) {
  if (value == valueOfZ) return append(bits, 0b11111, 5);
  if (value == valueOfY) return append(bits, 0b11110, 5);
  append(bits, value, 6);
}

void appendLast(BitStream& bits, int value) {
  const int filled = int(bits.Position % 8);
  if (filled == 0) throw std::invalid_argument("An extra character was found");
  const int missing = 8 - filled;
  if (value >> missing > 0) throw std::invalid_argument("Invalid ending character was found");
  append(bits, value, missing);
}

}  // namespace

std::string ToBase62(ByteView bytes) {
  std::string text;
  BitStream bits{Bytes(bytes)};
  std::uint8_t buffer = 0;
  while (const int count = int(bits.Read({&buffer, 1}, 0, 6))) {
    int value = buffer >> (8 - count);
    buffer = 0;
    if (value >= valueOfY) {
      // Six bits from 60 on share their first five in pairs: 60 and 61 become y, 62 and 63 z. The
      // sixth bit goes back to be read again, so the byte 0xFF gives "z7".
      value = value > valueOfZ ? valueOfZ : valueOfY;
      --bits.Position;
    }
    text += alphabet[value];
  }
  return text;
}

Bytes FromBase62(std::string_view text) {
  // Six bits a character is the upper bound; the resize below cuts off what y and z left unused.
  BitStream bits(6 * text.size() / 8);
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto found = alphabet.find(text[i]);
    const int value = found == std::string_view::npos ? -1 : int(found);
    i + 1 < text.size() ? appendWhole(bits, value) : appendLast(bits, value);
  }
  bits.Source.resize(bits.Position / 8);
  return std::move(bits.Source);
}

}  // namespace G::Util::Base62
