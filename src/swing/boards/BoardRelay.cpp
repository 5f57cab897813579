#include "swing/boards/BoardRelay.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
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

void BoardRelay::Grow(SceneObject& board) {
  constexpr float start = 0.9f, seconds = 0.2f;
  board.SetLocalScale(Vector3::One() * start);
  ScaleTo(board, Vector3::One(), seconds).SetEase(Ease::OutQuad);
}
