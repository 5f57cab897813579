/*
 * Checks how phone numbers are brought into international form and how country codes are turned
 * into dialling prefixes.
 */
#include <gtest/gtest.h>

#include "sdk/Contacts.hpp"
#include "support/Lobby.hpp"

TEST(Contacts, WriteNumbersInternationally) {
  RecordingHost host;
  // Each row holds default prefix, input and result. Without any prefix the leading zero stays, as
  // in 0101234.
  const char* const cases[][3] = {
      {"", "KR010-1234-5678", "+821012345678"},
      {"+82", "010 1234 5678", "+821012345678"},
      {"", "gb(020) 7946 0000", "+442079460000"},
      {"+1", "+82 10 1234 5678", "+821012345678"},
      {"", "010-1234", "0101234"},
      {"+1", "", "+1"},
  };
  for (const auto& [prefix, number, expected] : cases) {
    Norvik::Contacts::SetDefaultPrefix(prefix);
    EXPECT_EQ(Norvik::Contacts::NormalizePhoneNum(number), expected) << number;
  }
  EXPECT_EQ(Norvik::Contacts::GetPrefixFromCountryCode("AG"), "+1268");
  EXPECT_EQ(Norvik::Contacts::GetPrefixFromCountryCode("C2"), "");
}
