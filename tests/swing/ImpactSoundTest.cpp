/*
 * Plays the sound of drawing the gauge and checks when it starts, changes and stops. SetUp fills
 * the sound table and registers the clips on the stage before it makes the player, and runs frames
 * after each step. The tests then set the gauge's power through draw() and read the clip's name
 * through heard(), where an empty name means silence.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.hpp"
#include "swing/ImpactSoundPlayer.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SoundManager.hpp"

class ImpactSound : public testing::Test {
 protected:
  TableFiles files;
  // Refers into files, so it has to be declared after it.
  Stage& stage = files.OnStage;
  Ref<ImpactSoundPlayer> player;

  void SetUp() override {
    stage.Make<SoundManager>();
    Table<golf::TbSound> table;
    for (const int number : {2, 3, 4}) {
      golf::TbSound sound;
      sound.StringName = "BALL_PULL_0" + std::to_string(number);
      sound.Volume = 1;
      sound.FileName01 = "click" + std::to_string(number);
      table.Add(number, Ptr<golf::TbSound>::Make(sound));
      Host<Assets>().AddResource("Sounds/SoundEffect/click" + std::to_string(number) + ".sound", Bytes("length 0.5"));
    }
    files.Put<golf::TbSound>(table);
    stage.Frames();
    player = stage.Make<ImpactSoundPlayer>();
    stage.Frames();
  }
  std::string heard() const { return player->audioSource->Clip.Name; }
  void draw(float power) { player->gaugeImpact->WhenPowerChanged = power; }
};

TEST_F(ImpactSound, OfTheDragEndsHalfASecondAfterTheLastChange) {
  draw(1.1f);
  stage.Seconds(0.4f);
  // The sound started at 0 s and is silent by 0.52 s. Had this change counted, it would have
  // lasted until 0.9 s.
  draw(1.12f);  // the change is too small to count
  EXPECT_NE(heard(), "");
  stage.Seconds(0.12f);
  EXPECT_EQ(heard(), "");
}

TEST_F(ImpactSound, OfTheDragChangesWithItsPowerAndEndsWithTheShot) {
  draw(0.95f);
  const std::string below = heard();
  draw(1.1f);
  EXPECT_NE(below, "");
  EXPECT_NE(heard(), below);
  player->gaugeImpact->WhenEndDrag.Raise({});
  EXPECT_EQ(heard(), "");
}
