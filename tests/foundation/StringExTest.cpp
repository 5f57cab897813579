/*
 * Checks the text helpers that join and split lists, draw lines of a given width and cut
 * identifiers into words. Each check compares a whole result, so spaces and empty parts count too.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "foundation/StringEx.hpp"

using namespace G::Util::StringEx;
using Texts = std::vector<std::string>;

TEST(StringEx, JoinsAndSplitsLists) {
  EXPECT_EQ(ToStringWithDot(std::vector{1, 2, 3, 0}), "1.2.3.0");
  EXPECT_EQ(ToStringWithComma(std::vector{1.5f, -2.0f}), "1.5,-2");
  EXPECT_EQ(ToStringWithComma(Texts{}), "");
  // An empty part takes the given default and spaces around a number are ignored, so the middle
  // part becomes 7.
  EXPECT_EQ(FromStringWithDot<std::int16_t>("1.. 3 ", 7), (std::vector<std::int16_t>{1, 7, 3}));
  EXPECT_EQ(FromStringWithComma<std::string>(",a b", "x"), (Texts{"x", "a b"}));
  EXPECT_EQ(FromStringWithComma<bool>("True, false"), (std::vector{true, false}));
  EXPECT_THROW(FromStringWithComma<float>("1,x"), std::invalid_argument);
}

TEST(StringEx, DrawsRulerLines) {
  // The title, one space and four dashes fill the width of ten. A width of six leaves no room for
  // a dash, so the space goes as well.
  EXPECT_EQ(LineSingle(10, "Title"), "Title ----");
  EXPECT_EQ(LineSingle(6, "Title"), "Title");
  EXPECT_EQ(LineDouble(3), "===");
  EXPECT_EQ(LineDouble(-3), "");
}

TEST(StringEx, CutsIdentifiersIntoWords) {
  // A word begins at a capital after a small letter and at a change between letters and digits.
  // Capitals in a row stay together, repeated separators count as one, and empty text gives one
  // empty word.
  const std::pair<const char*, Texts> cases[] = {{"userName2Value", {"user", "Name", "2", "Value"}},
                                                 {"ABCDef", {"ABCDef"}},
                                                 {"max_hp-value", {"max", "hp", "value"}},
                                                 {"a__b", {"a", "b"}},
                                                 {"", {""}}};
  for (const auto& [text, words] : cases) EXPECT_EQ(SplitToCamelPascal(text), words) << text;
  EXPECT_EQ(ToCamelString("USER_NAME"), "userName");
  EXPECT_EQ(ToPascalString("item_id"), "ItemId");
  EXPECT_EQ(ToPascalString(""), "");
}
