#pragma once

#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/Ptr.hpp"
#include "foundation/XXTea.hpp"
#include "peers/HttpServer.hpp"
#include "protocol/game/Protocol.hpp"
#include "protocol/norvik/Protocol.hpp"

// The server's half of a web protocol, for one kind of envelope and messages. Its owner says how each request is
// answered; an unknown request gets an error answer. Handlers run on the server's thread, one at a time. Only requests
// that come before there is a key may come in the clear.
template <class Envelope, class Request, class Answer>
class WebServer {
 public:
  struct Question {
    std::uint8_t Level = 0;
    std::uint32_t Hash = 0;
    Envelope Req;
  };

  explicit WebServer(std::uint16_t port = 0);

  // Adds the answer to a kind of request. `answer` takes the message, and its sender's login id if it wants that.
  template <class Message, class Function>
  void On(Function answer) {
    const std::scoped_lock lock(_lock);
    _handlers[typeid(Message)] = [answer](const Request& request, std::int64_t suid) -> Ptr<Answer> {
      const auto& message = static_cast<const Message&>(request);
      if constexpr (std::is_invocable_v<Function, const Message&, std::int64_t>) {
        return answer(message, suid);
      } else {
        return answer(message);
      }
    };
  }
  // Whether somebody is the player that he says he is; otherwise his login has expired. Without this function everybody
  // is believed.
  using LoginCheck = std::function<bool(std::int64_t suid, std::uint32_t hash)>;
  void CheckLogins(LoginCheck isSignedIn);
  // Lets something go wrong with the next answers, one after the other; see HttpReply.
  void Spoil(HttpReply fault);
  void Release() { _server.Release(); }
  void BeLate(TimeSpan delay) { _server.BeLate(delay); }
  void Stop() { _server.Stop(); }

  std::string Url() const { return _server.Url(); }
  // What the server says to a request, however that has come here.
  HttpReply Reply(const HttpQuestion& http);
  std::vector<Question> Questions() const;  // the last hundred requests

  // Puts the key for all later messages into the answer to the handshake.
  template <class Message>
  void GiveKey(Message& handshake) const {
    handshake.Key1 = HandshakeKey[0];
    handshake.Key2 = HandshakeKey[1];
    handshake.Key3 = HandshakeKey[2];
    handshake.Key4 = HandshakeKey[3];
  }
  const G::Util::KeyWords HandshakeKey;

 private:
  G::Util::XXTea cipher(const Question& question) const;
  bool isKnown(const Question& question) const;
  Ptr<Answer> answerTo(const Question& question);

  mutable std::mutex _lock;  // guards everything below
  std::map<std::type_index, std::function<Ptr<Answer>(const Request&, std::int64_t)>> _handlers;
  LoginCheck _isSignedIn;
  std::deque<HttpReply> _faults;
  std::deque<Question> _questions;
  struct Answered {
    std::int64_t Ticks = 0;
    Ptr<Answer> Message;
  };
  std::map<std::int64_t, std::deque<Answered>> _answered;  // by login id
  HttpServer _server;                                      // last: its thread uses everything above
};

using GameServer = WebServer<PinewickGame::ProtocolReq, PinewickGame::Protocol, PinewickGame::ProtocolRes>;
using CommonServer = WebServer<NorvikGame::ProtocolReq, NorvikGame::Protocol, NorvikGame::ProtocolRes>;
