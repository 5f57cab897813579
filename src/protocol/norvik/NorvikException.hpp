#pragma once

#include <stdexcept>
#include <string_view>

#include "engine/text/Text.hpp"
#include "protocol/norvik/Enums.hpp"

namespace Norvik {

// A failure that has a result code of its own.
struct NorvikException : std::runtime_error {
  explicit NorvikException(Norvik::Result result) : NorvikException(result, "{0}", result) {}
  template <class... Args>
  NorvikException(Norvik::Result result, std::string_view pattern, const Args&... args)
      : std::runtime_error(FormatText(pattern, args...)), Result(result) {}

  Norvik::Result Result;
};

}  // namespace Norvik
