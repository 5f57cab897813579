#pragma once

#include <cstdint>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Enums.hpp"
#include "protocol/norvik/Protocol.hpp"

// Signing in with the device's own account or with a platform's.
namespace NorvikGame {

ENUM(WithdrawAction, std::int32_t, None, Check, Withdraw, Cancel, End)

ENUM(WithdrawState, std::int32_t, None, Withdrawing, Withdrawn, End)

// What the platform gives to prove an identity.
struct GameCenterSignature {
  Maybe<std::string> PublicKeyUrl;
  Maybe<std::string> Signature;
  std::int64_t Timestamp = 0;
  Maybe<std::string> Salt;

  FIELDS(PublicKeyUrl, Signature, Timestamp, Salt)
};

struct GameCenterPlayer {
  Maybe<std::string> Id;  // of the team, or the older one
  Maybe<std::string> Alias;
  Maybe<GameCenterSignature> Signature;

  FIELDS(Id, Alias, Signature)
};

struct PlayerSummary {
  Maybe<std::string> Nickname;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  std::int32_t Trophy = 0;

  FIELDS(Nickname, Gem, Gold, Trophy)
};

// The two accounts between which the player has to choose.
struct PlayerSummaries {
  Maybe<PlayerSummary> Current;
  Maybe<PlayerSummary> Other;

  // Nothing when the bytes hold none.
  static Maybe<PlayerSummaries> FromBytes(ByteView bytes);
  Bytes GetBytes() const;

  FIELDS(Current, Other)
};

// The facts that every sign-in tells about the device. Each request lists them in an order of its own.
struct SignInReq : Protocol {
  Maybe<std::string> AccountPass;  // id of the device's account
  Maybe<std::string> Duid;         // of the device
  Maybe<std::string> Adid;         // the device's id for advertisers
  Maybe<std::string> Telecom;      // network operator
  Norvik::MarketType Market{};
  Norvik::OsType Os{};
  Maybe<std::string> ClientVersion;
  Maybe<std::string> DeviceInfo;
  Maybe<std::string> ReservedText;  // always sent empty
  bool ReservedFlag = false;
  Maybe<std::string> Language;
};

// Likewise for the identity that a platform gives.
struct PlatformAuthReq : SignInReq {
  Norvik::LinkOption Link{};  // what to do when the identity has another account
  Maybe<std::string> Name;    // on the platform
};

// As a guest, with the account that the device holds.
struct AuthReq : Request<102, SignInReq> {
  Maybe<std::string> Nickname;  // never sent

  FIELDS_OF(Protocol, AccountPass, Duid, Adid, Telecom, Nickname, Market, Os, ClientVersion, DeviceInfo, ReservedText,
            ReservedFlag, Language)
};

struct AuthRes : Response<102> {
  Maybe<std::string> AccountPass;     // to be kept on the device
  std::int64_t Suid = 0;              // login id
  std::uint32_t Hash = 0;             // login hash
  Norvik::AccountType AccountType{};  // None: a guest
  std::int64_t BlockedSuid = 0;       // the player whose account is blocked
  Norvik::BlockType BlockType{};
  TimeSpan BlockRemainTime;  // the largest span: for ever
  ::NorvikGame::WithdrawState WithdrawState{};
  TimeSpan WithdrawRemainTime;

  FIELDS_OF(ProtocolRes, AccountPass, Suid, Hash, AccountType, BlockedSuid, BlockType, BlockRemainTime, WithdrawState,
            WithdrawRemainTime)
};

// What every platform answers.
struct PlatformAuthRes : ProtocolRes {
  Maybe<std::string> AccountPass;  // to be kept on the device
  std::int64_t Suid = 0;           // login id
  std::uint32_t Hash = 0;          // login hash
  Norvik::AccountType LocalAccountType{};
  Maybe<std::string> LocalAccountId;
  Maybe<std::string> LocalAccountName;
  Maybe<Bytes> ExtraData;        // encoded PlayerSummaries, when the player has to choose
  std::int64_t BlockedSuid = 0;  // the player whose account is blocked
  Norvik::BlockType BlockType{};
  TimeSpan BlockRemainTime;  // the largest span: for ever
  ::NorvikGame::WithdrawState WithdrawState{};
  TimeSpan WithdrawRemainTime;

  FIELDS_OF(ProtocolRes, AccountPass, Suid, Hash, LocalAccountType, LocalAccountId, LocalAccountName, ExtraData,
            BlockedSuid, BlockType, BlockRemainTime, WithdrawState, WithdrawRemainTime)
};

struct AuthAppleReq : Request<103, PlatformAuthReq> {
  Maybe<GameCenterPlayer> TeamPlayer;
  Maybe<GameCenterPlayer> DeprecatedPlayer;  // under the older id

  FIELDS_OF(Protocol, AccountPass, Link, Duid, Adid, Telecom, TeamPlayer, DeprecatedPlayer, Name, Market, Os,
            ClientVersion, DeviceInfo, ReservedText, ReservedFlag, Language)
};

struct AuthAppleRes : Response<103, PlatformAuthRes> {};

struct AuthGoogleReq : Request<104, PlatformAuthReq> {
  Maybe<std::string> AuthCode;

  FIELDS_OF(Protocol, AccountPass, Link, Duid, Adid, Telecom, AuthCode, Name, Market, Os, ClientVersion, DeviceInfo,
            ReservedText, ReservedFlag, Language)
};

struct AuthGoogleRes : Response<104, PlatformAuthRes> {};

struct AuthFacebookReq : Request<105, PlatformAuthReq> {
  std::int64_t UserId = 0;
  Maybe<std::string> AccessToken;

  FIELDS_OF(Protocol, AccountPass, Link, Duid, Adid, Telecom, UserId, AccessToken, Name, Market, Os, ClientVersion,
            DeviceInfo, ReservedText, ReservedFlag, Language)
};

struct AuthFacebookRes : Response<105, PlatformAuthRes> {};

struct AuthSteamReq : Request<106, PlatformAuthReq> {
  std::uint64_t SteamId = 0;
  Maybe<Bytes> SessionTicket;

  FIELDS_OF(Protocol, AccountPass, Link, SteamId, SessionTicket, Name, Market, Os, ClientVersion, DeviceInfo,
            ReservedText, ReservedFlag, Duid, Adid, Telecom, Language)
};

struct AuthSteamRes : Response<106, PlatformAuthRes> {};

struct AuthAppleIdReq : Request<107, PlatformAuthReq> {
  Maybe<std::string> IdentityToken;
  Maybe<std::string> AuthCode;
  Maybe<std::string> AppleId;
  Maybe<std::string> Email;

  FIELDS_OF(Protocol, AccountPass, Link, Duid, Adid, Telecom, IdentityToken, AuthCode, AppleId, Name, Email, Market, Os,
            ClientVersion, DeviceInfo, ReservedText, ReservedFlag, Language)
};

struct AuthAppleIdRes : Response<107, PlatformAuthRes> {};

struct WithdrawReq : Request<204> {
  WithdrawAction Action{};

  FIELDS_OF(Protocol, Action)
};

struct WithdrawRes : Response<204> {
  WithdrawState State{};
  TimeSpan RemainTime;  // until the account is gone

  FIELDS_OF(ProtocolRes, State, RemainTime)
};

struct UpdateAdidReq : Request<205> {
  Maybe<std::string> Adid;  // the device's id for advertisers

  FIELDS_OF(Protocol, Adid)
};

struct UpdateAdidRes : Response<205> {};

}  // namespace NorvikGame
