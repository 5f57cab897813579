/*
 * Tests the HTTP client against a server on loopback, and that server against raw connections. A
 * typical test scripts a reply or keeps the echo, sends a request through exchange, which runs the
 * Stage until the callback has delivered an answer, and then compares the end, the body and the
 * questions that the server noted. Tests that abort, send two requests at once or outlive a Stage
 * call Send themselves.
 */
#include <gtest/gtest.h>

#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "engine/host/Tcp.hpp"
#include "peers/HttpServer.hpp"
#include "support/RecordingHost.hpp"
#include "support/Waiting.hpp"

namespace {

class HttpTest : public testing::Test {
 protected:
  // Gives back method, path and body with a space between them, so that a test can read from the
  // answer what arrived. The path "/moved" leads on to "/page".
  static HttpReply echo(const HttpQuestion& question) {
    if (question.Path == "/moved") return {.Status = 302, .Location = "/page"};
    return {.Body = Bytes(question.Method + " " + question.Path + " " + std::string(AsText(question.Body)))};
  }
  void script(const HttpReply& reply) {
    // The reply is captured by value, because the server uses it after script has returned.
    server.AnswerWith([reply](const HttpQuestion&) { return reply; });
  }

  HttpAnswer exchange(HttpRequest request) {
    Maybe<HttpAnswer> received;
    Host<Http>().Send(std::move(request), [&](HttpAnswer answer) { received = std::move(answer); });
    EXPECT_TRUE(RunUntil(stage, [&] { return received.HasValue(); }));
    return *received;
  }
  HttpRequest get(std::string_view path) { return {HttpMethod::Get, server.Url(path)}; }

  Stage stage;
  HttpServer server{&HttpTest::echo};
};

}  // namespace

TEST_F(HttpTest, PostsAndGets) {
  const HttpAnswer posted =
      exchange({HttpMethod::Post, server.Url("/a"), "text/plain", Bytes(std::string(3'000'000, 'x'))});
  EXPECT_TRUE(posted.IsSuccess());
  // The echo puts "POST /a " before the body, which is 8 characters more than the 3'000'000 sent.
  EXPECT_EQ(posted.Body.size(), 3'000'008u);
  EXPECT_EQ(*posted.Announced, 3'000'008u);
  EXPECT_EQ(server.Questions()[0].ContentType, "text/plain");
  // The client followed the redirect by itself. The text ends with a space because a GET has no
  // body here.
  EXPECT_EQ(AsText(exchange(get("/moved")).Body), "GET /page ");
}

TEST_F(HttpTest, TellsHowAnExchangeEnded) {
  struct {
    HttpReply Reply;
    HttpEnd End;
    int Status;
    std::size_t Length;
    // Tells whether the answer carries an announced length. It has none when the server leaves the
    // length out, when no head arrives, and also when the body is refused as too large.
    bool Announced;
  } const cases[] = {
      {{.Status = 500, .Body = Bytes("sorry")}, HttpEnd::Answered, 500, 5, true},
      {{.Body = Bytes("0123456789"), .WithoutLength = true}, HttpEnd::Answered, 200, 10, false},
      {{.Body = Bytes("0123456789"), .CutAfter = 88}, HttpEnd::CutShort, 200, 3, true},
      {{.Body = Bytes("0123456789"), .CutAfter = 0}, HttpEnd::Failed, 0, 0, false},
      {{.Body = Bytes(std::string(2000, 'x'))}, HttpEnd::TooLarge, 200, 0, false},
      {{.Hold = true}, HttpEnd::TimedOut, 0, 0, false},
  };
  for (const auto& one : cases) {
    script(one.Reply);
    HttpRequest request = get("/");
    request.MaxSize = 1000;
    request.TimeOut = TimeSpan::FromMilliseconds(300);
    const HttpAnswer answer = exchange(request);
    // Names are compared instead of values, so that a failure prints words.
    EXPECT_EQ(EnumName(answer.End), EnumName(one.End)) << answer.Error;
    EXPECT_EQ(answer.Status, one.Status);
    EXPECT_EQ(answer.Body.size(), one.Length);
    EXPECT_EQ(answer.Announced.HasValue(), one.Announced);
    // Error stays empty for every answer that came through whole, even one with status 500.
    EXPECT_EQ(answer.Error.empty(), answer.End == HttpEnd::Answered);
  }
  EXPECT_EQ(exchange({HttpMethod::Get, "file:///etc/hostname"}).End, HttpEnd::Unreachable);
}

