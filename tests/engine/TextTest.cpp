/*
 * Compares conversions between values and text with the expected strings. ToText formats one
 * value, FormatText fills a pattern with several, and ParseDate reads a date back; the other
 * functions cut, sort, recase and convert UTF-8 text. Unusable input has a defined result: a
 * pattern comes back unchanged, ParseDate gives no date, and broken encoding becomes U+FFFD.
 */
#include <gtest/gtest.h>

#include "engine/text/Letters.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"

namespace {

ENUM(Medal, std::int32_t, Bronze, Silver = 5)

struct NumberCase {
  TextArg Value;
  const char* Format;
  const char* Text;
};

}  // namespace

// Rounding goes by the decimal digits, with halves away from zero: 2.675 gives 2.68 although the
// nearest double lies just below it. A number that rounds to zero loses its minus, as -0.001 does.
TEST(Text, WritesNumbersInFormats) {
  // A comma right before the point divides by 1000, so 1500 becomes 1.5 under "0,.##", and 999999
  // is rounded from 999.999 to 1000. Semicolons separate the forms for positive, negative and
  // zero; -0.2 rounds to 0 and so doesn't get the brackets of the second form.
  const NumberCase cases[] = {
      {1234567, "n0", "1,234,567"},
      {0, "n0", "0"},
      {-1234.5, "N2", "-1,234.50"},
      {-0.001, "N2", "0.00"},
      {0.125f, "F2", "0.13"},
      {2.675, "F2", "2.68"},
      {999.996, "N2", "1,000.00"},
      {5, "D2", "05"},
      {-5, "D3", "-005"},
      {100, "D2", "100"},
      {2, "c0#", "c02"},
      {12, "c0#", "c12"},
      {7, "00", "07"},
      {0, "#,###", ""},
      {1234, "#,###", "1,234"},
      {0, "#,##0", "0"},
      {1000, "#,0", "1,000"},
      {12.0, "0.##", "12"},
      {12.345, "0.##", "12.35"},
      {0.5, "#.##", ".5"},
      {2, "0.00", "2.00"},
      {1500, "0,.##", "1.5"},
      {999999, "0,.##", "1000"},
      {2147483647, "0,,.###", "2147.484"},
      {3, "+#;-#;0", "+3"},
      {-3, "+#;-#;0", "-3"},
      {0, "+#;-#;0", "0"},
      {-0.2, "0;(0)", "0"},
      {0.25, "0%", "25%"},
      {12.5, ".00", "12.50"},
      {INT64_MIN, "", "-9223372036854775808"},
      {UINT64_MAX, "", "18446744073709551615"},
      {0.1f, "", "0.1"},
      {16777216.f, "", "1.677722E+07"},
      {0.00001, "", "1E-05"},
      {0.0001, "", "0.0001"},
      {100.0, "", "100"},
  };
  for (const NumberCase& one : cases) EXPECT_EQ(ToText(one.Value, one.Format), one.Text) << one.Format;
}

