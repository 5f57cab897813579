#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>

#include "engine/host/Keys.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/ScreenText.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "peers/AccountServer.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/Account.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/SocialNetwork.hpp"
#include "sdk/TextFile.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "support/HttpAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/BackButton.hpp"
#include "ui/StormleaDialogController.hpp"

using Norvik::Account;
using Norvik::Result;
using Norvik::SignInCode;
using Type = Account::NorvikAccountType;
using Choice = Account::SelectButton;

namespace {

struct Games : PlatformGames {
  bool IsSignedIn() const override { return IsIn; }
  // Answers before it returns, and sets the state first, so that the callback already sees whether
  // the player is signed in.
  void SignIn(bool, const Callback<SignInEnd>& callback) override {
    IsIn = End == SignInEnd::SignedIn;
    callback(End);
  }
  void SignOut() override { IsIn = false; }
  void GetServerAuthCode(std::string_view, const Callback<std::string>& callback) override { callback("code"); }
  void GetPlayerName(const Callback<Maybe<std::string>>& callback) override { callback("Ann"); }

  bool IsIn = false;
  SignInEnd End = SignInEnd::SignedIn;
};

// A network that logs in at once and without fail. Tests change UserId to see what a login does
// with an odd id.
struct Network : SocialNetwork {
  bool IsInitialized() const override { return true; }
  bool IsLoggedIn() const override { return IsIn; }
  void LogIn(const std::vector<std::string>&, const Callback<LoginEnd>& callback) override {
    IsIn = true;
    callback(LoginEnd::LoggedIn);
  }
  void LogOut() override { IsIn = false; }
  Maybe<AccessToken> CurrentToken() const override { return AccessToken{"token", UserId}; }
  void Graph(HttpMethod, std::string_view, const Callback<Maybe<std::string>>& callback) override {
    callback(std::string(R"({"name":"Ann"})"));
  }

  bool IsIn = false;
  std::string UserId = "7";
};

class AccountLoginTest : public testing::Test {
 protected:
  AccountLoginTest() {
    // The server must be reachable under its address before the handshake is requested, and the
    // frames at the end of the constructor give that exchange time to finish before a test logs
    // in.
    http.Servers[server.Url()] = [this](const HttpQuestion& question) { return server.Server().Reply(question); };
    Norvik::ThreadSafeDispatcher::Initialize();
    Norvik::WebClient::GetInstance(server.Url())->RequestHandshake({1}, "English", {});
    Account::Initialize();
    server.Server().On<NorvikGame::AuthGoogleReq>(
        [this](const auto& request) { return answer<NorvikGame::AuthGoogleRes>(request); });
    server.Server().On<NorvikGame::AuthFacebookReq>(
        [this](const auto& request) { return answer<NorvikGame::AuthFacebookRes>(request); });
    stage.Frames(3);
  }

  // Notes which link the request asks for and uses up one scripted result. The queue must hold at
  // least one result per request, because front on an empty deque is undefined. The id "linked"
  // lets a test tell the server's account from the player's own "mine".
  template <class Answer>
  Ptr<Answer> answer(const NorvikGame::PlatformAuthReq& request) {
    heard += EnumName(request.Link) + " ";
    const auto made = Ptr<Answer>::Make();
    made->Result = answers.front();
    answers.pop_front();
    made->AccountPass = "linked";
    return made;
  }

  // Logs in, and tells what was sent, asked and reported. The server gives these answers, and the player presses that
  // button.
  std::string login(Type type, std::deque<Result> results, Choice button = Choice::YES) {
    answers = std::move(results);
    heard.clear();
    Account::LoginAccount(
        type,
        [=, this](Account::DialogType dialog, auto, const auto&, const auto&, const auto&, const auto& callback) {
          // The choice of a social account is answered with GUEST and left out of the record, so
          // the expected strings don't mention it.
          if (dialog == Account::DialogType::SelectSocialAccount) return callback(Choice::GUEST, "");
          heard += EnumName(dialog) + "? ";
          // Steam marks a player who never answers: the question is recorded, but its callback is
          // dropped.
          if (button != Choice::Steam) callback(button, "");
        },
        [this](bool, SignInCode code, auto...) { heard += EnumName(code); });
    stage.Frames(40);
    return heard;
  }

