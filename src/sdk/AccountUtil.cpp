/*
 * Turns account ids into readable codes and back, with the exceptions of the conversion made into
 * an empty result or -1.
 */
#include "sdk/AccountUtil.hpp"

#include <stdexcept>

#include "sdk/Account.hpp"
#include "sdk/Randomizer.hpp"

namespace golf::AccountUtil {

Maybe<std::string> ToString(std::int64_t suid, int dash) {
  try {
    return Norvik::Account::SuidToString(suid, dash);
  } catch (const std::invalid_argument&) {
    return {};
  }
}

std::int64_t ToSuid(std::string_view code) {
  try {
    return Norvik::Account::StringToSuid(code);
  } catch (const std::invalid_argument&) {
    return -1;
  }
}

// After the shift the id can't be negative, so it never equals the -1 of ToSuid.
Account::Account() : Account(std::int64_t(Randomizer::NextUInt64() >> 4), 0) {}  // 60 random bits

}  // namespace golf::AccountUtil
