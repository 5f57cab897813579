/*
 * Names contents by a shortened SHA-256 and turns such names into hexadecimal text and back.
 */
#include "engine/assets/Hash128.hpp"

#include <openssl/evp.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

Hash128 Hash128::Of(ByteView bytes) {
  std::array<std::uint8_t, 32> digest;
  if (EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_sha256(), nullptr) != 1) {
    throw std::runtime_error("no digest");
  }
  Hash128 hash;
  // The name is the first 16 of the digest's 32 bytes; any change here gives the same bytes
  // another name.
  std::copy_n(digest.begin(), hash.Value.size(), hash.Value.begin());
  return hash;
}

Hash128 Hash128::Parse(std::string_view text) {
  Hash128 hash;
  if (text.size() != 2 * hash.Value.size()) return {};
  for (std::size_t i = 0; i < hash.Value.size(); ++i) {
    const char* const digits = text.data() + 2 * i;
    const auto [end, error] = std::from_chars(digits, digits + 2, hash.Value[i], 16);
    // from_chars stops at the first character that isn't a digit: "4g" gives 4 without an error,
    // and only `end` tells that something was left over.
    if (error != std::errc() || end != digits + 2) return {};
  }
  return hash;
}

std::string Hash128::Text() const {
  static constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (const std::uint8_t byte : Value) {
    text += digits[byte >> 4];
    text += digits[byte & 15];
  }
  return text;
}
