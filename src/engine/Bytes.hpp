#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

// Raw bytes. A type of its own, since a list of small numbers travels in another form than a block of bytes.
struct Bytes : std::vector<std::uint8_t> {
  using std::vector<std::uint8_t>::vector;
  explicit Bytes(std::span<const std::uint8_t> other) : vector(other.begin(), other.end()) {}
  explicit Bytes(std::string_view text) : vector(text.begin(), text.end()) {}
};

using ByteView = std::span<const std::uint8_t>;

inline ByteView AsBytes(std::string_view text) {
  return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}
inline std::string_view AsText(ByteView bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
