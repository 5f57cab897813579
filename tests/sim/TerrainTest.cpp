/*
 * Checks how names and surface types are sorted into the types and groups of the terrain.
 */
#include <gtest/gtest.h>

#include "sim/Terrain.hpp"

TEST(TerrainNames, TellSurfacesByTheStartOfAName) {
  using TYPE = Terrain::TERRAIN_TYPE;
  using GROUP = Terrain::TERRAIN_GROUP;
  // Type and group are found from a name by separate rules and needn't agree: "OB_TEE_1" is a road
  // by type but a tee by group. Spelling counts as well: "water_03" and "Water03" have the same
  // type, but only the first falls into the group of water.
  const struct {
    const char* Name;
    TYPE Type;
    GROUP Group;
  } cases[] = {
      {"fairway_02", TYPE::FAIRWAY, GROUP::FAIRWAY},
      {"HOLECUP", TYPE::HOLE, GROUP::HOLE},
      {"OB_TEE_1", TYPE::ROAD, GROUP::TEE},
      {"Stone_3", TYPE::OB_ROAD, GROUP::ROAD},
      {"BG_Plane", TYPE::OB_ROUGH_HEAVY, GROUP::ROUGH_HEAVY},
      {"Water01", TYPE::OB_WATERHAZARD, GROUP::WATERHAZARD},
      {"water_03", TYPE::WATERHAZARD, GROUP::WATERHAZARD},
      {"Water03", TYPE::WATERHAZARD, GROUP::ROAD},
      {"_x", TYPE::ROAD, GROUP::WATERHAZARD},
      {"Cart", TYPE::ROAD, GROUP::ROAD},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(Terrain::GetTerrainTypeFromName(one.Name), one.Type) << one.Name;
    EXPECT_EQ(Terrain::GetTerrainGroupFromName(one.Name), one.Group) << one.Name;
  }
  EXPECT_EQ(Terrain::GetObjectTypeFromName("door2"), Terrain::OBJECT_TYPE::TREE);
  EXPECT_EQ(Terrain::GetObjectTypeFromName("flagpole"), Terrain::OBJECT_TYPE::FLAG);
  EXPECT_EQ(Terrain::GetObjectTypeFromName("Bench"), Terrain::OBJECT_TYPE::NOWHERE);
}

TEST(Terrain, SurfaceTypesFallIntoGroups) {
  using TYPE = Terrain::TERRAIN_TYPE;
  using GROUP = Terrain::TERRAIN_GROUP;
  EXPECT_EQ(Terrain::GetTerrainGroupFromTerrainType(TYPE::OB_ROUGH_HEAVY), GROUP::ROUGH_HEAVY);
  EXPECT_EQ(Terrain::GetTerrainGroupFromTerrainType(TYPE::NOWHERE), GROUP::NOWHERE);
  // 77 is none of the named types and falls back to the group ROAD, whereas NOWHERE keeps a group
  // of its own.
  EXPECT_EQ(Terrain::GetTerrainGroupFromTerrainType(TYPE(77)), GROUP::ROAD);
  EXPECT_TRUE(Terrain::IsOB(TYPE::NOWHERE));
  EXPECT_FALSE(Terrain::IsOB(TYPE::HOLE));
}
