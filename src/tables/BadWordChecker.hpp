#pragma once

#include <string_view>

// Keeps bad words out of what players type.
namespace BadWordChecker {

// Whether any bad word stands in the text, also inside a longer word and in any case.
bool Contains(std::string_view text);

}  // namespace BadWordChecker
