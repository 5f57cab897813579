/*
 * Tests the dispatcher that brings work from other threads and from later times into the frames of
 * the game. The stage moves time forward, and each action adds its text to notes, so the string
 * shows both what ran and in which order. The back key stack, push registration and the device's
 * language codes are tested on the same fixture.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/host/Keys.hpp"
#include "sdk/PushMessaging.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "toolbox/LocaleLanguage.hpp"

using Norvik::LocaleLanguage;
using Norvik::ThreadSafeDispatcher;

namespace {

class ThreadSafeDispatcherTest : public testing::Test {
 protected:
  ThreadSafeDispatcherTest() { ThreadSafeDispatcher::Initialize(); }
  ThreadSafeDispatcher& dispatcher() { return *ThreadSafeDispatcher::Instance(); }
  // Makes an action that writes the text when it is run, not when it is made.
  std::function<void()> note(std::string text) {
    return [this, text] { notes += text; };
  }

  RecordingHost host;
  RecordingLog log;
  Stage stage;
  std::string notes;
};

}  // namespace

TEST_F(ThreadSafeDispatcherTest, RunsABatchAFrameWhateverFails) {
  dispatcher().Invoke([this] {
    note("a")();
    // Queued while a batch is running, so it waits for a later frame instead of joining this one.
    dispatcher().Invoke(note("next"));
    // Must end neither the batch nor the frame: "b" still runs, and the error goes to the log.
    throw std::runtime_error("on purpose");
  });
  // A negative delay counts as none. Joining makes sure that the action is queued before the frame
  // begins.
  std::thread([this] { dispatcher().Invoke(note("b"), -1); }).join();
  stage.Frames();
  EXPECT_EQ(notes, "ab");
  EXPECT_EQ(log.Lines, std::vector<std::string>{"error: dispatched action: on purpose"});
  stage.Frames(2);
  EXPECT_EQ(notes, "abnext");
}

TEST_F(ThreadSafeDispatcherTest, DelaysInGameTime) {
  dispatcher().Invoke(note("late"), 2.2f);
  const RoutineHandle ticks = dispatcher().InvokeEvenyOneSeconds(note("."));
  // At 2.1 seconds two ticks have passed, and the action for 2.2 is still due. The seven frames
  // after that reach it, but not the third tick.
  stage.Seconds(2.1f);
  EXPECT_EQ(notes, "..");
  stage.Frames(7);
  EXPECT_EQ(notes, "..late");
}

TEST_F(ThreadSafeDispatcherTest, HandsTheBackKeyToTheTopListener) {
  const auto press = [this] {
    Keys::Press(Key::Back);
    stage.Frames(2);
  };
  // With no listener the key does nothing.
  press();
  dispatcher().PushSystemBackKeyListener(note("first"));
  dispatcher().PushSystemBackKeyListener([this] {
    note("second ")();
    // A listener may remove itself while it is being called; the next press then goes to the one
    // below.
    dispatcher().PopSystemBackKeyListener();
  });
  press();
  EXPECT_EQ(notes, "second ");
  press();
  EXPECT_EQ(notes, "second first");
  // An empty listener on top swallows the key instead of passing it down.
  dispatcher().PushSystemBackKeyListener(nullptr);
  press();
  EXPECT_EQ(notes, "second first");

  EXPECT_EQ(dispatcher().systemBackKeyListenersSize(), 2u);
  dispatcher().PopSystemBackKeyListener();
  dispatcher().PopSystemBackKeyListener();
  EXPECT_THROW(dispatcher().PopSystemBackKeyListener(), std::logic_error);
}

TEST_F(ThreadSafeDispatcherTest, StaysTheOnlyOne) {
  ThreadSafeDispatcher* const first = &dispatcher();
  ThreadSafeDispatcher::Initialize();
  // Neither a second start, nor a component added by hand, nor a change of scene may replace the
  // first instance.
  SceneObject::Create("another").Add<ThreadSafeDispatcher>();
  Scenes::Define("next", [] {});
  Scenes::LoadNow("next");
  stage.Frames();
  EXPECT_EQ(&dispatcher(), first);
}

TEST_F(ThreadSafeDispatcherTest, RegistersTheDeviceForPushMessages) {
  struct : PushMessaging {
    void GetToken(const Callback<Maybe<std::string>>& callback) override { callback(Token); }
    Maybe<std::string> Token;
  } service;
  const UseHost<PushMessaging> use(service);
  HandDrivenHttp http;
  Norvik::WebClient::GetInstance("http://common/");
  // Without a token there is nothing to register, so no request is sent.
  dispatcher().GetFCMToken();
  stage.Frames(2);
  EXPECT_TRUE(http.Calls.empty());
  service.Token = "token";
  dispatcher().GetFCMToken();
  stage.Frames(2);
  EXPECT_EQ(http.Calls.size(), 1u);
}

TEST_F(ThreadSafeDispatcherTest, NamesTheLanguageOfTheDevice) {
  struct {
    const char *Language, *Short, *Long, *Expected, *LongExpected;
  } const cases[] = {
      {"Korean", "ko", "kor", "ko", "kor"},
      {"ChineseSimplified", "zh", "zho", "zh-CN", "zho-CN"},
      {"ChineseTraditional", "zh", "zho", "zh-TW", "zho-TW"},
      {"Unknown", "", "", "en", "eng"},
  };
  for (const auto& one : cases) {
    host.Facts.SystemLanguage = one.Language;
    host.Facts.LanguageCode = one.Short;
    host.Facts.LongLanguageCode = one.Long;
    EXPECT_EQ(LocaleLanguage::GetISO639Code(2), one.Expected);
    EXPECT_EQ(LocaleLanguage::GetISO639Code(3), one.LongExpected);
  }
}
