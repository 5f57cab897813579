/*
 * Lists the three push requests and, in the same order, their answers for the two message unions.
 */
#include "protocol/norvik/Push.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily PushMessages() {
  return {MembersOf<Protocol, ApnsRegisterReq, FcmRegisterReq, FcmUnregisterReq>(),
          MembersOf<ProtocolRes, ApnsRegisterRes, FcmRegisterRes, FcmUnregisterRes>()};
}

}  // namespace NorvikGame
