#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"

// The code by which players know each other's accounts: Norvik::Account::SuidToString, for callers who can't deal with
// an exception.
namespace golf::AccountUtil {

Maybe<std::string> ToString(std::int64_t suid, int dash);  // nothing when the number is no account's id
std::int64_t ToSuid(std::string_view code);                // -1 for a text that is no code

// A player's id, and the code that he reads for it.
struct Account {
  Account();  // makes a new id at random
  explicit Account(std::string_view code) : Account(ToSuid(code), 0) {}
  Account(std::int64_t suid, int dash) : Suid(suid), Code(AccountUtil::ToString(suid, dash).OrEmpty()) {}

  const std::string& ToString() const { return Code; }
  std::string ToString(int dash) const { return AccountUtil::ToString(Suid, dash).OrEmpty(); }
  friend bool operator==(const Account& a, const Account& b) { return a.Suid == b.Suid; }

  std::int64_t Suid;
  std::string Code;
};

}  // namespace golf::AccountUtil
