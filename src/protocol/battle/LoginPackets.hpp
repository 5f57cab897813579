#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/battle/GolfData.hpp"

namespace PinewickRTNetClass {

// First after connecting.
struct RqLoginGameServer : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqLoginGameServer> {
  std::int64_t authTicket = 0;
  std::uint32_t uidChannel = 0;
  std::int64_t UserUID = 0;

  FIELDS_OF(GolfDataBase, authTicket, uidChannel, UserUID)
};

struct RsLoginGameServer : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsLoginGameServer> {
  std::int16_t retCode = 0;  // a ClientErrorMessage
  std::int64_t userUid = 0;
  bool giftFlag = false;

  FIELDS_OF(GolfDataBase, retCode, userUid, giftFlag)
};

// First after reconnecting.
struct RqReLoginGameServer : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqReLoginGameServer> {
  std::uint64_t AuthTicket = 0;  // the player id

  FIELDS_OF(GolfDataBase, AuthTicket)
};

struct RsReLoginGameServer : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsReLoginGameServer> {
  std::int16_t Result = 0;  // 0: the match goes on

  FIELDS_OF(GolfDataBase, Result)
};

// The server has sent all that is needed to restore the match.
struct NtReLoginGameServerDone : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtReLoginGameServerDone> {
  bool IsSceneLoadEnd = false;

  FIELDS_OF(GolfDataBase, IsSceneLoadEnd)
};

// The player is in; time to ask for a room.
struct RsEnterGameServer : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsEnterGameServer> {
  std::int16_t retCode = 0;

  FIELDS_OF(GolfDataBase, retCode)
};

struct RqUserInfo : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqUserInfo> {
  Maybe<std::string> CountryCode;
  Maybe<std::vector<std::int32_t>> Physics;  // by PHSYSICS_VERSION

  FIELDS_OF(GolfDataBase, CountryCode, Physics)
};

struct RqPing : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqPing> {
  std::int32_t tempParam = 0;

  FIELDS_OF(GolfDataBase, tempParam)
};

struct RsPing : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsPing> {
  std::int32_t tempParam = 0;

  FIELDS_OF(GolfDataBase, tempParam)
};

// The next two never travel: the client puts them into its own queue.
struct NtReconnectTryBattleServer : PacketOf<GOLF_DATA_ID::RECONNECT_TRY_BATTLE_SERVER> {};

struct NtDisconnectFromBattleServer : PacketOf<GOLF_DATA_ID::DISCONNECT_BATTLE_SERVER> {};

}  // namespace PinewickRTNetClass
