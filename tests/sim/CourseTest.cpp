/*
 * Checks what the terrain answers about the practice hole: the cup and its rim, the flagstick,
 * obstacles, surfaces and the change from one terrain model to another. The fixture inherits the
 * course, so the hole is built and the terrain initialised before its own members read the cup's
 * position and the ball's radius. The putting test flies balls with the world's simulator; the
 * others ask the terrain or a model directly.
 */
#include <gtest/gtest.h>

#include <array>

#include "sim/Course.hpp"
#include "sim/Layers.hpp"
#include "sim/TerrainModelREF.hpp"

using namespace flight;

namespace {

struct CourseTest : testing::Test, Course {
  Terrain& terrain = TheTerrain();
  const float radius = TheFactors().BALL_RADIUS;
  // Read once, after the base class has built the hole. Tests that later replace or destroy the
  // model go on using this position.
  const Vector3 cup = terrain.GetHolePos();
  SwingInfoEx swing;
  BallTrajectoryData data;

  // Putts from a point beside the cup over its middle, fast enough to roll `beyond` metres past it.
  void putt(Vector3 away, float beyond) {
    swing.club = CLUB::TYPE_MP;
    // Ball positions are centres, so the start lies one radius above the ground.
    swing.srcPos = terrain.GetSnappedPos(cup + away, true) + Vector3{0, radius, 0};
    swing.destPos = cup;
    // The speed is that of a putt over the whole way: 1.5 m to the cup and 0.5 m beyond make a
    // putt of 2 m.
    swing.swingspeed = TheBall().CalPuttingSwingSpeed(away.Magnitude() + beyond);
    world.Fly(swing, data);
  }
};

}  // namespace

TEST_F(CourseTest, APuttDropsIntoTheCup) {
  for (const float bearing : {0.0f, 75.0f, 160.0f, 250.0f, 310.0f}) {
    const Vector3 away = Quaternion::AngleAxis(bearing, Vector3::Up()) * Vector3{0, 0, 1.5f};
    putt(away, 0.5f);
    EXPECT_TRUE(data.IsHoleIn()) << bearing;
    EXPECT_NEAR(data.ResultPos().y, terrain.GetHoleCupBallHegiht(), 0.01f);
    putt(away, 40);
    EXPECT_FALSE(data.IsHoleIn()) << "too fast from " << bearing;
    EXPECT_GT(terrain.GetHoleDistance(data.ResultPos()), 1);
  }
}

TEST_F(CourseTest, TheGreenIsOpenOverTheCup) {
  const Vector3 beside = cup + Vector3{0.05f, 0, 0};  // over the hole, near its rim
  EXPECT_NEAR(terrain.GetSnappedPos(beside, true).y, cup.y, 0.001f);
  // The flag decides what counts as ground over the cup: with true it is the height of the green,
  // with false the bottom of the cup.
  EXPECT_NEAR(terrain.GetSnappedPos(cup, false).y, cup.y - TheBall().HOLE_DEPTH, 0.001f);
  EXPECT_EQ(terrain.GetTerrainType(cup), SURFACE::HOLE);
  EXPECT_EQ(terrain.GetTerrainType(cup + Vector3{0.06f, 0, 0}), SURFACE::GREEN);
  // The western rim is never used, so it is the same point.
  EXPECT_EQ(terrain.GetHolecupOutPos(cup + Vector3{-0.1f, 0, 0}), terrain.GetHolecupOutPos(cup + Vector3{0.1f, 0, 0}));
}

TEST_F(CourseTest, ABallOnTheRimLeansIntoTheCup) {
  const float hole = TheBall().HOLE_RADIUS, rim = terrain.GetHolecupOutPos(cup);
  // Inside the rim the ball leans on an edge, which gives the expected values. With its centre
  // half a radius inside, the centre is sqrt(1 - 0.25) = 0.866 radii above the rim. The lowest
  // point of the ball is then 1 - 0.866 = 0.134 radii below the rim, and the normal's upright part
  // is 0.866.
  const struct {
    float Away;
    HOLE_TERRAIN_TYPE Place;
    SURFACE Type;
    float Height;
    float Upright;
  } cases[] = {
      {0.01f, HOLE_TERRAIN_TYPE::CENTER, SURFACE::HOLE, terrain.GetHoleCupBottomHegiht(), 1},
      {hole - radius * 0.999f, HOLE_TERRAIN_TYPE::IN_WALL, SURFACE::HOLE, rim - radius, 0},
      {hole - radius * 0.5f, HOLE_TERRAIN_TYPE::IN_WALL, SURFACE::HOLE, rim - radius * 0.134f, 0.866f},
      {hole - radius * 0.1f, HOLE_TERRAIN_TYPE::OUT_WALL, SURFACE::HOLE, rim, 0.995f},
      {hole + 0.001f, HOLE_TERRAIN_TYPE::OUT_HOLE, SURFACE::GREEN, rim, 1},
  };
  for (const auto& one : cases) {
    SurfaceInfo info;
    EXPECT_EQ(terrain.GetHolePosInfo(cup + Vector3{0, radius, one.Away}, info), one.Place) << one.Away;
    EXPECT_EQ(info.Type, one.Type) << one.Away;
    // The row at 0.999 radii leaves out a rest of about 0.045 radii, which is just under 0.001 m,
    // so the tolerance has to be a little larger than that.
    EXPECT_NEAR(info.Height, one.Height, 0.0011f) << one.Away;
    EXPECT_NEAR(info.Normal.y, one.Upright, 0.05f) << one.Away;
    // The places lie north of the cup's middle, so a normal that leans inward has a negative z.
    EXPECT_LE(info.Normal.z, 0) << "toward the centre";
  }
}

