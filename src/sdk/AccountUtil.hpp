#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"

// The code by which players know each other's accounts: Norvik::Account::SuidToString for those who can't deal with an
// error.
namespace golf::AccountUtil {

Maybe<std::string> ToString(std::int64_t suid, int dash);  // nothing when it is no account's id
std::int64_t ToSuid(std::string_view code);                // -1 when it is no code

}  // namespace golf::AccountUtil
