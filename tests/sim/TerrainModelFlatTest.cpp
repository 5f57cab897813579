/*
 * Casts rays at the flat ground at height 0 and checks when they meet it, and where.
 */
#include <gtest/gtest.h>

#include <array>

#include "sim/TerrainModelFlat.hpp"

TEST(TerrainModelFlat, ARayMeetsThePlaneOnlyWhenItIsLongEnough) {
  TerrainModelFlat flat;
  std::array<RaycastHit, 3> hits;
  PinewickRTNetClass::TERRAIN_TYPE type;
  // The ground is 1 below the start, so a ray of 0.5 ends above it and one of 2 reaches it.
  EXPECT_FALSE(flat.CastTerrain({0, 1, 0}, Vector3::Down(), 0.5f, hits, type));
  ASSERT_TRUE(flat.CastTerrain({0, 1, 0}, Vector3::Down(), 2, hits, type));
  EXPECT_EQ(hits[0].Point, Vector3{});
  EXPECT_EQ(hits[0].Distance, 1);
  EXPECT_EQ(type, PinewickRTNetClass::TERRAIN_TYPE::FAIRWAY);
  // A level ray that starts below the ground never meets it.
  EXPECT_FALSE(flat.CastTerrain({0, -1, 0}, Vector3::Right(), 2, hits, type));
}
