/*
 * Checks the texts made from tables and translations: shortened numbers, names of things, tips,
 * and the pictures of leagues. Translations are imported into the Localization of the current
 * host, so a host must exist before any text is imported or asked for. know() makes translations
 * in angle brackets, which shows in a result whether a text was translated or is a raw key. Tables
 * come from TableFiles or go directly into a lookup.
 */
#include <gmock/gmock.h>

#include "engine/text/Localization.hpp"
#include "engine/text/NumberText.hpp"
#include "tables/TableFiles.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "tables/lookups/TbTipEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/Tournaments.hpp"

using namespace testing;

// Makes a translation for each key: the key in angle brackets.
static void know(std::initializer_list<std::string> keys) {
  // Builds the text form that Import reads: a header line, then a line for each key with a tab
  // before its translation.
  std::string table = "Key\tEnglish";
  for (const std::string& key : keys) table += "\n" + key + "\t<" + key + ">";
  Host<Localization>().Import(table);
}

TEST(tblStringEx, ShortensNumbers) {
  RecordingHost host;
  Host<Localization>().Import("Key\tEnglish\nNUMBER_THOUSAND\tK\nNUMBER_MILLION\tM\nNUMBER_BILLION\tB");
  // Thousands keep up to two decimals, millions three and billions four, with trailing zeros
  // dropped: 1005 becomes 1.005 and rounds to 1.01K, 1,234,567 gives 1.235M. The unit is chosen
  // before rounding, so 999,999 is 1000K and not 1M. The last row is the lowest 32-bit number,
  // whose sign can't be turned round within 32 bits.
  struct {
    std::int32_t Number;
    std::string Text;
  } const cases[] = {{999, "999"},
                     {-999, "-999"},
                     {1000, "1K"},
                     {-1500, "-1.5K"},
                     {1005, "1.01K"},
                     {999'999, "1000K"},
                     {1'234'567, "1.235M"},
                     {10'000'000, "10M"},
                     {1'000'499, "1M"},
                     {2147483647, "2.1475B"},
                     {-2147483647 - 1, "-2.1475B"}};
  for (const auto& one : cases) EXPECT_EQ(tblStringEx::ToKMB(one.Number), one.Text);
  // The second sign is the decimal one, as the next result shows. GOLD2 isn't shortened at all and
  // gets an X before the full number.
  SetNumberSigns('.', ',');
  EXPECT_EQ(tblStringEx::GetItemAmountText(REWARD_TYPE::GOLD, -1500), "-1,5K");
  EXPECT_EQ(tblStringEx::GetItemAmountText(REWARD_TYPE::GOLD2, 5000), "X 5000");
}

TEST(tblStringEx, NamesThings) {
  TableFiles files;
  know({"SHOTRESULT_HOLEINONE", "SHOTRESULT_EAGLE", "SHOTRESULT_DOUBLEBOGEY", "MAILBOX_ITEM_NAME_11", "DRAGON",
        "TOURNAMENT_NAME4", "SPRING_CUP"});
  // Adds to the translations made above; importing doesn't take those away.
  Host<Localization>().Import("Key\tEnglish\nRANK_FIRST\t{0}st\nRANK_OTHER\t{0}th");
  EXPECT_EQ(tblStringEx::GetRankText(1), "1st");
  EXPECT_EQ(tblStringEx::GetRankText(11), "11th");
  // The English rule goes by the ending, with 11 as an exception, so 21 uses the same text as 1.
  EXPECT_EQ(tblStringEx::GetRankText(21), "21st");
  EXPECT_EQ(tblStringEx::GetParResutString(-4), "<SHOTRESULT_HOLEINONE>");
  EXPECT_EQ(tblStringEx::GetParResutString(10), "<SHOTRESULT_DOUBLEBOGEY>");
  EXPECT_EQ(tblStringEx::GetParResutString(4), std::nullopt);
  EXPECT_EQ(tblStringEx::GetParResultString(-2), "<SHOTRESULT_EAGLE>");
  // The two methods with nearly the same name read their number differently: -4 is a hole in one
  // for the first and nothing for the second. One can't stand in for the other.
  EXPECT_EQ(tblStringEx::GetParResultString(-4), std::nullopt);

  files.Put<golf::TbBall>(Numbered<golf::TbBall>({{.BallName = "DRAGON"}}));
  // The first two rows are there to bring the others to the keys 3 and 4. "LOST" has no
  // translation, so tournament 4 falls back to the text that is numbered after its key.
  files.Put<golf::TbTournamentName>(
      Numbered<golf::TbTournamentName>({{}, {}, {.TournamnetNameKey = "SPRING_CUP"}, {.TournamnetNameKey = "LOST"}}));
  EXPECT_EQ(tblStringEx::GetItemName(REWARD_TYPE::BALL, 1), "<DRAGON>");
  EXPECT_EQ(tblStringEx::GetItemName(REWARD_TYPE::BALL, 2), "Not ExistName");
  EXPECT_EQ(tblStringEx::GetItemName(REWARD_TYPE::CLUB, 1), "Not ExistName") << "there is no table of clubs";
  EXPECT_EQ(tblStringEx::GetItemName(REWARD_TYPE::TICKET, 2), "<MAILBOX_ITEM_NAME_11>");
  EXPECT_EQ(tblStringEx::GetItemName(REWARD_TYPE::TICKET, 1), "Not ExistName");
  EXPECT_EQ(tblStringEx::GetTournamentName(3), "<SPRING_CUP>");
  EXPECT_EQ(tblStringEx::GetTournamentName(4), "<TOURNAMENT_NAME4>");

  Localization french;
  // Puts the French texts in place of the host's for the rest of the scope. The ordinal rule
  // changes with the language: 21 now takes the text for other ranks.
  const UseHost<Localization> useTexts{french};
  french.Import("Key\tFrench\nRANK_FIRST\t{0}er\nRANK_OTHER\t{0}e");
  EXPECT_EQ(tblStringEx::GetRankText(1), "1er");
  EXPECT_EQ(tblStringEx::GetRankText(21), "21e");
}

TEST(TbTipEx, MixesTipsOfAKindWithCommonOnes) {
  RecordingHost host;
  know({"A", "B", "C"});
  using enum TbTipEx::TipType;
  const TbTipEx tips(Numbered<golf::TbTip>(
      {{.TipType = 1, .TipName = "A"}, {.TipType = 8, .TipName = "B"}, {.TipType = 8, .TipName = "C"}}));
  std::set<std::string> seen;
  // Tips are drawn at random. With three tips to draw from, 200 draws make it practically certain
  // that each turns up, so the set can be compared exactly.
  for (int i = 0; i < 200; ++i) {
    EXPECT_EQ(tips.GetRandomTipString(Common), "<A>");
    seen.insert(*tips.GetRandomTipString(Friend));
  }
  EXPECT_THAT(seen, ElementsAre("<A>", "<B>", "<C>"));
  // The one tip is neither for friends nor common, so there is nothing to draw from.
  EXPECT_EQ(TbTipEx(Numbered<golf::TbTip>({{.TipType = 2}})).GetRandomTipString(Friend), std::nullopt);

  using enum PinewickCommon::ZRGameMode;
  // Outside the game scene the mode doesn't matter here. Within it the flag separates the two
  // kinds of challenge, and practice falls back to the common tips.
  EXPECT_EQ(TbTipEx::TipTypeOf(SCENE_TYPE::HOME, CHALLENGE, true), Title);
  EXPECT_EQ(TbTipEx::TipTypeOf(SCENE_TYPE::GAME, CHALLENGE, true), NearPin);
  EXPECT_EQ(TbTipEx::TipTypeOf(SCENE_TYPE::GAME, CHALLENGE, false), Challenge);
  EXPECT_EQ(TbTipEx::TipTypeOf(SCENE_TYPE::GAME, PRACTICE, false), Common);
}

TEST(TbProfileEx, GroupsPicturesByTheLeagueThatUnlocksThem) {
  const TbProfileEx pictures(
      Numbered<golf::TbProfilePicture>({{.PictureLeague = 2}, {.PictureLeague = 5}, {.PictureLeague = 2}}));
  // The list holds the keys of the pictures, not the league numbers. HasProfile takes a league,
  // GetUnlockLeague takes a picture.
  EXPECT_THAT(*pictures.GetLeagueIconsIdxList(2), ElementsAre(1, 3));
  EXPECT_FALSE(pictures.HasProfile(1));
  EXPECT_EQ(pictures.GetUnlockLeague(2), 5);
  EXPECT_EQ(pictures.GetUnlockLeague(4), -1);
}
