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

// A player's id with the code that he reads.
struct Account {
  Account();  // a new one, at random
  explicit Account(std::string_view code) : Account(ToSuid(code), 0) {}
  Account(std::int64_t suid, int dash) : Suid(suid), Code(AccountUtil::ToString(suid, dash).OrEmpty()) {}

  const std::string& ToString() const { return Code; }
  std::string ToString(int dash) const { return AccountUtil::ToString(Suid, dash).OrEmpty(); }
  friend bool operator==(const Account& a, const Account& b) { return a.Suid == b.Suid; }

  std::int64_t Suid;
  std::string Code;
};

}  // namespace golf::AccountUtil
