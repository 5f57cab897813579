#pragma once

#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "peers/TcpServer.hpp"

struct HttpQuestion {
  std::string Method;
  std::string Path;
  std::string ContentType;
  Bytes Body;
};

// An answer, and what is to go wrong with it.
struct HttpReply {
  int Status = 200;
  Bytes Body;
  TimeSpan Delay;
  bool Hold = false;            // keeps the answer until the server is told to release it
  bool WithoutLength = false;   // leaves the length out: the end of the connection ends the body
  Maybe<std::size_t> CutAfter;  // closes the connection after so many bytes of head and body together
  std::string Location;         // new address, for a redirection
};

// Answers HTTP requests on this machine with what a function says. The function runs on the server's thread. The pages
// in a browser of this machine could ask too: they are refused, so that no page can act for the player.
class HttpServer {
 public:
  using Answer = std::function<HttpReply(const HttpQuestion&)>;

  explicit HttpServer(Answer answer, std::uint16_t port = 0);
  void AnswerWith(Answer answer);

  std::string Url(std::string_view path = "/") const;
  std::vector<HttpQuestion> Questions() const;  // the last hundred requests
  void Release();
  // From now on every answer takes so much longer.
  void BeLate(TimeSpan delay);
  void Stop() { _server.Stop(); }

 private:
  void receive(TcpPeer& peer, ByteView bytes);
  void note(const HttpQuestion& question);
  void send(TcpPeer& peer, const HttpReply& reply);

  std::map<int, std::string> _unread;  // by connection
  mutable std::mutex _lock;            // guards everything below
  Answer _answer;
  std::deque<HttpQuestion> _questions;
  std::vector<std::function<void()>> _held;
  TimeSpan _late;
  TcpServer _server;  // last: its thread uses everything above
};
