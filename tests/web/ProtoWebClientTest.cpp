/*
 * Drives a ProtoWebClient by hand against an HTTP double and checks what it sends, how it protects
 * it and what it tells its listeners. Request only queues a message; run() lets time pass and
 * calls Process, which sends and takes answers. Every event is added as text to one string, so a
 * single comparison covers kind, order and number. Handshake and sign-in change the keys for later
 * messages, so their order matters.
 */
#include <gtest/gtest.h>

#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/Stage.hpp"
#include "web/ProtoWebClient.hpp"

using namespace NorvikGame;
using Norvik::ProtoWebClient;

namespace {

class ProtoWebClientTest : public testing::Test {
 protected:
  ProtoWebClientTest() {
    // The other listeners copy this lambda, but it holds `this`, so they all write to the same
    // string.
    const auto note = [this](std::string text) { events += text + "; "; };
    listeners += client.Handshaked.Subscribe([=](bool ok) { note(ok ? "handshaked" : "refused"); });
    listeners += client.Authenticated.Subscribe([=] { note("authenticated"); });
    listeners += client.MaintenanceStarted.Subscribe([=] { note("maintenance"); });
    listeners += client.Processing.Subscribe(
        [=](const Ptr<Norvik::ReqAndRes>& exchange) { note("answer " + EnumName(exchange->Res->ProtocolId)); });
    listeners += client.RetryOccurred.Subscribe(
        [=](const Ptr<Protocol>&, std::int32_t count) { note("again " + std::to_string(count)); });
    listeners += client.RetryFailed.Subscribe(
        [=](const Ptr<Protocol>& message) { note("failed " + EnumName(message->ProtocolId)); });
    listeners += client.ErrorOccurred.Subscribe([=](std::int32_t code) { note("error " + std::to_string(code)); });
  }

  // Each step is one frame and counts as 20 ms, so run(20) calls Process exactly once.
  void run(int milliseconds) {
    for (; milliseconds > 0; milliseconds -= 20) {
      stage.Frames();
      client.Process();
    }
  }
  // The first run sends the request and the second takes the answer, so the message is finished on
  // return.
  void exchange(const Protocol& request, const Ptr<ProtocolRes>& answer) {
    client.Request(request);
    run(20);
    http.Last().AnswerInTheClear(Encode(answer));
    run(20);
  }
  // Skips the five bytes in front of the message: the level and four bytes that begin with the
  // hash. It doesn't decrypt, so it can read only messages of level 0.
  ProtocolReq sent() { return Decode<ProtocolReq>(ByteView(http.Last().Request.Body).subspan(5)); }

  Stage stage;
  // Declared before the client, so it is there when the client is built and is destroyed after it.
  HandDrivenHttp http;
  ProtoWebClient client{"http://common/"};
  Subscriptions listeners;
  std::string events;
};

}  // namespace

TEST_F(ProtoWebClientTest, ChoosesTheLevelByMessage) {
  const Ptr<Protocol> messages[] = {
      Ptr<MaintenanceCheckReq>::Make(), Ptr<HandshakeReq>::Make(), Ptr<KeyCountReq>::Make(), Ptr<AuthReq>::Make(),
      Ptr<AuthAppleIdReq>::Make(),      Ptr<AliveReq>::Make(),     Ptr<WithdrawReq>::Make(), Ptr<CouponReq>::Make()};
  std::string levels;
  for (const Ptr<Protocol>& message : messages) {
    exchange(*message, Ptr<ErrorRes>::Make());
    levels += std::to_string(http.Last().Request.Body[0]);
  }
  // One digit for each message in the order above: the first three go at level 0, the two sign-ins
  // at 1 and the rest at 2.
  EXPECT_EQ(levels, "00011222");
}

