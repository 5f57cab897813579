#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

namespace PinewickOption {

// The options that the game server sends with its handshake. One that was not sent reads as empty, 0 or false.
class GolfServiceOptionManager {
 public:
  using Options = OrderedMap<std::string, Maybe<std::string>>;

  static void Initialize(Options options) { _serviceOptions = std::move(options); }

  static std::string FindString(std::string_view optionKey);
  static std::int32_t FindInt(std::string_view optionKey) { return Find<std::int32_t>(optionKey); }
  // As a text, a number of any kind, or "true" or "false". What can't be read as such is empty, 0 or false.
  template <class T>
  static T Find(std::string_view optionKey) {
    if constexpr (std::is_same_v<T, std::string>) {
      return FindString(optionKey);
    } else if constexpr (std::is_same_v<T, bool>) {
      return EqualIgnoringCase(Trim(FindString(optionKey)), "true");
    } else {
      return TryParseNumber<T>(FindString(optionKey)).ValueOr(T());
    }
  }

 private:
  static inline PerRuntime<Options> _serviceOptions;
};

}  // namespace PinewickOption
