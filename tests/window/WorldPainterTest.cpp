#include <gtest/gtest.h>

#include <array>

#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "support/Stage.hpp"
#include "window/Window.hpp"
#include "window/WorldPainter.hpp"

// What the gauge of a swing needs: a slope must not hide it, but the ball does.
TEST(WorldPainter, DrawsLayersOfASecondCameraOverTheWorld) {
  constexpr int side = 64, gauge = 18, ball = 9;
  Stage stage;
  DeviceFacts facts;
  const UseHost<DeviceFacts> use(facts);
  [[maybe_unused]] static const Window& window = *new Window(side, side, true);  // never closed: some drivers leak
  const DrawTarget target(side, side);
  WorldPainter painter;
  const auto wall = [](float away, int layer) -> SceneObject& {
    const auto mesh = Ptr<Mesh>::Make();
    mesh->Vertices = {{-9, -9, away}, {0, 9, away}, {9, -9, away}};
    mesh->SubMeshes = {{0, 1, 2}};
    SceneObject& object = SceneObject::Create("Wall");
    object.SetLayer(layer);
    object.Add<MeshFilter>().Mesh = mesh;
    object.Add<MeshRenderer>();
    return object;
  };
  wall(3, 0);
  SceneObject& nearer = wall(5, ball);
  nearer.SetActive(false);
  TrailRenderer& line = SceneObject::Create("Line").Add<TrailRenderer>();
  line.Object().SetLayer(gauge);
  for (const float x : {-2.0f, 2.0f}) line.Points.push_back({.Position = {x, 0, 6}, .Color = {1, 0, 0, 1}});
  Camera& eye = SceneObject::Create("Eye").Add<Camera>();
  eye.Mask = ~(1U << gauge);
  Camera& over = SceneObject::Create("Over", &eye.Object()).Add<Camera>();
  over.Mask = 1U << gauge | 1U << ball;
  over.DrawsOver = true;

  const auto isRed = [&] {
    target.Use();
    painter.Paint(eye, {side, side});
    std::array<std::uint8_t, 4> pixel{};
    glReadPixels(side / 2, side / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel[0] > 200 && pixel[1] < 60;
  };
  EXPECT_TRUE(isRed());
  nearer.SetActive(true);
  EXPECT_FALSE(isRed()) << "the ball is before it";
  nearer.SetActive(false);
  over.SetEnabled(false);
  EXPECT_FALSE(isRed());
}
