/*
 * Checks the queue that sends requests one at a time, repeats them and reports their fate.
 * Listeners write what they hear into one string, so order and number of events are compared
 * together. Time passes through run, which lets a frame go by and then calls Process, the step in
 * which the client acts on what has arrived. The tests rely on an unanswered request being given
 * up or repeated within about 3.1 seconds.
 */
#include <gtest/gtest.h>

#include <map>

#include "gameclient/GolfWebClient.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/Stage.hpp"

using namespace PinewickGame;
using Pinewick::GolfWebClient;

namespace {

class GolfWebClientTest : public testing::Test {
 protected:
  GolfWebClientTest() {
    listeners += client.Processing.Subscribe([this](const Ptr<Pinewick::ReqAndRes>& exchange) {
      events += "answer " + EnumName(exchange->Res->ProtocolId) + "; ";
    });
    listeners += client.RetryOccurred.Subscribe([this](const Ptr<Protocol>& message, std::int32_t left) {
      events += "again " + EnumName(message->ProtocolId) + " " + std::to_string(left) + "; ";
    });
    listeners += client.RetryFailed.Subscribe(
        [this](const Ptr<Protocol>& message) { events += "failed " + EnumName(message->ProtocolId) + "; "; });
    listeners +=
        client.ErrorOccurred.Subscribe([this](std::int32_t code) { events += "error " + std::to_string(code) + "; "; });
  }

  // Counts a frame as 20 milliseconds, so run(20) is one round and run(3100) is 155.
  void run(int milliseconds) {
    for (; milliseconds > 0; milliseconds -= 20) {
      stage.Frames();
      client.Process();
    }
  }
  void answer(const Ptr<ProtocolRes>& message) { http.Last().AnswerInTheClear(Encode(message)); }
  // The envelope of the last request; it must have been sent in the clear.
  ProtocolReq sent() { return Decode<ProtocolReq>(ByteView(http.Last().Request.Body).subspan(5)); }

  Stage stage;
  HandDrivenHttp http;
  GolfWebClient client{"http://game/"};
  Subscriptions listeners;
  std::string events;
};

}  // namespace

TEST_F(GolfWebClientTest, SendsTheHandshakeInTheClearAndTakesItsKeys) {
  client.Suid = 42;
  client.Hash = 0x01020304;
  client.Request(HandshakeReq());
  run(20);
  // The first byte tells how the body is protected: 0 for in the clear and 2, further down, for
  // the keys of this session.
  EXPECT_EQ(http.Last().Request.Body[0], 0);
  EXPECT_EQ(sent().Suid, 42);

  const auto keys = Ptr<HandshakeRes>::Make();
  keys->Key1 = 1;
  keys->Key2 = 2;
  keys->Key3 = 3;
  keys->Key4 = 4;
  keys->Result = Result::UnknownError;  // the keys count all the same
  answer(keys);
  client.Request(UserDataLoadReq());
  run(40);
  const Bytes& body = http.Last().Request.Body;
  EXPECT_EQ(body[0], 2);
  // Each key from the server is combined with Hash by exclusive or, so the first becomes 1 ^
  // 0x01020304, which is 0x01020305.
  const G::Util::XXTea session(
      std::array<std::uint32_t, 4>{1 ^ client.Hash, 2 ^ client.Hash, 3 ^ client.Hash, 4 ^ client.Hash});
  const Maybe<Bytes> plain = session.Decrypt(ByteView(body).subspan(5));
  EXPECT_EQ(Decode<ProtocolReq>(*plain).Protocol->ProtocolId, ProtocolId::UserDataLoad);
  EXPECT_EQ(events, "answer Handshake; ");
}

TEST_F(GolfWebClientTest, CountsDownTheAttemptsOfEachRequest) {
  http.AnswersAborted = true;
  client.Request(UserDataLoadReq());
  // Four rounds cover the first attempt and three repeats. The number left is told before each
  // repeat, and after the last comes the failure.
  run(4 * 3100);
  EXPECT_EQ(http.Calls.size(), 4u);
  EXPECT_EQ(http.Calls[0]->Request.Body.size(), http.Calls[3]->Request.Body.size());
  EXPECT_EQ(events,
            "again UserDataLoad 3; error -10002; again UserDataLoad 2; error -10002; again UserDataLoad 1; "
            "error -10002; failed UserDataLoad; error -10002; ");
}

