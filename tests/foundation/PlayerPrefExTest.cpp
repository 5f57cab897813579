/*
 * Checks settings kept per player and the lines that the logging helpers write. The first test
 * changes the UID between calls and reads the file back through a second Preferences object, while
 * the second compares the whole recorded log at its end.
 */
#include <gtest/gtest.h>

#include "foundation/LocalPlayer.hpp"
#include "foundation/LogOut.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

TEST(PlayerPrefEx, KeepsValuesForEachPlayerAndSavesThemAtOnce) {
  RecordingHost host;
  const Stage stage;
  const auto file = host.Folder.Path / "preferences";
  Preferences onDisk(file);
  const UseHost<Preferences> use(onDisk);

  LocalPlayer::Instance().UID = 42;
  PlayerPrefEx::SetPersonalInt("practice", 1);
  PlayerPrefEx::SetPersonalString("name", "Ann");
  // A fresh Preferences reads the file itself, so the value must already be saved. The key is the
  // UID followed by the name, here 42 and practice.
  EXPECT_EQ(Preferences(file).GetInt("42practice"), 1);
  EXPECT_EQ(Preferences(file).GetText("42name"), "Ann");

  LocalPlayer::Instance().UID = 43;
  EXPECT_FALSE(PlayerPrefEx::HasPersonalKey("practice"));
  EXPECT_EQ(PlayerPrefEx::GetPersonalInt("practice", 7), 7);
  EXPECT_EQ(PlayerPrefEx::GetPersonalString("name", "none"), "none");

  LocalPlayer::Instance().UID = 42;
  PlayerPrefEx::DeletePersonalKey("practice");
  EXPECT_FALSE(Preferences(file).Has("42practice"));
}

TEST(LogOut, WritesAllButTheSwitchedOffTraces) {
  RecordingLog log;
  LogOut::LogFormat("{0} of {1}", 1, "two");
  LogOut::LogFormatColor("yellow", "{0}", 1);
  // Without a colour name the line comes out red.
  LogOut::LogFormatColor("{0}", 1);
  LogOut::LogErrorFormat("{0}", 1.5);
  // Neither this call nor the failed assertion adds a line, so six calls leave four.
  LogOut::LogAlwaysError("nothing");
  LogOut::LogAssertFormat(false, "{0}", 1);
  EXPECT_EQ(log.Lines, (std::vector<std::string>{"info: 1 of two", "info: <color=yellow>1</color>",
                                                 "info: <color=red>1</color>", "error: 1.5"}));
}
