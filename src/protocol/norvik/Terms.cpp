/*
 * Lists the two terms requests and their answers for the two message unions.
 */
#include "protocol/norvik/Terms.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily TermsMessages() {
  return {MembersOf<Protocol, TermsListReq, TermsConfirmReq>(),
          MembersOf<ProtocolRes, TermsListRes, TermsConfirmRes>()};
}

}  // namespace NorvikGame
