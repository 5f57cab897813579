/*
 * Checks three helpers of the shows on a bare Stage: a magnet that pulls objects to a point, clips
 * that hold or shorten a Director's timeline, and a recognizer that ignores a resting finger. Each
 * test lets a little time pass and then looks at the state, so the order of waiting and checking
 * matters.
 */
#include <gtest/gtest.h>

#include "engine/ui/Touches.hpp"
#include "support/Stage.hpp"
#include "ui/ParticleMagnet.hpp"
#include "view3d/Clips.hpp"
#include "view3d/DragRecognizer.hpp"

TEST(ParticleMagnet, PullsEachParticleByItselfAndTellsOfTheFirst) {
  Stage stage;
  ParticleMagnet& magnet = stage.Add<ParticleMagnet>();
  magnet.waitTime = 0;
  const Ref<SceneObject> object = magnet.Object(), nearer = SceneObject::Create("nearer", object.Get()),
                         farther = SceneObject::Create("farther", object.Get());
  nearer->SetPosition({0.15f, 0, 0});
  farther->SetPosition({100, 0, 0});
  int arrivals = 0, ends = 0;
  magnet.whenParticleLastMove = [&](Vector3) { ++arrivals; };
  magnet.StartMagnet(
      {}, 1, [&] { ++ends; }, false);
  // The loop stops as soon as the nearer one has arrived, which is the moment when the farther one
  // must still be on its way.
  for (int i = 0; i < 100 && nearer->IsActive(); ++i) stage.Frames();
  EXPECT_TRUE(farther->IsActive());
  EXPECT_GT(farther->Position().x, 1);
  EXPECT_EQ(ends, 0);
  stage.Seconds(2);
  // The magnet's object is destroyed at the end, which empties the Ref.
  EXPECT_FALSE(object);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(ends, 1);
}

TEST(Clips, HoldTheShowAndMayBeLeftOut) {
  Stage stage;
  Director& show = stage.Add<Director>();
  show.Length = 10;
  // The null pointer is never read; its type alone tells the lambda which clip to create.
  const auto add = [&]<class Clip>(Clip*, float from, float length) -> Clip& {
    Clip& clip = SceneObject::Create("clip", &show.Object()).Add<Clip>();
    clip.Seconds = from;
    clip.Length = length;
    return clip;
  };
  SceneObject& door = SceneObject::Create("door");
  add(static_cast<DirectorPauseClip*>(nullptr), 1, 0).WaitObject = door;
  SceneObject& text = SceneObject::Create("text");
  text.SetActive(false);
  add(static_cast<ActiveClip*>(nullptr), 2, 1).object = text;
  add(static_cast<JumpOrWaitClip*>(nullptr), 4, 5).AddAction([] { return JumpOrWaitClip::STATE_JUMP::JUMP; });

  show.Play();
  stage.Seconds(5);
  // The timeline stands at 1 of 10 although five seconds have passed.
  EXPECT_NEAR(show.TimeLeft(), 9, 0.03f) << "waits for the door";
  door.SetActive(false);
  stage.Seconds(1.5f);
  EXPECT_TRUE(text.IsActive());
  stage.Seconds(1);
  EXPECT_FALSE(text.IsActive());
  stage.Seconds(1);
  // From 1 the show ran 3.5 seconds to 4.5, and the clip at 4 skipped its length of 5, so it
  // stands near 9.5.
  EXPECT_LT(show.TimeLeft(), 1) << "five seconds were left out";
}

TEST(DragRecognizer, LeavesOutAFingerThatRests) {
  Stage stage;
  DragRecognizer pan(0);
  pan.MinWaitDistCm = 0.5f;
  pan.mMaxWaitTime = 0.3f;
  int told = 0;
  const Subscription listening = pan.Recognized.Subscribe([&] { ++told; });
  const float cm = GestureRecognizer::PixelsPerCm();
  Vector2 finger{100, 100};
  const auto move = [&](float byCm) {
    finger.x += byCm * cm;
    Touches::Move(finger);
    stage.Frames();
    pan.Update();
    // Returns how often the drag was told during this move alone, and starts again at 0.
    return std::exchange(told, 0);
  };
  Touches::Press(finger);
  stage.Frames();
  pan.Update();
  EXPECT_EQ(move(0.2f), 1);
  // Thirty moves add up to 0.03 cm, far below the 0.5 cm that wake a resting finger.
  for (int i = 0; i < 30; ++i) move(0.001f);
  EXPECT_EQ(move(0.01f), 0) << "trembles";
  EXPECT_EQ(move(0.6f), 1);
}
