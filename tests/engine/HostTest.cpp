/*
 * Checks the services that a host provides: device facts, preferences, data folders and the log. A
 * RecordingHost takes the place of the current host while it exists. Preferences change in memory
 * and reach the disk with Save, so the tests build a second object on the same file to see what
 * was kept. Several tests damage that file in between.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "support/RecordingHost.hpp"

TEST(Host, GivesWayToAnotherOneForAWhile) {
  const std::string shipped = Host<DeviceFacts>().Model;
  {
    RecordingHost host;
    host.Facts.Model = "Phone";
    EXPECT_EQ(Host<DeviceFacts>().Model, "Phone");
    Host<Application>().Relaunch();
    EXPECT_EQ(host.Calls, std::vector<std::string>{"relaunch"});
  }
  // The block above has ended and with it the other host, so the first one answers again.
  EXPECT_EQ(Host<DeviceFacts>().Model, shipped);
}

TEST(Preferences, KeepTheirValuesAndTypes) {
  const TemporaryFolder folder;
  const auto file = folder.Path / "new" / "preferences.json";
  Preferences first(file);
  first.SetInt("key", -5);
  first.SetFloat("volume", 1);
  first.SetText("name", "\u00E9\n\"");
  first.SetInt("gone", 1);
  first.Delete("gone");
  EXPECT_TRUE(first.Save());
  first.SetInt("key", 9);  // this change isn't saved

  const Preferences second(file);
  EXPECT_EQ(second.GetInt("key"), -5);
  EXPECT_EQ(second.GetFloat("volume"), 1);
  EXPECT_EQ(second.GetText("name"), "\u00E9\n\"");
  EXPECT_FALSE(second.Has("gone"));
  // A number isn't turned into text; a value of another type counts as absent.
  EXPECT_EQ(second.GetText("key", "other"), "other");
}

TEST(Preferences, SetADamagedFileAside) {
  const RecordingLog log;
  const TemporaryFolder folder;
  const auto file = folder.Path / "preferences.json";
  WriteFile(file, AsBytes("{\"key\": 1"));
  Preferences preferences(file);
  EXPECT_FALSE(preferences.Has("key"));
  EXPECT_TRUE(preferences.Save());
  EXPECT_EQ(AsText(ReadFile(file.string() + ".unreadable")), "{\"key\": 1");
  EXPECT_EQ(log.Lines.size(), 1u);
}

TEST(Preferences, LoseOneValueAtMostWithOneByte) {
  const RecordingLog log;
  const TemporaryFolder folder;
  const auto file = folder.Path / "preferences.json";
  Preferences first(file);
  for (const char* key : {"a", "b", "c"}) first.SetText(key, "kept");
  first.Save();
  const Bytes whole = ReadFile(file);
  // Each byte is replaced in turn by characters that can end a string, escape what follows or
  // break the structure. Whichever value that hits, the other two have to survive.
  for (std::size_t i = 0; i < whole.size(); ++i) {
    for (const char wrong : {'"', 'x', '\\', '\n', ','}) {
      Bytes damaged = whole;
      damaged[i] = std::uint8_t(wrong);
      WriteFile(file, damaged);
      const Preferences second(file);
      const int left =
          (second.GetText("a") == "kept") + (second.GetText("b") == "kept") + (second.GetText("c") == "kept");
      EXPECT_GE(left, 2) << wrong << " at " << i;
    }
  }
}

TEST(Preferences, FindWhatACutOffFileHasLostInTheOneBefore) {
  const RecordingLog log;
  const TemporaryFolder folder;
  const auto file = folder.Path / "preferences.json";
  Preferences first(file);
  first.SetText("account", "Ann");
  for (const std::size_t length : {9, 0}) {
    // Two saves put a whole file in both places, the current one and the one before. With a single
    // save, the second round might find the file that the first round cut as the one before.
    for (int i = 0; i < 2; ++i) first.Save();
    Bytes cut = ReadFile(file);
    cut.resize(length);
    WriteFile(file, cut);
    EXPECT_EQ(Preferences(file).GetText("account"), "Ann") << length;
  }
}

TEST(DataFolders, RememberTheDevice) {
  const RecordingHost host;
  const std::string id = host.Folders.DeviceId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(host.Folders.DeviceId(), id);
}

TEST(Log, TakesLinesFromAllThreads) {
  const RecordingLog log;
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([] {
      for (int line = 0; line < 250; ++line) Log::Info("line");
    });
  }
  // The lines may be counted when no thread can add to them any more; 4 times 250 makes 1000.
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(log.Lines.size(), 1000u);
}
