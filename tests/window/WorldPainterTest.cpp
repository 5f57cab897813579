/*
 * Each test sets up a small scene before an eye at the origin, has the painter draw it into a
 * square target and checks colours read back from there. Most compare calls of seen(), which
 * paints and returns the middle pixel, before and after one change to the scene. The tests of the
 * resting eye and of the pole call glReadPixels themselves, after many slow frames or for a row of
 * pixels. The window is shared by all tests, while the other fixture members are made anew for
 * each.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "sim/holes/Shapes.hpp"
#include "support/Stage.hpp"
#include "window/Window.hpp"
#include "window/WorldPainter.hpp"

namespace {

// Brings the colour that an eye in the middle of the world sees right ahead.
class WorldPainterTest : public testing::Test {
 protected:
  static constexpr int side = 64;
  Stage stage;
  DeviceFacts facts;
  UseHost<DeviceFacts> use{facts};
  const Window& window = screen();
  DrawTarget target{side, side};
  WorldPainter painter;
  Camera& eye = SceneObject::Create("Eye").Add<Camera>();

  static const Window& screen() {
    static const Window& one = *new Window(side, side, true);  // never closed, as some drivers leak
    return one;
  }
  // At eye height the triangle spans x from -4.5 to 4.5, so it covers the middle pixel. The scene
  // object is called Wall in each case; the name passed in goes to the mesh alone.
  static SceneObject& wall(float away, int layer = 0, std::string name = "Wall") {
    const auto mesh = Ptr<Mesh>::Make();
    mesh->Name = std::move(name);
    mesh->Vertices = {{-9, -9, away}, {0, 9, away}, {9, -9, away}};
    mesh->SubMeshes = {{0, 1, 2}};
    SceneObject& object = SceneObject::Create("Wall");
    object.SetLayer(layer);
    object.Add<MeshFilter>().Mesh = mesh;
    object.Add<MeshRenderer>();
    return object;
  }
  std::array<std::uint8_t, 4> seen() {
    target.Use();
    painter.Paint(eye, {side, side});
    std::array<std::uint8_t, 4> pixel{};
    glReadPixels(side / 2, side / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel;
  }
};

}  // namespace

// The gauge of a swing needs this: a slope must not hide it, but the ball does.
TEST_F(WorldPainterTest, DrawsLayersOfASecondCameraOverTheWorld) {
  constexpr int gauge = 18, ball = 9;
  wall(3, 0);
  SceneObject& nearer = wall(5, ball);
  nearer.SetActive(false);
  TrailRenderer& line = SceneObject::Create("Line").Add<TrailRenderer>();
  line.Object().SetLayer(gauge);
  for (const float x : {-2.0f, 2.0f}) line.Points.push_back({.Position = {x, 0, 6}, .Color = {1, 0, 0, 1}});
  // Bit 18 is cleared here and set for the second camera, so that one alone draws the line, while
  // both draw the ball's layer. The wall at 3 stands before the line at 6 but isn't in the second
  // camera's mask.
  eye.Mask = ~(1U << gauge);
  Camera& over = SceneObject::Create("Over", &eye.Object()).Add<Camera>();
  over.Mask = 1U << gauge | 1U << ball;
  over.DrawsOver = true;

  const auto isRed = [&] {
    const auto pixel = seen();
    return pixel[0] > 200 && pixel[1] < 60;
  };
  EXPECT_TRUE(isRed());
  nearer.SetActive(true);
  EXPECT_FALSE(isRed()) << "the ball is before it";
  nearer.SetActive(false);
  over.SetEnabled(false);
  EXPECT_FALSE(isRed());
}

TEST_F(WorldPainterTest, ShowsHalfOfTheHiddenBallThroughATrunk) {
  wall(3, 0, "Trunk");
  const int trunk = seen()[2];
  SceneObject& ball = wall(5, 0, "BallBehind");
  const int both = seen()[2];
  ball.Get<MeshFilter>()->Mesh = nullptr;
  EXPECT_GT(both, trunk + 25);
  EXPECT_EQ(seen()[2], trunk);
}

TEST_F(WorldPainterTest, LooksPastATrunkRightBeforeTheEye) {
  wall(5, 0, "BUNKER");
  const auto sand = seen();
  SceneObject& trunk = wall(1, 0, "Trunk");
  EXPECT_EQ(seen(), sand);
  // The position adds to the mesh's own depth of 1: at 2 the trunk stands at 3, before the sand at
  // 5, and at 5 it stands at 6, behind it.
  trunk.SetPosition({0, 0, 2});
  EXPECT_NE(seen(), sand);
  trunk.SetPosition({0, 0, 5});
  EXPECT_EQ(seen(), sand) << "in the right order";
}

TEST_F(WorldPainterTest, DrawsALineAsItsMaterialAndItsProfileSay) {
  TrailRenderer& line = SceneObject::Create("Line").Add<TrailRenderer>();
  for (const float x : {-2.0f, 2.0f}) line.Points.push_back({.Position = {x, 0, 6}, .Color = {0, 0, 1, 1}});
  EXPECT_GT(seen()[2], 200);
  line.Materials.front()->Floats["_Power"] = 1;
  EXPECT_GT(seen()[0], 200) << "a putt that runs too far";
  line.Points.front().Position.y = line.Points.back().Position.y = 0.14f;  // the lower half of the line is seen
  EXPECT_GT(seen()[0], 200);
  line.ThicknessOverLength = Curve::Constant(0.1f);
  EXPECT_LT(seen()[0], 200);
}

TEST_F(WorldPainterTest, ShowsTheSparksOfAStroke) {
  for (const bool isPart : {true, false}) {  // the system is a part of the effect, or all of it
    SceneObject& ball = SceneObject::Create("Ball");
    ball.SetPosition({0, 0, 1});
    SceneObject& effect = SceneObject::Create("EFF_HIT01", &ball);
    const int before = seen()[0];
    (isPart ? SceneObject::Create("Sparks", &effect) : effect).Add<ParticleSystem>();
    EXPECT_GT(seen()[0], before + 50) << isPart;
    // Otherwise the sparks of the first pass would already brighten the second pass's starting
    // value.
    ball.SetActive(false);
  }
}

// Ground and sky would part where the ground ends.
TEST_F(WorldPainterTest, PaintsTheGroundAnewWhenTheHazeLiftsBeforeAnEyeAtRest) {
  Display display;
  const UseHost<Display> used{display};
  wall(9, 0, "EDGE").SetLocalScale(Vector3::One() * 50);
  const auto seenAtRest = [&] {
    std::array<std::uint8_t, 4> pixel{};
    // The pixel is read only after twenty frames, as PaintSlowly may need several to finish. A
    // painter that kept its old picture of the resting eye would return the hazy blue again.
    for (int i = 0; i < 20; ++i) {
      target.Use();
      painter.IsAtRest(eye, {side, side});
      painter.PaintSlowly(eye, {side, side}, [] {});
    }
    glReadPixels(side / 2, side / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel;
  };
  const int hazy = seenAtRest()[2];
  display.FogFactor = 3;
  EXPECT_LT(seenAtRest()[2], hazy - 20);
}

// Otherwise it flickers when the eye circles round it.
TEST_F(WorldPainterTest, ShowsAPoleEquallyWideFromAllSides) {
  wall(30, 0, "EDGE");
  Shape shape("Pole");
  shape.Box({-0.01f, -9, -0.01f}, {0.01f, 9, 0.01f});
  SceneObject& pole = SceneObject::Create("Pole");
  pole.SetPosition({0.045f, 0, 10});  // a quarter of a pixel beside the middle
  pole.Add<MeshFilter>().Mesh = shape.Made();
  pole.Add<MeshRenderer>();
  // A square pole looks the same after a quarter turn, so 0 to 75 degrees are enough. Its visible
  // width grows from 0.02 to about 0.028 at 45 degrees, both far below a pixel's 0.18 at that
  // distance, yet one pixel of the eight must pass 130 each time.
  for (int turn = 0; turn < 90; turn += 15) {
    pole.SetRotation(Quaternion::Euler(0, float(turn), 0));
    seen();
    std::array<std::array<std::uint8_t, 4>, 8> row{};
    glReadPixels(side / 2 - 4, side / 2, 8, 1, GL_RGBA, GL_UNSIGNED_BYTE, row.data());
    EXPECT_EQ(std::ranges::count_if(row, [](const auto& pixel) { return pixel[2] > 130; }), 1) << turn;
  }
}
