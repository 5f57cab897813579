/*
 * Turns hex text into bytes and back, so that tests can write binary data legibly.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// "92 d2 00" as bytes, and back.
inline Bytes FromHex(std::string_view text) {
  Bytes bytes;
  int digits = 0, value = 0;
  for (char c : text) {
    if (c == ' ') continue;
    value = value * 16 + (c <= '9' ? c - '0' : (c | 0x20) - 'a' + 10);
    // Two digits make a byte: "4f" gives 4 * 16 + 15 = 79. An odd last digit is dropped.
    if (++digits % 2 == 0) bytes.push_back(std::uint8_t(value)), value = 0;
  }
  return bytes;
}

inline std::string ToHex(ByteView bytes) {
  std::string text;
  for (std::uint8_t byte : bytes) {
    if (!text.empty()) text += ' ';
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 0xf];
  }
  return text;
}
