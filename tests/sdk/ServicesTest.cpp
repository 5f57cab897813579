/*
 * Exercises the services around the game: links, coupons, contacts, help pages, ads, reminders,
 * attribution and server notices. Where a service belongs to the platform, a small fake is put in
 * with UseHost; it records what it is asked, and the test raises the platform's events by hand.
 * Requests to servers are answered in the process, so a few frames of the stage are enough for a
 * round trip. Much of the checking is about order: what is kept until somebody listens, and what
 * may happen only once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/shows/Audio.hpp"
#include "foundation/GCompressor.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "peers/AccountServer.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Shop.hpp"
#include "sdk/AdManager.hpp"
#include "sdk/AliveNoticeController.hpp"
#include "sdk/Attribution.hpp"
#include "sdk/AttributionController.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/Contacts.hpp"
#include "sdk/CouponPopup.hpp"
#include "sdk/DeferredDeepLinkManager.hpp"
#include "sdk/Help.hpp"
#include "sdk/IABManager.hpp"
#include "sdk/InHouseAd.hpp"
#include "sdk/LocalNotifications.hpp"
#include "sdk/NotificationManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/URLScheme.hpp"
#include "sdk/WebClient.hpp"
#include "support/HttpAtHand.hpp"
#include "support/Lobby.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

TEST(Links, AreReadAsTheyAreWritten) {
  using Norvik::ParseQueryString;
  // The later "a=b=c" wins over "a=1", and with two equals signs it leaves a empty. Blanks around
  // a value are cut off, and empty pieces between ampersands are skipped.
  EXPECT_THAT(ParseQueryString("stormleaapp://x?a=1&&b= 2 &a=b=c&=&=x"),
              ElementsAre(Pair("a", ""), Pair("b", "2"), Pair("x", "")));
  EXPECT_TRUE(ParseQueryString("").empty());
}

TEST(Links, WaitForThePlayerToBeHome) {
  Stage stage;
  Norvik::URLScheme& scheme = Norvik::URLScheme::Instance();
  // Connects the two halves: the scheme receives the address, and the holder keeps its values
  // until they are removed.
  scheme.OnOpenWithURLScheme.AddListener(&UrlSchemeDataHolder::OnOpenURL);
  // Goes in by object and method name, the way a message from the platform arrives.
  stage.runtime.Send(Norvik::URLScheme::ObjectName, "NativeOpenURL", "stormleaapp://go?token=abc&coupon_id=XY7KQ");
  // A foreign scheme is ignored, so the token below is still "abc".
  stage.runtime.Send(Norvik::URLScheme::ObjectName, "NativeOpenURL", "other://go?token=wrong");
  stage.Frames();
  std::string value;
  EXPECT_TRUE(UrlSchemeDataHolder::TryGetValue("token", value));
  EXPECT_EQ(value, "abc");
  EXPECT_TRUE(UrlSchemeDataHolder::Remove("coupon_id"));
  EXPECT_FALSE(UrlSchemeDataHolder::ContainsKey("coupon_id"));
  // A second scheme is accepted as well, and its token replaces the one already held.
  scheme.NativeOpenURL("golf://invite?lang=english&token=7-0&market=2");
  EXPECT_TRUE(UrlSchemeDataHolder::TryGetValue("token", value));
  EXPECT_EQ(value, "7-0");
}

TEST(Links, AskBeforeTheyAct) {
  const RecordingHost host;
  Stage stage;
  const PopupManager& popups = stage.Make<PopupManager>();
  int accepted = 0;
  // The button is given as a pointer to member, so one helper can tap either. Asking alone must
  // not run the action, which is checked before the tap.
  const auto answer = [&](Ref<Button> YesNoPopup::*button) {
    UrlSchemeDataHolder::Ask("LINK_COUPON", "XY7KQ", [&] { ++accepted; });
    EXPECT_EQ(accepted, 0);
    const auto popup = popups.mCanvas->Object().First<YesNoPopup>();
    ((*popup).*button)->Tap();
  };
  answer(&YesNoPopup::noButton);
  EXPECT_EQ(accepted, 0);
  answer(&YesNoPopup::yesButton);
  EXPECT_EQ(accepted, 1);
}

TEST(Links, AreKeptUntilSomebodyListens) {
  const Stage stage;
  auto& links = Norvik::DeferredDeepLinkManager::Instance();
  links.onDeepLinking(
      R"({"link":"x?deep_link_sub9=1","deep_link_sub9":"https%3A%2F%2Flinks.invalid%2F\\\\\\%3Fa%3D1"})");
  std::string heard;
  // The waiting link is handed over during this call. The value of a is appended to the link,
  // which is why the text ends in "a=11".
  links.AddListener([&](const std::string& link, const auto& parameters) { heard = link + parameters.at("a"); });
  EXPECT_EQ(heard, "https://links.invalid/?a=11");
}

TEST(Coupons, HaveFiveLettersInARow) {
  // Five word characters in a row are needed. An underscore counts, as in "a_1b2", and so do
  // full-width letters and digits.
  for (const char* good : {"ABCDE", "x-ABCDE-y", "a_1b2", "ＡＢＣ１２"})
    EXPECT_TRUE(CouponPopupViewModel::VerifyCouponString(good));
  // "AB-CD-E" has five letters, but its longest run is two; full-width dots are no letters.
  for (const char* bad : {"", "ab", "    ", "AB-CD-E", "．．．．．"})
    EXPECT_FALSE(CouponPopupViewModel::VerifyCouponString(bad));
}

TEST(Contacts, WriteNumbersInternationally) {
  RecordingHost host;
  // A country code or a number's own plus sign wins over the default prefix: "+82 10..." stays
  // Korean under "+1". The zero after the prefix is dropped, so KR010 becomes +8210.
  const char* const cases[][3] = {
      {"", "KR010-1234-5678", "+821012345678"},
      {"+82", "010 1234 5678", "+821012345678"},
      {"", "gb(020) 7946 0000", "+442079460000"},
      {"+1", "+82 10 1234 5678", "+821012345678"},
      {"", "010-1234", "0101234"},
      {"+1", "", "+1"},
  };
  for (const auto& [prefix, number, expected] : cases) {
    // The default prefix outlives a call, so each row sets its own, even the empty one.
    Norvik::Contacts::SetDefaultPrefix(prefix);
    EXPECT_EQ(Norvik::Contacts::NormalizePhoneNum(number), expected) << number;
  }
  EXPECT_EQ(Norvik::Contacts::GetPrefixFromCountryCode("AG"), "+1268");
  EXPECT_EQ(Norvik::Contacts::GetPrefixFromCountryCode("C2"), "");
}

TEST(Help, SpeaksThePlayersLanguage) {
  RecordingHost host;
  Stage stage;
  host.Facts.SystemLanguage = "German";
  using enum Norvik::Help::HelpItem;
  EXPECT_THAT(Norvik::Help::AddressOf(ZendeskMain, "", {.Nickname = "Ann & Bob"}), HasSubstr("/hc/de?userinfo="));
  // An unescaped ampersand in the nickname would begin a new parameter.
  EXPECT_THAT(Norvik::Help::AddressOf(ZendeskMain, "", {.Nickname = "Ann & Bob"}),
              HasSubstr("&nickname=Ann%20%26%20Bob&"));
  EXPECT_THAT(Norvik::Help::AddressOf(Main, "https://pages"), HasSubstr("https://pages/English.html?reload="));
  EXPECT_EQ(Norvik::Help::AddressOf(None, "https://page"), "https://page");
}

// --- Videos

namespace {

// Shows nothing by itself; the test raises Rewarded, Closed and ShowFailed in the order it wants
// to try.
struct Videos : RewardedVideos {
  void Show(const std::string& placement) override { Shown += placement; }
  std::string Shown;
};

}  // namespace

TEST(AdManager, RewardsOnceWhenTheVideoIsOver) {
  Videos videos;
  const UseHost<RewardedVideos> use(videos);
  Stage stage;
  AdManager& ads = stage.Make<AdManager>();
  int rewards = 0;
  const auto play = [&] { ads.PlayAd("home", [&] { ++rewards; }); };
  // While a video plays, the game is held by a stopped deal timer or by the mask; either one
  // counts.
  const auto isHeld = [&] { return AdManager::StopSpecialDealTimer || ads.maskObject->IsActiveSelf(); };
  play();
  EXPECT_TRUE(isHeld());
  // The reward waits until the video is closed, and a second Rewarded for the same video pays
  // nothing.
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 0);
  videos.Closed.Raise();
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 1);
  play();
  // The other order: closing frees the game at once, and the reward that comes late is still paid.
  videos.Closed.Raise();
  EXPECT_FALSE(isHeld());
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 2);
  play();
  // A video that could not be shown ends the playing state without a reward.
  videos.ShowFailed.Raise({3, "no video"});
  EXPECT_EQ(rewards, 2);
  EXPECT_FALSE(isHeld() || ads.NowAdPlaying());
}

namespace {

struct Pages : WebViews {
  struct Page : WebPage {
    void Show() override {}
    void Load(const std::string& url) override { Url = url; }
    void Run(const std::string&, const Callback<std::string>& result) override { result("3"); }
    inline static std::string Url;
  };
  bool IsAvailable() const override { return true; }
  std::unique_ptr<WebPage> Open(SceneObject&, const WebPageEvents& events) override {
    // Keeps the listeners of the latest page, through which the test then speaks as the page.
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
  EXPECT_THAT(Pages::Page::Url, HasSubstr("ads_player_fit_height.html?v=1&rnd="));
  // The first ad is still open, so the second caller is told NoAd at once and the first goes on
  // undisturbed.
  show();
  EXPECT_EQ(std::exchange(heard, ""), "NoAd ") << "one at a time";
  pages.Events.Message("onPlayerReady");
  pages.Events.Message("state:1");
  const Vector2 size = Canvas::ScreenSize();
  const Vector2 mark{1 - 100 / size.x, 100 / size.y};
  pages.Events.Clicked(mark);
  EXPECT_TRUE(Host<AudioDevice>().IsPaused());
  stage.Seconds(5);
  // A click elsewhere than on the mark opens the landing page and leaves the ad running.
  pages.Events.Clicked({0.5f, 0.5f});
  EXPECT_THAT(host.Calls, ElementsAre("open https://b"));
  pages.Events.Clicked(mark);
  EXPECT_EQ(std::exchange(heard, ""), "RewardGranted ");
  EXPECT_FALSE(Host<AudioDevice>().IsPaused());
  stage.Frames();
  EXPECT_EQ(reports, "Play Clic ");

  // A playing error, or state:3 without the ad ever having started, must also free the caller,
  // with no reward.
  for (const char* message : {"error:150", "state:3"}) {
    show();
    pages.Events.Message(message);
    stage.Seconds(20);
    EXPECT_EQ(std::exchange(heard, ""), "NoAd ") << message;
  }
}

TEST(TermsPage, ShowsTheWholeText) {
  Stage stage;
  Pages pages;
  const UseHost<WebViews> use(pages);
  Norvik::CommonDialogs::ShowEULADetailWindow({}, stage.Add<Canvas>().Object(), "Terms", "100% &#39;fair&#39;\nplay");
  EXPECT_THAT(Pages::Page::Url, HasSubstr("<p>100%25 &%2339;fair&%2339;<br>play</p>"));
}

// --- What the player is told, and what others are told of him

TEST(NotificationManager, SaysWhenTheKeysAreFull) {
  struct : LocalNotifications {
    // Keeps pending notices by id, in seconds, so setting an id again replaces its time.
    void Set(const LocalNotice& notice) override { Times[notice.Id] = notice.DelayMs / 1000; }
    void CancelPending(std::int32_t id) override { Times.erase(id); }
    std::map<int, std::int64_t> Times;
  } device;
  const UseHost<LocalNotifications> use(device);
  Lobby lobby;
  NotificationManager& reminders = lobby.stage.Make<NotificationManager>();
  reminders.Initialize();
  PersonalUserData& player = PersonalUserData::Instance();
  player.KeyCount = 1;
  PinewickCommon::TourStarChestKey keys;
  keys.NextRefreshRemainSec = 100;
  player.UpdateChestKey(keys);
  const auto balance = TableManager::Instance().TbBalance();
  // The next key comes in 100 seconds, and each of the others takes the full creation time. With a
  // maximum of 5 and 60 seconds a key, that makes 100 + 4 * 60 = 340.
  const int others = (balance->TOUR_BOX_KEY_MAX - 1) * balance->TOUR_BOX_KEY_CREATION_TIME;
  EXPECT_THAT(device.Times, ElementsAre(Pair(1, 100 + others)));
  // The assignment alone takes the notice back.
  player.KeyCount = 1;
  EXPECT_TRUE(device.Times.empty());
  // Leaving the game sets three notices and coming back clears them. Quitting sets three as well,
  // without a pause before it.
  reminders.OnPause(true);
  EXPECT_EQ(device.Times.size(), 3u);
  reminders.OnPause(false);
  EXPECT_TRUE(device.Times.empty());
  Norvik::ThreadSafeDispatcher::WhenQuitting.Raise();
  EXPECT_EQ(device.Times.size(), 3u);
}

TEST(AttributionController, ReportsWhatWasPaid) {
  struct : Attribution {
    void Send(const std::string& event, const Values& values) override {
      Heard += event;
      for (const auto& [key, value] : values) Heard += " " + value;
    }
    std::string Heard;
  } service;
  const UseHost<Attribution> use(service);
  Lobby lobby;
  Norvik::ThreadSafeDispatcher::Initialize();
  AttributionController& reporter = lobby.stage.Make<AttributionController>();
  reporter.SubscribeNetworkManager();
  // The details have to be known before the purchase is answered, since the report takes its
  // currency and price from them: 4990000 micros are 4.99, whatever the display text looks like.
  GooglePlayStore::IABManager::GetInstance().OnProductDetailsResponse(
      R"({"Arrays":[{"Sku":"golf.gem.2","Price":"4,99 €","PriceCurrencyCode":"EUR","PriceAmountMicros":4990000}]})");
  const auto answer = Ptr<PinewickGame::ShopProductBuyRes>::Make();
  answer->ShopIdx = 502;
  ClientNetworkManager::Instance().WhenReceiveShopProductBuy.Raise(answer);
  EXPECT_THAT(service.Heard, HasSubstr("af_purchase golf.gem.2 Gem EUR 4.99"));
  service.Heard.clear();
  // Nothing is reported without an amount, nor when the first name is empty.
  EXPECT_EQ(reporter.Tour_open(0, 0, "Ann", "Ann"), 0);
  EXPECT_EQ(reporter.Tour_open(0, 100'000, "", "Ann"), 0);
  const int tour = reporter.Tour_open(0, 100'000, "Ann", "Ann");
  // The tour number has two digits: tour 3 would be reported as "tour03_open yes". If the call
  // returns 0, nothing may have been sent.
  EXPECT_EQ(service.Heard, tour == 0 ? "" : FormatText("tour{0:D2}_open yes", tour));
}

TEST(AliveNotice, ComesBackOnlyWhenItIsNew) {
  Stage stage;
  AliveNoticeController& notices = stage.Make<AliveNoticeController>();
  HttpAtHand http;
  AccountServer server;
  http.Servers[server.Url()] = [&](const HttpQuestion& question) { return server.Server().Reply(question); };
  NorvikGame::AliveRes notice;
  // Copies the notice as it stands when the request comes in, so tell can change it between
  // requests.
  server.Server().On<NorvikGame::AliveReq>([&](const auto&) { return Ptr<NorvikGame::AliveRes>::Make(notice); });
  Norvik::WebClient& client = *Norvik::WebClient::GetInstance(server.Url());
  client.RequestHandshake({1}, "English", [&](auto...) { client.RequestAuth({}); });
  const auto tell = [&](int seq, Norvik::BannerType type) {
    notice.Seq = seq;
    notice.Type = type;
    notice.RemainedTime = TimeSpan{90 * TimeSpan::TicksPerSecond};
    client.RequestAlive();
    stage.Frames(4);
    return notices.root->IsActiveSelf();
  };
  stage.Frames(12);
  EXPECT_TRUE(tell(1, Norvik::BannerType::Normal));
  stage.Seconds(20);
  // Any rest from 70 to 79 seconds fits, so the last digit may vary by a few frames.
  EXPECT_THAT(notices.subText->Text(), HasSubstr("00:01:1"));
  notices.closebutton->OnTap();
  // The same Seq stays closed; only a new one brings the notice back.
  EXPECT_FALSE(tell(1, Norvik::BannerType::Normal));
  EXPECT_TRUE(tell(2, Norvik::BannerType::Urgent));
  // An urgent notice cannot be closed by the player, but type None takes it away.
  EXPECT_FALSE(notices.closebutton->IsActive());
  EXPECT_FALSE(tell(3, Norvik::BannerType::None));
}
