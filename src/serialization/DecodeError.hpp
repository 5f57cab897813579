#pragma once

#include <stdexcept>

// The bytes are no value of the type that was asked for. Nothing of the value is handed out.
struct DecodeError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
