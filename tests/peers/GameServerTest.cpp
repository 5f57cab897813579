#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "peers/WebServer.hpp"
#include "protocol/game/UserData.hpp"
#include "support/Waiting.hpp"

using namespace PinewickGame;
using Pinewick::GolfClient;

namespace {

// The real client against the stand-in server, over loopback.
class GameServerTest : public testing::Test {
 protected:
  GameServerTest() : client(*GolfClient::GetInstance(server.Url(), true)) {
    server.On<HandshakeReq>([this](const HandshakeReq&) {
      const auto answer = Ptr<HandshakeRes>::Make();
      server.GiveKey(*answer);
      return answer;
    });
    client.SyncSuidHash(42, 0xCAFE);
    client.Own(client.Processing.Subscribe(
        [this](const Ptr<Pinewick::ReqAndRes>& exchange) { answers += EnumName(exchange->Res->ProtocolId) + " "; }));
    client.Own(client.ErrorOccurred.Subscribe([this](std::int32_t code) { answers += std::to_string(code) + " "; }));
  }

  bool reaches(const std::string& expected) {
    return RunUntil(stage, [&] { return answers == expected; });
  }

  Stage stage;
  GameServer server;
  GolfClient& client;
  std::string answers;
};

}  // namespace

TEST_F(GameServerTest, UnderstandsTheRealClient) {
  bool open = false;
  client.aliveDuration = 1000;
  client.RequestHandshake(
      {1}, {1}, {}, [&](GolfClient::ErrorCode error, const auto&) { open = error == GolfClient::ErrorCode::SUCCESS; });
  client.StopAlivePing();
  ASSERT_TRUE(RunUntil(stage, [&] { return open; }));
  client.StopAlivePing();

  server.On<UserDataLoadReq>([](const UserDataLoadReq&) { return Ptr<UserDataLoadRes>::Make(); });
  client.Request(UserDataLoadReq());
  EXPECT_TRUE(reaches("Error UserDataLoad "));  // nobody answers signs of life here

  const auto question = server.Questions().back();
  EXPECT_EQ(question.Level, 2);
  EXPECT_EQ(question.Hash, 0xCAFEu);
  EXPECT_EQ(question.Req.Suid, 42);
}

TEST_F(GameServerTest, CanSpoilAnswersInEveryWay) {
  client.TimeOut = 200;
  server.On<HandshakeReq>([](const HandshakeReq&) { return Ptr<ErrorRes>::Make(Result::UnknownError); });
  server.Spoil({.Status = 500});
  server.Spoil({.CutAfter = 90});
  server.Spoil({.WithoutLength = true});
  int ends = 0;
  client.RequestHandshake({1}, {1}, {}, [&](auto, const auto&) { ++ends; });
  ASSERT_TRUE(RunUntil(stage, [&] { return ends == 1; }));
  EXPECT_EQ(answers, "-10002 -10002 -10002 ");
  EXPECT_EQ(server.Questions().size(), 4u);
}