TEST_F(HttpTest, SendsAQuestionOnlyOnce) {
  const HttpRequest purchase{HttpMethod::Post, server.Url("/buy"), "text/plain", Bytes("a ball")};
  // The server gets the question but closes without a byte of answer. The client can't know
  // whether the purchase went through, so it must report the failure and not ask again.
  script({.CutAfter = 0});
  EXPECT_EQ(exchange(purchase).End, HttpEnd::Failed);
  EXPECT_EQ(server.Questions().size(), 1u);
}

TEST_F(HttpTest, TakesTheEchoOfAnAnswerForNothing) {
  int answers = 0;
  TcpServer stutterer({.Received = [&](TcpPeer& peer, ByteView bytes) {
    if (!AsText(bytes).ends_with('x')) return;  // part of the body is still on its way
    const std::string text = "HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\n" + std::to_string(++answers);
    // The answer comes a second time while the next question waits.
    for (const int delay : {20, 30}) {
      // The text is captured by value, since it is sent after this handler has returned. If the
      // copy from 30 ms were taken for the next answer, the second round would read "1" instead of
      // "2".
      peer.After(TimeSpan::FromMilliseconds(delay), [&peer, text] { peer.Send(AsBytes(text)); });
    }
  }});
  const std::string url = "http://127.0.0.1:" + std::to_string(stutterer.Port()) + "/";
  for (const char* expected : {"1", "2", "3"}) {
    EXPECT_EQ(AsText(exchange({HttpMethod::Post, url, "text/plain", Bytes("x")}).Body), expected);
    stage.Frames(5);
  }
}

TEST_F(HttpTest, RefusesTheBrowsersOfThisMachine) {
  const std::string address = server.Url().substr(7, server.Url().size() - 8);
  const struct {
    std::string Headers;
    bool IsWelcome;
  } cases[] = {{"Host: " + address, true},
               {"host: localhost", true},
               {"Host: " + address + "\r\nOrigin: https://news.example", false},
               {"Host: " + address + "\r\norigin: null", false},
               {"Host: " + address + "\r\nSec-Fetch-Site: cross-site", false},
               {"Host: 127.0.0.1.news.example:80", false},
               {"Accept: */*", false}};
  for (const auto& one : cases) {
    // A raw connection lets the test write the headers itself.
    const auto line = Host<Tcp>().Connect({"127.0.0.1", std::uint16_t(std::stoi(address.substr(10)))});
    line->Send(AsBytes("POST / HTTP/1.1\r\n" + one.Headers + "\r\nContent-Length: 3\r\n\r\nbuy"));
    Bytes answer(1000);
    std::size_t size = 0;
    ASSERT_TRUE(RunUntil(stage, [&] { return (size = line->Receive(answer)) > 0; }));
    // In "HTTP/1.1 200 OK" the status starts at index 9.
    EXPECT_EQ(AsText(answer).substr(9, 3), one.IsWelcome ? "200" : "403") << one.Headers;
  }
  // Only the two welcome cases are noted; the refused ones never get as far as a question.
  EXPECT_EQ(server.Questions().size(), 2u);
}

