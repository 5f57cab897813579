/*
 * Covers path arithmetic, file searches, moving files, saved objects and calendar periods. Tests
 * that touch the disk share a fixture that makes a folder in the temporary directory and works
 * inside it, so their short relative names don't land elsewhere. The date tests need no disk; they
 * pin down where days, weeks and months begin and end, and what happens at the edge of the
 * calendar.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/host/Files.hpp"
#include "foundation/DataLoader.hpp"
#include "foundation/DateTimeEx.hpp"
#include "foundation/DirectoryEx.hpp"
#include "foundation/FileEx.hpp"

namespace fs = std::filesystem;
namespace DataLoader = G::MessagePack::DataLoader;
namespace DirectoryEx = G::Util::DirectoryEx;
namespace FileEx = G::Util::FileEx;
using namespace G::Util::DateTimeEx;

namespace {

struct InFolder : testing::Test {
  // This is initialized before the constructor's body changes the current folder, so it still
  // holds the old one.
  const fs::path before = fs::current_path();
  const fs::path folder = DirectoryEx::Create(fs::path(testing::TempDir()) / "golf_files_and_dates", true);
  InFolder() { fs::current_path(folder); }
  ~InFolder() override {
    // Step out of the folder before deleting it; some systems refuse to delete the current folder
    // of a process.
    fs::current_path(before);
    DirectoryEx::Delete(folder);
  }
};
using FileExTest = InFolder;
using DataLoaderTest = InFolder;

DateTime at(int year, int month, int day, int hour = 0) { return DateTime::FromDate(year, month, day, hour); }

}  // namespace

TEST(Paths, AreCutAndRelated) {
  EXPECT_EQ(*FileEx::GetDirectory("data/tables/a.bytes"), "data/tables");
  EXPECT_EQ(*FileEx::GetDirectory("data\\a.bytes"), "data");
  // A bare file name has an empty folder, while an empty path has none at all.
  EXPECT_EQ(*FileEx::GetDirectory("a.bytes"), "");
  EXPECT_FALSE(FileEx::GetDirectory(""));
  // A relative path to a folder ends in a slash, except that a folder relative to itself is empty.
  EXPECT_EQ(DirectoryEx::GetRelativePath("/a/b", "/a/c"), "../c/");
  EXPECT_EQ(DirectoryEx::GetRelativePath("/a/b", "/a"), "../");
  EXPECT_EQ(DirectoryEx::GetRelativePath("/a", "/a/b/c"), "b/c/");
  EXPECT_EQ(DirectoryEx::GetRelativePath("/a", "/a"), "");
  EXPECT_EQ(FileEx::GetRelativePath("/a", "/a/b/c.txt"), "b/c.txt");
}

TEST_F(FileExTest, FindsFilesBelowAndAbove) {
  DirectoryEx::Create("a/b", false);
  WriteFile("a/x.txt", {});
  WriteFile("a/b/y.txt", {});
  WriteFile("a/b/z.bin", {});
  // Only x.txt lies directly in "a"; GetAllFiles also looks in the folders below.
  EXPECT_EQ(DirectoryEx::GetFiles("a").size(), 1u);
  EXPECT_EQ(DirectoryEx::GetAllFiles("a", "*.txt").size(), 2u);
  EXPECT_EQ(DirectoryEx::GetAllFiles("a", "z*").front().RelativePath(), "a/b/z.bin");
  // The number says how many folders the search may climb. With 0 only "a/b" is looked at, with 1
  // also "a", and the result keeps its ".." unresolved.
  EXPECT_FALSE(FileEx::SearchParentDirectory("a/b/x.txt", 0));
  EXPECT_EQ(*FileEx::SearchParentDirectory("a/b/x.txt", 1), "a/b/../x.txt");
  EXPECT_EQ(FileEx::GetRelativePath("a", "x.txt"), "../x.txt");
}

TEST_F(FileExTest, MoveToLosesNoFile) {
  DirectoryEx::Create("to", false);
  WriteFile("to/missing", AsBytes("kept"));
  WriteFile("to/same", AsBytes("kept"));
  WriteFile("to/old", AsBytes("old"));
  WriteFile("old", AsBytes("new"));
  // Four cases in one call: a source that doesn't exist mustn't cost the file in the target, a
  // file already in place must survive being moved onto itself, a blank name is passed over, and
  // "old" replaces the older file.
  FileEx::MoveTo("to", std::vector<std::string>{"missing", "to/same", " ", "old"});
  EXPECT_EQ(AsText(ReadFile("to/missing")), "kept");
  EXPECT_EQ(AsText(ReadFile("to/same")), "kept");
  EXPECT_EQ(AsText(ReadFile("to/old")), "new");
  EXPECT_FALSE(fs::exists("old"));
}

TEST_F(DataLoaderTest, KeepsObjectsPlainOrEnciphered) {
  const std::vector<int> data{1, 2, 300};
  // A key of 16 bytes takes 22 characters in Base62.
  const std::string key(22, '0');
  // An empty key means no enciphering, and the file is then exactly what Encode returns. Save also
  // creates the folder "new".
  DataLoader::Save("new/plain", data, "");
  DataLoader::Save("secret", data, key);
  EXPECT_EQ(DataLoader::Load<std::vector<int>>("new/plain", ""), data);
  EXPECT_EQ(ReadFile("new/plain"), Encode(data));
  EXPECT_EQ(DataLoader::Load<std::vector<int>>("secret", key), data);
  EXPECT_THROW(DataLoader::Load<std::vector<int>>("secret", ""), DecodeError);
  // With a character too many the text is no key, and Load reports that as a DecodeError too.
  EXPECT_THROW(DataLoader::Load<std::vector<int>>("secret", "1" + key), DecodeError);
  EXPECT_THROW(DataLoader::Save("bad", data, "no key"), Missing);
  // Save must find out that the key is unusable before it creates the file.
  EXPECT_FALSE(fs::exists("bad"));
}

TEST(DateTimeEx, ListsPeriods) {
  // Just 31 hours, but they touch February 28 and 29 and March 1, so three days are listed.
  EXPECT_EQ(GetDays(at(2024, 2, 28, 18), at(2024, 3, 1, 1)).size(), 3u);
  const Periods weeks = GetWeeks(at(2024, 5, 15), at(2024, 5, 15));  // this is a Wednesday
  ASSERT_EQ(weeks.size(), 1u);
  // Weeks run from Sunday to the next Sunday, which itself no longer belongs to them. Equal start
  // and end still give the one week around them.
  EXPECT_EQ(weeks[0], (std::pair(at(2024, 5, 12), at(2024, 5, 19))));
  const Periods months = GetMonths(at(2023, 12, 31), at(2024, 1, 1));
  ASSERT_EQ(months.size(), 2u);
  EXPECT_EQ(months[1], (std::pair(at(2024, 1, 1), at(2024, 2, 1))));
}

TEST(DateTimeEx, KnowsPeriodsAndTheNextOnes) {
  const DateTime saturday = at(2024, 5, 18, 10), sunday = at(2024, 5, 19, 10);
  EXPECT_FALSE(IsSameWeek(saturday, sunday));
  EXPECT_TRUE(IsSameWeek(sunday, at(2024, 5, 25)));
  EXPECT_EQ(GetNextWeek(saturday), at(2024, 5, 19));
  // On a Sunday the next week is seven days ahead, not the same day. The time of day is dropped.
  EXPECT_EQ(GetNextWeek(sunday), at(2024, 5, 26));
  // Going to the first of the month avoids a February 31.
  EXPECT_EQ(GetNextMonth(at(2024, 1, 31, 5)), at(2024, 2, 1));
  EXPECT_EQ(GetNextYear(saturday), at(2025, 1, 1));
  EXPECT_EQ(GetNextDay(at(2024, 2, 28, 23)), at(2024, 2, 29));
  EXPECT_EQ(GetNextHour(saturday), at(2024, 5, 18, 11));
}

TEST(DateTimeEx, HasNoDatesOutsideTheCalendar) {
  const DateTime last = at(9999, 12, 31, 23);
  EXPECT_EQ(FromTotalSeconds(ToTotalSeconds(last)), last);
  // The last hour of the calendar starts at 23:00, so 3600 seconds more is the first moment beyond
  // it.
  EXPECT_THROW(FromTotalSeconds(ToTotalSeconds(last) + 3600), std::out_of_range);
  EXPECT_THROW(FromTotalSeconds(INT64_MIN), std::out_of_range);
  for (const auto next : {GetNextYear, GetNextMonth, GetNextDay, GetNextHour}) {
    EXPECT_THROW(next(last), std::out_of_range);
  }
  // The day itself exists, but the end of its period would be the day after.
  EXPECT_THROW(GetDays(last, last), std::out_of_range);
}

TEST(DateTimeEx, ConvertsToSecondsAndTexts) {
  const DateTime epoch = at(1970, 1, 1);
  EXPECT_EQ(ToUnixTime(epoch + TimeSpan::FromSeconds(1.9)), 1);
  // Fractions are cut off towards zero: half a second before the epoch gives 0, not -1.
  EXPECT_EQ(ToUnixTime(epoch - TimeSpan::FromSeconds(0.5)), 0);
  EXPECT_EQ(FromUnixTime(86'400), at(1970, 1, 2));
  // The 89 is in milliseconds and is written as .089, with a leading zero.
  const DateTime date = DateTime::FromDate(2024, 2, 29, 18, 5, 7, 89, DateKind::Utc);
  EXPECT_EQ(ToDbFormat(date), "2024-02-29 18:05:07");
  EXPECT_EQ(ToRfc3339(date), "2024-02-29T18:05:07Z");
  EXPECT_EQ(ToRfc3339fff(date), "2024-02-29T18:05:07.089Z");
  EXPECT_EQ(FromRfc3339fff("2024-02-29T18:05:07.089Z"), date);
  EXPECT_EQ(ParseYYYYMM("202402"), at(2024, 2, 1));
  EXPECT_THROW(ParseYYYYMMDD("2024-02-29"), std::invalid_argument);
  // 2023 isn't a leap year, so the text has the right form but names no date.
  EXPECT_THROW(FromRfc3339("2023-02-29T00:00:00Z"), std::invalid_argument);
}
