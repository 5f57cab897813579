#pragma once

#include <vector>

#include "protocol/norvik/Protocol.hpp"
#include "serialization/Union.hpp"

namespace NorvikGame {

// The messages of one feature. Its source file lists them and makes their code.
struct MessageFamily {
  std::vector<UnionMember<Protocol>> Requests;
  std::vector<UnionMember<ProtocolRes>> Answers;
};

MessageFamily PromotionsMessages();
MessageFamily PushMessages();
MessageFamily ServiceMessages();
MessageFamily SignInMessages();
MessageFamily StoreMessages();
MessageFamily TermsMessages();

}  // namespace NorvikGame
