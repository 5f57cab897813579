#include "sdk/AccountUtil.hpp"

#include <stdexcept>

#include "foundation/ThreadSafeRandom.hpp"
#include "sdk/Account.hpp"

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

Account::Account()
    : Account(std::int64_t(std::uint32_t(ThreadSafeRandom::Next()) & 0x3FFFFFFF) << 30 |
                  (std::uint32_t(ThreadSafeRandom::Next()) & 0x3FFFFFFF),
              0) {}

}  // namespace golf::AccountUtil
