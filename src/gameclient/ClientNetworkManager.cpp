/*
 * Carries requests to the game server over a GolfClient and tells the rest of the client how they
 * end. InitializeGameServer checks the service, and connect subscribes to the GolfClient and
 * shakes hands. A request then leaves through RequestProtocolToGameServer and ends in
 * OnProcessing, retryFailed or drop. All three call release() first, which keeps _onTheirWay
 * right, and raise WhenRequestEnded last.
 */
#include "gameclient/ClientNetworkManager.hpp"

#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"
#include "gameclient/AnswerHandler.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/GolfClient.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "gameclient/WebProcessors.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Union.hpp"

using Pinewick::GolfClient;
using PinewickGame::ProtocolId;

ClientNetworkManager::ClientNetworkManager() { ResetLoginWebProcess(); }
ClientNetworkManager::~ClientNetworkManager() = default;

// --- The line

void ClientNetworkManager::InitializeGameServer(Callback<> onReady) {
  if (_golfClient) _golfClient->SetEnabled(false);  // ends the requests that still wait on the old line
  // onReady runs only if the service is live and the handshake succeeds.
  Pinewick::ServiceGolf::CheckStatusV2([this, onReady](bool isLive) {
    if (!isLive) return Log::Error("GolfClient is not live...");
    connect(onReady);
  });
}

void ClientNetworkManager::connect(const Callback<>& onReady) {
  _golfClient = Pinewick::ServiceGolf::webClient;
  // Lets go of the subscriptions of an earlier connect. If webClient is still the same object,
  // they would otherwise handle each exchange a second time.
  _line.Clear();
  _line += _golfClient->Processing.Subscribe([this](const auto& exchange) { OnProcessing(exchange); });
  _line += _golfClient->RetryFailed.Subscribe([this](const auto& request) { retryFailed(request); });
  _line += _golfClient->Lost.Subscribe([this](const auto& request) { drop(request); });
  _line += _golfClient->ErrorOccurred.Subscribe([this](std::int32_t code) { _failed.Raise(code); });

  const auto& protocol = ProjectSettingsEx::protocolVersion;
  const auto& client = ProjectSettingsEx::clientVersion;
  _golfClient->RequestHandshake({protocol.begin(), protocol.end()}, {client.begin(), client.end()}, {},
                                [this, onReady](GolfClient::ErrorCode error, const GolfClient::Options& options) {
                                  // The handshake didn't go out through
                                  // RequestProtocolToGameServer, so its end is announced by hand,
                                  // with a fresh request in its place.
                                  drop(Ptr<PinewickGame::HandshakeReq>::Make());  // the player may have asked again
                                  if (error != GolfClient::ErrorCode::SUCCESS) {
                                    Log::Error("GolfClient fail connecting...");
                                    return NetworkPopups::ConnectFail(ProtocolId::Handshake, &StormleaUtil::RestartApp);
                                  }
                                  // Comes before onReady, so that whatever starts there finds the
                                  // service options set.
                                  PinewickOption::GolfServiceOptionManager::Initialize(options.OrEmpty());
                                  onReady();
                                });
}

void ClientNetworkManager::Enable(bool enabled) {
  if (_golfClient) _golfClient->SetEnabled(enabled);
  if (!enabled) WhenDisable.Raise();
}

void ClientNetworkManager::StopAlivePing() {
  if (_golfClient) _golfClient->StopAlivePing();
}

void ClientNetworkManager::SetPlayerStatus(PinewickGame::PlayState state) {
  if (_golfClient) _golfClient->playState = state;
}

// --- Asking

void ClientNetworkManager::RequestProtocolToGameServer(const PinewickGame::Protocol& request, bool useConnectingMask,
                                                       bool isRetry) {
  // Noted even if there is no line, because drop() takes it off again. Two requests of one kind
  // make two entries.
  _onTheirWay.insert(request.ProtocolId);
  // The posted call runs when the sender's request may be gone, so it holds a copy. The signals
  // below aren't raised on this path, so no mask goes up.
  if (!_golfClient || !_golfClient->IsActive()) {
    // After this call, since the sender may still be about to note that it waits.
    return Runtime::Post([this, copy = PinewickGame::Protocol::Members().Copy(request)] { drop(copy); });
  }
  if (!isRetry) WhenAsked.Raise();
  // Raised before the request goes out, so that the mask is up before an end can take it down.
  if (useConnectingMask) WhenPacketSend.Raise(request.ProtocolId);
  _golfClient->Request(request, isRetry);
}

