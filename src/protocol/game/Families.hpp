/*
 * Declares one function for each feature, which returns the messages of that feature as union
 * members, so a caller can collect them without the headers that define them.
 */
#pragma once

#include <vector>

#include "protocol/game/Protocol.hpp"
#include "serialization/Union.hpp"

namespace PinewickGame {

// The messages of one feature. Its source file lists them and makes their code.
struct MessageFamily {
  // The family functions shown fill this struct by position, requests first, so the order of the
  // two members matters.
  std::vector<UnionMember<Protocol>> Requests;
  std::vector<UnionMember<ProtocolRes>> Answers;
};

MessageFamily BagMessages();
MessageFamily ChallengeMessages();
MessageFamily ChestsMessages();
MessageFamily ClansMessages();
MessageFamily ConnectionMessages();
MessageFamily EventsMessages();
MessageFamily FreeRewardsMessages();
MessageFamily FriendsMessages();
MessageFamily LeagueMessages();
MessageFamily MailMessages();
MessageFamily MissionsMessages();
MessageFamily NearpinMessages();
MessageFamily PremiumPassMessages();
MessageFamily ProfileMessages();
MessageFamily RouletteMessages();
MessageFamily ShopMessages();
MessageFamily ShotsMessages();
MessageFamily TournamentsMessages();
MessageFamily UserDataMessages();

}  // namespace PinewickGame
