#include "protocol/norvik/SignIn.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily SignInMessages() {
  return {MembersOf<Protocol, AuthReq, AuthAppleReq, AuthGoogleReq, AuthFacebookReq, AuthSteamReq, AuthAppleIdReq,
                    WithdrawReq, UpdateAdidReq>(),
          MembersOf<ProtocolRes, AuthRes, AuthAppleRes, AuthGoogleRes, AuthFacebookRes, AuthSteamRes, AuthAppleIdRes,
                    WithdrawRes, UpdateAdidRes>()};
}

Maybe<PlayerSummaries> PlayerSummaries::FromBytes(ByteView bytes) { return Decode<Maybe<PlayerSummaries>>(bytes); }
Bytes PlayerSummaries::GetBytes() const { return Encode(*this); }

}  // namespace NorvikGame
