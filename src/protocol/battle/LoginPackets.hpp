#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/battle/GolfData.hpp"

namespace PinewickRTNetClass {

// First after connecting.
struct RqLoginGameServer : PacketOf<148> {
  std::int64_t authTicket = 0;
  std::uint32_t uidChannel = 0;
  std::int64_t UserUID = 0;

  FIELDS_OF(GolfDataBase, authTicket, uidChannel, UserUID)
};

struct RsLoginGameServer : PacketOf<149> {
  std::int16_t retCode = 0;  // a ClientErrorMessage
  std::int64_t userUid = 0;
  bool giftFlag = false;

  FIELDS_OF(GolfDataBase, retCode, userUid, giftFlag)
};

// First after reconnecting.
struct RqReLoginGameServer : PacketOf<150> {
  std::uint64_t AuthTicket = 0;  // the player id

  FIELDS_OF(GolfDataBase, AuthTicket)
};

struct RsReLoginGameServer : PacketOf<151> {
  std::int16_t Result = 0;  // 0: the match goes on

  FIELDS_OF(GolfDataBase, Result)
};

// The server has sent all that is needed to restore the match.
struct NtReLoginGameServerDone : PacketOf<135> {
  bool IsSceneLoadEnd = false;

  FIELDS_OF(GolfDataBase, IsSceneLoadEnd)
};

// The player is in; time to ask for a room.
struct RsEnterGameServer : PacketOf<152> {
  std::int16_t retCode = 0;

  FIELDS_OF(GolfDataBase, retCode)
};

struct RqUserInfo : PacketOf<153> {
  Maybe<std::string> CountryCode;
  Maybe<std::vector<std::int32_t>> Physics;  // by PHSYSICS_VERSION

  FIELDS_OF(GolfDataBase, CountryCode, Physics)
};

struct RqPing : PacketOf<146> {
  std::int32_t tempParam = 0;

  FIELDS_OF(GolfDataBase, tempParam)
};

struct RsPing : PacketOf<147> {
  std::int32_t tempParam = 0;

  FIELDS_OF(GolfDataBase, tempParam)
};

// The next two never travel: the client puts them into its own queue.
struct NtReconnectTryBattleServer : PacketOf<98> {};

struct NtDisconnectFromBattleServer : PacketOf<99> {};

}  // namespace PinewickRTNetClass
