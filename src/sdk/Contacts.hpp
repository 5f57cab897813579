#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"

namespace Norvik {

struct ContactsRecord {
  std::string Name;
  std::string Phone;
};

// The people in the player's phone. They can't be read on this platform; only the writing of their numbers is left.
class Contacts {
 public:
  ENUM_MEMBER(ContactsResult, std::int32_t, PermissionDenied, Error, Success)
  using OnContactsInfo = Callback<ContactsResult, std::vector<ContactsRecord>>;

  static void GetContactsInfo(const OnContactsInfo& onContactsInfo);

  // "+82" for "KR"; empty for a text that is no region.
  static std::string GetPrefixFromCountryCode(std::string_view countryCode);
  // The code for numbers without one: the one that was chosen, or that of the player's operator.
  static std::string GetDefaultPrefix();
  static void SetDefaultPrefix(const std::string& prefix);
  // "KR010-1234-5678" as "+821012345678".
  static std::string NormalizePhoneNum(std::string number);
};

}  // namespace Norvik
