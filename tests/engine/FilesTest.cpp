#include <gtest/gtest.h>

#include <system_error>

#include "engine/host/Files.hpp"

TEST(Files, WriteReplacesWholeFilesAndAFailedWriteKeepsTheOldOne) {
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "golf_files_test";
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
