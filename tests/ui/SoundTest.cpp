/*
 * Plays sounds through the real sound manager into a speaker that writes down clip names and
 * volumes. The fixture first puts a small sound table and two clips in place, then lets the stage
 * run a frame. The tests trigger sounds by table name, directly or through players, triggers and
 * buttons, and check both the list of what was played and the state of the sources.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Text.hpp"
#include "gameclient/OptionData.hpp"
#include "support/CurrentScene.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SoundEvents.hpp"
#include "ui/SoundManager.hpp"
#include "ui/SoundPlayers.hpp"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps what is played, with its volume.
struct RecordingSpeaker : AudioDevice {
  void Play(const AudioSource& source) override {
    Played.push_back(source.Clip.Name + " " + ToText(source.Volume, "0.##"));
  }
  std::vector<std::string> Played;
  UseHost<AudioDevice> Use{*this};
};

struct SoundTest : testing::Test {
  // The stage belongs to the table files, so this member must stay ahead of the references and
  // objects that are made from it.
  TableFiles files;
  Stage& stage = files.OnStage;
  RecordingSpeaker speaker;
  SoundManager& sounds = stage.Make<SoundManager>();

  SoundTest() {
    Table<golf::TbSound> table;
    // A row without the second file name stays silent even if it has a sixth one. The SILENT row
    // below relies on that.
    const auto add = [&](const char* name, float volume, const char* file, const char* sixth = nullptr) {
      golf::TbSound sound;
      sound.StringName = name;
      sound.Volume = volume;
      if (file) sound.FileName02 = file;
      if (sixth) sound.FileName06 = sixth;
      table.Add(std::int32_t(table.size()), Ptr<golf::TbSound>::Make(sound));
    };
    add("CLICK", 0.5f, "click");
    add("SILENT", 1, nullptr, "click");
    add("THEME", 0.5f, "theme");
    files.Put<golf::TbSound>(table);
    Host<Assets>().AddResource("Sounds/SoundEffect/click.sound", Bytes("length 0.5"));
    Host<Assets>().AddResource("Sounds/BGM/theme.sound", Bytes("length 60"));
    stage.Frames();
  }
  // Hands over the list and empties it, so each check sees only what was played since the last
  // call.
  std::vector<std::string> played() { return std::exchange(speaker.Played, {}); }
  std::size_t playing() { return sounds.Object().All<SoundObject>().size(); }
};

}  // namespace

TEST_F(SoundTest, PlaysEffectsSideBySideUntilTheirEnd) {
  // The volume of the row is multiplied by the one passed in: 0.5 * 0.5 gives the 0.25 expected
  // below. Each of the seven calls gets its own SoundObject, so none cuts another off.
  for (int i = 0; i < 7; ++i) sounds.PlayEffectSound("CLICK", false, false, 0.5f);
  for (const char* silent : {"SILENT", "UNKNOWN", ""}) sounds.PlayEffectSound(silent);
  EXPECT_THAT(played(), testing::Each("click 0.25"));
  EXPECT_EQ(playing(), 7u);
  stage.Seconds(0.52f);
  EXPECT_EQ(playing(), 0u);

  // With the third argument set the sound repeats: it is still there after 2 seconds although the
  // clip lasts half a second.
  sounds.PlayEffectSound("CLICK", false, true);
  stage.Seconds(2);
  EXPECT_EQ(playing(), 1u);
  OptionData::SetSoundEfx(false);
  played();
  // Switching effects off blocks new ones but leaves the repeating one in place, hence still one
  // object.
  sounds.PlayEffectSound("CLICK");
  EXPECT_THAT(played(), IsEmpty());
  EXPECT_EQ(playing(), 1u);
}

TEST_F(SoundTest, MusicFadesUntilItsProgressReachesItsVolume) {
  EXPECT_FALSE(sounds.PlayBgmSound("UNKNOWN"));
  EXPECT_TRUE(sounds.PlayBgmSound("THEME"));
  // While fading in, the progress grows by 0.5 a second and scales the volume: 0.45 * 0.5 is
  // 0.225. The fade ends once the progress reaches the volume of the row, not 1, so at 1.04
  // seconds the volume jumps from about 0.26 to 0.5.
  stage.Seconds(0.9f);
  EXPECT_NEAR(sounds.bgmSource->Volume, 0.225f, 0.001f);
  stage.Seconds(0.14f);
  EXPECT_EQ(sounds.bgmSource->Volume, 0.5f);
  sounds.StopBgmSlow();
  // Fading out runs at twice that pace: after 0.4 seconds 0.6 * 0.5 is left. Past 0.5 the music
  // stops and the source gets its full volume back for the next start.
  stage.Seconds(0.4f);
  EXPECT_NEAR(sounds.bgmSource->Volume, 0.3f, 0.001f);
  stage.Seconds(0.12f);
  EXPECT_FALSE(sounds.bgmSource->IsPlaying());
  EXPECT_EQ(sounds.bgmSource->Volume, 0.5f);
}

TEST_F(SoundTest, MusicFollowsItsSwitchAndTheSecondChannelTheCourse) {
  CurrentScene scene;
  OptionData::SetBgm(false);
  // Music that is switched off still counts as started. The theme is remembered and begins when
  // the switch goes on, while the second channel stays silent outside the GAME scene.
  EXPECT_TRUE(sounds.PlayBgmSound("THEME"));
  sounds.PlayBgm2Sound("THEME");
  EXPECT_THAT(played(), IsEmpty());
  OptionData::SetBgm(true);
  EXPECT_TRUE(sounds.bgmSource->IsPlaying());
  EXPECT_FALSE(sounds.bgmSource2->IsPlaying());
  scene = SCENE_TYPE::GAME;
  sounds.SetBgmNotExist();
  sounds.StopBgmAll();
  sounds.StartBgmAll();
  EXPECT_FALSE(sounds.bgmSource->IsPlaying());
  EXPECT_TRUE(sounds.bgmSource2->IsPlaying());
}

TEST_F(SoundTest, APlayersOwnSourceComesBackWithTheSwitch) {
  // The using declaration makes the inherited method callable from the test.
  struct Player : SoundPlayerBase {
    using SoundPlayerBase::PlayEfxSoundSingleSource;
  };
  Player& player = stage.Make<Player>();
  stage.Frames();
  player.PlayEfxSoundSingleSource("CLICK");
  // The player's own source is muted through its volume, and switching effects on restores the 0.5
  // of the row.
  OptionData::SetSoundEfx(false);
  EXPECT_EQ(player.audioSource->Volume, 0);
  OptionData::SetSoundEfx(true);
  EXPECT_EQ(player.audioSource->Volume, 0.5f);
}

TEST_F(SoundTest, AnimationsAndButtonsAskForSoundsByName) {
  Button& button = stage.Make<Button>();
  button.Object().Add<SoundTrigger>();
  button.SetActive(false);
  // This listener is added before the sound component, so the button may already be destroyed when
  // the click sound is due. It must play all the same.
  button.Listen(button.Clicked, [&] { button.Object().Destroy(); });  // such a button closes its own popup
  button.Object().Add<UiButtonSound>().soundName = "CLICK";
  button.SetActive(true);
  AnimationEvent event{"SoundFire", 0, "THEME"};
  button.Object().Get<AnimationEventHandler>()->OnAnimationEvent(event);
  button.Tap();
  EXPECT_THAT(played(), ElementsAre("theme 0.5", "click 0.5"));
}
