/*
 * Checks how ini text becomes sections and values and how it is written back. Most of the input is
 * built in memory and goes through load, so a test can feed damaged lines or raw bytes. Values
 * convert on request, and an ordered section also answers by position.
 */
#include <gtest/gtest.h>

#include <sstream>
#include <stdexcept>

#include "toolbox/Ini.hpp"

namespace {

Ini load(const std::string& text) {
  Ini ini;
  std::istringstream stream(text);
  ini.Load(stream, true);
  return ini;
}

}  // namespace

TEST(Ini, ReadsSectionsAndKeysAndSkipsEverythingElse) {
  Ini ini = load(
      "lost = before any section\r\n"
      "  [ Main ] trailing\r\n"
      "Name = Bob ; note\r"
      "=skipped\n"
      "  =empty key\n"
      "[no end\n"
      "; a comment = 1\n"
      "no value\n"
      "name=Eve\n"
      "[Other]\n[Empty]\n[other]\nkey=1");
  // Main, Other and Empty count. [other] differs from [Other] in case alone, so its key=1 lands in
  // the section that exists.
  EXPECT_EQ(ini.Count(), 3);
  EXPECT_EQ(ini["main"].Count(), 2);
  EXPECT_EQ(*ini["main"]["NAME"].Value, "Eve");
  EXPECT_EQ(*ini["main"][""].Value, "empty key");
  ini["main"].Remove("");
  // The later name=Eve replaced the value but kept the first spelling, Name. Empty has no keys and
  // is not written.
  EXPECT_EQ(ini.GetContents(), "[Main]\nName=Eve\n\n[Other]\nkey=1\n\n");
  EXPECT_EQ(load(ini.GetContents()).GetContents(), ini.GetContents());
  // These 16 bytes are UTF-16 with a byte order mark. The length is passed because the text holds
  // zeros, which would end a plain literal.
  EXPECT_EQ(load(std::string("\xFF\xFE[\0a\0]\0\n\0b\0=\0\xE9\0", 16)).GetContents(), "[a]\nb=é\n\n");
  EXPECT_EQ(load(std::string("\0\x01\xFF]=[\n=", 8)).Count(), 0);
}

TEST(IniValue, ConvertsTexts) {
  EXPECT_EQ(IniValue(" Bob ; note").GetString(), "Bob ; note");
  EXPECT_EQ(IniValue(" \"  padded  \"").GetString(), "padded");
  // With true the blanks inside the quotes stay; the call before trims them too.
  EXPECT_EQ(IniValue("\"  padded  \"").GetString(true), "  padded  ");
  EXPECT_EQ(IniValue("\"a\"").GetString(false, false), "\"a\"");
  EXPECT_EQ(*IniValue(1.5).Value, "1.5");
  EXPECT_TRUE(IniValue(" TRUE ").ToBool());
  EXPECT_TRUE(IniValue("yes").ToBool(true));
  EXPECT_EQ(IniValue(" -7 ").ToInt(), -7);
  // Text that is no decimal number yields the fallback, here 3.
  EXPECT_EQ(IniValue("0x10").ToInt(3), 3);
  EXPECT_EQ(IniValue("1.5e2").ToDouble(), 150);
  EXPECT_EQ(IniValue().ToDouble(2), 2);
}

TEST(IniSection, KnowsPositionsOnlyWhenOrdered) {
  IniSection section(EqualIgnoringCase, true);
  for (const char* key : {"a", "b", "c"}) section.Add(key, key);
  // The order is now a, x, b, c. A search of two places from 1 sees x and b but not c; Reverse(0,
  // 2) then gives x, a, b, c, and RemoveAt(3) drops c.
  section.Insert(1, "x", 1);
  EXPECT_EQ(section.IndexOf("X"), 1);
  EXPECT_EQ(section.LastIndexOf("x", 2), -1);
  EXPECT_EQ(section.IndexOf("c", 1, 2), -1);
  section.Reverse(0, 2);
  section.RemoveAt(3);
  EXPECT_EQ(section.GetOrderedValues(), (std::vector<IniValue>{1, "a", "b"}));
  // Two entries from position 2 would reach past the three that are left.
  EXPECT_THROW(section.RemoveRange(2, 2), std::invalid_argument);
  section.At(0) = 2;
  EXPECT_EQ(section["x"].ToInt(), 2);
  EXPECT_THROW(section.At(-1), std::out_of_range);
  EXPECT_THROW(section.At(3), std::out_of_range);
  EXPECT_THROW(section.IndexOf("a", 0, -1), std::out_of_range);
  EXPECT_THROW(section.Add("A", 1), std::invalid_argument);
  section.Ordered = false;
  EXPECT_THROW(section.IndexOf("a"), std::logic_error);
}