TEST_F(ProtoWebClientTest, SignsInBeforeAnybodyHearsOfIt) {
  const auto refused = Ptr<HandshakeRes>::Make();
  // A refused handshake must not leave its key behind; the check with key 1 below would fail if 99
  // were still in use.
  refused->Key1 = 99;
  exchange(HandshakeReq(), refused);
  const auto handshake = Ptr<HandshakeRes>::Make();
  handshake->ProtocolVersionOK = true;
  handshake->Key1 = 1;
  exchange(HandshakeReq(), handshake);
  client.Request(AuthReq());
  run(20);
  // At level 1 the key is what the handshake brought, with the other three words 0.
  const G::Util::XXTea first(std::array<std::uint32_t, 4>{1, 0, 0, 0});
  EXPECT_TRUE(first.Decrypt(ByteView(http.Last().Request.Body).subspan(5)));

  // The request was queued before the sign-in and is sent after it: with the old id and the new hash.
  client.Request(KeyCountReq());
  const auto signedIn = Ptr<AuthRes>::Make();
  signedIn->Suid = 42;
  signedIn->Hash = 7;
  Bytes body = *first.Encrypt(Encode<Ptr<ProtocolRes>>(signedIn));
  // An answer has only the level in front of the encrypted part, not the five bytes of a request.
  body.insert(body.begin(), 1);
  http.Last().Answer(body);
  run(20);
  EXPECT_EQ(events, "refused; answer Handshake; handshaked; answer Handshake; authenticated; answer Auth; ");
  EXPECT_EQ(http.Last().Request.Body[1], 7);
  EXPECT_EQ(sent().Suid, 0);

  http.Last().AnswerInTheClear(Encode<Ptr<ProtocolRes>>(Ptr<KeyCountRes>::Make()));
  run(20);
  client.Request(AliveReq());
  run(20);
  // At level 2 each word of the first key is combined with the hash by XOR: 1 ^ 7 = 6, and 0 ^ 7 =
  // 7 for the others.
  const G::Util::XXTea session(std::array<std::uint32_t, 4>{1 ^ 7, 7, 7, 7});
  EXPECT_EQ(Decode<ProtocolReq>(*session.Decrypt(ByteView(http.Last().Request.Body).subspan(5))).Suid, 42);
}

TEST_F(ProtoWebClientTest, TellsOfMaintenanceAndEndsTheRequestWithAnError) {
  exchange(HandshakeReq(), Ptr<ErrorRes>::Make(Norvik::Result::MaintenanceNow));
  exchange(AuthReq(), Ptr<ErrorRes>::Make(Norvik::Result::UserNotExist));
  // Both errors reach the waiting request as an answer and neither is sent again. Only the first
  // one also announces maintenance.
  EXPECT_EQ(events, "maintenance; answer Error; answer Error; ");
}

TEST_F(ProtoWebClientTest, SendsAgainAndThenTellsAllThatWait) {
  client.RetryMax = 2;
  client.TimeOut = 1000;
  client.Request(KeyCountReq());
  // The second request waits behind the first and is never sent itself, yet it has to get an error
  // when the first one fails for good.
  client.Request(KeyCountReq());
  run(20);
  const std::int64_t ticks = sent().Ticks;
  http.Last().Answer({}, 500);
  run(2200);
  EXPECT_EQ(sent().Retry, 2);
  // A repeated request keeps its Ticks and changes only the Retry count.
  EXPECT_EQ(sent().Ticks, ticks);
  run(5000);
  EXPECT_EQ(events, "error -10004; again 1; again 2; failed KeyCount; answer Error; answer Error; ");
  // One first attempt and two repeats, as RetryMax allows.
  EXPECT_EQ(http.Calls.size(), 3u);
}

TEST_F(ProtoWebClientTest, ASignOfLifeWithoutAnAnswerTakesNothingElseWithIt) {
  client.Request(AliveReq());
  client.Request(KeyCountReq());
  // Just over 20 seconds, enough for the unanswered sign of life to be given up and for the next
  // request to go out.
  run(20'100);
  EXPECT_EQ(http.Calls.size(), 2u);
  EXPECT_EQ(events, "");
  EXPECT_EQ(sent().Protocol->ProtocolId, ProtocolId::KeyCount);
}

TEST_F(ProtoWebClientTest, TellsThatTheServerIsGoneAlsoWhenOnlySignsOfLifeWait) {
  client.Request(AliveReq());
  client.Request(AliveReq());
  run(20'100);
  // With nothing but signs of life in the queue, the failure is told once and each of the two gets
  // its error.
  EXPECT_EQ(events, "failed Alive; answer Error; answer Error; ");
}
