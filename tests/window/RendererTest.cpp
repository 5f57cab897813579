/*
 * Runs the renderer on a small real window and checks what becomes of textures that the scene no
 * longer uses. One test counts the pictures OpenGL holds, the other saves a frame right after an
 * image has changed its texture.
 */
#include <gtest/gtest.h>

#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Texture.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "window/Renderer.hpp"

namespace {

struct RendererTest : testing::Test {
  static Window& window() {
    static Window& window = *new Window(64, 64, true);  // never closed, as some drivers leak
    return window;
  }
  // Members are built from top to bottom and torn down in reverse, so the stage and the device
  // facts outlast the renderer.
  Stage stage;
  DeviceFacts facts;
  UseHost<DeviceFacts> use{facts};
  Renderer renderer{window()};
};

}  // namespace

// Each hole brings cameras of its own, some with a picture as large as the screen.
TEST_F(RendererTest, KeepsNoPictureWhoseTextureIsGone) {
  const auto film = [] {
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.Target = Ptr<Texture>::Make(Texture{"picture", 8, 8});
    return Ref(camera.Object());
  };
  // Asks OpenGL about the names 1 to 999. The count includes the renderer's own textures, so only
  // differences between two counts mean something.
  const auto pictures = [] {
    int count = 0;
    for (GLuint name = 1; name < 1000; ++name) count += glIsTexture(name);
    return count;
  };
  // This camera stays, so that what the renderer makes for a first camera is already in the count
  // before.
  film();
  stage.Frames(2);
  const int before = pictures();
  const Ref<SceneObject> passing[] = {film(), film()};
  stage.Frames();
  EXPECT_EQ(pictures(), before + 2);
  for (const Ref<SceneObject>& one : passing) one->Destroy();
  stage.Frames(2);
  EXPECT_EQ(pictures(), before);
}

TEST_F(RendererTest, TakesAStillPictureOfWhatWasShownAndIsGone) {
  const TemporaryFolder folder;
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  RawImage& image = SceneObject::Create("image", &canvas).Add<RawImage>();
  image.Texture = Ptr<Texture>::Make(Texture{.File = {1}});
  stage.Frames(3);
  image.Texture = Ptr<Texture>::Make(Texture{.IsStill = true});
  renderer.SaveNext(folder.Path / "picture.png");  // is painted as with a graphics chip, which keeps no last frame
  stage.Frames();
  // Only the file's existence is checked, not what it shows.
  EXPECT_TRUE(std::filesystem::exists(folder.Path / "picture.png"));
}
