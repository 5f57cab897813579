/*
 * Moves runs of bits between byte buffers at places that need not fall on byte borders. Read and
 * Write first cut the count to what the stream has left, then leave the copying to copyBits and
 * move Position on.
 */
#include "foundation/BitStream.hpp"

#include <algorithm>
#include <stdexcept>

namespace G::Util {

namespace {

void copyBits(ByteView from, std::int64_t first, std::span<std::uint8_t> to, std::int64_t target, std::int64_t count) {
  const auto outside = [count](std::int64_t start, std::size_t bytes) {
    return start < 0 || start + count > 8 * std::int64_t(bytes);
  };
  // Checked before the first bit is copied, so a throw leaves the target as it was.
  if (outside(first, from.size()) || outside(target, to.size())) throw std::out_of_range("bits beyond the buffer");
  for (; count > 0; --count, ++first, ++target) {
    // Bit 10 is in byte 1 under the mask 0x80 >> 2 = 0x20; the other bits of that byte stay.
    const int mask = 0x80 >> target % 8;
    const bool set = from[first / 8] & 0x80 >> first % 8;
    to[target / 8] = std::uint8_t(set ? to[target / 8] | mask : to[target / 8] & ~mask);
  }
}

}  // namespace

std::int64_t BitStream::Seek(std::int64_t offset, Origin origin) {
  return Position = offset + (origin == Origin::Begin ? 0 : origin == Origin::Current ? Position : Length());
}

std::int64_t BitStream::Read(std::span<std::uint8_t> buffer, std::int64_t offset, std::int64_t count) {
  // The offset skips bits of the stream and moves Position too, whereas in Write it counts within
  // the buffer.
  const std::int64_t first = Position + offset;
  count = std::max<std::int64_t>(0, std::min(count, Length() - first));
  if (count > 0) copyBits(Source, first, buffer, 0, count);
  Position = first + count;
  return count;
}

void BitStream::Write(ByteView buffer, std::int64_t offset, std::int64_t count) {
  count = std::max<std::int64_t>(0, std::min(count, Length() - Position));
  if (count > 0) copyBits(buffer, offset, Source, Position, count);
  Position += count;
}

}  // namespace G::Util
