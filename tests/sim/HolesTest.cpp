/*
 * Checks the golf holes that are built from plans: the ground and its triangle meshes, the camera
 * that looks from above, the sample scenes, the drawn pictures and the checker of plan files. The
 * mesh and water tests build a HoleGround straight from PracticeHole(), while the scene test loads
 * each sample scene and then asks the shared terrain. Paths such as "content" are relative, so the
 * tests have to run from the folder that holds it. The plan test writes faulty files into the
 * content folder of its RecordingHost and then expects the real content to raise no complaint.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <tuple>

#include "engine/Scenes.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/DrawnPicture.hpp"
#include "sim/Course.hpp"
#include "sim/holes/CheckHoles.hpp"
#include "sim/holes/GroundMesh.hpp"
#include "sim/holes/HoleDrawing.hpp"
#include "support/RecordingHost.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/ContentTable.hpp"

using namespace testing;

namespace {

using Corner = std::tuple<float, float, float>;

// A tuple has an order, so it can be part of a map key. Its floats are compared exactly: two
// meshes share a corner only where both hold the very same numbers.
Corner cornerOf(Vector3 v) { return {v.x, v.y, v.z}; }

std::vector<std::filesystem::path> sampleScenes() {
  std::vector<std::filesystem::path> scenes;
  for (const char* folder : {"content/resources/Scenes", "content/courses/C02"}) {
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
      if (file.path().stem().string().starts_with("C0")) scenes.push_back(file.path());
    }
  }
  return scenes;
}

}  // namespace

TEST(Holes, NeighboursShareAllCornersAndFaceUpwards) {
  const HoleGround ground(PracticeHole());
  const GroundMesh meshes(ground);
  std::vector<Ptr<Mesh>> all = meshes.Surfaces();
  // Sides are matched across the meshes, so a side of the bed may find its partner in one of the
  // surfaces.
  all.push_back(meshes.Bed());
  std::map<std::pair<Corner, Corner>, int> sides;
  for (const Ptr<Mesh>& mesh : all) {
    const std::vector<int> triangles = mesh->Triangles();
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
      for (int k = 0; k < 3; ++k) {
        const Vector3 from = mesh->Vertices[triangles[i + k]], to = mesh->Vertices[triangles[i + (k + 1) % 3]];
        // A side is counted with its direction. Two triangles that lie side by side and turn the
        // same way run along their common side in opposite directions, so each directed side
        // should occur once. A count of 2 means that a triangle is doubled or turned over.
        ++sides[{cornerOf(from), cornerOf(to)}];
      }
    }
    for (const Vector3 normal : mesh->Normals) EXPECT_GT(normal.y, 0.5f);
  }
  // Only the rim of the map has lines without a neighbour; they run straight to the north or to the east.
  int torn = 0;
  for (const auto& [side, count] : sides) {
    const auto& [from, to] = side;
    const bool isRim = std::get<0>(from) == std::get<0>(to) || std::get<2>(from) == std::get<2>(to);
    torn += count != 1 || (!isRim && !sides.contains({to, from}));
  }
  EXPECT_EQ(torn, 0);
}

TEST(Holes, WaterLiesBelowTheGroundBesideIt) {
  const HoleGround ground(PracticeHole());
  const float level = ground.At(40, 170).WaterLevel;
  for (float bearing = 0; bearing < 360; bearing += 10) {
    const Vector3 way = Quaternion::AngleAxis(bearing, Vector3::Up()) * Vector3::Forward();
    // Walks outwards in steps of 0.2 until the border value of the water reaches 0.1. Nothing else
    // ends the walk, so the water around (40, 170) must have a shore at each of the 36 bearings.
    float shore = 0;
    while (ground.At(40 + way.x * shore, 170 + way.z * shore).Borders[HoleGround::Water] < 0.1f) shore += 0.2f;
    EXPECT_GT(ground.At(40 + way.x * shore, 170 + way.z * shore).Height, level) << bearing;
    EXPECT_GT(ground.At(40 + way.x * (shore + 3), 170 + way.z * (shore + 3)).Height, level + 0.2f) << bearing;
  }
}

TEST(Holes, TheViewFromAboveShowsTeeAndGreen) {
  const Course course;
  const auto camera = HolePreset::Instance()->Object().Get<Camera>();
  EXPECT_FALSE(camera->IsEnabled()) << "it would take the screen";
  const Vector3 tee = camera->WorldToScreenPoint({0, 0, 0}), pin = camera->WorldToScreenPoint({10, 0, 345});
  const float height = static_cast<float>(Host<DeviceFacts>().ScreenHeight);
  EXPECT_TRUE(tee.y > 0 && tee.y < height * 0.2f) << tee.y;
  EXPECT_TRUE(pin.y > height * 0.8f && pin.y < height) << pin.y;
  EXPECT_NEAR(tee.x, pin.x, 10);
}

TEST(Holes, TheSampleHolesAreBuiltAsTheirPlansSay) {
  Stage stage;
  const flight::World world;
  const Terrain& terrain = TheTerrain();
  const auto holes = ContentTable<golf::TbHole>("content");
  // With no files the loop below would not run at all, and the test would pass without having
  // looked at a hole.
  ASSERT_FALSE(sampleScenes().empty());
  for (const std::filesystem::path& file : sampleScenes()) {
    const std::string name = file.stem();
    Scenes::Define(name, ReadFile(file));
    Scenes::LoadNow(name, SceneMode::Alone);
    stage.Frames();
    for (int tee = 1; tee <= 3; ++tee) {
      // This is the same object as `terrain` above, so the const reference sees the tee that Init
      // has chosen.
      TheTerrain().Init(tee);
      EXPECT_EQ(terrain.GetTerrainType(terrain.GetTeePos()), flight::SURFACE::TEE) << name << ", tee " << tee;
    }
    EXPECT_EQ(terrain.GetTerrainType(terrain.GetHolePos() + Vector3{0.5f, 0, 0}), flight::SURFACE::GREEN) << name;
    EXPECT_EQ(terrain.GetTerrainType(terrain.GetHolePos()), flight::SURFACE::HOLE) << name;
    // The servers measure from where the table says that the cup is, the game from the cup itself.
    const auto row = std::ranges::find_if(
        holes, [&](const auto& entry) { return entry.Value->HoleSceneFileName.OrEmpty() == name; });
    ASSERT_NE(row, holes.end()) << name;
    const golf::TbHole& hole = *row->Value;
    const Vector3 told{hole.HoleCupX, hole.HoleCupY, hole.HoleCupZ};
    EXPECT_EQ(terrain.GetHolePos(), told) << name << ": HoleCupY is " << terrain.GetHolePos().y;
  }
}

TEST(Holes, EachHasAPictureThatKnowsItsTees) {
  const Stage stage;
  const std::vector<ZipFile> pictures = DrawHoles("content");
  EXPECT_EQ(pictures.size(), ContentTable<golf::TbHole>("content").size());
  for (const ZipFile& file : pictures) {
    const DrawnPicture& picture = DrawnPicture::Read(file.Name, file.Data);
    EXPECT_GT(picture.Boxes.size(), 10u) << file.Name;
    ASSERT_EQ(picture.Spots.size(), 3u) << file.Name;
    // Spots are fractions of the picture, not pixels, so a tee inside it lies strictly between 0
    // and 1 on both axes.
    for (const Vector2 tee : picture.Spots) EXPECT_TRUE(tee.x > 0 && tee.x < 1 && tee.y > 0 && tee.y < 1) << file.Name;
  }
}

TEST(Holes, APlanIsCheckedLineByLine) {
  const RecordingHost host;
  const auto write = [&](const std::string& path, std::string_view text) {
    const auto file = host.Folders.Content / path;
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, AsBytes(text));
  };
  write("resources/Scenes/C01H01.scene", R"(hole
  + HoleBuilder
  plan:
    par 4
    tee 0 0
    way 0 0 30 0
    way 0 300 30 0
    aim 0 200
    aim 90 200
    green 0 300 12
    # Too near to the edge.
    pin 11 300
    bunker 1 2 200 8
)");
  // What a plan lacks as a whole has no line of its own and is reported with the last one, 9. The
  // pin is named twice: once for the "x" and once because no valid pin remains.
  write("courses/C02/C02H01.scene", R"(hole
  + HoleBuilder
  plan:
    par 6
    tee 0
    lake 0 200 20
    water 0 200
    pin 0 x
    bunker 1 0 200 0
)");
  write("resources/Scenes/Home.scene", "camera\n");
  write("bundles/Default/data_bundle/tb_Hole.txt", "HoleNo HoleSceneFileName Par\n1001 C01H01 4\n1003 C01H01 3\n");
  EXPECT_THAT(
      CheckHoles(host.Folders.Content),
      UnorderedElementsAre(
          "C01H01.scene:8: aim: must be in bounds, and neither in water nor in sand",
          "C01H01.scene:9: aim: must be in bounds, and neither in water nor in sand",
          "C01H01.scene:12: pin: must be on the green, 2 m or more from its edge",
          "C02H01.scene:5: tee: needs 2 numbers", "C02H01.scene:6: lake: there is no such word",
          "C02H01.scene:7: water: each circle needs x, z and a radius",
          "C02H01.scene:8: pin: \"x\" is no number that fits here", "C02H01.scene:9: bunker: a radius must be above 0",
          "C02H01.scene:9: the hole has no par of 3, 4 or 5", "C02H01.scene:9: the hole has no tee",
          "C02H01.scene:9: the hole has no green", "C02H01.scene:9: the hole has no pin",
          "C02H01.scene:9: the hole has no way of two points or more", "tb_Hole.txt:3: Par: is 4 in the scene C01H01"));
  EXPECT_THAT(CheckHoles("content"), IsEmpty());
}
