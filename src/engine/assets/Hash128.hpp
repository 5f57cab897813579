#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// The name of a content: the same bytes have the same one. All zeros stand for none.
struct Hash128 {
  std::array<std::uint8_t, 16> Value{};

  static Hash128 Of(ByteView bytes);
  // From 32 hexadecimal digits; none for any other text.
  static Hash128 Parse(std::string_view text);
  std::string Text() const;

  bool IsValid() const { return *this != Hash128{}; }
  friend auto operator<=>(const Hash128&, const Hash128&) = default;
};
