/*
 * Encodes values as MessagePack into one growing buffer, choosing the form by the size of the
 * value. Everything gets its space from room, which calls grow when the buffer is full; _used
 * marks the end of what is written, and what lies behind it is spare. Take cuts that off and ends
 * the message.
 */
#include "serialization/Writer.hpp"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

namespace {

template <class T>
void putBigEndian(std::uint8_t* at, T value) {
  for (std::size_t i = 0; i < sizeof(T); ++i) at[i] = std::uint8_t(value >> 8 * (sizeof(T) - 1 - i));
}

}  // namespace

template <class T>
void Writer::marked(std::uint8_t mark, T value) {
  // The pointer holds only until the next call of room, which may move the buffer.
  std::uint8_t* at = room(1 + sizeof(T));
  *at = mark;
  putBigEndian(at + 1, value);
}

// Doubling keeps long messages from being copied at every step; an empty buffer starts at 65 bytes
// for a first single byte.
void Writer::grow(std::size_t count) { _bytes.resize(std::max<std::size_t>(_bytes.size() * 2, _used + count + 64)); }

// Values below 128 are written by the callers as a single byte; 200 becomes 0xcc 0xc8.
void Writer::positive(std::uint64_t value) {
  if (value <= 0xff) return marked(0xcc, std::uint8_t(value));
  if (value <= 0xffff) return marked(0xcd, std::uint16_t(value));
  if (value <= 0xffff'ffff) return marked(0xce, std::uint32_t(value));
  marked(0xcf, value);
}

void Writer::negative(std::int64_t value) {
  if (value >= INT8_MIN) return marked(0xd0, std::uint8_t(value));
  // The cast keeps the low bits in two's complement: -200 becomes 0xd1 0xff 0x38.
  if (value >= INT16_MIN) return marked(0xd1, std::uint16_t(value));
  if (value >= INT32_MIN) return marked(0xd2, std::uint32_t(value));
  marked(0xd3, std::uint64_t(value));
}

void Writer::WideInt32(std::int32_t value) { marked(0xd2, std::uint32_t(value)); }
void Writer::Float(float value) { marked(0xca, std::bit_cast<std::uint32_t>(value)); }
void Writer::Double(double value) { marked(0xcb, std::bit_cast<std::uint64_t>(value)); }

// Writes the header of something with a count; mark8 is 0 where there is no form with one byte.
void Writer::sized(std::size_t count, std::uint8_t mark8, std::uint8_t mark16) {
  if (mark8 && count <= 0xff) return marked(mark8, std::uint8_t(count));
  if (count <= 0xffff) return marked(mark16, std::uint16_t(count));
  if (count > 0xffff'ffff) throw std::length_error("more than a message can hold");
  // The four-byte form has the mark right after the two-byte one, as 0xdb after 0xda.
  marked(std::uint8_t(mark16 + 1), std::uint32_t(count));
}

void Writer::Text(std::string_view text) {
  text.size() < 32 ? byte(std::uint8_t(0xa0 | text.size())) : sized(text.size(), 0xd9, 0xda);
  std::copy(text.begin(), text.end(), room(text.size()));
}

void Writer::Binary(ByteView bytes) {
  sized(bytes.size(), 0xc4, 0xc5);
  std::copy(bytes.begin(), bytes.end(), room(bytes.size()));
}

void Writer::Array(std::size_t count) { count < 16 ? byte(std::uint8_t(0x90 | count)) : sized(count, 0, 0xdc); }
void Writer::Map(std::size_t count) { count < 16 ? byte(std::uint8_t(0x80 | count)) : sized(count, 0, 0xde); }

void Writer::Date(DateTime date) {
  if (date.Kind == DateKind::Local) date = date.ToUniversal();
  const std::int64_t ticks = date.Ticks - DateTime::UnixEpochTicks;
  std::int64_t seconds = ticks / TimeSpan::TicksPerSecond;
  std::int64_t rest = ticks % TimeSpan::TicksPerSecond;
  // Division rounds toward zero, but the rest must not be negative. One tick before 1970 gives
  // second 0 and rest -1, which becomes second -1 and a rest one tick short of a second.
  if (rest < 0) --seconds, rest += TimeSpan::TicksPerSecond;
  const auto nanoseconds = std::uint64_t(rest) * 100;

  if (seconds >= 0 && seconds < std::int64_t(1) << 34) {
    const std::uint64_t data = nanoseconds << 34 | std::uint64_t(seconds);
    // Four bytes are enough only without nanoseconds, as those start at bit 34.
    byte(data <= 0xffff'ffff ? 0xd6 : 0xd7);
    return data <= 0xffff'ffff ? marked(0xff, std::uint32_t(data)) : marked(0xff, data);
  }
  // The 12 covers four bytes of nanoseconds and eight of seconds, not the type byte 0xff.
  marked(0xc7, std::uint8_t(12));
  marked(0xff, std::uint32_t(nanoseconds));
  putBigEndian(room(8), std::uint64_t(seconds));
}

Bytes Writer::Take() {
  _bytes.resize(_used);
  _used = 0;
  // A member isn't moved by a plain return, which would copy the message.
  return std::move(_bytes);
}
