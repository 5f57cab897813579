#include <gtest/gtest.h>

#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Texture.hpp"
#include "support/Stage.hpp"
#include "window/Renderer.hpp"

// Each hole brings cameras of its own, some with a picture as large as the screen.
TEST(Renderer, KeepsNoPictureWhoseTextureIsGone) {
  Stage stage;
  DeviceFacts facts;
  const UseHost<DeviceFacts> use(facts);
  static Window& window = *new Window(64, 64, true);  // never closed, as some drivers leak
  const Renderer renderer(window);
  const auto film = [] {
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.Target = Ptr<Texture>::Make(Texture{"picture", 8, 8});
    return Ref(camera.Object());
  };
  const auto pictures = [] {
    int count = 0;
    for (GLuint name = 1; name < 1000; ++name) count += glIsTexture(name);
    return count;
  };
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
