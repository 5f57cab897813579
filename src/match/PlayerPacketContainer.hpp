#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"

namespace PinewickRTNetClass {
struct ChangeBag;
struct ChangeBall;
struct EquipBall;
}  // namespace PinewickRTNetClass

// The last packets that tell what a player does on the boards of the match, and the ball that he plays.
class PlayerPacketContainer {
 public:
  static constexpr std::int32_t DefaultBall = 1001;

  using ChangeBag = Ptr<PinewickRTNetClass::ChangeBag>;
  using ChangeBall = Ptr<PinewickRTNetClass::ChangeBall>;
  using EquipBall = Ptr<PinewickRTNetClass::EquipBall>;

  void RefreshChangeBagPacket(ChangeBag packet);
  void RefreshChangeBallPacket(ChangeBall packet);
  void RefreshEquipBallPacket(EquipBall packet);
  void SetDefaultBall(std::int32_t ball) { WhenEquipBallIdChanged = ball; }

  std::int32_t currentSelectedBallId() const { return WhenEquipBallIdChanged; }
  Property<std::int32_t> WhenEquipBallIdChanged{DefaultBall};
  bool IsInventoryClubOpened() const;
  bool IsBallSelectUiOpened() const;

  ChangeBag changeBagPacket;
  ChangeBall changeBallPacket;
  EquipBall equipBallPacket;
};
