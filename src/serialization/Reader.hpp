#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <utility>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"

// Reads MessagePack values one after the other. Whatever the bytes are, it stays inside them; what isn't the value that
// was asked for throws DecodeError.
class Reader {
 public:
  explicit Reader(ByteView bytes) : _at(bytes.data()), _end(_at + bytes.size()), _memory(bytes.size() * 128 + 65'536) {}

  std::size_t Left() const { return std::size_t(_end - _at); }

  // Skips the next value if it is nil, and tells whether it was.
  bool TakeNil() {
    if (_at == _end || *_at != 0xc0) return false;
    ++_at;
    return true;
  }

  bool Bool();

  // Reads any form of integer whose value fits T.
  template <std::integral T>
  T Integer() {
    if (_at != _end && *_at < 0x80) return T(*_at++);
    if constexpr (std::same_as<T, std::uint64_t>) return unsignedInteger();
    const std::int64_t value = signedInteger();
    if (!std::in_range<T>(value)) fail("a number is too large for its member");
    return T(value);
  }

  // Reads any form of number.
  float Float();
  double Double();

  // Texts and blocks are views into the bytes that are read.
  std::string_view Text();
  ByteView Binary();

  // The count of a list. Every element takes a byte at least, so a count can't be larger than what is left.
  std::uint32_t Array();
  std::uint32_t Map();

  // Counts the memory for a list or a row before it is made, and throws when that gets too much. An absent record takes
  // one byte and, in a list, some hundreds in memory; no honest message comes near the limit.
  void Claim(std::size_t elements, std::size_t size) {
    if (elements * size > _memory) fail("a message would fill the memory");
    _memory -= elements * size;
  }

  DateTime Date();

  // Skips one value with everything inside it.
  void Skip();

  // Counts how deep messages lie inside each other. Nothing else could go on without end.
  class Level {
   public:
    explicit Level(Reader& reader) : _reader(reader) {
      if (_reader._depth == 64) fail("messages are nested too deep");
      ++_reader._depth;
    }
    ~Level() { --_reader._depth; }
    Level(const Level&) = delete;
    Level& operator=(const Level&) = delete;

   private:
    Reader& _reader;
  };

 private:
  [[noreturn]] static void fail(const char* what);
  const std::uint8_t* take(std::size_t count) {
    if (Left() < count) fail("the message ends early");
    return (_at += count) - count;
  }
  template <class T>
  T number();
  template <class T>
  T floating();
  std::int64_t signedInteger();
  std::uint64_t unsignedInteger();
  std::uint32_t sized(std::uint8_t mark, std::uint8_t mark8, std::uint8_t mark16, const char* expected);
  std::uint32_t elements(std::uint32_t count, std::size_t bytesEach);

  const std::uint8_t* _at;
  const std::uint8_t* _end;
  std::size_t _memory;
  int _depth = 0;
};
