#include "protocol/battle/ShotPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList ShotPackets() {
  return MembersOf<GolfDataBase, NtLoadDone, NtLoadDonePlayer, NtAllLoadDone, NtSetupShot, AckSetupShot,
                   NtTakeShotComplete, NtBallFlightSync, NtPlayComplete, NtEndTurn, NtShotLimitCountdown,
                   NtRetireLimitCountdown, NtPingState, NtLeaveRoomPlayerInGame, RqWatchingTarget, RsWatchingTarget,
                   RqUserBetting, RsUserBetting, NtScratchGiveInfo, NtStrokeMoneyInfo, NtGolfBagSlotChoice, NtHoleInfo,
                   NtInGamePlayerShotProcess>();
}

}  // namespace PinewickRTNetClass
