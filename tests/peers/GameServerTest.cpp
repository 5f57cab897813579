/*
 * Tests the game server from two sides: through the real client over loopback, and through
 * questions put together byte by byte and given to Reply. For the first, the fixture gathers the
 * names of exchanges and the error codes as text in answers. The second reaches cases such as a
 * wrong hash or a request repeated very late. Handlers are registered with On before the request
 * that needs them.
 */
#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "peers/WebServer.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Union.hpp"
#include "support/Waiting.hpp"

using namespace PinewickGame;
using Pinewick::GolfClient;

namespace {

// Connects the real client with the stand-in server, over loopback.
class GameServerTest : public testing::Test {
 protected:
  GameServerTest() : client(*GolfClient::GetInstance(server.Url(), true)) {
    server.On<HandshakeReq>([this](const HandshakeReq&) {
      const auto answer = Ptr<HandshakeRes>::Make();
      server.GiveKey(*answer);
      return answer;
    });
    // These two values come back in the tests as the Suid and Hash of a client that has signed in.
    client.SyncSuidHash(42, 0xCAFE);
    client.Own(client.Processing.Subscribe(
        [this](const Ptr<Pinewick::ReqAndRes>& exchange) { answers += EnumName(exchange->Res->ProtocolId) + " "; }));
    client.Own(client.ErrorOccurred.Subscribe([this](std::int32_t code) { answers += std::to_string(code) + " "; }));
  }

  // The whole text has to match, so the order counts and an unexpected entry in between keeps this
  // from coming true.
  bool reaches(const std::string& expected) {
    return RunUntil(stage, [&] { return answers == expected; });
  }

  Stage stage;
  // Has to stand before client, whose initializer asks the server for its Url; members are built
  // in the order of their declaration.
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
  EXPECT_TRUE(reaches("Error UserDataLoad "));  // the test's server doesn't answer signs of life

  const auto question = server.Questions().back();
  EXPECT_EQ(question.Level, 2);
  EXPECT_EQ(question.Hash, 0xCAFEu);
  EXPECT_EQ(question.Req.Suid, 42);
}

TEST_F(GameServerTest, BelievesOnlyWhoHasSignedIn) {
  int answered = 0;
  server.On<UserDataLoadReq>([&](const UserDataLoadReq&) { return ++answered, Ptr<UserDataLoadRes>::Make(); });
  server.CheckLogins([](std::int64_t suid, std::uint32_t hash) { return suid == 42 && hash == 0xCAFE; });
  // Returns the HTTP status if it isn't 200, and otherwise the Result inside the decrypted answer,
  // so one number tells how far a question got.
  const auto ask = [&](std::uint8_t level, std::int64_t suid, std::uint32_t hash) {
    const Bytes plain = Encode(ProtocolReq(suid, UserDataLoadReq()));
    G::Util::KeyWords key = server.HandshakeKey;
    if (level > 1) {
      // From level 2 on, the hash is mixed into each word of the handshake key; level 1 uses that
      // key unchanged.
      for (std::uint32_t& word : key) word ^= hash;
    }
    const Bytes payload = level == 0 ? plain : *G::Util::XXTea(key).Encrypt(plain);
    HttpQuestion question;
    question.Body = {level};
    // Lowest byte first: 0xCAFE goes out as FE CA 00 00.
    for (int i = 0; i < 4; ++i) question.Body.push_back(std::uint8_t(hash >> 8 * i));
    question.Body.insert(question.Body.end(), payload.begin(), payload.end());
    const HttpReply reply = server.Reply(question);
    if (reply.Status != 200) return reply.Status;
    const Bytes answer = *G::Util::XXTea(key).Decrypt(ByteView(reply.Body).subspan(1));
    return int(Decode<Ptr<ProtocolRes>>(answer)->Result);
  };
  EXPECT_EQ(ask(0, 42, 0xCAFE), 403) << "in the clear";
  EXPECT_EQ(ask(1, 42, 0xCAFE), 403) << "with the key that everybody gets";
  // The question is encrypted with the same wrong hash that it carries, so the server can read it,
  // and the refusal comes from the check of logins. The answer can be read with that key too.
  EXPECT_EQ(ask(2, 42, 0xBEEF), int(Result::AuthenticationExpired));
  EXPECT_EQ(ask(2, 43, 0xCAFE), int(Result::AuthenticationExpired));
  EXPECT_EQ(answered, 0);
  EXPECT_EQ(ask(2, 42, 0xCAFE), int(Result::OK));
  EXPECT_EQ(answered, 1);
}

// A request may come again after a long time, when the player was asked whether to try again.
TEST_F(GameServerTest, CarriesNothingOutTwiceHoweverLateItComesAgain) {
  int carriedOut = 0;
  server.On<HandshakeReq>([&](const HandshakeReq&) { return ++carriedOut, Ptr<HandshakeRes>::Make(); });
  const auto ask = [&](std::int64_t ticks) {
    ProtocolReq request(42, HandshakeReq());
    // Ticks is the only thing that differs between these requests, so it is what marks the last
    // one as a repetition.
    request.Ticks = ticks;
    HttpQuestion question;
    // Five zero bytes mean level 0 and no hash, so the payload goes unencrypted.
    question.Body = Bytes(5);
    const Bytes payload = Encode(request);
    question.Body.insert(question.Body.end(), payload.begin(), payload.end());
    server.Reply(question);
  };
  constexpr int newsMeanwhile = 500;
  // Ticks run from 1 to 501, and each request is carried out. Then 1 comes again after 500 others
  // and must not raise the count above 501.
  for (int i = 0; i <= newsMeanwhile; ++i) ask(1 + i);
  ask(1);
  EXPECT_EQ(carriedOut, 1 + newsMeanwhile);
}

TEST_F(GameServerTest, CanSpoilAnswersInEveryWay) {
  client.TimeOut = 200;
  server.On<HandshakeReq>([](const HandshakeReq&) { return Ptr<ErrorRes>::Make(Result::UnknownError); });
  // Each Spoil is used up by one question. The first three attempts therefore end as -10002, and
  // the fourth gets the ErrorRes and ends the call: four questions, but one callback.
  server.Spoil({.Status = 500});
  server.Spoil({.CutAfter = 90});
  server.Spoil({.WithoutLength = true});
  int ends = 0;
  client.RequestHandshake({1}, {1}, {}, [&](auto, const auto&) { ++ends; });
  ASSERT_TRUE(RunUntil(stage, [&] { return ends == 1; }));
  EXPECT_EQ(answers, "-10002 -10002 -10002 ");
  EXPECT_EQ(server.Questions().size(), 4u);
}
