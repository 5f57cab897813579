#include <gtest/gtest.h>

#include "window/ShadedCells.hpp"

// In this picture the sun sees everything between -1 and 1. A cell is a 128th wide.
TEST(ShadedCells, ReachOnlyWhatMayLieInTheShade) {
  ShadedCells cells;
  const ShadedCells::Triangle tree{{{0.1f, 0.1f, 0}, {0.12f, 0.1f, 0}, {0.1f, 0.12f, 0}}};
  EXPECT_FALSE(cells.Reach(tree));
  cells.Add(tree);

  const auto reaches = [&](float x, float y, float size) {
    return cells.Reach({{{x, y, 5}, {x + size, y, 5}, {x, y + size, 5}}});
  };
  EXPECT_TRUE(reaches(0.11f, 0.11f, 0.001f)) << "below the tree";
  EXPECT_TRUE(reaches(-3, -3, 9)) << "all around it, and out of sight";
  EXPECT_FALSE(reaches(0.14f, 0.1f, 0.1f)) << "beside it";
  EXPECT_FALSE(reaches(1.5f, 0.1f, 1)) << "out of sight";

  cells.Clear();
  EXPECT_FALSE(reaches(0.11f, 0.11f, 0.001f));
}
