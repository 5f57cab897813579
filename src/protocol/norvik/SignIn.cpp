/*
 * Lists the sign-in, withdrawal and advertiser id messages for the two unions, and turns the pair
 * of account summaries into bytes and back.
 */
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

Maybe<PlayerSummaries> PlayerSummaries::FromBytes(ByteView bytes) {
  try {
    return Decode<Maybe<PlayerSummaries>>(bytes);
  } catch (const DecodeError&) {
    // Bytes that cannot be decoded count as no summaries; exceptions of other kinds still reach
    // the caller.
    return {};
  }
}
Bytes PlayerSummaries::GetBytes() const { return Encode(*this); }

}  // namespace NorvikGame