  RecordingHost host;
  Stage stage;
  HttpAtHand http;
  AccountServer server;
  Games games;
  Network network;
  UseHost<PlatformGames> useGames{games};
  UseHost<SocialNetwork> useNetwork{network};
  std::deque<Result> answers;
  std::string heard;
};

// Borrows a choice that these tests don't need as an answer; login looks for it.
constexpr Choice Unanswered = Choice::Steam;

}  // namespace

TEST_F(AccountLoginTest, MakesAGuestOfANewPlayerAndKnowsHimAgain) {
  // The result list is empty because a guest login sends neither of the two platform requests; if
  // it did, its link would stand before SUCCESS.
  EXPECT_EQ(login(Type::Guest, {}), "SUCCESS");
  const std::string id = Account::GetAccountId();
  // The placeholder from the settings must have been replaced by an id of the player's own, which
  // the next login keeps.
  EXPECT_NE(id, Host<Norvik::ProjectSettings>().accountIdToCreate);
  EXPECT_EQ(login(Type::Guest, {}), "SUCCESS");
  EXPECT_EQ(Account::GetAccountId(), id);
  EXPECT_EQ(login(Type::Tavix, {}), "FAILED_UNKNOWN_LOGIN_METHOD");
  EXPECT_EQ(login(Type::AppleId, {}), "FAILED");
  games.End = PlatformGames::SignInEnd::Cancelled;
  // No link name stands before the code, so a cancelled sign-in ends before the server is asked.
  // The same holds below for a user id that is not a number.
  EXPECT_EQ(login(Type::GooglePlayGameService, {}), "Cancel");
  network.UserId = "no number";
  EXPECT_EQ(login(Type::Facebook, {}), "FAILED");
}

// Each row names the first result, the player's choice and the whole course expected. For example,
// a need to link answered with YES gives "None Link? Link SUCCESS": a first request with None, the
// question, then a second request with Link. After NO there is no second request, except for
// Select, where NO sends Local.
TEST_F(AccountLoginTest, LetsThePlayerDecideBetweenTwoAccounts) {
  using enum Result;
  constexpr Type Google = Type::GooglePlayGameService, Facebook = Type::Facebook;
  const struct {
    Type By;
    Result First;
    Choice Player;
    const char* Heard;
    Type Stored;
  } cases[] = {
      {Google, AuthenticationNeedToLink, Choice::YES, "None Link? Link SUCCESS", Google},
      {Google, AuthenticationNeedToLink, Choice::NO, "None Link? SUCCESS", Type::Guest},
      {Google, AuthenticationNeedToSelect, Choice::YES, "None Select? Auth SUCCESS", Google},
      {Google, AuthenticationNeedToSelect, Choice::NO, "None Select? Local SUCCESS", Google},
      {Google, AuthenticationNeedToLogout, Choice::YES, "None Logout? Auth SUCCESS", Google},
      {Google, AuthenticationNeedToLogoutAndClear, Choice::YES, "None Logout? Auth SUCCESS", Google},
      {Facebook, AuthenticationNeedToLink, Choice::YES, "None Link? Link SUCCESS", Type::Guest},
      {Facebook, AuthenticationNeedToLogout, Choice::NO, "None Logout? SUCCESS", Type::Guest},
  };
  for (const auto& one : cases) {
    // Rows share one fixture, so the sign-ins and the stored account go back to the same start.
    games.IsIn = network.IsIn = false;
    Account::SetAccountId("mine", Type::Guest);
    // OK is there for the second request. Rows that end after one request leave it unused, and the
    // next login replaces the queue.
    EXPECT_EQ(login(one.By, {one.First, OK}, one.Player), one.Heard);
    EXPECT_EQ(Account::GameServiceAccountType, one.Stored) << one.Heard;
    // NO keeps the player's own id unless the question was Select; there both answers lead to a
    // request whose reply brings "linked".
    const bool keepsHis = one.Player == Choice::NO && one.First != AuthenticationNeedToSelect;
    EXPECT_EQ(Account::GetAccountId(), keepsHis ? "mine" : "linked") << one.Heard;
  }
}

