/*
 * Builds small scenes by hand and checks how a hole finds its parts in them: by the names of root
 * objects, by the names of meshes and materials, and by what lies below the water. The fixture's
 * squares carry a mesh, a renderer and a collider, so they serve the search by name as well as
 * rays. Scenes are made first, then linked or checked, and the results are read from the
 * component. Two more tests cover the wind, once on the flag and once as random values.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.hpp"
#include "sim/FlagWind.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/TerrainModelREF.hpp"
#include "sim/WindMaker.hpp"
#include "support/Stage.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Tours.hpp"

namespace {

struct HolePresetTest : testing::Test {
  Stage stage;
  HolePreset& hole = stage.Add<HolePreset>();

  // Makes a square, two metres wide, with a mesh that rays meet.
  SceneObject& square(std::string name, Vector3 position, SceneObject* parent = nullptr, int layer = Layers::TERRAIN) {
    auto mesh = Ptr<Mesh>::Make();
    mesh->Vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, -1}, {1, 0, 1}};
    // Both triangles share the edge from 1 to 2, and their corners run in the order that makes
    // them face up.
    mesh->SubMeshes = {{0, 1, 2, 2, 1, 3}};
    SceneObject& object = SceneObject::Create(std::move(name), parent);
    object.SetPosition(position);
    object.SetLayer(layer);
    object.Add<MeshFilter>().Mesh = mesh;
    // A material of its own for each square, so that a change to the water's material leaves the
    // others alone.
    object.Add<MeshRenderer>().SharedMaterials = {Ptr<Material>::Make()};
    object.Add<MeshCollider>().SetSharedMesh(mesh);
    return object;
  }
};

}  // namespace

TEST_F(HolePresetTest, FindsItsPartsByTheNamesOfTheRoots) {
  SceneObject& tees = SceneObject::Create("TEE");
  // Made in reverse order, to show that tees are numbered by name and not by creation.
  for (const char* name : {"b", "a"}) SceneObject::Create(name, &tees);
  SceneObject& points = SceneObject::Create("MyWayPoints");
  SceneObject::Create("1", &points).SetPosition({7, 0, 0});
  hole.LinkTee();
  hole.LinkWayPoint();
  hole.LinkHole();
  EXPECT_EQ(hole.GetTeePos(1)->Name(), "a");
  // Tees count from 1. With two of them, 0 and 3 are outside and give nothing instead of the
  // nearest one.
  EXPECT_FALSE(hole.GetTeePos(0));
  EXPECT_FALSE(hole.GetTeePos(3));
  // Way points are more lenient than tees: number 5 still gives the only point there is.
  EXPECT_EQ(hole.GetWayPoint(5), (Vector3{7, 0, 0}));
  EXPECT_TRUE(hole.mHole.empty());

  Scenes::Define("beside", [] { SceneObject::Create("WayPoint").SetPosition({0, 0, 9}); });
  // No link call follows: loading the scene and running a frame are enough for its way point to be
  // found.
  Scenes::LoadNow("beside", SceneMode::Added);
  stage.Frames();
  EXPECT_EQ(hole.GetWayPoint(2), (Vector3{0, 0, 9})) << "without children it is itself the way point";
}

TEST_F(HolePresetTest, GroundMeshesAreNamedAfterTheirSurface) {
  SceneObject& root = SceneObject::Create("Terrain");
  // Names with two surface words fix which word wins: tee before green, edge before green, but
  // fairway before edge. A name that fits nothing stays as it is.
  const std::pair<const char*, const char*> names[] = {{"TeeGreen", "TEE"},
                                                       {"Green_Edge_01", "EDGE"},
                                                       {"Fairway_Edge", "FAIRWAY"},
                                                       {"bg_plane_col2", "OB_ROUGH_HEAVY"},
                                                       {"Rough_A", "Rough_A"}};
  std::vector<SceneObject*> meshes;
  // Keeps pointers, because linking renames the objects and they couldn't be found by their old
  // names.
  for (const auto& [name, surface] : names) meshes.push_back(&square(name, {}, &root));
  hole.LinkTerrain();
  for (std::size_t i = 0; i < meshes.size(); ++i) EXPECT_EQ(meshes[i]->Name(), names[i].second);
  // The mesh that kept its name is listed too.
  EXPECT_EQ(hole.mTerrain.size(), meshes.size());
}

TEST_F(HolePresetTest, ListsTheMeshesUnderWater) {
  hole.mTerrainRoot = SceneObject::Create("Terrain");
  SceneObject& water = square("Water01", {0, 2, 0}, hole.mTerrainRoot.Get());
  SceneObject& bed = square("bed", {0, 1, 0});
  square("at its height", {0, 2, 0});
  // Squares reach 1 m to each side, so one at x = 5 begins at 4 and the water ends at 1.
  square("beside it", {5, 1, 0});
  square("on another layer", {0, 1, 0}, nullptr, 5);
  hole.CheckWaterModel();
  EXPECT_FALSE(hole.HaveUnderWater()) << "without waves it isn't drawn as water";

  // The value is 0, so it is having this property at all that makes the material count as water.
  water.Get<MeshRenderer>()->SharedMaterials.front()->Floats["_RimSize"] = 0;
  hole.CheckWaterModel();
  ASSERT_EQ(hole.mUnderWater.size(), 1u);
  EXPECT_EQ(&hole.mUnderWater[0]->Object(), &bed);
}

TEST_F(HolePresetTest, AMeshInPartsHasTheSurfacesOfItsMaterials) {
  SceneObject& ground = square("ground", {});
  auto mesh = Ptr<Mesh>::Make();
  // The first part holds triangle 0, the second triangles 1 and 2. Triangles are numbered through
  // all parts, and each part belongs to the material at the same position.
  mesh->SubMeshes = {{0, 1, 2}, {2, 1, 3, 0, 1, 2}};  // the last triangle is the first again
  ground.Get<MeshFilter>()->Mesh = mesh;
  std::vector<Ptr<Material>>& materials = ground.Get<MeshRenderer>()->SharedMaterials;
  materials.push_back(Ptr<Material>::Make());
  // The ending in brackets must not keep the name from being recognised.
  materials[0]->Name = "Green (Instance)";
  materials[1]->Name = "Bunker";
  TerrainModelREF& model = ground.Add<TerrainModelREF>();
  TheTerrain().SetTerrainMesh(*ground.Get<MeshFilter>());
  using enum PinewickRTNetClass::TERRAIN_TYPE;
  EXPECT_EQ(model.GetTerrainTypeFromTriangle(0), GREEN);
  EXPECT_EQ(model.GetTerrainTypeFromTriangle(1), BUNKER);
  // Lies in the bunker's part but has the corners of triangle 0, and the first part with those
  // corners wins.
  EXPECT_EQ(model.GetTerrainTypeFromTriangle(2), GREEN);
  // There are only three triangles, so number 3 is past the end and falls back to ROAD.
  EXPECT_EQ(model.GetTerrainTypeFromTriangle(3), ROAD);
}

TEST_F(HolePresetTest, TheFlagShowsTheWind) {
  SceneObject& mast = SceneObject::Create("mast");
  FlagWind& flag = mast.Add<FlagWind>();
  flag.mFlag = square("cloth", {}, &mast).Get<MeshRenderer>();
  flag.mFallOffsetMin = 1;
  flag.mFallOffsetMax = 3;
  flag.mFlagMinSpeed = 2;
  flag.SetWind(90, 10);
  const Material& cloth = flag.mFlag->OwnMaterial();
  // A wind of 10 brings the fall to its upper limit of 3, while the wave speed below is the
  // minimum of 2 plus 10.
  EXPECT_EQ(cloth.Float("_FlagFall"), 3);
  EXPECT_EQ(cloth.Float("_WaveSpeed"), 12);
  // A direction of 90 turns the mast from north to east.
  EXPECT_EQ(mast.Forward(), Vector3::Right());
}

TEST(WindMaker, StaysNearTheWindOfTheRoomAndWithinItsTour) {
  TableFiles files;
  golf::TbTour tour;
  tour.WindSpeedMin = 3.8f;
  tour.WindSpeedMax = 6;
  files.Put<golf::TbTour>(Numbered<golf::TbTour>({tour}));
  WindMaker maker(1);
  maker.roomWindSpeed = 4;
  for (int i = 0; i < 200; ++i) {
    const float speed = maker.GetRandomSpeed(), direction = maker.GetRandomDirection();
    // The room's wind of 4 allows a tenth more, 4.4, although the tour would go up to 6; below,
    // the tour's 3.8 is the limit. The small extra covers rounding.
    EXPECT_TRUE(speed >= 3.8f && speed <= 4.4001f) << speed;
    // Directions are whole degrees, and 360 may come up as well as 0.
    EXPECT_TRUE(direction >= 0 && direction <= 360 && direction == std::floor(direction)) << direction;
  }
  // No wind of the room was set on this maker, so it gives none.
  EXPECT_EQ(WindMaker(2).GetRandomSpeed(), 0);
}
