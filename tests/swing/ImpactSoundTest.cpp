#include <gtest/gtest.h>

#include "engine/assets/Assets.hpp"
#include "swing/ImpactSoundPlayer.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SoundManager.hpp"

TEST(ImpactSound, OfTheDragEndsHalfASecondAfterTheLastChange) {
  TableFiles files;
  Stage& stage = files.OnStage;
  stage.Make<SoundManager>();
  Table<golf::TbSound> table;
  golf::TbSound sound;
  sound.StringName = "BALL_PULL_03";
  sound.Volume = 1;
  sound.FileName01 = "click";
  table.Add(0, Ptr<golf::TbSound>::Make(sound));
  files.Put<golf::TbSound>(table);
  Host<Assets>().AddResource("Sounds/SoundEffect/click.sound", Bytes("length 0.5"));
  stage.Frames();

  ImpactSoundPlayer& player = stage.Make<ImpactSoundPlayer>();
  stage.Frames();
  player.gaugeImpact->WhenPowerChanged = 0.9f;
  EXPECT_FALSE(player.audioSource->Clip);
  player.gaugeImpact->WhenPowerChanged = 1.1f;
  stage.Seconds(0.4f);
  player.gaugeImpact->WhenPowerChanged = 1.12f;  // too little
  EXPECT_TRUE(player.audioSource->Clip);
  stage.Seconds(0.12f);
  EXPECT_FALSE(player.audioSource->Clip);
}
