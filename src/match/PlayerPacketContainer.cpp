/*
 * Keeps the latest packet of each kind, and lets the two kinds that name a ball set the selected
 * ball as well.
 */
#include "match/PlayerPacketContainer.hpp"

#include "protocol/battle/CameraPackets.hpp"

void PlayerPacketContainer::RefreshChangeBagPacket(ChangeBag packet) { changeBagPacket = std::move(packet); }

void PlayerPacketContainer::RefreshChangeBallPacket(ChangeBall packet) {
  // The parameter is empty after the move, so the ball is read through the member. The packet must
  // not be null.
  changeBallPacket = std::move(packet);
  SetDefaultBall(static_cast<std::int32_t>(changeBallPacket->mSelectBallID));
}

void PlayerPacketContainer::RefreshEquipBallPacket(EquipBall packet) {
  equipBallPacket = std::move(packet);
  SetDefaultBall(static_cast<std::int32_t>(equipBallPacket->mBallID));
}

bool PlayerPacketContainer::IsInventoryClubOpened() const { return changeBagPacket && changeBagPacket->mOpenDialog; }

bool PlayerPacketContainer::IsBallSelectUiOpened() const { return changeBallPacket && changeBallPacket->mOpenDialog; }
