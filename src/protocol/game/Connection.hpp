#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/PlayState.hpp"
#include "protocol/game/Protocol.hpp"

// Reaching the game server, and the other servers through it.
namespace PinewickGame {

// Opens the exchange with the game server.
struct HandshakeReq : Request<101> {
  Maybe<std::vector<std::uint16_t>> ProtocolVersion;  // four numbers
  Maybe<std::vector<std::uint16_t>> ClientVersion;    // four numbers
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, ProtocolVersion, ClientVersion, Language)
};

// Brings the cipher key and the server's service options by name.
struct HandshakeRes : Response<101> {
  std::uint32_t Key1 = 0;  // of the 128-bit key
  std::uint32_t Key2 = 0;
  std::uint32_t Key3 = 0;
  std::uint32_t Key4 = 0;
  Maybe<OrderedMap<std::string, Maybe<std::string>>> Options;

  FIELDS_OF(ProtocolRes, Key1, Key2, Key3, Key4, Options)
};

// Sent every few seconds.
struct AliveReq : Request<201, 1> {
  ::PinewickGame::PlayState PlayState{};

  FIELDS_OF(Protocol, PlayState)
};

struct AliveRes : Response<201> {
  Maybe<std::vector<Maybe<PinewickCommon::FriendRoom>>> Rooms;  // friend battles to which the player is invited now
  Maybe<std::vector<Maybe<PinewickCommon::SocialCongratulation>>>
      Congratulations;                                                        // of other players, to be congratulated
  Maybe<std::vector<Maybe<PinewickCommon::UserSocialDetail>>> Congratulator;  // players who congratulated this one
  std::int64_t ClanId = 0;                                                    // 0 for none
  Maybe<std::vector<std::int64_t>> ConnectionClanMember;                      // online now

  FIELDS_OF(ProtocolRes, Rooms, Congratulations, Congratulator, ClanId, ConnectionClanMember)
};

// Asks for the notices that the server has for the player.
struct MessageAlarmReq : Request<202, 1> {
  Maybe<std::string> MessageId;  // of the last message that was shown to its end; empty before the first

  FIELDS_OF(Protocol, MessageId)
};

struct MessageAlarmRes : Response<202> {
  Maybe<std::string> MessageId;
  Maybe<std::vector<Ptr<PinewickCommon::GolfBaseMessage>>> Messages;

  FIELDS_OF(ProtocolRes, MessageId, Messages)
};

struct GetCommunityServerInfoReq : Request<3101, 1> {};

struct GetCommunityServerInfoRes : Response<3101> {
  Maybe<std::string> Address;
  std::int32_t Port = 0;

  FIELDS_OF(ProtocolRes, Address, Port)
};

}  // namespace PinewickGame