void ClientNetworkManager::RequestOnce(const PinewickGame::Protocol& request) {
  // Compares the kind only: a request with other contents is held back too.
  if (!_onTheirWay.contains(request.ProtocolId)) RequestProtocolToGameServer(request);
}

void ClientNetworkManager::ResetLoginWebProcess() { _loginWebProcess = Ptr<golf::WebProcessorOutGame>::Make(); }
void ClientNetworkManager::ClearLoginWebProcess() { _loginWebProcess.Reset(); }

void ClientNetworkManager::MaskForcedOnOff(bool on) {
  // Borrows the signals of a request sent and one given up. None stands for the request that isn't
  // there, and _onTheirWay stays untouched.
  on ? WhenPacketSend.Raise(ProtocolId::None) : WhenRetryFailed.Raise(ProtocolId::None);
}

// --- What comes back

void ClientNetworkManager::OnProcessing(const Ptr<Pinewick::ReqAndRes>& exchange) {
  // The handler runs before _answered and WhenRequestEnded, so their listeners find what it has
  // already changed.
  const Ptr<PinewickGame::Protocol>& request = exchange->Req.Protocol;
  release(request->ProtocolId);
  WhenProcessingPacket.Raise(exchange->Res->ProtocolId);
  WhenProcessPacketRAR.Raise(exchange);
  Guarded("an answer to " + EnumName(request->ProtocolId), [&] { process(exchange); });
  _answered.Raise(exchange);
  WhenRequestEnded.Raise({request, exchange->Res});
  // The answer to a repeated request may be an old one: what it says of gold and goods was true when it was first
  // given.
  const bool isAtHome = Host<GameHost>().Scene() == SCENE_TYPE::HOME;
  // UserDataLoad is left out, since a repeated load would otherwise ask for yet another one.
  const bool isOld = exchange->IsRetry && request->ProtocolId != ProtocolId::UserDataLoad;
  // If three repeated answers arrive together, the first sends the load and the other two find it
  // on its way.
  if (isOld && isAtHome) RequestOnce(PinewickGame::UserDataLoadReq());
}

void ClientNetworkManager::process(const Ptr<Pinewick::ReqAndRes>& exchange) {
  const Ptr<PinewickGame::ProtocolRes>& answer = exchange->Res;
  const Ptr<PinewickGame::Protocol>& request = exchange->Req.Protocol;
  if (answer->ProtocolId == ProtocolId::Error) {
    // An error goes to no handler. Without a login processor, only the listeners of OnProcessing's
    // signals hear of it.
    if (_loginWebProcess) _loginWebProcess->WebPacketProcess(exchange);
    return;
  }
  // The scene goes on with these two.
  if (answer->ProtocolId == ProtocolId::BattleConnect || answer->ProtocolId == ProtocolId::UserDataLoad) return;
  // Looked up by the request's protocol, not the answer's.
  const auto* handle = AnswerHandlers::Find(request->ProtocolId);
  handle != nullptr ? (*handle)(answer, request) : WhenReceiveRes.Raise(answer);
}

// Unlike drop(), this also tells the login processor and the scene's listeners that the retries
// are used up.
void ClientNetworkManager::retryFailed(const Ptr<PinewickGame::Protocol>& request) {
  release(request->ProtocolId);
  WhenRetryFailed.Raise(request->ProtocolId);
  if (_loginWebProcess) _loginWebProcess->WebRetryFail(request);
  _gaveUp.Raise(request);
  WhenRequestEnded.Raise({request, nullptr});
}

void ClientNetworkManager::drop(const Ptr<PinewickGame::Protocol>& request) {
  release(request->ProtocolId);
  WhenRequestEnded.Raise({request, nullptr});
}

// Takes the request off the list before anybody hears of its end: whoever does may ask again at once.
void ClientNetworkManager::release(ProtocolId request) {
  // Erases one entry through the iterator. Erasing by value would remove all requests of that
  // kind, and RequestOnce would send again too early.
  if (const auto found = _onTheirWay.find(request); found != _onTheirWay.end()) _onTheirWay.erase(found);
  if (request == ProtocolId::BattleConnect) _isConnectingToBattleServer = false;
}

void ClientNetworkManager::WhenUserDataLoadReceiveNormal(const Ptr<PinewickGame::UserDataLoadRes>& answer) {
  WhenUserDataLoadComplete.Raise();
  WhenUpdateUserData.Raise(answer);
}

// Listeners hang on this object's own signals and not on _golfClient, so they outlast the clearing
// of _line when a new line is opened.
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
