#pragma once

#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <typeindex>
#include <vector>

#include "engine/Ptr.hpp"
#include "foundation/XXTea.hpp"
#include "peers/HttpServer.hpp"
#include "protocol/game/Protocol.hpp"
#include "protocol/norvik/Protocol.hpp"

// The server's half of a web protocol, for one kind of envelope and messages. Whoever makes one says how each request
// is answered; a request that nobody knows gets an error answer. Handlers run on the server's thread, one at a time.
template <class Envelope, class Request, class Answer>
class WebServer {
 public:
  struct Question {
    std::uint8_t Level = 0;
    std::uint32_t Hash = 0;
    Envelope Req;
  };

  explicit WebServer(std::uint16_t port = 0);

  template <class Message>
  void On(std::function<Ptr<Answer>(const Message&)> answer) {
    const std::scoped_lock lock(_lock);
    _handlers[typeid(Message)] = [answer](const Request& request) {
      return answer(static_cast<const Message&>(request));
    };
  }
  // What goes wrong with the next answers, one after the other; see HttpReply.
  void Spoil(HttpReply fault);
  void Release() { _server.Release(); }

  std::string Url() const { return _server.Url(); }
  std::vector<Question> Questions() const;

  // What a handshake's answer tells the client.
  const G::Util::KeyWords HandshakeKey;

 private:
  HttpReply answer(const HttpQuestion& http);
  G::Util::XXTea cipher(const Question& question) const;

  mutable std::mutex _lock;  // for all below
  std::map<std::type_index, std::function<Ptr<Answer>(const Request&)>> _handlers;
  std::deque<HttpReply> _faults;
  std::vector<Question> _questions;
  HttpServer _server;  // last: its thread uses everything above
};

using GameServer = WebServer<PinewickGame::ProtocolReq, PinewickGame::Protocol, PinewickGame::ProtocolRes>;
using CommonServer = WebServer<NorvikGame::ProtocolReq, NorvikGame::Protocol, NorvikGame::ProtocolRes>;
