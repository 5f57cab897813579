#pragma once

#include <stdexcept>
#include <string_view>

// Thrown when something that is not there is used: an empty Ref, Ptr or Maybe.
struct Missing : std::runtime_error {
  using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissing(const char* what, std::string_view type = {});
