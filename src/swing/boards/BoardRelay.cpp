#include "swing/boards/BoardRelay.hpp"

#include "battle/PacketProxy.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "shot/Simulator.hpp"

Ref<golf::Simulator> BoardRelay::View() { return golf::Simulator::Instance(WATCH_TYPE::FOCUSING); }
bool BoardRelay::IsMine() { return View() && !View()->NowWatchingOtherPlayer(); }

void BoardRelay::Send(const Ptr<PinewickRTNetClass::GolfData>& packet) {
  const auto hub = golf::PacketProxy::Instance();
  if (!hub || !IsMine()) return;
  packet->UID = PersonalUserData::Instance().UID();
  hub->SendPacket(packet);
}
