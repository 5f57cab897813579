#pragma once

#include "engine/Bytes.hpp"
#include "serialization/Codec.hpp"

// What reads bytes from outside, for the fuzz targets. An input's first byte chooses one of a target's readers.
using FuzzReader = void (*)(ByteView bytes);

template <class T>
void ReadAndWrite(ByteView bytes) {
  const T value = Decode<T>(bytes);
  Encode(value);
}

template <std::size_t N>
int RunFuzzReader(const FuzzReader (&readers)[N], const std::uint8_t* data, std::size_t size) {
  if (size == 0) return 0;
  try {
    readers[*data % N]({data + 1, size - 1});
  } catch (const DecodeError&) {
    // refused
  }
  return 0;
}