TEST_F(GolfWebClientTest, DropsALateSignOfLifeQuietly) {
  client.Request(AliveReq());
  client.Request(HandshakeReq());
  // The sign of life is given up within 1.1 seconds, sooner than other requests, without an event
  // or a repeat. The handshake behind it then goes out.
  run(1100);
  EXPECT_EQ(events, "");
  EXPECT_EQ(http.Calls.size(), 2u);
  EXPECT_EQ(sent().Protocol->ProtocolId, ProtocolId::Handshake);
}

TEST_F(GolfWebClientTest, KnowsAnAnswerByItsClass) {
  client.Request(ShortUserDataLoadReq());
  run(20);
  // This answer has the wrong class for the open request. It is reported as an error and not
  // handed on.
  answer(Ptr<UserDataLoadRes>::Make());
  run(20);
  EXPECT_EQ(events, "error -10002; ") << "it belongs to another request";
  // Gives the client time to send the request again, so that there is a new call to answer.
  run(3'100);
  events.clear();
  answer(Ptr<ShortUserDataLoadRes>::Make());
  run(20);
  EXPECT_EQ(events, "answer None; ") << "the server leaves its number out";
}

TEST_F(GolfWebClientTest, TakesACopyOfWhatIsAsked) {
  HandshakeReq message;
  message.Language = "first";
  client.Request(message);
  message.Language = "second";
  client.Request(message);
  run(20);
  EXPECT_EQ(sent().Protocol.As<HandshakeReq>()->Language, "first");
  const std::int64_t ticks = sent().Ticks;
  // The first message got no answer and is sent again, still with its old stamp.
  run(3100);
  EXPECT_EQ(sent().Ticks, ticks);
}

TEST_F(GolfWebClientTest, KeepsTheStampOfWhatThePlayerSendsAgain) {
  // No repeats, so a request fails after a single attempt.
  client.DefaultRetryCount = 0;
  client.Request(HandshakeReq());
  run(20);
  const std::int64_t ticks = sent().Ticks;
  run(4'000);
  EXPECT_EQ(events, "failed Handshake; ");
  // The second argument marks this as a repeat by the player, and the message takes over the stamp
  // of the one that failed.
  client.Request(HandshakeReq(), true);
  run(20);
  EXPECT_EQ(sent().Ticks, ticks);
  run(4'000);
  client.Request(HandshakeReq());
  run(20);
  EXPECT_NE(sent().Ticks, ticks) << "the player wants something new";
}

TEST_F(GolfWebClientTest, KeepsAStampForEachOfTwoThatFailed) {
  client.DefaultRetryCount = 0;
  std::map<std::string, std::int64_t> stamps;
  for (const bool isRetry : {false, true}) {
    for (const char* language : {"one", "other"}) {
      HandshakeReq message;
      message.Language = language;
      client.Request(message, isRetry);
    }
    for (int i = 0; i < 2; ++i) {
      // The first message goes out in the first round. The second has to wait until the first has
      // failed.
      run(i == 0 ? 20 : 3'100);
      const std::string which = *sent().Protocol.As<HandshakeReq>()->Language;
      // The exchange stores the new stamp and gives back the one from the pass before. That is 0
      // for a new entry, so the first pass finds a difference, while the repeat must find the same
      // stamp.
      EXPECT_EQ(std::exchange(stamps[which], sent().Ticks) == sent().Ticks, isRetry) << which;
    }
    run(3'100);
  }
}

TEST_F(GolfWebClientTest, PutsErrorsOffUntilTheNextFrameAndTellsThemFirst) {
  client.Request(HandshakeReq());
  run(20);
  http.Last().Fail(HttpEnd::Unreachable);
  // The failure has arrived after this frame but is not told until Process is called.
  stage.Frames();
  EXPECT_EQ(events, "");
  client.Process();
  EXPECT_EQ(events, "error -10001; ");
}

TEST_F(GolfWebClientTest, GivesUpEverythingOnDisconnect) {
  client.Request(HandshakeReq());
  client.Request(HandshakeReq());
  run(20);
  client.Disconnect();
  EXPECT_TRUE(http.Last().IsAborted);
  // An answer to the aborted call comes too late and must be ignored. The second request was still
  // waiting and is never sent, so one call remains.
  answer(Ptr<HandshakeRes>::Make());
  run(5000);
  EXPECT_EQ(events, "");
  EXPECT_EQ(http.Calls.size(), 1u);
}
