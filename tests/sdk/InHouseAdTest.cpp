/*
 * Plays in-house ads and a terms page in web views that exist only as recorded addresses and
 * events. The test takes the part of the page: it sends the player's messages and clicks through
 * the events that Open received. One fake server hands out the ad, and another collects the
 * compressed reports of what was played and clicked.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/host/DeviceFacts.hpp"
#include "engine/shows/Audio.hpp"
#include "foundation/GCompressor.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/InHouseAd.hpp"
#include "support/HttpAtHand.hpp"
#include "support/Lobby.hpp"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Pages : WebViews {
  struct Page : WebPage {
    void Show() override {}
    void Load(const std::string& url) override { Url = url; }
    void Run(const std::string&, const Callback<std::string>& result) override { result("3"); }
    // Static, because Open gives the page away and the test still has to read the address
    // afterwards.
    inline static std::string Url;
  };
  bool IsAvailable() const override { return true; }
  std::unique_ptr<WebPage> Open(SceneObject&, const WebPageEvents& events) override {
    Events = events;
    return std::make_unique<Page>();
  }
  WebPageEvents Events;
};

}  // namespace

TEST(InHouseAd, IsWorthSomethingToWhoeverWaits) {
  using Norvik::InHouseAd;
  RecordingHost host;
  Stage stage;
  HttpAtHand http;
  std::string reports;
  http.Servers["https://ads.invalid:8443/"] = [&](const HttpQuestion& question) {
    // The report begins with the nine letters of "InHouseAd", so the four after them tell Play
    // from Clic.
    reports += G::Util::GCompressor::Extract(question.Body).substr(9, 4) + " ";
    return HttpReply();
  };
  http.Servers["https://ads.invalid/"] = [](const HttpQuestion&) {
    return HttpReply{
        .Body = G::Util::GCompressor::Compress(
            R"({"AdOwner":"com.norvik.tennis","AdUrl":"http://a/ads_player.html?v=1","LandingUrl":"https://b"})")};
  };
  std::string heard;
  const auto show = [&] {
    InHouseAd::ShowInHouseAd("home", [&](InHouseAd::InHouseAdStatus status) { heard += EnumName(status) + " "; });
    stage.Frames(3);
  };
  show();
  EXPECT_EQ(std::exchange(heard, ""), "NoAd ") << "without pages in the game";

  Pages pages;
  const UseHost<WebViews> use(pages);
  show();
  // The player page is swapped for its fit_height variant, while the query v=1 is kept and rnd is
  // added behind it.
  EXPECT_THAT(Pages::Page::Url, HasSubstr("ads_player_fit_height.html?v=1&rnd="));
  show();
  EXPECT_EQ(std::exchange(heard, ""), "NoAd ") << "one at a time";
  pages.Events.Message("onPlayerReady");
  pages.Events.Message("state:1");
  const Vector2 size = Canvas::ScreenSize();
  // A point 100 pixels from the right edge, as a fraction of the screen: x is 0.9 on a screen 1000
  // wide.
  const Vector2 mark{1 - 100 / size.x, 100 / size.y};
  // Too early: the ad goes on and the game's sound stays paused. The same click after five seconds
  // ends it with the reward.
  pages.Events.Clicked(mark);
  EXPECT_TRUE(Host<AudioDevice>().IsPaused());
  stage.Seconds(5);
  pages.Events.Clicked({0.5f, 0.5f});
  EXPECT_THAT(host.Calls, ElementsAre("open https://b"));
  pages.Events.Clicked(mark);
  EXPECT_EQ(std::exchange(heard, ""), "RewardGranted ");
  EXPECT_FALSE(Host<AudioDevice>().IsPaused());
  stage.Frames();
  EXPECT_EQ(reports, "Play Clic ");

  for (const char* message : {"error:150", "state:3"}) {
    show();
    pages.Events.Message(message);
    stage.Seconds(20);
    EXPECT_EQ(std::exchange(heard, ""), "NoAd ") << message;
  }
}

TEST(InHouseAdTracker, TellsTheShowingsOfTwoDevicesApart) {
  const auto showingOn = [](const char* deviceId) {
    Stage stage;
    DeviceFacts device;
    device.UniqueId = deviceId;
    const UseHost<DeviceFacts> use(device);
    HttpAtHand http;
    std::string report;
    http.Servers["https://ads.invalid:8443/"] = [&](const HttpQuestion& question) {
      report = G::Util::GCompressor::Extract(question.Body);
      return HttpReply();
    };
    // With equal random numbers, a difference can only come from the device id.
    ThreadSafeRandom::ThisThreadsRandom() = Random(1);  // the same random id in both runs
    Norvik::InHouseAdTracker::Play("home", "clip", "com.norvik.tennis");
    stage.Frames(3);
    // Skips the 22 characters up to the value and takes the 36 of a written UUID.
    return report.substr(std::string_view(R"(InHouseAdPlay{"Uuid":")").size(), 36);
  };
  EXPECT_NE(showingOn("one"), showingOn("two"));
}

TEST(TermsPage, ShowsTheWholeText) {
  Stage stage;
  Pages pages;
  const UseHost<WebViews> use(pages);
  Norvik::CommonDialogs::ShowEULADetailWindow({}, stage.Add<Canvas>().Object(), "Terms", "100% &#39;fair&#39;\nplay");
  // The text travels inside the address, where a bare # would begin the fragment, so "&#39;"
  // becomes "&%2339;".
  EXPECT_THAT(Pages::Page::Url, HasSubstr("<p>100%25 &%2339;fair&%2339;<br>play</p>"));
}
