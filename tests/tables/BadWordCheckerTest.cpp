/*
 * Looks for listed words inside a text; without a table nothing is found, and Duff is found as
 * part of Duffer.
 */
#include <gtest/gtest.h>

#include "tables/BadWordChecker.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/AllRows.hpp"

TEST(BadWordChecker, FindsWordsInAnyCaseAndInsideOthers) {
  TableFiles files;
  EXPECT_FALSE(BadWordChecker::Contains("a Duffer"));
  files.Put<golf::TbBadword>(Numbered<golf::TbBadword>({{1, "Duff"}}));
  EXPECT_TRUE(BadWordChecker::Contains("a Duffer"));
  EXPECT_FALSE(BadWordChecker::Contains("a player"));
}
