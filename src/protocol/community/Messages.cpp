/*
 * Registers the community messages in one union, from which a message type is found by its key.
 */
#include "protocol/community/Messages.hpp"

#include "serialization/RecordFormat.hpp"
#include "serialization/Union.hpp"

namespace PinewickCommon::Communication {

// The table is built on the first call and then shared, and the returned reference stays valid
// until the program ends. A new message type must be added to this list as well as to ProtocolId.
const Union<Protocol>& Protocol::Members() {
  static const Union<Protocol> members(
      "PinewickCommon.Communication.Protocol",
      {MembersOf<Protocol, Alive, HandshakeQ, HandshakeA, AuthQ, AuthA, EchoQ, EchoA, RoomEnterQ, RoomEnterA,
                 RoomLeaveQ, RoomLeaveA, SyncInitialize, SyncIn, SyncOut, SyncStateChange, SyncAlert, SetLocation,
                 GCSync, GCRelay>()});
  return members;
}

}  // namespace PinewickCommon::Communication

// AddFriendData is not a member of the union, so its serializer is instantiated by itself.
template struct Format<PinewickCommon::Communication::AddFriendData>;
