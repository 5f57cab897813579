#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "peers/WebServer.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/WebClient.hpp"
#include "support/RecordingHost.hpp"
#include "support/Waiting.hpp"

using namespace NorvikGame;
using Norvik::WebClient;
using Pinewick::ServiceGolf;

// From the first handshake to a login that the game's own client has taken over.
TEST(CommonServer, SignsTheRealClientIn) {
  const RecordingHost host;
  Stage stage;
  CommonServer server;
  server.On<HandshakeReq>([&](const HandshakeReq& request) {
    const auto answer = Ptr<HandshakeRes>::Make();
    answer->ProtocolVersionOK = answer->ClientVersionOK = true;
    answer->ClientVersion = request.ClientVersion;
    answer->Key1 = server.HandshakeKey[0];
    answer->Key2 = server.HandshakeKey[1];
    answer->Key3 = server.HandshakeKey[2];
    answer->Key4 = server.HandshakeKey[3];
    return answer;
  });
  server.On<AuthReq>([](const AuthReq&) {
    const auto answer = Ptr<AuthRes>::Make();
    answer->AccountPass = "account";
    answer->Suid = 42;
    answer->Hash = 0xCAFE;
    return answer;
  });
  server.On<WithdrawReq>([](const WithdrawReq&) {
    const auto answer = Ptr<WithdrawRes>::Make();
    answer->State = WithdrawState::Withdrawing;
    return answer;
  });

  WebClient& client = *WebClient::GetInstance(server.Url());
  ServiceGolf::CheckStatus("http://game/", nullptr);
  client.Own(client.Authenticated.Subscribe([] { ServiceGolf::SyncSuidHash(); }));
  std::string outcome;
  client.RequestHandshake({1, 2, 3, 4}, "English", [&](auto, auto code, const auto&) {
    outcome = EnumName(code);
    client.RequestAuth([&](auto, auto code, const auto&...) {
      outcome += " " + EnumName(code);
      client.RequestWithdraw(WithdrawAction::Withdraw,
                             [&](auto, auto state, auto) { outcome += " " + EnumName(state); });
    });
  });
  EXPECT_TRUE(RunUntil(stage, [&] { return outcome == "LATEST SUCCESS Withdrawing"; })) << outcome;

  std::string levels;
  for (const auto& question : server.Questions()) levels += std::to_string(question.Level);
  EXPECT_EQ(levels.substr(0, 3), "012");
  EXPECT_EQ(ServiceGolf::webClient->Suid, 42);
  EXPECT_EQ(ServiceGolf::webClient->Hash, 0xCAFEu);
}
