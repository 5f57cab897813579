/*
 * Makes the family of mail messages: listing the mail and receiving the items in it.
 */
#include "protocol/game/Mail.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily MailMessages() {
  return {MembersOf<Protocol, MailListReq, MailItemReceiveReq>(),
          MembersOf<ProtocolRes, MailListRes, MailItemReceiveRes>()};
}

}  // namespace PinewickGame
