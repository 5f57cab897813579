#pragma once

#include <span>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"

namespace G::Network {

// Collects what a socket delivers until whole packets can be taken out. It never grows and never wraps around: there is
// room behind the last byte only, and Optimize brings back what was read before the unread bytes.
class LinearBufferStream {
 public:
  explicit LinearBufferStream(int capacity) : _buffer(std::size_t(capacity)) {}

  int Capacity() const { return int(_buffer.size()); }
  int Readable() const { return _at.End - _at.Start; }
  int Writable() const { return Capacity() - _at.End; }

  // For callers that read and write in place and tell how much it was. False, and no change, when that can't be.
  ByteView ReadableArraySegment() const { return ByteView(_buffer).subspan(_at.Start, Readable()); }
  std::span<std::uint8_t> WritableArraySegment() { return std::span(_buffer).subspan(_at.End); }
  bool OnWrite(int count);
  bool OnRead(int count);

  // Copy as many bytes as there are and fit; Peek leaves them in the stream.
  int Peek(std::span<std::uint8_t> target) const;
  int Read(std::span<std::uint8_t> target);
  void Write(ByteView bytes);  // throws std::length_error, and writes nothing, when there is too little room

  void Optimize();  // moves the unread bytes to the start; when there are none, Reset makes room
  void Reset() { _at = {}; }

  // Goes back to where the stream stood at Save. False when nothing was saved.
  void Save() { _saved = _at; }
  bool Restore();

 private:
  struct Place {
    int Start = 0, End = 0;
  };

  Bytes _buffer;
  Place _at;
  Maybe<Place> _saved;
};

}  // namespace G::Network
