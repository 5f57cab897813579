#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// Bytes as a short code that a person can read aloud and type: no 0, 1, I and O, and no matter of case.
namespace G::Util::Coupon {

// Five bits to a character; what is left over at the end is not written. `dash` counts bits: 20 puts a dash before
// every fourth further character, 0 none.
std::string ToString(ByteView buffer, int dash);
// Dashes and blanks don't count. Throws std::out_of_range for a character that no code can have.
Bytes FromString(std::string_view s);

}  // namespace G::Util::Coupon
