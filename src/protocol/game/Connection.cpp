/*
 * Gathers the messages that open and keep up the connection, requests in one list and answers in
 * the other. BattleConnectReq and BotSaveReq are declared outside Connection.hpp.
 */
#include "protocol/game/Connection.hpp"

#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily ConnectionMessages() {
  return {MembersOf<Protocol, HandshakeReq, AliveReq, MessageAlarmReq, BattleConnectReq, BotSaveReq,
                    GetCommunityServerInfoReq>(),
          MembersOf<ProtocolRes, HandshakeRes, AliveRes, MessageAlarmRes, BattleConnectRes, BotSaveRes,
                    GetCommunityServerInfoRes>()};
}

}  // namespace PinewickGame
