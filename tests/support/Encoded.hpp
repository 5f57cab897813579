#pragma once

#include <string>

#include "serialization/Codec.hpp"
#include "support/Hex.hpp"

// The wire form of a value, to compare with bytes written out in a test.
template <class T>
std::string encoded(const T& value) {
  return ToHex(Encode(value));
}
