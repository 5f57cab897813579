#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"

// Writes MessagePack values one after the other.
class Writer {
 public:
  void Nil() { byte(0xc0); }
  void Bool(bool value) { byte(value ? 0xc3 : 0xc2); }

  // Writes a number in its shortest form; numbers from 0 up in the unsigned forms.
  void Integer(std::int64_t value) {
    if (value >= -32 && value < 128) return byte(std::uint8_t(value));
    value < 0 ? negative(value) : positive(std::uint64_t(value));
  }
  void Unsigned(std::uint64_t value) { value < 128 ? byte(std::uint8_t(value)) : positive(value); }
  void WideInt32(std::int32_t value);  // always five bytes

  void Float(float value);
  void Double(double value);
  void Text(std::string_view text);
  void Binary(ByteView bytes);
  void Array(std::size_t count);
  void Map(std::size_t count);
  void Date(DateTime date);

  // Hands over what was written; the writer is empty again.
  Bytes Take();

 private:
  std::uint8_t* room(std::size_t count) {
    if (_bytes.size() - _used < count) grow(count);
    return _bytes.data() + (_used += count) - count;
  }
  void byte(std::uint8_t value) { *room(1) = value; }
  template <class T>
  void marked(std::uint8_t mark, T value);
  void sized(std::size_t count, std::uint8_t mark8, std::uint8_t mark16);
  void grow(std::size_t count);
  void negative(std::int64_t value);
  void positive(std::uint64_t value);

  Bytes _bytes;
  std::size_t _used = 0;
};
