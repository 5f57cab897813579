/*
 * Lists the packets of login, reconnecting and ping for the union in GolfData.cpp.
 */
#include "protocol/battle/LoginPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList LoginPackets() {
  return MembersOf<GolfDataBase, RqLoginGameServer, RsLoginGameServer, RqReLoginGameServer, RsReLoginGameServer,
                   NtReLoginGameServerDone, RsEnterGameServer, RqUserInfo, RqPing, RsPing>();
}

}  // namespace PinewickRTNetClass

// Stays out of the list above, so its format is instantiated by name, as is the next one.
template struct Format<PinewickRTNetClass::NtReconnectTryBattleServer>;
template struct Format<PinewickRTNetClass::NtDisconnectFromBattleServer>;