TEST(Text, PatternsCannotAskForTooMuch) {
  for (const std::string pattern : {"{0,-2147483648}", "{0,2147483647}", "{0,1001}"}) {
    EXPECT_EQ(FormatText(pattern, 1), pattern);
  }
  std::string many;
  // 100,000 fields with a width of 1000 would make 100 million characters, so the length of the
  // whole result has a limit too.
  for (int i = 0; i < 100'000; ++i) many += "{0,1000}";
  EXPECT_EQ(FormatText(many, 1), many);
}

// U+009B takes two bytes but becomes one question mark, so characters are replaced and not bytes.
TEST(Text, IsHarmlessForATerminal) { EXPECT_EQ(Printable("\x1B[2J\a Zoë\u009B1m\tx\n\x7F"), "?[2J? Zoë?1m\tx\n?"); }

TEST(Text, FillsPatternsAndLeavesUnusableOnesAlone) {
  EXPECT_EQ(FormatText("{0}/{1:n0} {0}", "a", 5000), "a/5,000 a");
  EXPECT_EQ(FormatText("REPLAY_{0,0}_{1,3}|{1,-3}|", 7, 5), "REPLAY_7_  5|5  |");
  EXPECT_EQ(FormatText("{{{0}}}", Medal::Silver), "{Silver}");
  EXPECT_EQ(FormatText("{0} {1}", Medal(9), true), "9 True");
  EXPECT_EQ(FormatText("no values"), "no values");
  for (const char* pattern : {"{0} of {1}", "{", "a}", "{x}", "{0", "{0:D2}", "{99999999999999999999}"}) {
    EXPECT_EQ(FormatText(pattern, 1.5), pattern);
  }
}

TEST(Text, WritesAndReadsDates) {
  const DateTime date = DateTime::FromDate(2024, 2, 29, 13, 4, 5, 60);
  EXPECT_EQ(ToText(date, "yyyy-MM-dd'T'HH:mm:ss.fffZ"), "2024-02-29T13:04:05.060Z");
  EXPECT_EQ(ToText(date, "d MMM yy, h:mm tt"), "29 Feb 24, 1:04 PM");
  EXPECT_EQ(ToText(date), "02/29/2024 13:04:05");
  EXPECT_EQ(*ParseDate("2024-02-29T13:04:05.060Z", "yyyy-MM-dd'T'HH:mm:ss.fffZ"), date);
  EXPECT_EQ(*ParseDate("202402", "yyyyMM"), DateTime::FromDate(2024, 2, 1));
  for (const char* text : {"2023-02-29", "2024-2-29", "2024-02-29 ", "0000-01-01", "2024-13-01", ""}) {
    EXPECT_FALSE(ParseDate(text, "yyyy-MM-dd")) << text;
  }
  // 3675 seconds are 1:01:15, and mm gives the minutes within the hour, not 61.
  EXPECT_EQ(ToText(TimeSpan::FromSeconds(3675), "mm\\:ss"), "01:15");
  EXPECT_EQ(FormatText("{0:hh}:{0:mm}", TimeSpan::FromSeconds(90000)), "01:00");
  EXPECT_EQ(ToText(-TimeSpan::FromSeconds(90000.5)), "-1.01:00:00.5000000");
}

TEST(Text, CountsAndCutsInUtf16Units) {
  // 1, 2, 3, 4 and 1 bytes; in UTF-16 the fourth character is a pair.
  const std::string_view text = "a\u00E9\uAC00\U0001F3CCz";
  EXPECT_EQ(TextLength(text), 6u);
  EXPECT_EQ(CutText(text, 0, 3), "a\u00E9\uAC00");
  EXPECT_EQ(CutText(text, 0, 4), "a\u00E9\uAC00");
  // The pair fills units 3 and 4. A cut through it drops the whole character, at the end of the
  // piece as well as at its start.
  EXPECT_EQ(CutText(text, 4), "z");
  EXPECT_EQ(CutText(text, 9), "");
  EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
  EXPECT_EQ(FromUtf16(ToUtf16("a\xC3(\xED\xA0\x80")), "a\uFFFD(\uFFFD");
  EXPECT_EQ(FromUtf16(std::u16string{u'a', char16_t(0xD800), u'b'}), "a\uFFFDb");
}

TEST(Text, SortsAsDictionariesDo) {
  std::vector<std::string> words{"Zypern", "\u0160vedska", "\u00D6sterreich", "oman", "Polen"};
  // In byte order, oman would come after the words with plain capitals, and the accented letters
  // after Z.
  std::ranges::sort(words, {}, OrderOf);
  EXPECT_EQ(words, (std::vector<std::string>{"oman", "\u00D6sterreich", "Polen", "\u0160vedska", "Zypern"}));
}

TEST(Text, ChangesTheCaseOfLettersThatHaveOne) {
  EXPECT_EQ(ToLower("Ab1 \u00C9\u00D7\u0416\u0152\uAC00"), "ab1 \u00E9\u00D7\u0436\u0153\uAC00");
  EXPECT_EQ(ToUpper("\u00E9\u0153\u0451\u044F"), "\u00C9\u0152\u0401\u042F");
  EXPECT_TRUE(EqualIgnoringCase("\u00C9T\u00C9", "\u00E9t\u00E9"));
  // The distance between small and capital letters varies here, 0x26 for U+03AC but 0x40 for
  // U+03CC, so no fixed step would do.
  EXPECT_EQ(ToUpper("\u03AC\u03AD\u03AF\u03CC\u03CE"), "\u0386\u0388\u038A\u038C\u038F");
  EXPECT_FALSE(EqualIgnoringCase("ab", "abc"));
}
