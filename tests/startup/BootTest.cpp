/*
 * Runs the whole start of the game against imitated servers, from the first scene to the home
 * screen, and checks what the player sees on the way. Boot holds the account server, the game
 * server, the patches, the web and the host. A test first changes one of them, then taps buttons
 * by name and waits until a text or a scene appears. Calls to the host, such as relaunch, quit or
 * open, are recorded and serve as proof of how a start ended. The later tests break the network or
 * spoil single answers and ask only that a way on remains.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Toggle.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameRequests.hpp"
#include "gameclient/OptionData.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "screens/home/UILoadingCircle.hpp"
#include "sdk/URLScheme.hpp"
#include "sdk/WebClient.hpp"
#include "serialization/Union.hpp"
#include "startup/GolfSceneStart.hpp"
#include "support/Boot.hpp"
#include "ui/Popups.hpp"
#include "ui/ServerConnectingMask.hpp"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using enum SCENE_TYPE;

namespace {

constexpr const char* Terms = "Terms of service";

class BootTest : public testing::Test {
 protected:
  // The screen is read anew at each check, so the text may appear at any moment of the wait. The
  // result is false if it doesn't come in time.
  bool shows(const std::string& text) {
    return boot.Until([&] { return ScreenText().find(text) != std::string::npos; });
  }
  bool comesTo(SCENE_TYPE scene) {
    return boot.Until([&] { return boot.IsIn(scene); });
  }
  // Sets the server's reply to one kind of message. The handler outlives this call and so keeps
  // its own copy of fill, and it builds a fresh answer for each request.
  template <class Message, class Answer, class Fill>
  void answer(Fill fill) {
    boot.accounts.Server().On<Message>([fill](const auto&) {
      const auto answer = Ptr<Answer>::Make();
      fill(*answer);
      return answer;
    });
  }
  template <class Fill>
  void signIn(Fill fill) {
    boot.accounts.Server().CheckLogins({});  // the server doesn't know the players whom the test lets in
    answer<NorvikGame::AuthReq, NorvikGame::AuthRes>(fill);
  }

  // Declared before boot, so it is made first and destroyed last and can record what boot logs at
  // both ends.
  RecordingLog log;
  Boot boot;
};

}  // namespace

TEST_F(BootTest, LeadsThroughTermsPatchAndLoginHome) {
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonEULADetail");
  EXPECT_TRUE(ScreenText().find("Play fair") != std::string::npos) << "they can be read";
  // Closes the text of the terms, so that the button underneath can be tapped.
  boot.Tap("DialogOk");
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(comesTo(HOME)) << ScreenText();
  // A purchase that was paid for before the game last ended is fetched now.
  const auto isFetched = [&] {
    return std::ranges::any_of(boot.game.Questions(), [](const auto& question) {
      return question.Req.Protocol->ProtocolId == PinewickGame::ShopCashProductsToReceiveReq::Id;
    });
  };
  EXPECT_TRUE(boot.Until(isFetched));
}

TEST_F(BootTest, DrawsAsCoarselyAsThePlayerHasChosenFromTheTitleOn) {
  Display display;
  const UseHost<Display> useDisplay(display);
  EXPECT_TRUE(shows(Terms));
  OptionData::SetOption(OptionData::OptionKey::GraphicOption, 2);
  // The option alone changes nothing yet; the coarser scale of 0.5 is applied by the time the
  // title is reached.
  EXPECT_EQ(display.RenderScale, 1);
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(boot.Until([] { return SceneControler::IsIn(TITLE); }));
  EXPECT_EQ(display.RenderScale, 0.5f);
}

TEST_F(BootTest, ShowsTheEventsOfTheDayUntilThePlayerHasSeenEnough) {
  answer<NorvikGame::EventListReq, NorvikGame::EventListRes>([](auto& news) {
    news.Events.Emplace();
    for (const char* picture : {"http://gone/", "http://news/1", "http://news/2", "http://news/3"}) {
      news.Events->push_back(NorvikGame::EventItem{.Image = picture, .Uri = "https://event.example/"});
    }
  });
  boot.http.Servers["http://news/"] = [](const auto&) { return HttpReply{.Body = Bytes(std::string_view("\x89PNG"))}; };
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(shows("http://news/1"));
  boot.Tap("EventImage");
  EXPECT_THAT(boot.host.Calls, Contains("open https://event.example/"));
  boot.Tap("Close");
  EXPECT_TRUE(shows("http://news/2"));
  // With the toggle on, closing news/2 ends the events: the way leads home and news/3 is never
  // shown.
  SceneObject::Find("Toggle")->Get<Toggle>()->SetOn(true);
  boot.Tap("Close");
  EXPECT_TRUE(comesTo(HOME)) << ScreenText();
}

TEST_F(BootTest, WaitsForNoSlowEvents) {
  boot.accounts.Server().On<NorvikGame::EventListReq>([this](const auto&) {
    // The delay begins inside the handler, so everything up to the request for events stays quick.
    // Ten seconds are far fewer than the 30 of the delay, so the start scene can be gone only if
    // it doesn't wait.
    boot.http.Delay = 30;  // this answer and all later ones are slow
    return Ptr<NorvikGame::EventListRes>::Make();
  });
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  boot.stage.Seconds(10);
  EXPECT_FALSE(SceneObject::FindFirst<GolfSceneStart>());
}

TEST_F(BootTest, KeepsALinkUntilThePlayerIsHome) {
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(boot.Until([] { return SceneControler::IsIn(TITLE); }));
  // The link arrives on the title, too early for a question. Its coupon code has to be kept until
  // home is reached.
  Norvik::URLScheme::Instance().NativeOpenURL("stormleaapp://go?coupon_id=XY7KQ");
  EXPECT_TRUE(comesTo(HOME));
  EXPECT_TRUE(shows("XY7KQ")) << "the player is asked whether he wants it";
}

TEST_F(BootTest, TakesTheShortWayOnceAfterARestartFromWithin) {
  // Stands for a restart from the options: the way home must need no tap at all, not even on the
  // terms.
  OptionData::isOptionLoginStep = true;
  EXPECT_TRUE(comesTo(HOME)) << ScreenText();
  // Leaves time for a second load to show up, since the user data must be asked for just once.
  boot.stage.Seconds(5);
  EXPECT_EQ(std::ranges::count_if(boot.game.Questions(),
                                  [](const auto& question) {
                                    return question.Req.Protocol->ProtocolId == PinewickGame::ShortUserDataLoadReq::Id;
                                  }),
            1);
}

TEST_F(BootTest, KeepsMasksAndTheBackKeyWhenScenesChange) {
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(comesTo(HOME));
  const Ref<ServerConnectingMask> mask = SceneObject::FindFirst<ServerConnectingMask>();
  ASSERT_TRUE(mask);
  // The mask may still be up from coming home. It has to be gone first, or the next check would
  // pass without the new request.
  EXPECT_TRUE(boot.Until([&] { return !mask->maskObjects->IsActive(); }));
  GameRequests::RequestShortUserDataLoadReq(true, false);
  EXPECT_TRUE(mask->maskObjects->IsActive());
  EXPECT_TRUE(boot.Until([&] { return !mask->maskObjects->IsActive(); }));
  Keys::Press(Key::Back);
  EXPECT_TRUE(shows("YesNoPopup"));
}

TEST_F(BootTest, GoesBackIntoAMatchThatStillRunsOrHomeWhenItsServerIsDead) {
  boot.player.Reconnect = true;
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  // Looks at the latest question only. The list is empty before the game server is first asked,
  // and back() mustn't be called then; a question of another type gives null.
  const auto asksForIt = [&] {
    const auto asked = boot.game.Questions();
    const auto match = asked.empty() ? nullptr : asked.back().Req.Protocol.As<PinewickGame::BattleConnectReq>();
    return match && match->OnlyReconnect;
  };
  EXPECT_TRUE(boot.Until(asksForIt)) << ScreenText();
  // Plays the dead match server: the login scene hears that the connection is lost, and confirming
  // the notice leads home instead of into the match.
  SceneControler::Instance()->GetScene(LOGIN)->OnDisconnected();
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()); }));
  SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()->confirmButton->Tap();
  EXPECT_TRUE(comesTo(HOME)) << ScreenText();
}

TEST_F(BootTest, LooksForAMatchOverHomeAndGivesUpAfterFiveLostConnections) {
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(comesTo(HOME));
  TheNetwork().MoveMatchingScene();
  EXPECT_TRUE(comesTo(MATCHING));
  EXPECT_TRUE(shows("cancelButton"));
  // The first five losses, 0 to 4, each bring the notice and leave the player in MATCHING. The
  // sixth, number 5, brings no notice, and the game goes home.
  for (int lost = 0; lost < 6; ++lost) {
    EXPECT_TRUE(boot.IsIn(MATCHING)) << lost;
    BattleClient::Instance().SetEnabled(true);
    SceneControler::Instance()->GetScene(MATCHING)->OnDisconnected();
    boot.stage.Seconds(1);
    EXPECT_EQ(ScreenText().find("connection to your match") != std::string::npos, lost < 5) << lost;
    // The notice is confirmed before the next loss, so that its text can't be left over from the
    // round before.
    for (const auto& notice : SceneObject::FindAll<PinewickPopup::ConfirmPopup>()) notice->confirmButton->Tap();
  }
  EXPECT_TRUE(comesTo(HOME));
  EXPECT_THAT(ScreenText(), Not(HasSubstr("cancelButton")));
}

TEST_F(BootTest, StartsAnewWhenTheDownloadFails) {
  // With no files to fetch, the download fails after the terms. Confirming the notice relaunches
  // the game.
  boot.patches.Files.clear();
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(shows("download failed"));
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()); }));
  SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()->confirmButton->Tap();
  boot.stage.Seconds(1);
  EXPECT_THAT(boot.host.Calls, Contains("relaunch"));
}

TEST_F(BootTest, SaysWhyTheGameServerRefuses) {
  boot.player.Result = PinewickGame::Result::UserNotExist;
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(shows("UserNotExist"));
}

TEST_F(BootTest, WaitsForTheEndOfMaintenance) {
  boot.Announce({.Maintenance = "Back at ten"});
  EXPECT_TRUE(shows("Back at ten"));
  // The text is changed before the retry, so seeing noon proves that the server was asked again.
  boot.Announce({.Maintenance = "Back at noon"});
  boot.Tap("ServerCheckWinButtonRetry");
  EXPECT_TRUE(shows("Back at noon"));
  boot.Announce({});
  boot.Tap("ServerCheckWinButtonRetry");
  EXPECT_TRUE(shows(Terms));
  // The notice must be gone as well, not merely covered by the terms.
  EXPECT_THAT(ScreenText(), Not(HasSubstr("Back at")));
}

TEST_F(BootTest, AsksAgainWhenTheGateTalksNonsense) {
  // The address can't be parsed. The player gets the same message as for a server that doesn't
  // answer.
  answer<NorvikGame::MaintenanceCheckReq, NorvikGame::MaintenanceCheckRes>([](auto& gate) { gate.ServerUrl = "{]"; });
  EXPECT_TRUE(shows("can't be reached"));
}

TEST_F(BootTest, AsksForANewVersion) {
  boot.settings.storePage = "https://store.example/golf";
  answer<NorvikGame::HandshakeReq, NorvikGame::HandshakeRes>(
      [](auto& shake) { shake.ContentsForUpdate = "New|courses"; });
  EXPECT_TRUE(shows("courses")) << ScreenText();
  boot.Tap("GoToUpdate");
  EXPECT_THAT(boot.host.Calls, Contains(HasSubstr("open https")));
  // The update can't be declined: there is no Cancel, and the notice still stands after the store
  // has been opened.
  EXPECT_FALSE(SceneObject::Find("Cancel"));
  EXPECT_TRUE(shows("courses"));
}

TEST_F(BootTest, TellsABlockedPlayerWhyAndForHowLong) {
  signIn([](auto& player) {
    player.Result = Norvik::Result::UserBlocked;
    player.BlockType = Norvik::BlockType::Abusing;
    // 53 hours are 2 * 24 + 5, written as 2d 05h with the hours in two digits.
    player.BlockRemainTime = TimeSpan{53 * TimeSpan::TicksPerHour};
    player.BlockedSuid = 1;
  });
  EXPECT_TRUE(shows("2d 05h"));
  EXPECT_THAT(ScreenText(), HasSubstr("Abuse of the game"));
  EXPECT_THAT(ScreenText(), HasSubstr("2622-2222-2222"));
  boot.Tap("okButton");
  EXPECT_THAT(boot.host.Calls, Contains("quit"));
}

TEST_F(BootTest, OffersADeletedAccountBack) {
  signIn([](auto& player) {
    player.WithdrawState = NorvikGame::WithdrawState::Withdrawing;
    // Six days and one hour count as 7 days left, because a day that has begun is counted in full.
    player.WithdrawRemainTime = TimeSpan{6 * TimeSpan::TicksPerDay + TimeSpan::TicksPerHour};
  });
  EXPECT_TRUE(shows("Days left: 7"));
  EXPECT_THAT(ScreenText(), HasSubstr("Restore account"));
  Keys::Press(Key::Back);
  EXPECT_TRUE(shows("want to quit"));
  // Declining to quit has to lead back to the offer, and nothing may have been relaunched up to
  // then. Only accepting the offer does that.
  boot.Tap("noButton");
  EXPECT_TRUE(shows("Days left: 7"));
  EXPECT_THAT(boot.host.Calls, Not(Contains("relaunch")));
  boot.Tap("DialogOk");
  boot.stage.Seconds(1);
  EXPECT_THAT(boot.host.Calls, Contains("relaunch"));
}

TEST_F(BootTest, TellsWhenTheAccountIsPlayedOnAnotherDevice) {
  // Lets the game server refuse a login that the account server no longer holds, which is how the
  // first device notices the second.
  boot.game.CheckLogins([this](std::int64_t suid, std::uint32_t hash) { return boot.accounts.IsSignedIn(suid, hash); });
  EXPECT_TRUE(shows(Terms));
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(comesTo(HOME)) << ScreenText();
  // The same account server under a second address, so that the other device gets a client of its
  // own and doesn't disturb the one the game uses.
  boot.http.Servers["http://other/"] = boot.http.Servers[boot.accounts.Url()];
  Norvik::WebClient& other = *Norvik::WebClient::GetInstance("http://other/", false);
  other.RequestHandshake({1}, "English", [&](auto...) { other.RequestAuth([](auto...) {}); });
  EXPECT_TRUE(shows("being played on another device")) << ScreenText();
  boot.Tap("confirmButton");
  EXPECT_TRUE(boot.Until([&] { return std::ranges::count(boot.host.Calls, "relaunch") > 0; }));
}

TEST_F(BootTest, TriesAnotherLoginAfterARefusal) {
  signIn([](auto& player) { player.Result = Norvik::Result::AuthenticationExpired; });
  EXPECT_TRUE(shows("another device"));
  // Takes the place of the refusal set above, so the login after the tap succeeds and the terms
  // appear.
  signIn([](auto& player) { player.AccountPass = "account"; });
  boot.Tap("DialogOk");
  EXPECT_TRUE(shows(Terms));
}

// Whichever request is the first one without an answer, the player is told, and can go on later.
TEST(BootWithoutNetwork, AlwaysHasAWayOn) {
  // Each round is a fresh start in which the network answers this many requests and then falls
  // silent, from none at all up to eight.
  for (int answered = 0; answered < 9; ++answered) {
    const RecordingLog log;
    Boot boot;
    boot.http.BreaksAfter = answered;
    // A start counts as over at home or once the host has been called, for instance to relaunch.
    const auto isOver = [&] { return boot.IsIn(HOME) || !boot.host.Calls.empty(); };
    boot.stage.Seconds(60);
    EXPECT_TRUE(isOver() || SceneObject::FindFirst<Button>()) << answered << "\n" << ScreenText();
    // The network is back from here on. Tapping whatever is offered, at most 20 times with five
    // seconds between, must now bring the start to an end.
    boot.http.BreaksAfter = 1'000'000;
    for (int i = 0; i < 20 && !isOver(); ++i) {
      boot.TapAnything();
      boot.stage.Seconds(5);
    }
    EXPECT_TRUE(isOver()) << answered << "\n" << ScreenText();
  }
}

TEST(BootWithoutNetwork, ShowsThatItWaits) {
  const RecordingLog log;
  Boot boot;
  boot.http.Delay = 100;  // the first attempt hears nothing
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::FindFirst<UILoadingCircle>()); }));
}

// Answers that aren't the server's own: a hotel asks for a login, a byte is wrong, or the server is just being closed.
TEST(BootWithASpoiltAnswer, ComesHomeOrHasAButtonThatHelps) {
  const std::function<void(Bytes&)> faults[] = {
      [](Bytes& body) { body = Bytes(std::string_view("<html>Welcome to our hotel</html>")); },
      [](Bytes& body) { body[body.size() / 2] ^= 0x55; },
      [](Bytes& body) {
        body = Encode<Ptr<NorvikGame::ProtocolRes>>(Ptr<NorvikGame::ErrorRes>::Make(Norvik::Result::MaintenanceNow));
        body.insert(body.begin(), 0);
      },
  };
  for (const auto& fault : faults) {
    // The number of answers isn't known beforehand. It grows to the number of requests seen in a
    // run, at most 8: if the first run asks 5 times, the answers 0 to 4 are spoilt in turn.
    int count = 1;
    for (int spoilt = 0; spoilt < count; ++spoilt) {
      SCOPED_TRACE("fault " + std::to_string(&fault - faults) + " in answer " + std::to_string(spoilt));
      const RecordingLog log;
      Boot boot;
      boot.http.Spoil = fault;
      boot.http.SpoiltOne = spoilt;
      const auto isOver = [&] { return boot.IsIn(HOME) || !boot.host.Calls.empty(); };
      int waited = 0;
      for (; waited < 20 && !isOver(); ++waited) {
        boot.stage.Seconds(2);
        // A tap that finds a button begins the wait anew, so the loop gives up only after some 40
        // seconds with nothing to tap.
        if (!isOver() && boot.TapAnything()) waited = 0;
      }
      EXPECT_TRUE(isOver()) << ScreenText();
      count = std::max(count, std::min(boot.http.Asked, 8));
    }
  }
}

// The maintenance notice must work on this way in too, and its retry must lead on to the terms.
TEST(BootWithoutExpansionFile, BeginsWithTheLogin) {
  const RecordingLog log;
  Boot boot("Start");
  boot.Announce({.Maintenance = "Back at ten"});
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::Find("ServerCheckWinButtonRetry")); }));
  boot.Announce({});
  boot.Tap("ServerCheckWinButtonRetry");
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::Find("ButtonAllAgree")); })) << ScreenText();
}

TEST(GolfSceneStart, WritesTheTimeThatABlockLasts) {
  const RecordingHost host;
  const Stage stage;
  // Each text is a mere underscore, so the expected strings show the numbers and their grouping
  // without depending on a language.
  Norvik::TextManager::Initialize("English", Norvik::TextFile::Write(std::vector<std::string>(92, "_")));
  // 185 minutes are 3 hours and 5 minutes, the latter in two digits; at 180 the empty minutes are
  // dropped, and 1440 make one day. Zero is still written, as 0_.
  const std::pair<int, const char*> minutes[] = {{0, "0_"}, {45, "45_"}, {180, "3_"}, {185, "3_ 05_"}, {1440, "1_"}};
  for (const auto& [count, text] : minutes) {
    EXPECT_EQ(GolfSceneStart::GetRemainTimeStr(TimeSpan{count * TimeSpan::TicksPerMinute}), text);
  }
}
