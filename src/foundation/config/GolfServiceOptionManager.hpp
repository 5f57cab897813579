#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/PerRuntime.hpp"

namespace PinewickOption {

// The options that the game server sends with its handshake. One that was not sent reads as empty, 0 or false.
class GolfServiceOptionManager {
 public:
  using Options = OrderedMap<std::string, Maybe<std::string>>;

  static void Initialize(Options options) { _serviceOptions = std::move(options); }

  static std::string FindString(std::string_view optionKey);
  static std::int32_t FindInt(std::string_view optionKey);

 private:
  static inline PerRuntime<Options> _serviceOptions;
};

}  // namespace PinewickOption