TEST_F(AccountLoginTest, KeepsTheOldAccountUntilThereIsANewOne) {
  Account::SetAccountId("mine", Type::GooglePlayGameService);
  // The login after the question fails at the server. Clearing the old account before the new one
  // is confirmed would leave the player with none.
  server.Server().On<NorvikGame::AuthReq>(
      [](const auto&) { return Ptr<NorvikGame::ErrorRes>::Make(Result::SystemBusy); });
  EXPECT_EQ(login(Type::GooglePlayGameService, {Result::AuthenticationNeedToLogoutAndClear}),
            "None MustLogout? FAILED");
  EXPECT_EQ(Account::GetAccountId(), "mine");
  EXPECT_EQ(Account::GameServiceAccountType, Type::GooglePlayGameService);
}

TEST_F(AccountLoginTest, ForgetsAQuestionThatWasNeverAnswered) {
  Account::SetAccountId("mine", Type::Guest);
  // The record ends with the question, as no code is reported. The guest login that follows must
  // not wait for it, and must undo the network login that was left half done.
  EXPECT_EQ(login(Type::Facebook, {Result::AuthenticationNeedToSelect}, Unanswered), "None Select? ");
  EXPECT_EQ(login(Type::Guest, {}), "SUCCESS");
  EXPECT_FALSE(network.IsIn);
  EXPECT_EQ(Account::GetAccountId(), "mine");
}

TEST_F(AccountLoginTest, AsksWithDialogsThatWantAnAnswer) {
  EXPECT_THAT(Norvik::TextFile::BuildIn("content"), testing::IsEmpty());
  Norvik::TextManager::Initialize("English");
  StormleaDialogController& dialogs = stage.Make<StormleaDialogController>();
  const auto open = [&](Account::DialogType type, const Bytes& accounts) {
    heard.clear();
    dialogs.OpenSelectDialog(type, "Ann", "Bob", accounts,
                             [this](Choice button, const auto&) { heard = EnumName(button); });
    stage.Frames(2);
  };
  const auto tap = [&](const char* button) {
    SceneObject::Find(button)->Get<Button>()->OnTap();
    stage.Frames(2);
  };
  const Bytes accounts = NorvikGame::PlayerSummaries{
      NorvikGame::PlayerSummary{"Ann", 5, 1'234'567},
      NorvikGame::PlayerSummary{
          "Bob"}}.GetBytes();
  open(Account::DialogType::Select, accounts);
  EXPECT_NE(ScreenText().find("1,234,567"), std::string::npos) << ScreenText();
  // Choosing a side and confirming it is not yet an answer; the dialog first asks whether the
  // player is sure, and yesButton decides. The other account gives YES, the current one NO.
  tap("otherButton");
  tap("confirmButton");
  EXPECT_EQ(heard, "");
  EXPECT_NE(ScreenText().find("Play with Bob?"), std::string::npos) << ScreenText();
  tap("yesButton");
  EXPECT_EQ(heard, "YES");

  // Bytes that are no player summaries must not keep the player from choosing.
  open(Account::DialogType::Select, Bytes("damaged"));
  tap("currentButton");
  tap("confirmButton");
  tap("yesButton");
  EXPECT_EQ(heard, "NO");
  open(Account::DialogType::MustLogout, {});
  stage.Add<AndroidLastBackButton>();
  Layout::Arrange();
  Keys::Press(Key::Back);
  stage.Frames(2);
  EXPECT_EQ(heard, "") << "the back key is no answer";
  tap("confirmButton");
  EXPECT_EQ(heard, "YES");
  // Dialogs that listened for the back key must have given it up, or a later press would reach a
  // closed dialog.
  EXPECT_EQ(Norvik::ThreadSafeDispatcher::Instance()->systemBackKeyListenersSize(), 0u);
}
