/*
 * Turns bytes into Base64 text and back. Both directions work on groups of 24 bits held in one
 * integer: three bytes on one side, four characters of six bits on the other. The decoder counts
 * characters and fill signs over the whole text, so a wrong length comes to light at its end,
 * while a foreign character throws at once.
 */
#include "engine/text/Base64.hpp"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::uint32_t valueOf(char character) {
  const auto value = alphabet.find(character);
  if (value == std::string_view::npos) throw std::invalid_argument("not a Base64 text");
  return std::uint32_t(value);
}

}  // namespace

std::string ToBase64(ByteView bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (; !bytes.empty(); bytes = bytes.subspan(std::min<std::size_t>(3, bytes.size()))) {
    std::uint32_t group = 0;
    for (std::size_t i = 0; i < 3; ++i) group = group << 8 | (i < bytes.size() ? bytes[i] : 0);
    // One byte left over gives two characters and two fill signs: 0x4D becomes TQ==.
    for (std::size_t i = 0; i < 4; ++i) text += i <= bytes.size() ? alphabet[group >> (18 - 6 * i) & 63] : '=';
  }
  return text;
}

Bytes FromBase64(std::string_view text) {
  Bytes bytes;
  bytes.reserve(text.size() / 4 * 3);
  std::uint32_t group = 0;
  int characters = 0, fill = 0;
  for (const char character : text) {
    if (std::string_view(" \t\r\n").find(character) != std::string_view::npos) continue;
    if (character == '=') {
      group <<= 6;
      ++fill;
    } else if (fill == 0) {
      group = group << 6 | valueOf(character);
    } else {
      throw std::invalid_argument("Base64 text goes on after its end");
    }
    if (++characters % 4 != 0) continue;
    // Each fill sign stands for a byte that isn't there, so TQ== gives one byte.
    for (int i = 0; i < 3 - fill; ++i) bytes.push_back(std::uint8_t(group >> (16 - 8 * i)));
    group = 0;
  }
  if (characters % 4 != 0 || fill > 2) throw std::invalid_argument("Base64 text of a wrong length");
  return bytes;
}
