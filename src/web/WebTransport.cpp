/*
 * Posts queued exchanges to the server one at a time and sorts out how each attempt ends. Process
 * drives it: it raises the answers read so far, then either checks the running attempt for a
 * time-out or starts the next. The HTTP callback only reads an answer and moves its exchange from
 * the queue to the finished ones, whose handlers run in a later Process. After most failures the
 * exchange stays first in the queue with its attempt still open, until isOverdue hands it to
 * onTimeOut.
 */
#include "web/WebTransport.hpp"

#include <stdexcept>

#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"

namespace {

// Runs an action and gives the text of its error, or an empty one.
template <class Action>
std::string errorOf(Action action) {
  try {
    action();
    return "";
  } catch (const std::exception& error) {
    // An empty text means success to the callers, so an exception without a message needs one.
    return *error.what() ? error.what() : "unknown error";
  } catch (...) {
    return "unknown error";
  }
}

void check(bool sound, const char* what) {
  if (!sound) throw std::runtime_error(what);
}

}  // namespace

// A callback that comes after the destruction finds _alive expired and doesn't touch the object.
WebTransport::~WebTransport() { abort(); }

void WebTransport::Process() {
  raiseEarlierErrors();
  // Answers go first, as they may bring keys that the request started below is enciphered with.
  raiseAnswers();
  if (_attempt) {
    // Passes a Ptr of its own: onTimeOut aborts, which destroys the attempt and the Ptr in it.
    if (isOverdue()) onTimeOut(Ptr<WebExchange>(_attempt->Exchange));
  } else if (!_ready.empty()) {
    start();
  }
}

void WebTransport::raiseAnswers() {
  while (!_done.empty()) {
    const Done done = _done.front();
    _done.pop_front();
    const bool isUnreadable = !done.Error.empty();
    const std::string error = isUnreadable ? done.Error : errorOf([&] { onAnswer(done.Exchange); });
    if (error.empty()) continue;
    fail(PWC_DequeueError, error);
    // Also taken when a handler threw. Its exchange has left the list already and isn't handled
    // again.
    return isUnreadable ? onUnreadable(done.Exchange) : void();  // the others wait for the next frame
  }
}

bool WebTransport::isOverdue() {
  Attempt& attempt = *_attempt;
  const std::int64_t now = Time::Milliseconds();
  if (attempt.Call && waitsForSlowAnswers()) {
    const std::uint64_t received = attempt.Call->Progress().Received;
    if (received != attempt.Received) attempt.LastSign = now;
    attempt.Received = received;
  }
  constexpr std::int64_t afterDamage = 1'000;
  // Counted from the start of the attempt, not from the damage: an answer damaged after three
  // seconds is overdue at the next check.
  if (attempt.IsDamaged && asksSoonAfterDamage() && now - attempt.Start > afterDamage) return true;
  const std::int64_t timeOut = timeOutOf(*attempt.Exchange);
  // With a time-out of 20,000, an attempt ends after more than 20 seconds without a sign, or after
  // more than 100 seconds in all, even if pieces keep coming.
  return now - attempt.LastSign > timeOut || now - attempt.Start > SlowestAnswer * timeOut;
}

void WebTransport::abort() {
  if (_attempt && _attempt->Call) _attempt->Call->Abort();
  _attempt.Reset();
}

void WebTransport::start() {
  const int number = ++_attempts;
  const std::int64_t now = Time::Milliseconds();
  // The exchange is only copied from the queue; endAttempt removes it.
  _attempt = Attempt{number, _ready.front(), now, now, _handshakeCipher, _sessionCipher};
  HttpRequest request{HttpMethod::Post, URL, "application/octet-stream"};
  request.MaxSize = LargestAnswer;
  const std::string encodingError = errorOf([&] { request.Body = encode(*_attempt->Exchange); });
  // The attempt stays open without a call, so a request that can't be encoded waits for its
  // time-out instead of failing anew in each frame.
  if (!encodingError.empty()) return fail(PWC_SerializeError, encodingError);

  const std::string sendingError = errorOf([&] {
    _attempt->Call = Host<Http>().Send(std::move(request),
                                       [this, number, alive = std::weak_ptr<bool>(_alive)](const HttpAnswer& answer) {
                                         if (!alive.expired()) finish(number, answer);
                                       });
  });
  if (!sendingError.empty()) fail(PWC_HttpWebRequestError, sendingError);
}

