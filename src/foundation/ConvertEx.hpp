#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace G::Util {

using KeyWords = std::array<std::uint32_t, 4>;
using Version = std::array<std::uint16_t, 4>;

// Keys and versions as texts. A text that is neither throws std::invalid_argument.
namespace ConvertEx {

KeyWords ToKey(std::string_view base62);
std::string ToBase62(std::span<const std::uint32_t> words);

Version ToVersion(std::string_view text);
std::string FromVersion(std::span<const std::uint16_t> numbers);

}  // namespace ConvertEx

}  // namespace G::Util
