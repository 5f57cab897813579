/*
 * Lists the packets exchanged while a hole is played, for the union in GolfData.cpp. NtHoleInfo
 * has a header of its own but belongs to this list too.
 */
#include "protocol/battle/HolePackets.hpp"

#include "protocol/battle/HoleInfo.hpp"
#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList HolePackets() {
  return MembersOf<GolfDataBase, NtLoadDone, NtLoadDonePlayer, NtAllLoadDone, NtEndTurn, NtShotLimitCountdown,
                   NtRetireLimitCountdown, NtPingState, NtLeaveRoomPlayerInGame, RqWatchingTarget, RsWatchingTarget,
                   RqUserBetting, RsUserBetting, NtScratchGiveInfo, NtStrokeMoneyInfo, NtGolfBagSlotChoice,
                   NtInGamePlayerShotProcess, NtHoleInfo>();
}

}  // namespace PinewickRTNetClass
