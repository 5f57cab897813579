#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "peers/AccountServer.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/WebClient.hpp"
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
  client.Own(client.Authenticated.Subscribe([] { ServiceGolf::SyncSuidHash(); }));
  std::string outcome;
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
  for (const auto& question : server.Server().Questions()) levels += std::to_string(question.Level);
  EXPECT_EQ(levels.substr(0, 3), "012");
  EXPECT_NE(ServiceGolf::webClient->Suid, 0);
  EXPECT_EQ(ServiceGolf::webClient->Suid, client.Suid);
  EXPECT_EQ(ServiceGolf::webClient->Hash, client.Hash);
}
