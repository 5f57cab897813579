/*
 * Checks how files are replaced as a whole, and how files that the game keeps are read in spite of
 * damage, obstacles or missing rights. What can't be used is moved aside under a new name, not
 * deleted.
 */
#include <gtest/gtest.h>

#include <system_error>

#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"
#include "support/RecordingHost.hpp"

TEST(Files, WriteReplacesWholeFilesAndAFailedWriteKeepsTheOldOne) {
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "golf_files_test";
  // New content first goes to a file with .new at its end. A folder of that name makes the write
  // below fail.
  std::filesystem::create_directories(folder / "taken.new");
  const Bytes large(200'000, 7);
  WriteFile(folder / "a", large);
  EXPECT_EQ(ReadFile(folder / "a"), large);
  WriteFile(folder / "a", AsBytes("new"));
  EXPECT_EQ(AsText(ReadFile(folder / "a")), "new");
  EXPECT_FALSE(std::filesystem::exists(folder / "a.new"));

  EXPECT_THROW(WriteFile(folder / "taken", AsBytes("x")), std::system_error);
  EXPECT_THROW(ReadFile(folder / "absent"), std::system_error);
  EXPECT_THROW(ReadFile(folder), std::system_error);
  std::filesystem::remove_all(folder);
}

TEST(Files, WhatStandsInTheWayOfAKeptFileIsSetAside) {
  const RecordingLog log;
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.Path / "kept";
  // ReadKept learns from an exception of this function that the content is no use.
  const auto read = [&] { return ReadKept(file, [](ByteView stored) { ParseNumber<int>(AsText(stored)); }); };
  EXPECT_FALSE(read());
  EXPECT_TRUE(log.Lines.empty());
  std::filesystem::create_directories(file / "something");
  EXPECT_FALSE(read());
  for (const char* nonsense : {"", "x", "99999999999999999999"}) {
    WriteFile(file, AsBytes(nonsense));
    EXPECT_FALSE(read()) << nonsense;
  }
  EXPECT_TRUE(std::filesystem::exists(folder.Path / "kept.unreadable" / "something"));
  // The folder took the plain name, the empty file number 2, so x is number 3.
  EXPECT_EQ(AsText(ReadFile(folder.Path / "kept.unreadable 3")), "x");
  WriteFile(file, AsBytes("7"));
  EXPECT_TRUE(read());

  const std::filesystem::path below = file / "far" / "below";
  // False means that nothing went wrong. The file that stood where a folder is needed has become
  // number 5.
  EXPECT_FALSE(MakePlaceFor(below));
  WriteFile(below, AsBytes("new"));
  EXPECT_EQ(AsText(ReadFile(folder.Path / "kept.unreadable 5")), "7");
}

TEST(Files, TheOwnerGetsBackRightsToWhatTheGameKeeps) {
  using std::filesystem::perms;
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.Path / "players" / "kept";
  EXPECT_FALSE(MakePlaceFor(file));
  WriteFile(file, AsBytes("7"));
  const auto rights = [](const std::filesystem::path& place) { return std::filesystem::status(place).permissions(); };
  // The file comes first, as it can't be reached once its folder has no rights.
  for (const auto& place : {file, file.parent_path()}) std::filesystem::permissions(place, perms::none);
  EXPECT_FALSE(MakePlaceFor(file));
  EXPECT_EQ(rights(file.parent_path()), perms::owner_all);
  EXPECT_TRUE(ReadKept(file, [](ByteView stored) { EXPECT_EQ(AsText(stored), "7"); }));
  EXPECT_EQ(rights(file), perms::owner_read) << "a super-user can read it anyway";
}
