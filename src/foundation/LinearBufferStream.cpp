/*
 * Keeps the unread bytes of a fixed buffer between two offsets: writing moves the end forward,
 * reading moves the start. Write copies into the free tail and then books the bytes through
 * OnWrite, just as a caller does who filled the tail in place. Read is Peek plus a step of the
 * start.
 */
#include "foundation/LinearBufferStream.hpp"

#include <algorithm>
#include <stdexcept>

namespace G::Network {

bool LinearBufferStream::OnWrite(int count) {
  if (count < 0 || count > Writable()) return false;
  _at.End += count;
  return true;
}

bool LinearBufferStream::OnRead(int count) {
  if (count < 0 || count > Readable()) return false;
  _at.Start += count;
  if (Readable() == 0) Reset();  // or a reader of whole packets would drive the write end to the end of the buffer
  return true;
}

int LinearBufferStream::Peek(std::span<std::uint8_t> target) const {
  const ByteView unread = ReadableArraySegment();
  const std::size_t count = std::min(unread.size(), target.size());
  std::copy_n(unread.begin(), count, target.begin());
  return int(count);
}

int LinearBufferStream::Read(std::span<std::uint8_t> target) {
  const int count = Peek(target);
  _at.Start += count;
  return count;
}

void LinearBufferStream::Write(ByteView bytes) {
  if (bytes.size() > std::size_t(Writable())) throw std::length_error("the buffer is full");
  std::copy(bytes.begin(), bytes.end(), WritableArraySegment().begin());
  OnWrite(int(bytes.size()));
}

void LinearBufferStream::Optimize() {
  if (Readable() == 0) return;
  std::copy(_buffer.begin() + _at.Start, _buffer.begin() + _at.End, _buffer.begin());
  // Readable is worked out before the assignment, so it still sees the old offsets: 6 to 10
  // becomes 0 to 4.
  _at = {0, Readable()};
}

bool LinearBufferStream::Restore() {
  if (_saved) _at = *_saved;
  return bool(_saved);
}

}  // namespace G::Network