TEST_F(HttpTest, FetchesOnlyFromPublicPlacesIfAsked) {
  HttpRequest request = get("/");
  request.OnlyPublic = true;
  EXPECT_EQ(exchange(request).End, HttpEnd::Unreachable);
  // The same loopback address in its IPv6 form. From the last colon on, port and path are kept, so
  // a check of the IPv4 spelling alone would let this through.
  request.Url = "http://[::ffff:127.0.0.1]" + request.Url.substr(request.Url.rfind(':'));
  EXPECT_EQ(exchange(request).End, HttpEnd::Unreachable);
  EXPECT_TRUE(server.Questions().empty());
}

TEST_F(HttpTest, AbortsAtOnce) {
  script({.Hold = true});
  Maybe<HttpAnswer> received;
  const Ptr<HttpCall> call = Host<Http>().Send(get("/"), [&](HttpAnswer answer) { received = std::move(answer); });
  // Abort has to meet an exchange that is under way, so the test waits until the server holds the
  // question. The callback still comes, with Aborted as its end.
  ASSERT_TRUE(RunUntil(stage, [&] { return !server.Questions().empty(); }));
  call->Abort();
  ASSERT_TRUE(RunUntil(stage, [&] { return received.HasValue(); }));
  EXPECT_EQ(received->End, HttpEnd::Aborted);
}

TEST(HttpRuntime, TakesUnansweredQuestionsWithIt) {
  // Server and flag live outside the block, so both are still there when the Stage has gone with
  // its question open.
  HttpServer server([](const HttpQuestion&) { return HttpReply{.Hold = true}; });
  bool heard = false;
  {
    Stage stage;
    Host<Http>().Send({HttpMethod::Get, server.Url()}, [&](const HttpAnswer&) { heard = true; });
    ASSERT_TRUE(RunUntil(stage, [&] { return !server.Questions().empty(); }));
  }
  server.Release();
  // A new Stage runs a few frames, so that a callback left over from the old one would have its
  // chance to be heard.
  Stage next;
  next.Frames(3);
  EXPECT_FALSE(heard);
}

TEST_F(HttpTest, WritesAFileOnlyWhenAllOfItCame) {
  const TemporaryFolder folder;
  HttpRequest request = get("/");
  // The folder "new" doesn't exist yet; the exchange has to make it.
  request.File = folder.Path / "new" / "file";

  script({.Body = Bytes("0123456789"), .CutAfter = 88});
  EXPECT_EQ(exchange(request).End, HttpEnd::CutShort);
  script({.Status = 404, .Body = Bytes("not here")});
  // The text of an error page goes into Body and not into the file.
  EXPECT_EQ(AsText(exchange(request).Body), "not here");
  EXPECT_FALSE(std::filesystem::exists(request.File));

  script({.Body = Bytes("0123456789")});
  EXPECT_TRUE(exchange(request).IsSuccess());
  EXPECT_EQ(AsText(ReadFile(request.File)), "0123456789");
  // A single entry shows that neither the cut attempt nor the successful one left a partial file
  // behind.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path / "new"), {}), 1);

  request.File = "/proc/no/file";
  EXPECT_EQ(exchange(request).Error, "/proc/no/file: No such file or directory");
}

TEST_F(HttpTest, WritesOneAnswerAfterTheOtherIntoAFile) {
  const TemporaryFolder folder;
  script({.Body = Bytes("first"), .Hold = true});
  HttpRequest request = get("/");
  request.File = folder.Path / "file";
  int written = 0;
  const auto note = [&](const HttpAnswer& answer) { written += answer.IsSuccess(); };
  Host<Http>().Send(request, note);
  Host<Http>().Send(request, note);
  ASSERT_TRUE(RunUntil(stage, [&] { return !server.Questions().empty(); }));
  // Two requests were sent, but the second waits, because both write to the same file.
  EXPECT_EQ(server.Questions().size(), 1u);
  // Set before Release, since the second question can arrive at any time after it.
  script({.Body = Bytes("second")});
  server.Release();
  ASSERT_TRUE(RunUntil(stage, [&] { return written == 2; }));
  EXPECT_EQ(AsText(ReadFile(request.File)), "second");
}
