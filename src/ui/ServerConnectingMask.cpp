#include "ui/ServerConnectingMask.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "screens/shop/IAPController.hpp"

COMPONENT(ServerConnectingMask)

void ServerConnectingMask::OnWake() {
  ClientNetworkManager& network = ClientNetworkManager::Instance();
  Listen(network.WhenPacketSend, &ServerConnectingMask::add);
  Listen(network.WhenProcessPacketRAR, &ServerConnectingMask::answered);
  // The mask that code has forced on goes at once.
  Listen(network.WhenRetryFailed, [this](ProtocolId id) { remove(id, id == ProtocolId::None); });
  Listen(network.WhenDisable, [this] {
    waitingPacketData.clear();
    update();
  });
  Listen(IAPController::Instance().WhenNeedMaskChanged, [this](bool show) { maskObjects->SetActive(show); });
}

void ServerConnectingMask::OnEnable() { Object().SetIndex(-1); }

void ServerConnectingMask::add(ProtocolId id) {
  ++waitingPacketData[id];
  update();
}

// An answer counts also when its request went out without the mask.
void ServerConnectingMask::answered(const Ptr<Pinewick::ReqAndRes>& exchange) {
  if (!exchange->Res) return;
  const ProtocolId id = exchange->Res->ProtocolId;
  remove(id == ProtocolId::Error ? exchange->Req.Protocol->ProtocolId : id);
}

void ServerConnectingMask::remove(ProtocolId id, bool all) {
  const auto waiting = waitingPacketData.find(id);
  if (waiting == waitingPacketData.end()) return;
  if (--waiting->second < 1 || all) waitingPacketData.erase(waiting);
  update();
}

void ServerConnectingMask::update() { maskObjects->SetActive(!waitingPacketData.empty()); }
