#include "peers/WebServer.hpp"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "protocol/game/Protocol.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "serialization/Union.hpp"
#include "web/ProtoWebClient.hpp"

namespace {

constexpr std::size_t HeadSize = 5;

Ptr<PinewickGame::ProtocolRes> refusalOf(const PinewickGame::Protocol&) {
  return Ptr<PinewickGame::ErrorRes>::Make(PinewickGame::Result::UnknownProtocol);
}

Ptr<NorvikGame::ProtocolRes> refusalOf(const NorvikGame::Protocol&) {
  return Ptr<NorvikGame::ErrorRes>::Make(Norvik::Result::UnknownProtocol);
}

// For who isn't signed in, or has signed in on another device since.
Ptr<PinewickGame::ProtocolRes> expiryOf(const PinewickGame::Protocol&) {
  return Ptr<PinewickGame::ErrorRes>::Make(PinewickGame::Result::AuthenticationExpired);
}

Ptr<NorvikGame::ProtocolRes> expiryOf(const NorvikGame::Protocol&) {
  return Ptr<NorvikGame::ErrorRes>::Make(Norvik::Result::AuthenticationExpired);
}

// Whether a request is new, although one with its number was answered before: players who have no login id yet can ask
// at the same moment.
bool isFirstTry(const NorvikGame::ProtocolReq& request) { return request.Retry == 0; }
bool isFirstTry(const PinewickGame::ProtocolReq&) { return false; }  // here all players have a login id

// The level of keys that a request needs: none before the handshake, the handshake's before the sign-in, then those of
// the login.
int levelOf(const PinewickGame::Protocol& request) {
  return request.ProtocolId == PinewickGame::ProtocolId::Handshake ? 0 : 2;
}

int levelOf(const NorvikGame::Protocol& request) {
  using enum NorvikGame::ProtocolId;
  constexpr NorvikGame::ProtocolId first[]{MaintenanceCheck, MaintenanceCheckV2, Handshake, Handshake2, KeyCount};
  if (std::ranges::find(first, request.ProtocolId) != std::end(first)) return 0;
  return Norvik::IsSignIn(request.ProtocolId) ? 1 : 2;
}

}  // namespace

template <class Envelope, class Request, class Answer>
bool WebServer<Envelope, Request, Answer>::isKnown(const Question& question) const {
  return levelOf(*question.Req.Protocol) < 2 || !_isSignedIn || _isSignedIn(question.Req.Suid, question.Hash);
}

template <class Envelope, class Request, class Answer>
WebServer<Envelope, Request, Answer>::WebServer(std::uint16_t port)
    : HandshakeKey(*G::Util::XXTea().Key()), _server([this](const HttpQuestion& http) { return Reply(http); }, port) {}

template <class Envelope, class Request, class Answer>
void WebServer<Envelope, Request, Answer>::CheckLogins(LoginCheck isSignedIn) {
  const std::scoped_lock lock(_lock);
  _isSignedIn = std::move(isSignedIn);
}

template <class Envelope, class Request, class Answer>
void WebServer<Envelope, Request, Answer>::Spoil(HttpReply fault) {
  const std::scoped_lock lock(_lock);
  _faults.push_back(std::move(fault));
}

template <class Envelope, class Request, class Answer>
auto WebServer<Envelope, Request, Answer>::Questions() const -> std::vector<Question> {
  const std::scoped_lock lock(_lock);
  return {_questions.begin(), _questions.end()};
}

template <class Envelope, class Request, class Answer>
G::Util::XXTea WebServer<Envelope, Request, Answer>::cipher(const Question& question) const {
  G::Util::KeyWords key = HandshakeKey;
  if (question.Level >= 2) {
    for (std::uint32_t& word : key) word ^= question.Hash;
  }
  return G::Util::XXTea(key);
}

template <class Envelope, class Request, class Answer>
HttpReply WebServer<Envelope, Request, Answer>::Reply(const HttpQuestion& http) {
  if (http.Body.size() < HeadSize) return {.Status = 400};
  Question question{http.Body[0]};
  for (int i = 0; i < 4; ++i) question.Hash |= std::uint32_t(http.Body[1 + i]) << 8 * i;
  const ByteView payload = ByteView(http.Body).subspan(HeadSize);
  if (question.Level == 0) {
    question.Req = Decode<Envelope>(payload);
  } else {
    const Maybe<Bytes> plain = cipher(question).Decrypt(payload);
    if (!plain) return {.Status = 400};
    question.Req = Decode<Envelope>(*plain);
  }

  const std::scoped_lock lock(_lock);
  const Request& request = *question.Req.Protocol;
  if (question.Level < levelOf(request)) return {.Status = 403};
  const Ptr<Answer> message = isKnown(question) ? answerTo(question) : expiryOf(request);

  HttpReply reply;
  if (!_faults.empty()) {
    reply = std::move(_faults.front());
    _faults.pop_front();
  }
  const Bytes bytes = Encode(message);
  const Maybe<Bytes> enciphered = question.Level == 0 ? Maybe<Bytes>(bytes) : cipher(question).Encrypt(bytes);
  reply.Body = Bytes{question.Level};
  reply.Body.insert(reply.Body.end(), enciphered->begin(), enciphered->end());
  return reply;
}

template <class Envelope, class Request, class Answer>
Ptr<Answer> WebServer<Envelope, Request, Answer>::answerTo(const Question& question) {
  _questions.push_back(question);
  if (_questions.size() > 100) _questions.pop_front();
  const Request& request = *question.Req.Protocol;
  const auto handler = _handlers.find(typeid(request));
  // How many answers are kept for each player. A request that comes again, because its answer was lost, isn't carried
  // out twice. A player may leave the question whether to try again open for an hour, and his game goes on asking for
  // news every few seconds meanwhile.
  constexpr std::size_t remembered = 2000;
  auto& answered = _answered[question.Req.Suid];
  auto known = std::ranges::find(answered, question.Req.Ticks, &Answered::Ticks);
  if (known != answered.end() && isFirstTry(question.Req)) known = (answered.erase(known), answered.end());
  if (known == answered.end()) {
    if (answered.size() == remembered) answered.pop_front();
    answered.push_back({question.Req.Ticks,
                        handler == _handlers.end() ? refusalOf(request) : handler->second(request, question.Req.Suid)});
    known = answered.end() - 1;
  }
  return known->Message;
}

template class WebServer<PinewickGame::ProtocolReq, PinewickGame::Protocol, PinewickGame::ProtocolRes>;
template class WebServer<NorvikGame::ProtocolReq, NorvikGame::Protocol, NorvikGame::ProtocolRes>;
