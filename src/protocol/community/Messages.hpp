/*
 * Messages of the community connection, which handles presence, rooms, alerts and relays. Each
 * message derives from MessageOf, which ties the type to one ProtocolId and stamps that id into
 * the base record. Protocol::Members gathers the types into a union, so that a received id can
 * select the type to decode. On a connection the handshake pair comes first and the authentication
 * pair follows. Names ending in Q are requests and those ending in A their answers, while the Sync
 * messages have no such pair.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Social.hpp"

template <class Base>
class Union;

namespace PinewickCommon::Communication {

// A name without a number is one above the name before it: HandshakeQ is 102, RoomLeaveQ is 303
// and SyncInit is 305. Inserting a name in the middle of a run would shift the ids behind it and
// break the agreement with the other side.
ENUM(ProtocolId, std::uint16_t, None, Alive = 101, HandshakeQ, HandshakeA, AuthQ, AuthA, EchoQ = 201, EchoA,
     RoomEnterQ = 301, RoomEnterA, RoomLeaveQ, RoomLeaveA, SyncInit, SyncIn, SyncOut, SyncStateChange, SyncAlert,
     SetLocation, GCSync = 10000, GCRelay)

ENUM(ePlayerState, std::int32_t, OFFLINE, ONLINE, GAME, MAX)

ENUM(eSyncType, std::int32_t, NONE, FRIEND, CLAN_MEMBER)

ENUM(eSyncAlertType, std::int32_t, NONE, MAIL, CLAN, CLAN_CHAT, CLAN_JOIN, CLAN_KICK, FRIEND_ADD, FRIEND_DEL,
     CONGRATURATION, CONGRATURATOR)

ENUM(eGCSyncType, std::int32_t, NONE, CREATE_CLAN, ADD_CLAN_MEBMER, LEAVE_CLAN_MEMBER, DESTORY_CLAN, FRIEND_ACCEPT,
     FRIEND_CLOSE)

ENUM(eCommunicationResult, std::int32_t, ERROR_UNKNOWN, ERROR_SUCESS = 100, ERROR_INVALID_AUTH_KEY)

struct Protocol {
  // Virtual, so that a message can be deleted through a pointer to Protocol.
  virtual ~Protocol() = default;

  // The union of the concrete messages, defined in the source file because it needs their complete
  // types.
  static const Union<Protocol>& Members();

  ::PinewickCommon::Communication::ProtocolId ProtocolId{};

  FIELDS(ProtocolId)
};

// Own is both the compile-time key of the type and the value that the constructor writes, so the
// two agree in a newly built message.
template <ProtocolId Own>
struct MessageOf : Protocol {
  static constexpr auto Id = Own;
  // The id as a plain int, for example 101 for Alive.
  static constexpr int UnionKey = int(Own);
  MessageOf() { this->ProtocolId = Own; }
};

// The server asks, the client answers with the same.
struct Alive : MessageOf<ProtocolId::Alive> {};

// Sent first.
struct HandshakeQ : MessageOf<ProtocolId::HandshakeQ> {
  // A list of numbers, not one packed value. The answer reports the verdict in VersionOk.
  Maybe<std::vector<std::uint16_t>> Version;

  FIELDS_OF(Protocol, Version)
};

struct HandshakeA : MessageOf<ProtocolId::HandshakeA> {
  bool VersionOk = false;
  Maybe<std::vector<std::uint32_t>> Key;

  FIELDS_OF(Protocol, VersionOk, Key)
};

// Sent right after the handshake.
struct AuthQ : MessageOf<ProtocolId::AuthQ> {
  std::int64_t PlayerId = 0;
  Maybe<std::string> AuthKey;  // the player id as text
  // The state in which the player connects. Later changes are reported with SetLocation.
  ePlayerState Location{};

  FIELDS_OF(Protocol, PlayerId, AuthKey, Location)
};

struct AuthA : MessageOf<ProtocolId::AuthA> {
  std::int64_t RemoteId = 0;
  Maybe<std::vector<std::uint32_t>> Key;

  FIELDS_OF(Protocol, RemoteId, Key)
};

struct EchoQ : MessageOf<ProtocolId::EchoQ> {
  Maybe<std::string> Message;

  FIELDS_OF(Protocol, Message)
};

struct EchoA : MessageOf<ProtocolId::EchoA> {
  std::int64_t RemoteId = 0;
  Maybe<std::string> Message;

  FIELDS_OF(Protocol, RemoteId, Message)
};

// Adds no fields, so just the inherited ProtocolId is sent.
struct RoomEnterQ : MessageOf<ProtocolId::RoomEnterQ> {};

struct RoomEnterA : MessageOf<ProtocolId::RoomEnterA> {
  bool Result = false;
  Maybe<std::vector<std::uint32_t>> Key;

  FIELDS_OF(Protocol, Result, Key)
};

struct RoomLeaveQ : MessageOf<ProtocolId::RoomLeaveQ> {};

struct RoomLeaveA : MessageOf<ProtocolId::RoomLeaveA> {
  bool Result = false;

  FIELDS_OF(Protocol, Result)
};

// The starting state of friends and clan mates. SyncIn, SyncOut and SyncStateChange then report
// single changes to it. The type is called SyncInitialize, but its id is SyncInit.
struct SyncInitialize : MessageOf<ProtocolId::SyncInit> {
  Maybe<std::vector<Maybe<UserPlayState>>> FriendStateList;
  Maybe<std::vector<Maybe<UserPlayState>>> ClanMemberStateList;
  Maybe<std::string> ReserveValue;

  FIELDS_OF(Protocol, FriendStateList, ClanMemberStateList, ReserveValue)
};

// A friend or clan mate came online.
struct SyncIn : MessageOf<ProtocolId::SyncIn> {
  // Tells which of the two lists Id belongs to, friends or clan members.
  eSyncType AlertType{};
  std::int64_t Id = 0;
  Maybe<std::string> ReserveValue;

  FIELDS_OF(Protocol, AlertType, Id, ReserveValue)
};

// One went offline.
struct SyncOut : MessageOf<ProtocolId::SyncOut> {
  eSyncType AlertType{};
  std::int64_t Id = 0;
  Maybe<std::string> ReserveValue;

  FIELDS_OF(Protocol, AlertType, Id, ReserveValue)
};

struct SyncStateChange : MessageOf<ProtocolId::SyncStateChange> {
  eSyncType AlertType{};
  std::int64_t Id = 0;
  // A plain byte, unlike the 32-bit ePlayerState that SetLocation carries.
  std::uint8_t State = 0;

  FIELDS_OF(Protocol, AlertType, Id, State)
};

struct SyncAlert : MessageOf<ProtocolId::SyncAlert> {
  eSyncAlertType AlertType{};
  // Read AlertType first, since the bytes alone do not tell which record they hold.
  Maybe<Bytes> Reserved;  // an encoded record that depends on AlertType

  FIELDS_OF(Protocol, AlertType, Reserved)
};

struct SetLocation : MessageOf<ProtocolId::SetLocation> {
  ePlayerState State{};
  Maybe<Bytes> Reserved;

  FIELDS_OF(Protocol, State, Reserved)
};

struct GCSync : MessageOf<ProtocolId::GCSync> {
  eGCSyncType Type{};
  std::int64_t Source = 0;
  std::int64_t Target = 0;
  bool Notify = false;
  Maybe<Bytes> Reserved;

  FIELDS_OF(Protocol, Type, Source, Target, Notify, Reserved)
};

struct GCRelay : MessageOf<ProtocolId::GCRelay> {
  std::uint8_t TargetType = 0;
  Maybe<std::vector<std::int64_t>> TargetIdList;
  // A whole message in encoded form, so the relay itself needs no field for its type.
  Maybe<Bytes> ProtocolBinary;

  FIELDS_OF(Protocol, TargetType, TargetIdList, ProtocolBinary)
};

// A record without a ProtocolId of its own, so it cannot be sent as a message by itself, only
// inside one.
struct AddFriendData {
  ePlayerState State{};
  Maybe<UserSocialDetail> SocialDetail;

  FIELDS(State, SocialDetail)
};

}  // namespace PinewickCommon::Communication
