/*
 * Gathers the profile, social detail and account change messages into one family for the unions of
 * Protocol.cpp.
 */
#include "protocol/game/Profile.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// Called twice in Protocol.cpp, once for Requests and once for Answers.
MessageFamily ProfileMessages() {
  return {MembersOf<Protocol, PlayerProfileReq, SocialDetailReq, SocialDetailMultipleReq, ChangeNickNameReq,
                    ChangeCountryReq, CountryChangeCountReq, ChangePhotoReq>(),
          MembersOf<ProtocolRes, PlayerProfileRes, SocialDetailRes, SocialDetailMultipleRes, ChangeNickNameRes,
                    ChangeCountryRes, CountryChangeCountRes, ChangePhotoRes>()};
}

}  // namespace PinewickGame