// After a failure the exchange stays where it is, until its time is over. A server that can't be reached needs some to
// come back.
void WebTransport::finish(int number, const HttpAnswer& answer) {
  // The number tells a late callback of an aborted attempt from that of the current one, even if
  // both send the same exchange.
  if (!_attempt || _attempt->Number != number) {
    if (answer.End != HttpEnd::Answered) onAborted();
    return;
  }
  const auto damaged = [this](const std::string& why) {
    // Set before fail, whose listeners may abort and so destroy the attempt.
    _attempt->IsDamaged = true;
    fail(PWC_DeserializeError, why);
  };
  const std::string why = answer.Error.empty() ? EnumName(answer.End) : answer.Error;
  switch (answer.End) {
    case HttpEnd::Answered:
      break;
    case HttpEnd::CutShort:
      return damaged("Received Data Length is Wrong");
    case HttpEnd::TooLarge:
      return damaged("the answer is too long");
    case HttpEnd::Unreachable:
      return fail(_codes.NotSent, why);
    default:
      return fail(_codes.NotAnswered, why);
  }
  // The server couldn't read the question. One that is only busy or starting needs its time.
  if (answer.Status / 100 == 4) return damaged("HTTP status " + std::to_string(answer.Status));
  if (!answer.IsSuccess()) return fail(_codes.NotAnswered, "HTTP status " + std::to_string(answer.Status));
  const std::string error = errorOf([&] { takeAnswer(answer); });
  if (error.empty()) return;
  // An unreadable answer with a level above 0 ends the exchange, which goes to onUnreadable. A
  // plain one leaves it queued, to be asked again.
  const bool isEnciphered = answer.Announced && !answer.Body.empty() && answer.Body[0] > 0;
  isEnciphered ? endAttempt(error) : damaged(error);
}

void WebTransport::takeAnswer(const HttpAnswer& answer) {
  check(answer.Announced.HasValue(), "the answer has no length");
  check(!answer.Body.empty(), "the answer is empty");
  const Ptr<WebExchange> exchange = _attempt->Exchange;
  const int level = answer.Body[0];
  const ByteView payload = ByteView(answer.Body).subspan(1);
  if (level == 0) {
    exchange->DecodeAnswer(payload);
  } else {
    // The answer's own level byte chooses the key, whatever level the request had.
    const auto& cipher = level == 1 ? _attempt->HandshakeCipher : _attempt->SessionCipher;
    const Maybe<Bytes> plain = cipher.Decrypt(payload);
    check(plain.HasValue(), "the answer can't be deciphered");
    exchange->DecodeAnswer(*plain);
  }
  check(exchange->IsAnswered(), "the answer belongs to another request");
  // Has to come last: if a check above throws, finish still needs the attempt.
  endAttempt("");
}

// Needs an open attempt whose exchange is first in the queue, since that one is removed.
void WebTransport::endAttempt(const std::string& error) {
  _done.push_back({_attempt->Exchange, error});
  _attempt.Reset();
  _ready.pop_front();
}

// Only reports; the attempt and the queue stay as they are. The query is cut from the logged
// address, and without a question mark the whole address is kept.
void WebTransport::fail(std::int32_t code, const std::string& why) {
  Log::Warning("request to " + URL.substr(0, URL.find('?')) + ": " + why);
  Logged.Raise(why);
  raiseError(code);
}

Bytes WebTransport::encode(const WebExchange& exchange) const {
  Bytes body{exchange.Encrypted};
  // The lowest byte goes first: 0x01020304 is sent as 04 03 02 01. Level and hash stay readable,
  // as only the payload is enciphered.
  for (int i = 0; i < 4; ++i) body.push_back(std::uint8_t(Hash >> 8 * i));
  Bytes payload = exchange.EncodeRequest();
  if (exchange.Encrypted > 0) {
    const auto& cipher = exchange.Encrypted == 1 ? _handshakeCipher : _sessionCipher;
    Maybe<Bytes> enciphered = cipher.Encrypt(payload);
    check(enciphered.HasValue(), "the request can't be enciphered");
    payload = std::move(*enciphered);
  }
  body.insert(body.end(), payload.begin(), payload.end());
  return body;
}

// Begins with the handshake's key each time, so an earlier login leaves no trace in the new key.
// Hash must be set before; a later handshake key has no effect here until this runs again.
void WebTransport::deriveSessionKey() {
  G::Util::KeyWords key = *_handshakeCipher.Key();
  for (std::uint32_t& word : key) word ^= Hash;
  _sessionCipher.SetKey(key);
}
