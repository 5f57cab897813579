/*
 * Drives a WebTransport by hand: the tests queue texts, let frames pass, and finish the HTTP calls
 * themselves. What the transport reports is gathered in one string of events, in order, and
 * compared as a whole. Between them the tests cover the queue, the enciphering, the time limits,
 * and which failures lead to another attempt.
 */
#include <gtest/gtest.h>

#include <set>

#include "support/HandDrivenHttp.hpp"
#include "support/Stage.hpp"
#include "web/WebTransport.hpp"

namespace {

// Two texts stand for bad answers. "damaged" makes decoding throw, while "of another" decodes well
// but doesn't count as answered.
struct TextExchange : WebExchange {
  Bytes EncodeRequest() const override { return Bytes(Request); }
  void DecodeAnswer(ByteView bytes) override {
    if (AsText(bytes) == "damaged") throw std::runtime_error("damaged");
    Answer = AsText(bytes);
  }
  bool IsAnswered() const override { return Answer != "of another"; }
  std::string Request, Answer;
};

// Sends every request at most twice, and writes down what happens.
class TextTransport : public WebTransport {
 public:
  TextTransport() : WebTransport("http://server/", {.NotSent = -1, .NotAnswered = -2}) {
    TimeOut = 1000;
    _subscriptions += ErrorOccurred.Subscribe([this](std::int32_t code) { Events += std::to_string(code) + " "; });
  }

  // The level goes into the exchange and decides how its body is enciphered. Level 0 sends plain
  // text.
  void Request(std::string text, int level = 0) {
    const auto exchange = Ptr<TextExchange>::Make();
    exchange->Request = std::move(text);
    exchange->Encrypted = std::uint8_t(level);
    enqueue(exchange);
  }
  // The session key is mixed with Hash as it is at this moment, so a test sets Hash first.
  void SetKey(const G::Util::KeyWords& key) {
    setHandshakeKey(key);
    deriveSessionKey();
  }

  std::string Events;
  bool IsPatient = false;

 private:
  void onAnswer(const Ptr<WebExchange>& exchange) override {
    const auto answered = exchange.As<TextExchange>();
    if (answered->Answer.empty()) throw std::runtime_error("no answer");
    Events += answered->Request + "=" + answered->Answer + " ";
  }
  // The insert succeeds the first time a text is late, so the request stays in the queue and is
  // sent again. The second time it is dropped. The set goes by the text and is not emptied, so a
  // text used again within one test would lose its second attempt.
  void onTimeOut(const Ptr<WebExchange>& exchange) override {
    const std::string& request = exchange.As<TextExchange>()->Request;
    abort();
    Events += "late:" + request + " ";
    if (_again.insert(request).second) return;
    dropFirst();
  }
  void onUnreadable(const Ptr<WebExchange>& exchange) override {
    Events += "unreadable:" + exchange.As<TextExchange>()->Request + " ";
  }
  // One switch turns on both kinds of patience, so a test that sets it gets the two together.
  bool waitsForSlowAnswers() const override { return IsPatient; }
  bool asksSoonAfterDamage() const override { return IsPatient; }

  std::set<std::string> _again;
  Subscriptions _subscriptions;
};

class WebTransportTest : public testing::Test {
 protected:
  // Counts 20 ms for a frame and lets the transport work after each. Other numbers are rounded up
  // to whole frames.
  void run(int milliseconds) {
    for (; milliseconds > 0; milliseconds -= 20) {
      stage.Frames();
      transport.Process();
    }
  }
  // Puts the level in front as the first byte, as the transport expects it, and answers the latest
  // call.
  void answer(std::string_view text, char level = 0) {
    http.Last().Answer(Bytes(std::string(1, level) + std::string(text)));
  }

  Stage stage;
  HandDrivenHttp http;
  TextTransport transport;
};

}  // namespace

TEST_F(WebTransportTest, SendsOneAfterTheOther) {
  transport.Hash = 0x04030201;
  transport.Request("a");
  transport.Request("b");
  run(100);
  ASSERT_EQ(http.Calls.size(), 1u);
  EXPECT_EQ(http.Last().Request.Url, "http://server/");
  EXPECT_EQ(http.Last().Request.ContentType, "application/octet-stream");
  // The body starts with the level, 0, then the hash with its lowest byte first, so 0x04030201
  // becomes 1, 2, 3, 4. The text follows.
  EXPECT_EQ(http.Last().Request.Body, (Bytes{0, 1, 2, 3, 4, 'a'}));
  answer("1");
  run(20);  // the next request leaves right after the last answer was told
  EXPECT_EQ(transport.Events, "a=1 ");
  ASSERT_EQ(http.Calls.size(), 2u);
  answer("2");
  run(40);
  EXPECT_EQ(transport.Events, "a=1 b=2 ");
}

TEST_F(WebTransportTest, EnciphersByLevel) {
  transport.Hash = 7;
  transport.SetKey({1, 2, 3, 4});
  const G::Util::XXTea handshake(std::array<std::uint32_t, 4>{1, 2, 3, 4});
  // Each word of the session key is the handshake word XOR the hash, here 6, 5, 4, 3. Level 1 uses
  // the handshake key, levels 2 and 3 this one.
  const G::Util::XXTea session(std::array<std::uint32_t, 4>{1 ^ 7, 2 ^ 7, 3 ^ 7, 4 ^ 7});
  for (const int level : {1, 2, 3}) {
    const G::Util::XXTea& cipher = level == 1 ? handshake : session;
    transport.Request("secret", level);
    run(20);
    const Bytes& body = http.Last().Request.Body;
    // The level and the hash, five bytes, stay readable. The six letters of "secret" grow to 12
    // enciphered bytes.
    EXPECT_EQ(body.size(), 5u + 12u);
    EXPECT_EQ(AsText(*cipher.Decrypt(ByteView(body).subspan(5))), "secret");
    answer(AsText(*cipher.Encrypt("yes")), char(level));
    run(20);
  }
  EXPECT_EQ(transport.Events, "secret=yes secret=yes secret=yes ");
}

