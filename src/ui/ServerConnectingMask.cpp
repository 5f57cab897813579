#include "ui/ServerConnectingMask.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "protocol/game/ProtocolId.hpp"

COMPONENT(ServerConnectingMask)

void ServerConnectingMask::OnWake() {
  ClientNetworkManager& network = TheNetwork();
  Listen(network.WhenPacketSend, &ServerConnectingMask::add);
  Listen(network.WhenProcessPacketRAR, [this](const auto& exchange) { remove(exchange->Req.Protocol->ProtocolId); });
  Listen(network.WhenRequestEnded, [this](const RequestEnd& end) {
    if (!end.Answer) remove(end.Request->ProtocolId);
  });
  // The mask that code has forced on goes at once.
  Listen(network.WhenRetryFailed, [this](ProtocolId id) {
    if (id == ProtocolId::None) remove(id, true);
  });
  Listen(network.WhenDisable, [this] {
    _waitingPacketData.clear();
    update();
  });
  update();
}

void ServerConnectingMask::OnEnable() { Object().SetIndex(-1); }

void ServerConnectingMask::add(ProtocolId id) {
  ++_waitingPacketData[id];
  update();
}

// Counts a request as ended, or all of its kind; also one that was sent without the mask.
void ServerConnectingMask::remove(ProtocolId id, bool all) {
  const auto waiting = _waitingPacketData.find(id);
  if (waiting == _waitingPacketData.end()) return;
  if (--waiting->second < 1 || all) _waitingPacketData.erase(waiting);
  update();
}

void ServerConnectingMask::update() { maskObjects->SetActive(!_waitingPacketData.empty()); }
