/*
 * Gathers the bytes of each connection until a whole HTTP request is there, asks the answer
 * function for a reply, and sends it at once, after a delay or on Release. receive drives this:
 * isRefused looks at the request in front, take cuts it off, note records it and send encodes the
 * reply. The lock guards what other threads may change, and it is let go before the answer
 * function or a held answer runs.
 */
#include "peers/HttpServer.hpp"

#include <charconv>
#include <stdexcept>
#include <utility>

#include "engine/text/Text.hpp"

namespace {

constexpr std::size_t LongestHead = 64 * 1024, LongestBody = 64 * 1024 * 1024;

// The value of a header line, looked up without regard to case.
std::string header(std::string_view head, std::string_view name) {
  // The search begins at the first line break, so the request line is skipped. On the last line
  // the inner find gives npos, and substr takes all that is left.
  for (std::size_t start = head.find("\r\n"); start != std::string_view::npos; start = head.find("\r\n", start + 2)) {
    const std::string_view line = head.substr(start + 2, head.find("\r\n", start + 2) - start - 2);
    const std::size_t colon = line.find(':');
    if (colon == std::string_view::npos || !EqualIgnoringCase(line.substr(0, colon), name)) continue;
    const std::size_t value = line.find_first_not_of(' ', colon + 1);
    return value == std::string_view::npos ? "" : std::string(line.substr(value));
  }
  return "";
}

// Whether a browser has sent the request: for a page, or to a name that only leads to this machine.
bool isFromBrowser(std::string_view head) {
  const std::string host = header(head, "Host");
  // This view points into host, which must therefore outlive it. The port is cut off:
  // localhost:8080 gives localhost. Without a Host header the name is empty, and the request
  // counts as one from a browser.
  const std::string_view name = std::string_view(host).substr(0, host.find(':'));
  return (name != "127.0.0.1" && name != "localhost") || !header(head, "Origin").empty() ||
         !header(head, "Referer").empty() || !header(head, "Sec-Fetch-Site").empty();
}

// Whether the request is refused at once, without waiting for its body. The head stays unread, so that nothing behind
// it passes for the next request.
bool isRefused(std::string& unread) {
  const std::size_t end = unread.find("\r\n\r\n");
  if (end == std::string::npos || !isFromBrowser(std::string_view(unread).substr(0, end))) return false;
  unread.resize(end + 4);
  return true;
}

// Takes one whole request off the front, or nothing while it is not there yet.
Maybe<HttpQuestion> take(std::string& unread) {
  const std::size_t end = unread.find("\r\n\r\n");
  if (end == std::string::npos) {
    if (unread.size() > LongestHead) throw std::runtime_error("a request without an end");
    return {};
  }
  const std::string_view head(unread.data(), end);
  const std::string length = header(head, "Content-Length");
  std::size_t size = 0;
  std::from_chars(length.data(), length.data() + length.size(), size);
  if (size > LongestBody) throw std::runtime_error("a request without an end");
  // With a head of 100 bytes and a length of 20, unread must hold 124 bytes. The subtraction can't
  // wrap, since the four bytes that end the head were found.
  if (unread.size() - end - 4 < size) return {};
  // In "GET /a HTTP/1.1" the first space is at 3, so path is 4: the method takes 3 characters, and
  // the path the 2 before the next space.
  const std::size_t path = head.find(' ') + 1;
  HttpQuestion question{std::string(head.substr(0, path - 1)),
                        std::string(head.substr(path, head.find(' ', path) - path)), header(head, "Content-Type"),
                        Bytes(std::string_view(unread).substr(end + 4, size))};
  // Comes last, because head looks into unread. Whatever follows the body stays for the next round
  // in receive.
  unread.erase(0, end + 4 + size);
  return question;
}

Bytes encode(const HttpReply& reply) {
  std::string text = "HTTP/1.1 " + std::to_string(reply.Status) + " Scripted\r\n";
  if (!reply.Location.empty()) text += "Location: " + reply.Location + "\r\n";
  text +=
      reply.WithoutLength ? "Connection: close\r\n" : "Content-Length: " + std::to_string(reply.Body.size()) + "\r\n";
  text += "Content-Type: application/octet-stream\r\n\r\n";
  text += AsText(reply.Body);
  return Bytes(text);
}

}  // namespace

HttpServer::HttpServer(Answer answer, std::uint16_t port)
    : _answer(std::move(answer)),
      _server({nullptr, [this](TcpPeer& peer, ByteView bytes) { receive(peer, bytes); },
               [this](TcpPeer& peer) { _unread.erase(peer.Number); }},
              port) {}

void HttpServer::AnswerWith(Answer answer) {
  const std::scoped_lock lock(_lock);
  _answer = std::move(answer);
}

std::string HttpServer::Url(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(_server.Port()) + std::string(path);
}

std::vector<HttpQuestion> HttpServer::Questions() const {
  const std::scoped_lock lock(_lock);
  return {_questions.begin(), _questions.end()};
}

void HttpServer::Release() {
  std::vector<std::function<void()>> held;
  {
    const std::scoped_lock lock(_lock);
    // Taking the list out under the lock lets the answers go without it. One that is held in the
    // meantime waits for the next Release.
    held.swap(_held);
  }
  for (const auto& send : held) send();
}

void HttpServer::BeLate(TimeSpan delay) {
  const std::scoped_lock lock(_lock);
  _late = delay;
}

void HttpServer::receive(TcpPeer& peer, ByteView bytes) {
  std::string& unread = _unread[peer.Number];
  unread += AsText(bytes);
  while (true) {
    if (isRefused(unread)) return send(peer, {.Status = 403, .WithoutLength = true});
    const Maybe<HttpQuestion> question = take(unread);
    if (!question) return;
    Answer current;
    std::int64_t late = 0;
    {
      // The function is copied here and called without the lock, so it may itself call AnswerWith
      // or BeLate, which take the same lock.
      const std::scoped_lock lock(_lock);
      current = _answer;
      late = _late.Ticks;
    }
    HttpReply reply = current(*question);
    reply.Delay.Ticks += late;
    // Whoever sees a question can release its answer, and whoever has an answer sees its question.
    if (reply.Hold) send(peer, reply);
    note(*question);
    if (!reply.Hold) send(peer, reply);
  }
}

void HttpServer::note(const HttpQuestion& question) {
  const std::scoped_lock lock(_lock);
  _questions.push_back(question);
  if (_questions.size() > 100) _questions.pop_front();
}

void HttpServer::send(TcpPeer& peer, const HttpReply& reply) {
  Bytes bytes = encode(reply);
  // A cut after 10 bytes sends just "HTTP/1.1 2". A cut beyond the end sends everything, and the
  // connection is still closed.
  if (reply.CutAfter) bytes.resize(std::min(bytes.size(), *reply.CutAfter));
  // The bytes are copied, as the reply may be gone when a held or delayed answer runs. The weak
  // pointer lets the connection end before that; the answer is then dropped.
  auto send = [weak = peer.weak_from_this(), bytes, close = reply.CutAfter || reply.WithoutLength] {
    const auto peer = weak.lock();
    if (!peer) return;
    peer->Send(bytes);
    if (close) peer->Close();
  };
  // Hold goes before Delay: a held answer waits for Release alone, whatever its delay.
  if (reply.Hold) {
    const std::scoped_lock lock(_lock);
    _held.push_back(send);
  } else if (reply.Delay.Ticks > 0) {
    peer.After(reply.Delay, send);
  } else {
    send();
  }
}
