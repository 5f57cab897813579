/*
 * Checks sound from the written plan to the mixed samples. Plans are read and rendered, a mixer
 * plays a clip from an audio source, and at last the sounds of the sample content are rendered one
 * by one. The tests judge samples by two measures, the loudest one and the number of sign changes,
 * which stand for volume and pitch.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.hpp"
#include "engine/text/Text.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SoundManager.hpp"
#include "window/Speaker.hpp"

using namespace testing;

namespace {

float loudest(std::span<const float> samples) {
  float most = 0;
  for (const float sample : samples) most = std::max(most, std::abs(sample));
  return most;
}

// For plans that should be right: a problem fails the test but doesn't end it.
SoundPlan read(std::string_view text) {
  std::vector<SoundPlan::Problem> problems;
  SoundPlan plan = SoundPlan::Read(text, problems);
  for (const auto& problem : problems) ADD_FAILURE() << problem.What;
  return plan;
}

// A sine changes its sign twice in a cycle, so one second of 440 Hz gives about 880. Zero counts
// as positive.
int crossings(std::span<const float> samples) {
  int count = 0;
  for (std::size_t i = 1; i < samples.size(); ++i) count += (samples[i - 1] < 0) != (samples[i] < 0);
  return count;
}

struct MixerTest : Test {
  Stage stage;
  Mixer mixer;
  AudioSource& source = SceneObject::Create("radio").Add<AudioSource>();
  UseHost<AudioDevice> use{mixer};

  MixerTest() {
    // The second tone would last until 0.75 s, but the plan's own length of 0.5 s comes first.
    const auto plan = Ptr<SoundPlan>::Make(read("length 0.5\nsine 0 0.5 0.5 440\nsine 0.25 0.5 0.5 440"));
    source.Clip = {"hum", plan->Length(), plan};
  }
  // Takes the next samples from the mixer, so calls follow each other in time. Calling it without
  // using the result skips that stretch.
  std::vector<float> hear(float seconds) {
    std::vector<float> samples(std::size_t(seconds * Mixer::Rate));
    mixer.Mix(samples);
    return samples;
  }
};

}  // namespace

TEST(SoundPlan, TurnsWordsIntoTones) {
  const std::vector<float> tone = read("sine 0 1 0.5 A4").Render(8000);
  ASSERT_EQ(tone.size(), 8000u);
  EXPECT_NEAR(crossings(tone), 880, 4);
  EXPECT_NEAR(loudest(tone), 0.5f, 0.05f);
  EXPECT_EQ(read("tune bell 0 0.25 0.2 C5 - Bb5").Length(), 1);
}

TEST(SoundPlan, SaysWhatItCantRead) {
  std::vector<SoundPlan::Problem> problems;
  // Just the first of the eleven lines is right. Each of the others is reported once, with lines
  // counted from 1, and adds nothing to the length: it stays 1 in spite of the 1e9.
  const SoundPlan plan = SoundPlan::Read(
      "sine 0 1 0.5 440\ntrumpet 0 1 1 440\nsine 0 1\nsine 0 -1 1 440\nsine 0 1 1 H4\n"
      "sine 0 0 1 440\ntune\ntune sine 0 1 1 C5 H5\nlength x\nsine 0 1e9 1 440\nnoise 0 1 1 440 440 2",
      problems);
  std::vector<int> lines;
  for (const auto& problem : problems) lines.push_back(problem.Line);
  EXPECT_THAT(lines, ElementsAre(2, 3, 4, 5, 6, 7, 8, 9, 10, 11));
  EXPECT_EQ(plan.Length(), 1);
}

TEST_F(MixerTest, PlaysOnceOrRound) {
  source.Play();
  EXPECT_GT(loudest(hear(0.4f)), 0.2f);
  hear(0.2f);
  // After 0.4 + 0.2 s the clip of half a second is over.
  EXPECT_EQ(loudest(hear(0.1f)), 0);
  source.Loop = true;
  source.Play();
  // Ten times the length of the clip, so what is heard next must come from a repeat.
  hear(5);
  EXPECT_GT(loudest(hear(0.5f)), 0.2f);
  source.Stop();
  hear(0.1f);  // the sound fades within a moment
  EXPECT_EQ(loudest(hear(0.1f)), 0);
}

TEST_F(MixerTest, FollowsVolumeAndPitchWhileItPlays) {
  source.Loop = true;
  source.Play();
  const int usual = crossings(hear(0.5f));
  source.Pitch = 2;
  // Changes to the source reach a sound that is already playing through Follow, so it is called
  // after each of them.
  mixer.Follow();
  EXPECT_NEAR(crossings(hear(0.5f)), 2 * usual, 8);
  source.Mute = true;
  mixer.Follow();
  hear(0.1f);
  EXPECT_EQ(loudest(hear(0.5f)), 0);
  source.Object().Destroy();
  stage.Frames();
  // The source is gone while its sound still loops. Nothing is compared here; Follow just has to
  // cope with that.
  mixer.Follow();
}

// The content has a sound for every key that the client plays, and none is so loud that it is cut.
TEST(SampleSounds, CanAllBeHeard) {
  RecordingHost host;
  Stage stage;
  UseSampleContent();
  const auto table = TheTables().TbSounds();
  Assets assets(DataFolders{.Content = "content"});
  const UseHost<Assets> use(assets);
  std::set<std::string> keys;
  for (const auto& [index, sound] : *table) {
    keys.insert(sound->StringName.OrEmpty());
    const AudioClip clip = SoundManager::GetResourcesLoad(sound->FileName01.OrEmpty());
    ASSERT_TRUE(clip) << sound->StringName.OrEmpty();
    const float volume = loudest(clip.Plan->Render(8000));
    EXPECT_THAT(volume, AllOf(Gt(0.05f), Lt(1.5f))) << clip.Name;
  }
  // The check goes one way: each key but END needs a row in the table, while the table may hold
  // more.
  for (const Enumerator& key : Enumerators<SoundKeys>()) {
    if (key.Name != "END") {
      EXPECT_THAT(keys, Contains(std::string(key.Name)));
    }
  }
}
