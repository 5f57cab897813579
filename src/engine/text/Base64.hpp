#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// Standard Base64 with padding. Blanks and line ends between the characters are skipped; anything else that is not
// Base64 throws std::invalid_argument.
std::string ToBase64(ByteView bytes);
Bytes FromBase64(std::string_view text);
