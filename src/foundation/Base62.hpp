#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// Texts of letters and digits for bytes, six bits to a character. The last two letters stand for five bits each, and
// the last character of a text for the bits that its byte still lacks.
namespace G::Util::Base62 {

std::string ToBase62(ByteView bytes);
// A foreign character counts as one-bits; a text that ends wrongly throws std::invalid_argument.
Bytes FromBase62(std::string_view text);

}  // namespace G::Util::Base62
