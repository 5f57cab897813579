/*
 * Checks that real table rows are written as arrays and tables of constants as maps keyed by name,
 * and that short, long and nil-filled input is still read.
 */
#include <gtest/gtest.h>

#include <string>

#include "serialization/RecordFormat.hpp"
#include "support/Encoded.hpp"
#include "support/Hex.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Presentation.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "tables/rows/Tournaments.hpp"
#include "toolbox/TableHelper.hpp"

TEST(TableForms, HoldRowsAsArrays) {
  EXPECT_EQ(encoded(golf::TbTip()), "93 00 00 c0");
  EXPECT_EQ(encoded(golf::TbTutorialGuideString{.Index = 5, .StringKey = "abc", .EmoticonId = -1}),
            "93 05 a3 61 62 63 ff");
  // dc is the array form with a two-byte count, here 0x31 = 49 fields.
  EXPECT_EQ(encoded(golf::TbTournament()).substr(0, 11), "dc 00 31 00");

  // Row 5 has two items more than TbTip has fields, and they are skipped; row 2 is nil and stays a
  // null pointer.
  const auto tips = Decode<OrderedMap<std::int32_t, Ptr<golf::TbTip>>>(FromHex("82 05 95 01 02 a1 61 80 90 02 c0"));
  EXPECT_EQ(tips.At(5)->TipName, "a");
  EXPECT_FALSE(tips.At(2));

  using Helper = golf::TableHelper<golf::TbTip>;
  const auto helper = Decode<Helper>(FromHex("91 91 93 00 00 c0"));
  EXPECT_EQ(helper.List->size(), 1u);
  EXPECT_FALSE(helper.Dictionary);
  EXPECT_EQ(encoded(helper), "92 91 93 00 00 c0 c0");
}

TEST(TableForms, HoldConstantsByName) {
  const std::string name = " " + ToHex(AsBytes("MATCHING_USER_COUNT_MAX"));
  // 0x7e = 126 members, and b7 announces a name of 23 letters. The 11 characters are this header,
  // and the last 3 are the value " 00".
  EXPECT_EQ(encoded(golf::tb_Balance()).substr(0, 11 + name.size() + 3), "de 00 7e b7" + name + " 00");
  EXPECT_EQ(encoded(golf::tb_Shot_Balance()).substr(0, 11), "de 00 41 b5");

  const auto read = Decode<golf::tb_Balance>(FromHex("81 b7" + name + " cd 01 00"));
  EXPECT_EQ(read.MATCHING_USER_COUNT_MAX, 256);

  const std::string clubs = ToHex(AsBytes("CLUB_NAME"));
  const auto names = Decode<golf::tb_Shot_Balance>(FromHex("81 a9 " + clubs + " 92 c0 a1 61")).CLUB_NAME;
  EXPECT_EQ(names, (std::vector<std::string>{"", "a"}));
}
