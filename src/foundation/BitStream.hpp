#pragma once

#include <cstdint>
#include <span>

#include "engine/Bytes.hpp"

namespace G::Util {

// Bytes addressed bit by bit, from the most significant bit of each byte to the least. Positions and counts are bits.
class BitStream {
 public:
  explicit BitStream(Bytes source) : Source(std::move(source)) {}
  explicit BitStream(std::size_t capacity) : Source(capacity) {}

  Bytes Source;
  std::int64_t Position = 0;

  enum class Origin : std::uint8_t { Begin, Current, End };
  std::int64_t Seek(std::int64_t offset, Origin origin);  // answers the new position
  std::int64_t Length() const { return 8 * std::int64_t(Source.size()); }

  // Fills the start of the buffer with the bits from Position + offset on; answers how many there were.
  std::int64_t Read(std::span<std::uint8_t> buffer, std::int64_t offset, std::int64_t count);
  // Takes bits of the buffer from `offset` on; what doesn't fit into the stream is dropped.
  void Write(ByteView buffer, std::int64_t offset, std::int64_t count);
};

}  // namespace G::Util
