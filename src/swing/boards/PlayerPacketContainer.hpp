/*
 * Keeps the latest packet of each kind and derives the current ball from them. Both ball packets
 * end in SetDefaultBall, so whichever came last decides the ball. Before the first packet the
 * boards count as closed and the ball is DefaultBall.
 */
#pragma once

#include "engine/Signal.hpp"
#include "protocol/battle/CameraPackets.hpp"

// What a player was last heard to do on the boards of the match, and the ball that the player plays.
class PlayerPacketContainer {
 public:
  static constexpr std::int32_t DefaultBall = 1001;

  using ChangeBag = Ptr<PinewickRTNetClass::ChangeBag>;
  using ChangeBall = Ptr<PinewickRTNetClass::ChangeBall>;
  using EquipBall = Ptr<PinewickRTNetClass::EquipBall>;

  void RefreshChangeBagPacket(ChangeBag packet) { changeBagPacket = std::move(packet); }
  // The packet is read right after it is stored, so it must not be null. A message that merely
  // opens or closes the board sets the ball too.
  void RefreshChangeBallPacket(ChangeBall packet) {
    changeBallPacket = std::move(packet);
    SetDefaultBall(static_cast<std::int32_t>(changeBallPacket->mSelectBallID));
  }
  void RefreshEquipBallPacket(EquipBall packet) {
    equipBallPacket = std::move(packet);
    SetDefaultBall(static_cast<std::int32_t>(equipBallPacket->mBallID));
  }
  void SetDefaultBall(std::int32_t ball) { WhenEquipBallIdChanged = ball; }

  std::int32_t currentSelectedBallId() const { return WhenEquipBallIdChanged; }
  Property<std::int32_t> WhenEquipBallIdChanged{DefaultBall};
  bool IsInventoryClubOpened() const { return changeBagPacket && changeBagPacket->mOpenDialog; }
  bool IsBallSelectUiOpened() const { return changeBallPacket && changeBallPacket->mOpenDialog; }

  ChangeBag changeBagPacket;
  ChangeBall changeBallPacket;
  EquipBall equipBallPacket;
};
