/*
 * Checks covers that fade on the screen, a still picture that grows while it fades, and a mask
 * that shows its contents late. The tests start a fade, let a counted time pass and look at what
 * is visible just before and just after the expected end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Texture.hpp"
#include "support/Stage.hpp"
#include "ui/ScreenFades.hpp"

namespace {

struct ScreenFadesTest : testing::Test {
  Stage stage;
  int completed = 0;

  FadeScreen& makeFade() {
    FadeScreen& fade = stage.Make<FadeScreen>();
    fade.Listen(fade.WhenCompleted(), [this] { ++completed; });
    return fade;
  }
};

}  // namespace

TEST_F(ScreenFadesTest, ACoverGoesWhenItsFadeEnds) {
  FadeScreen& fade = makeFade();
  EXPECT_FALSE(fade.StartFadeIn(SCENE_TYPE::TITLE));
  EXPECT_TRUE(fade.StartFadeIn(SCENE_TYPE::HOME));
  // A fade that is still running refuses a new one.
  EXPECT_FALSE(fade.StartFadeIn(SCENE_TYPE::HOME));
  stage.Seconds(0.98f);
  EXPECT_TRUE(fade.image->IsActive());
  stage.Frames(2);
  EXPECT_FALSE(fade.image->IsActive());
  // The alpha is put back once the image is hidden, ready for the next cover.
  EXPECT_EQ(fade.image->Alpha(), 1);
  EXPECT_EQ(completed, 1);

  // With true the fade takes about two seconds and ends transparent.
  EXPECT_TRUE(fade.StartFadeIn(SCENE_TYPE::HOME, nullptr, true));
  stage.Seconds(1.5f);
  EXPECT_TRUE(fade.image->IsActive());
  stage.Seconds(0.6f);
  EXPECT_EQ(completed, 2);
  EXPECT_EQ(fade.image->Alpha(), 0);
}

TEST_F(ScreenFadesTest, ACoverStaysWithTheObjectThatItFollows) {
  FadeScreen& fade = makeFade();
  SceneObject& loading = SceneObject::Create("loading");
  EXPECT_TRUE(fade.StartFadeIn(SCENE_TYPE::GAME, loading));
  stage.Seconds(3);
  // The fade itself is complete, but the image stays until the followed object is off, and a few
  // frames more.
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(fade.image->IsActive());
  loading.SetActive(false);
  stage.Frames(2);
  EXPECT_TRUE(fade.image->IsActive());
  stage.Frames(1);
  EXPECT_FALSE(fade.image->IsActive());
  EXPECT_TRUE(fade.StartFadeIn(SCENE_TYPE::GAME));
}

TEST_F(ScreenFadesTest, AStillPictureFadesOutWhileItGrows) {
  UIIntroCameraFade& fade = stage.Make<UIIntroCameraFade>();
  Camera& camera = stage.Add<Camera>();
  // The fade must not slow down with the game: 4 of its 10 frames at full speed give 1 + 0.4 * 0.5
  // = 1.2.
  Time::SetScale(0.1f);
  fade.StartRoutine(fade.FadeOut(Ref(camera), 0.2f, 0.5f));
  EXPECT_EQ(SceneObject::Find("TempCamera")->Get<Camera>()->Renders, 1);
  EXPECT_FALSE(camera.Target);
  stage.Frames(4);
  EXPECT_NEAR(fade.CaptureTexture->Object().LocalScale().x, 1.2f, 0.001f);
  stage.Frames(8);
  EXPECT_FALSE(fade.CaptureTexture->IsActive());
  EXPECT_EQ(fade.CaptureTexture->Object().LocalScale(), Vector3::One());
}

TEST_F(ScreenFadesTest, AMaskShowsItsContentsAfterAWhile) {
  UiMaskSlowActivator& mask = stage.Make<UiMaskSlowActivator>();
  const auto shown = [&] { return mask.activeSlowlyObjects[0]->IsActiveSelf(); };
  stage.Seconds(0.9f);
  EXPECT_FALSE(shown());
  mask.SetActive(false);
  mask.SetActive(true);
  stage.Seconds(0.9f);
  // Switching off starts the wait again; otherwise 1.8 seconds would have been enough.
  EXPECT_FALSE(shown());
  stage.Seconds(0.2f);
  EXPECT_TRUE(shown());
}
