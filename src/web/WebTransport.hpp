#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "engine/host/Http.hpp"
#include "foundation/XXTea.hpp"

// One request with its envelope, and later its answer.
class WebExchange {
 public:
  virtual ~WebExchange() = default;
  virtual Bytes EncodeRequest() const = 0;
  virtual void DecodeAnswer(ByteView bytes) = 0;
  // Whether what was decoded answers this request, and not another one.
  virtual bool IsAnswered() const = 0;

  std::uint8_t Encrypted = 0;  // 0: plain; 1: with the handshake's key; from 2 on: with the session's
};

// Carries requests to one server, one at a time and in their order, and notices when no answer comes. What differs
// between servers is in the virtual functions.
//
// A request is a level byte, the login hash and the envelope, enciphered as the level says; an answer is a level byte
// and the message. All of it happens on the main thread: Process, once a frame, tells what has come and sends the next.
class WebTransport {
 public:
  // The client's own error codes.
  static constexpr std::int32_t PWC_SerializeError = -10001;
  static constexpr std::int32_t PWC_DeserializeError = -10002;
  static constexpr std::int32_t PWC_DequeueError = -10003;
  static constexpr std::int32_t PWC_HttpWebRequestError = -10004;
  static constexpr std::int32_t PWC_UnknownError = -10005;

  virtual ~WebTransport();
  WebTransport(const WebTransport&) = delete;

  void Process();

  std::string URL;
  std::int64_t Suid = 0;
  std::uint32_t Hash = 0;
  std::uint32_t TimeOut = 20'000;                  // milliseconds for each attempt
  std::uint64_t LargestAnswer = 16 * 1024 * 1024;  // a longer one counts as damaged

  Signal<std::string> Logged;
  Signal<std::int32_t> ErrorOccurred;

 protected:
  // The codes for a server that couldn't be reached, and for one that broke off or refused.
  struct Codes {
    std::int32_t NotSent, NotAnswered;
  };
  WebTransport(std::string url, Codes codes) : URL(std::move(url)), _codes(codes) {}

  // Called with each answer that was read.
  virtual void onAnswer(const Ptr<WebExchange>& exchange) = 0;
  // An answer came, and can't be deciphered. The server has done what was asked, so the request isn't sent again.
  virtual void onUnreadable(const Ptr<WebExchange>& exchange) = 0;
  // No answer in time: abort, and then let the exchange stay in the queue or not.
  virtual void onTimeOut(const Ptr<WebExchange>& exchange) = 0;
  virtual std::uint32_t timeOutOf([[maybe_unused]] const WebExchange& exchange) const { return TimeOut; }
  // Whether the time starts again with every piece of an answer. A server that drips gets so many times the time-out.
  static constexpr int SlowestAnswer = 5;
  virtual bool waitsForSlowAnswers() const { return false; }
  // Whether a request is soon sent again when a damaged answer has come, as nothing more will.
  virtual bool asksSoonAfterDamage() const { return false; }
  // An attempt that was given up has ended without an answer.
  virtual void onAborted() {}
  // Errors may be put off until the next frame.
  virtual void raiseError(std::int32_t code) { ErrorOccurred.Raise(code); }
  virtual void raiseEarlierErrors() {}

  void enqueue(Ptr<WebExchange> exchange) { _ready.push_back(std::move(exchange)); }
  // The queue; its first exchange is on its way.
  const std::deque<Ptr<WebExchange>>& waiting() const { return _ready; }
  void abort();  // the exchange stays first in the queue
  void dropFirst() { _ready.pop_front(); }
  void dropAll() { _ready.clear(); }

  void setHandshakeKey(const G::Util::KeyWords& key) { _handshakeCipher.SetKey(key); }
  void deriveSessionKey();  // from the handshake's and the login hash

 private:
  struct Attempt {
    int Number;
    Ptr<WebExchange> Exchange;
    std::int64_t Start;
    std::int64_t LastSign;  // the start, or when a piece of the answer came
    // The keys of the moment: the answer comes under those, even when a new login has brought others.
    G::Util::XXTea HandshakeCipher, SessionCipher;
    std::uint64_t Received = 0;
    bool IsDamaged = false;  // an answer has come, and can't be read
    Ptr<HttpCall> Call;      // none if the request couldn't be sent
  };

  void raiseAnswers();
  bool isOverdue();
  void start();
  void finish(int number, const HttpAnswer& answer);
  void takeAnswer(const HttpAnswer& answer);
  void endAttempt(const std::string& error);
  void fail(std::int32_t code, const std::string& why);
  Bytes encode(const WebExchange& exchange) const;

  const Codes _codes;
  std::deque<Ptr<WebExchange>> _ready;
  struct Done {
    Ptr<WebExchange> Exchange;
    std::string Error;  // why the answer can't be read
  };
  std::deque<Done> _done;
  int _attempts = 0;
  Maybe<Attempt> _attempt;
  G::Util::XXTea _handshakeCipher, _sessionCipher;  // random keys until a server gives some
  std::shared_ptr<bool> _alive = std::make_shared<bool>(true);
};
