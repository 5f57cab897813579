#include "gameclient/ClientNetworkManager.hpp"

#include "engine/Runtime.hpp"
#include "engine/host/Log.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"
#include "gameclient/AnswerHandler.hpp"
#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "serialization/Union.hpp"

using Pinewick::GolfClient;
using PinewickGame::ProtocolId;

ClientNetworkManager::ClientNetworkManager() = default;
ClientNetworkManager::~ClientNetworkManager() = default;

// --- The line

void ClientNetworkManager::InitializeGameServer(Callback<> onReady) {
  Pinewick::ServiceGolf::CheckStatusV2([this, onReady](bool isLive) {
    if (!isLive) return Log::Error("GolfClient is not live...");
    connect(onReady);
  });
}

void ClientNetworkManager::connect(const Callback<>& onReady) {
  golfClient = Pinewick::ServiceGolf::webClient;
  _line.Clear();
  _line += golfClient->Processing.Subscribe([this](const auto& exchange) { OnProcessing(exchange); });
  _line += golfClient->RetryFailed.Subscribe([this](const auto& request) { RetryFailed(request); });
  _line += golfClient->Lost.Subscribe([this](const auto& request) { end(request, nullptr); });
  _line += golfClient->ErrorOccurred.Subscribe([this](std::int32_t code) { _failed.Raise(code); });

  const auto& protocol = ProjectSettingsEx::protocolVersion;
  const auto& client = ProjectSettingsEx::clientVersion;
  golfClient->RequestHandshake({protocol.begin(), protocol.end()}, {client.begin(), client.end()}, {},
                               [onReady](GolfClient::ErrorCode error, const GolfClient::Options& options) {
                                 if (error != GolfClient::ErrorCode::SUCCESS) {
                                   return Log::Error("GolfClient fail connecting...");
                                 }
                                 PinewickOption::GolfServiceOptionManager::Initialize(options.OrEmpty());
                                 onReady();
                               });
}

void ClientNetworkManager::Enable(bool enabled) {
  if (golfClient) golfClient->SetEnabled(enabled);
  if (!enabled) WhenDisable.Raise();
}

void ClientNetworkManager::StopAlivePing() {
  if (golfClient) golfClient->StopAlivePing();
}

void ClientNetworkManager::SetPlayerStatus(PinewickGame::PlayState state) {
  if (golfClient) golfClient->playState = state;
}

// --- Asking

void ClientNetworkManager::RequestProtocolToGameServer(const PinewickGame::Protocol& request, bool useConnectingMask,
                                                       bool) {
  if (!golfClient || !golfClient->IsActive()) {
    // Not inside this call: the sender may still be about to note that it waits.
    return Runtime::Post([this, copy = PinewickGame::Protocol::Members().Copy(request)] { end(copy, nullptr); });
  }
  if (useConnectingMask) WhenPacketSend.Raise(request.ProtocolId);
  golfClient->Request(request);
}

void ClientNetworkManager::MaskForcedOnOff(bool on) {
  on ? WhenPacketSend.Raise(ProtocolId::None) : WhenRetryFailed.Raise(ProtocolId::None);
}

// --- What comes back

void ClientNetworkManager::OnProcessing(const Ptr<Pinewick::ReqAndRes>& exchange) {
  WhenProcessingPacket.Raise(exchange->Res->ProtocolId);
  WhenProcessPacketRAR.Raise(exchange);
  Guarded("an answer to " + EnumName(exchange->Req.Protocol->ProtocolId), [&] { process(exchange); });
  _answered.Raise(exchange);
  end(exchange->Req.Protocol, exchange->Res);
}

void ClientNetworkManager::process(const Ptr<Pinewick::ReqAndRes>& exchange) {
  const Ptr<PinewickGame::ProtocolRes>& answer = exchange->Res;
  if (answer->ProtocolId == ProtocolId::Error) return;
  const Ptr<PinewickGame::Protocol>& request = exchange->Req.Protocol;
  const auto* handle = AnswerHandlers::Find(request->ProtocolId);
  handle != nullptr ? (*handle)(answer, request) : WhenReceiveRes.Raise(answer);
}

void ClientNetworkManager::RetryFailed(const Ptr<PinewickGame::Protocol>& request) {
  WhenRetryFailed.Raise(request->ProtocolId);
  _gaveUp.Raise(request);
  end(request, nullptr);
}

void ClientNetworkManager::end(const Ptr<PinewickGame::Protocol>& request,
                               const Ptr<PinewickGame::ProtocolRes>& answer) {
  WhenRequestEnded.Raise({request, answer});
}

Subscription ClientNetworkManager::RegisterWebClientProcessingEvent(
    std::function<void(const Ptr<Pinewick::ReqAndRes>&)> listener) const {
  return _answered.Subscribe(std::move(listener));
}

Subscription ClientNetworkManager::RegisterWebClientRetry(
    std::function<void(const Ptr<PinewickGame::Protocol>&)> listener) const {
  return _gaveUp.Subscribe(std::move(listener));
}

Subscription ClientNetworkManager::RegisterWebClientErrorOccurred(
    std::function<void(const std::int32_t&)> listener) const {
  return _failed.Subscribe(std::move(listener));
}