TEST_F(CourseTest, TheFlagstickIsOnlyThereWhenTheCupIs) {
  std::array<RaycastHit, 3> hits;
  const ColliderObject* object = nullptr;
  const auto cast = [&] {
    // The ray starts 3 m south of the cup at a height of 1 m and runs 5 m north, straight over the
    // middle. A miss is reported as NOWHERE.
    return terrain.CastObjects(cup + Vector3{0, 1, -3}, Vector3::Forward(), 5, hits, object) ? object->mType
                                                                                             : OBJECT::NOWHERE;
  };
  EXPECT_EQ(cast(), OBJECT::POLE);
  terrain.SetIgnoreHolecup(true);
  EXPECT_EQ(cast(), OBJECT::NOWHERE);
}

TEST_F(CourseTest, ObstaclesAndSurfacesComeFromTheScene) {
  std::array<RaycastHit, 3> hits;
  const ColliderObject* object = nullptr;
  const Vector3 foot = terrain.GetSnappedPos({-32, 0, 90}, true);
  ASSERT_TRUE(terrain.CastObjects(foot + Vector3{-5, 4, 0}, Vector3::Right(), 10, hits, object));
  EXPECT_EQ(object->mType, OBJECT::LEAF);
  EXPECT_FALSE(object->mOB);
  // The same ray 3 m lower passes under the leaves and meets the trunk.
  ASSERT_TRUE(terrain.CastObjects(foot + Vector3{-5, 1, 0}, Vector3::Right(), 10, hits, object));
  EXPECT_EQ(object->mType, OBJECT::TREE);
  const Vector3 beyond = SceneObject::Find("OB_Trees")->First<MeshFilter>()->Mesh->Vertices.front();
  ASSERT_TRUE(terrain.CastObjects(beyond + Vector3{0, 9, 0}, {0.01f, -1, 0}, 10, hits, object));
  EXPECT_TRUE(terrain.IsOBObject(hits[0].Collider));

  EXPECT_EQ(terrain.GetTerrainType({0, 0, 200}), SURFACE::FAIRWAY);
  EXPECT_EQ(terrain.GetTerrainType({-14, 0, 336}), SURFACE::BUNKER);
  EXPECT_EQ(terrain.GetTerrainType({32, 0, 170}), SURFACE::WATERHAZARD);
  EXPECT_EQ(terrain.GetTerrainType({0, 0, 999}), SURFACE::NOWHERE);
  // Without ground below, the height becomes 1000 instead of staying at 5, so a caller can't take
  // the result for a place on the ground.
  EXPECT_EQ(terrain.GetSnappedPos({0, 5, 999}, true), (Vector3{0, 1000, 999}));

  SURFACE type;
  ASSERT_TRUE(terrain.CastTerrain({0, 9, 200}, Vector3{0.6f, -0.8f, 0}, 20, hits, type));
  EXPECT_GT(terrain.GetSmoothNormal(hits[0]).y, 0.9f);
  // Without a triangle there are no corner normals to blend, and the answer is straight up.
  hits[0].TriangleIndex = -1;
  EXPECT_EQ(terrain.GetSmoothNormal(hits[0]), Vector3::Up());

  const Vector3 tee = terrain.GetBallPosOnTee();
  EXPECT_TRUE(terrain.IsTeeShot(tee, SURFACE::TEE));
  EXPECT_FALSE(terrain.IsTeeShot(tee, SURFACE::FAIRWAY));
  // The tee is compared closely: a millimetre higher is no longer a tee shot.
  EXPECT_FALSE(terrain.IsTeeShot(tee + Vector3{0, 0.001f, 0}, SURFACE::TEE));
}

TEST_F(CourseTest, AHoleWithoutACupHasNoGapInItsGround) {
  SceneObject::Create("bare").Add<TerrainModelREF>();
  terrain.Init(1);
  SurfaceInfo info;
  HOLE_TERRAIN_TYPE place;
  ASSERT_TRUE(terrain.GetPosInfo({0, 9, 0}, info, place));
  EXPECT_EQ(info.Type, SURFACE::TEE);
}

TEST_F(CourseTest, TheNextHolesModelOutlivesTheLast) {
  const Ref<TerrainModelREF> old = SceneObject::FindFirst<TerrainModelREF>();
  SceneObject::Create("next").Add<TerrainModelREF>();
  // The old model goes after the new one has been added, so its removal must not take the new
  // one's registration with it.
  old->Object().Destroy();
  stage.Frames();
  // The new model was never initialised. Queries then answer NOWHERE, while selecting the model
  // still works.
  EXPECT_FALSE(terrain.AleadyInitModel());
  EXPECT_EQ(terrain.GetTerrainType(cup), SURFACE::NOWHERE);
  EXPECT_NO_THROW(terrain.SetCurModel(TERRAIN_MODEL::REF));
}

TEST_F(CourseTest, AnyModelFindsTheNearestMeshAndCanStandInForAnother) {
  SceneObject::Create("flat").Add<TerrainModelFlat>();
  terrain.RegisterModel<TerrainModelFlat>(TERRAIN_MODEL::NO_HOLE);
  terrain.SetCurModel(TERRAIN_MODEL::NO_HOLE);
  EXPECT_EQ(terrain.GetHolePos(), Vector3::One());
  std::array<RaycastHit, 3> hits;
  const Vector3 above = cup + Vector3{2, 50, 0};
  ASSERT_TRUE(SceneObject::FindFirst<TerrainModelFlat>()->RaycastModel(above, Vector3::Down(), hits, 100,
                                                                       Layers::MASK_TERRAIN));
  // The green is level around the pin, so 2 m beside the cup the ray falls 50 m as well. A mesh
  // further down would give a larger distance.
  EXPECT_NEAR(hits[0].Distance, 50, 0.1f);
}
