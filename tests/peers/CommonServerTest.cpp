/*
 * Puts the account server through handshake, login and withdrawal, and checks which numbers it
 * hands out to accounts. Two tests let the game's web client talk to the server's Url and advance
 * a Stage until the expected outcome text appears; a request starts only after the answer to the
 * one before it. The tests of account numbers build the encrypted request by hand in signIn and
 * pass it straight to Reply, so they need no Stage.
 */
#include <gtest/gtest.h>

#include "engine/host/Files.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "peers/AccountServer.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/WebClient.hpp"
#include "serialization/Union.hpp"
#include "support/RecordingHost.hpp"
#include "support/Waiting.hpp"

using Norvik::WebClient;
using Pinewick::ServiceGolf;

// From the first handshake to a login that the game's own client has taken over.
TEST(CommonServer, SignsTheRealClientIn) {
  const RecordingHost host;
  Stage stage;
  AccountServer server;
  WebClient& client = *WebClient::GetInstance(server.Url());
  ServiceGolf::CheckStatus("http://game/", nullptr);
  // Subscribed before the login starts, because the last expectations compare ServiceGolf's own
  // client with this one.
  client.Own(client.Authenticated.Subscribe([] { ServiceGolf::SyncSuidHash(); }));
  std::string outcome;
  // Each callback starts the next request, so outcome grows from "LATEST" to "LATEST SUCCESS" to
  // "LATEST SUCCESS Withdrawing".
  client.RequestHandshake({1, 2, 3, 4}, "English", [&](auto, auto code, const auto&) {
    outcome = EnumName(code);
    client.RequestAuth([&](auto, auto code, const auto&...) {
      outcome += " " + EnumName(code);
      client.RequestWithdraw(NorvikGame::WithdrawAction::Withdraw,
                             [&](auto, auto state, auto) { outcome += " " + EnumName(state); });
    });
  });
  EXPECT_TRUE(RunUntil(stage, [&] { return outcome == "LATEST SUCCESS Withdrawing"; })) << outcome;

  std::string levels;
  // Every question adds its level as a digit. Only the first three digits are compared, so later
  // questions don't matter.
  for (const auto& question : server.Server().Questions()) levels += std::to_string(question.Level);
  EXPECT_EQ(levels.substr(0, 3), "012");
  EXPECT_NE(ServiceGolf::webClient->Suid, 0);
  EXPECT_EQ(ServiceGolf::webClient->Suid, client.Suid);
  EXPECT_EQ(ServiceGolf::webClient->Hash, client.Hash);
}

TEST(CommonServer, GivesADeletedAccountBack) {
  const RecordingHost host;
  Stage stage;
  AccountServer server;
  WebClient& client = *WebClient::GetInstance(server.Url());
  std::string outcome;
  // The trailing pack lets one lambda serve callbacks of different lengths. It overwrites outcome,
  // so each request is followed by its expect.
  const auto tell = [&](auto, auto result, const auto&...) { outcome = EnumName(result); };
  const auto expect = [&](const char* wanted) {
    EXPECT_TRUE(RunUntil(stage, [&] { return outcome == wanted; })) << wanted << ", and not " << outcome;
  };
  client.RequestHandshake({1, 2, 3, 4}, "English", tell);
  expect("LATEST");
  client.RequestAuth(tell);
  expect("SUCCESS");
  client.RequestWithdraw(NorvikGame::WithdrawAction::Withdraw, tell);
  expect("Withdrawing");
  // A login is refused while the withdrawal is pending, and works again once Cancel has brought
  // the state back to None.
  client.RequestAuth(tell);
  expect("FAILED_Withdrawing");
  client.RequestWithdraw(NorvikGame::WithdrawAction::Cancel, tell);
  expect("None");
  client.RequestAuth(tell);
  expect("SUCCESS");
}

// The number that a player with this account gets, who has no login id yet.
static std::int64_t signIn(AccountServer& server, const std::string& account, std::uint8_t retry = 0) {
  NorvikGame::ProtocolReq request;
  // Ticks is the same in every call, so two calls for one account differ in nothing but retry.
  request.Ticks = 5;
  request.Retry = retry;
  const auto player = Ptr<NorvikGame::AuthReq>::Make();
  player->AccountPass = account;
  request.Protocol = player;
  HttpQuestion question;
  // One byte of level and four of hash stand before the encrypted request. Level 1 uses the
  // handshake key alone, so the hash stays zero.
  question.Body = {1, 0, 0, 0, 0};
  const G::Util::XXTea cipher(server.Server().HandshakeKey);
  const Bytes body = *cipher.Encrypt(Encode(request));
  question.Body.insert(question.Body.end(), body.begin(), body.end());
  // The answer has one byte before its ciphertext, not five. The reply is a temporary that lives
  // until the end of this statement, which is long enough for the view into its body.
  const Bytes answer = *cipher.Decrypt(ByteView(server.Server().Reply(question).Body).subspan(1));
  return Decode<Ptr<NorvikGame::ProtocolRes>>(answer).As<NorvikGame::AuthRes>()->Suid;
}

TEST(CommonServer, GivesNewcomersOfOneMomentAccountsOfTheirOwn) {
  AccountServer server;
  const std::string newcomer = Norvik::ProjectSettings().accountIdToCreate;
  const auto first = signIn(server, newcomer), second = signIn(server, newcomer);
  EXPECT_NE(first, second);
  // With retry set, the newcomer gets the number made last, not a third one.
  EXPECT_EQ(signIn(server, newcomer, 1), second) << "an answer that got lost";
}

TEST(CommonServer, GivesNobodyTheNumberOfAnotherWhenTheCountIsLost) {
  const RecordingLog log;
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.Path / "accounts";
  std::int64_t ann = 0, bo = 0;
  {
    // This server is gone at the end of the block, before the file is read, changed and opened by
    // the next one.
    AccountServer server(file);
    ann = signIn(server, "Ann");
    bo = signIn(server, "Bo");
  }
  const std::string text(AsText(ReadFile(file)));
  // Drops everything from "last account" on and keeps the text before it, from which Ann and Bo
  // must get their old numbers again.
  WriteFile(file, AsBytes(text.substr(0, text.find("last account"))));
  AccountServer server(file);
  const std::int64_t cy = signIn(server, "Cy");
  EXPECT_TRUE(cy != ann && cy != bo);
  EXPECT_EQ(std::pair(signIn(server, "Ann"), signIn(server, "Bo")), std::pair(ann, bo));
}
