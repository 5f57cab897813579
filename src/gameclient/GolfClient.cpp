/*
 * Puts a GolfWebClient into a component: it is worked on each frame and disconnected when the
 * component is switched off. Answers come in through onProcessing, where the handshake's goes to
 * the callback of RequestHandshake and starts the signs of life, and the others go on through
 * Processing. An exception on the way is caught there and told as an unknown error.
 */
#include "gameclient/GolfClient.hpp"

#include "engine/host/Log.hpp"
#include "foundation/LogOut.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "web/ServerClients.hpp"

namespace Pinewick {

Ref<GolfClient> GolfClient::GetInstance(const std::string& url, bool keepAcrossScenes) {
  return ServerClients<GolfClient>::Get(url, keepAcrossScenes);
}

GolfClient::GolfClient(const std::string& url) : _client(url) {
  Own(_client.Processing.Subscribe([this](const Ptr<ReqAndRes>& exchange) { onProcessing(exchange); }));
}

void GolfClient::Request(const PinewickGame::Protocol& message, bool isRetry) {
  if (IsActive()) _client.Request(message, isRetry);
}

void GolfClient::RequestHandshake(const std::vector<std::uint16_t>& protocolVersion,
                                  const std::vector<std::uint16_t>& clientVersion, const Maybe<std::string>& language,
                                  HandshakedResult callback) {
  _handshakedResult = std::move(callback);
  PinewickGame::HandshakeReq message;
  message.ProtocolVersion = protocolVersion;
  message.ClientVersion = clientVersion;
  message.Language = language;
  Request(message);
}

void GolfClient::SyncSuidHash(std::int64_t suid, std::uint32_t hash) {
  Suid = suid;
  Hash = hash;
  // The session key depends on both, so it is derived after they are set.
  _client.OnMakeEncrypted2Key();
}

void GolfClient::onProcessing(const Ptr<ReqAndRes>& exchange) {
  try {
    if (exchange->Req.Protocol->ProtocolId == PinewickGame::HandshakeReq::Id) return onHandshaked(exchange->Res);
    Processing.Raise(exchange);
  } catch (const std::exception& error) {
    Log::Error("answer to " + EnumName(exchange->Req.Protocol->ProtocolId) + ": " + error.what());
    Logged.Raise(error.what());
    // This only queues the code; ErrorOccurred is raised later, by raiseEarlierErrors.
    _client.CallErrorOccurred(GolfWebClient::PWC_UnknownError);
  }
}

void GolfClient::onHandshaked(const Ptr<PinewickGame::ProtocolRes>& answer) {
  const auto handshake = answer.As<PinewickGame::HandshakeRes>();
  // An error answer isn't a HandshakeRes, so As gives null and the callback still hears of the
  // failure.
  if (!handshake || handshake->Result != PinewickGame::Result::OK) {
    return _handshakedResult(ErrorCode::NETWORK_ERROR, Options());
  }
  _handshakedResult(ErrorCode::SUCCESS, handshake->Options);
  startAlive();
}

void GolfClient::startAlive() {
  _aliveStarted = true;
  // A second handshake restarts the ping and doesn't add another.
  _alive.Stop();
  _alive = StartRoutine(sendAlive());
}

Routine GolfClient::sendAlive() {
  while (true) {
    PinewickGame::AliveReq message;
    message.PlayState = playState;
    Request(message);
    co_await RealSeconds(aliveDuration);
  }
}

void GolfClient::StopAlivePing() {
  _aliveStarted = false;
  _alive.Stop();
}

void GolfClient::OnEnable() {
  // OnDisable leaves _aliveStarted as it is, so a ping that was running resumes here.
  if (_aliveStarted) startAlive();
}

void GolfClient::OnDisable() {
  _client.Disconnect();
  _alive.Stop();
}

void GolfClient::OnDestroyed() { LogOut::Log("GolfClient Destroy"); }

}  // namespace Pinewick
