/*
 * Lists the maintenance, handshake and alive messages for the two message unions.
 */
#include "protocol/norvik/Service.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily ServiceMessages() {
  return {MembersOf<Protocol, MaintenanceCheckReq, MaintenanceCheckV2Req, HandshakeReq, AliveReq>(),
          MembersOf<ProtocolRes, MaintenanceCheckRes, MaintenanceCheckV2Res, HandshakeRes, AliveRes>()};
}

}  // namespace NorvikGame

// The lists above make the code for their members; these two stand in none, so theirs is asked for
// by name.
template struct Format<NorvikGame::Handshake2Req>;
template struct Format<NorvikGame::Handshake2Res>;