TEST_F(WebTransportTest, ReadsAnAnswerThatOvertakesANewLogin) {
  transport.SetKey({1, 2, 3, 4});
  transport.Request("a", 2);
  run(20);
  // The first request left under a session key equal to {1, 2, 3, 4}, as no hash was set. The new
  // key is in place before the answer comes, yet the answer must still be read with the key its
  // request was sent under.
  transport.Hash = 7;
  transport.SetKey({1, 2, 3, 4});
  answer(AsText(*G::Util::XXTea(std::array<std::uint32_t, 4>{1, 2, 3, 4}).Encrypt("old")), 2);
  run(20);
  EXPECT_EQ(transport.Events, "a=old ");
}

TEST_F(WebTransportTest, SendsAgainAfterEveryFailure) {
  struct {
    HttpAnswer Answer;
    const char* Event;
  } const cases[] = {
      {{HttpEnd::Unreachable}, "-1 "},
      {{HttpEnd::Failed}, "-2 "},
      {{HttpEnd::Answered, 500, 2, {0, 'x'}}, "-2 "},
      {{HttpEnd::CutShort, 200, 3, {0, 'x'}}, "-10002 "},
      {{HttpEnd::TooLarge, 200}, "-10002 "},
      {{HttpEnd::Answered, 200, 0, {}}, "-10002 "},
      {{HttpEnd::Answered, 200, {}, {0, 'x'}}, "-10002 "},
      {{HttpEnd::Answered, 200, 8, Bytes(std::string_view("\0damaged", 8))}, "-10002 "},
      {{HttpEnd::Answered, 200, 11, Bytes(std::string_view("\0of another", 11))}, "-10002 "},
  };
  for (const auto& one : cases) {
    // The row number makes each text new, so that TextTransport grants it a second attempt.
    const std::string request = "request" + std::to_string(&one - cases);
    transport.Events.clear();
    transport.Request(request);
    run(20);
    http.Last().Finish(one.Answer);
    // The error is told at once, but the next attempt waits for the time limit: 20 + 500 ms is too
    // early, and 540 ms more passes the 1000 ms.
    run(500);
    EXPECT_EQ(transport.Events, one.Event);
    run(540);
    EXPECT_EQ(transport.Events, one.Event + ("late:" + request + " "));
    answer("fine");
    run(40);
    EXPECT_EQ(transport.Events, one.Event + ("late:" + request + " " + request + "=fine "));
  }
}

TEST_F(WebTransportTest, CanAskSoonAgainAfterADamagedAnswer) {
  transport.TimeOut = 20'000;
  transport.IsPatient = true;
  transport.Request("a");
  run(20);
  answer("damaged");
  // About a second is enough here, although TimeOut is 20 seconds.
  run(1040);
  EXPECT_EQ(transport.Events, "-10002 late:a ");
  answer("1");
  run(20);
  EXPECT_EQ(transport.Events, "-10002 late:a a=1 ");
}

TEST_F(WebTransportTest, SendsNothingAgainWhoseAnswerCantBeDeciphered) {
  transport.Request("a");
  transport.Request("b");
  run(20);
  answer("no cipher", 2);
  run(20);
  answer("1");
  // Twice the time limit goes by without a "late", so neither request is still waiting.
  run(2000);
  EXPECT_EQ(transport.Events, "-10003 unreadable:a b=1 ");
}

TEST_F(WebTransportTest, IgnoresTheAnswerToAnAttemptThatWasGivenUp) {
  transport.Request("a");
  transport.Request("b");
  // Long enough for the first attempt to be given up and the second to leave. Both calls carry
  // "a", and "b" still waits behind it.
  run(1060);
  ASSERT_EQ(http.Calls.size(), 2u);
  EXPECT_TRUE(http.Calls[0]->IsAborted);
  http.Calls[0]->Answer(Bytes{0, 'l', 'a', 't', 'e'});
  run(40);
  EXPECT_EQ(transport.Events, "late:a ");
  EXPECT_EQ(http.Calls.size(), 2u);
  answer("1");
  run(20);
  EXPECT_EQ(transport.Events, "late:a a=1 ");
}

TEST_F(WebTransportTest, CaresNothingForTheWallClock) {
  transport.Request("a");
  run(20);
  for (const int days : {-400, 400}) {
    // Only 820 ms of frames pass in all, less than TimeOut, so an event here could come only from
    // the jump of the clock.
    Time::SetUtc(Time::UtcNow() + TimeSpan{days * TimeSpan::TicksPerDay});
    run(400);
  }
  EXPECT_EQ(transport.Events, "");
}

TEST_F(WebTransportTest, CanWaitForAnAnswerThatKeepsComing) {
  transport.IsPatient = true;
  transport.Request("a");
  run(20);
  // Bytes arrive every 800 ms, which is less than the 1000 ms of TimeOut. Four seconds of this are
  // borne, but 5600 ms on the next attempt are not, so there is also a limit to the whole wait.
  const auto drip = [&](int milliseconds) {
    for (; milliseconds > 0; milliseconds -= 800) {
      run(800);
      http.Last().Progressed.Received += 100;
    }
  };
  drip(4000);
  EXPECT_EQ(transport.Events, "");
  run(1060);
  EXPECT_EQ(transport.Events, "late:a ") << "nothing more came";
  drip(5600);
  EXPECT_EQ(transport.Events, "late:a late:a ") << "a server that drips for ever";
}
