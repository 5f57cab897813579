/*
 * Looks up players and changes the asking player's own nickname, country and photo. The lookups
 * name their target by Suid; the changes carry none, so they apply to the player in
 * ProtocolReq::Suid. A text in a Maybe can be absent, which is not the same as an empty string.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/Protocol.hpp"

// What players see of each other.
namespace PinewickGame {

struct PlayerProfileReq : Request<706> {
  std::int64_t Suid = 0;

  FIELDS_OF(Protocol, Suid)
};

struct PlayerProfileRes : Response<706> {
  Maybe<PinewickCommon::PlayerProfile> Profile;
  Maybe<PinewickCommon::ClanSimpleInfo> ClanInfo;

  FIELDS_OF(ProtocolRes, Profile, ClanInfo)
};

struct SocialDetailReq : Request<709> {
  std::int64_t Suid = 0;

  FIELDS_OF(Protocol, Suid)
};

struct SocialDetailRes : Response<709> {
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;

  FIELDS_OF(ProtocolRes, UserDetail)
};

struct SocialDetailMultipleReq : Request<710> {
  Maybe<std::vector<std::int64_t>> Suids;

  FIELDS_OF(Protocol, Suids)
};

struct SocialDetailMultipleRes : Response<710> {
  // Look entries up by Suid and not by their place in the request. A Suid can be missing, or be
  // there with an empty detail.
  Maybe<OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>> SocialDetails;  // by player

  FIELDS_OF(ProtocolRes, SocialDetails)
};

struct ChangeNickNameReq : Request<910> {
  Maybe<std::string> NickName;

  FIELDS_OF(Protocol, NickName)
};

struct ChangeNickNameRes : Response<910> {
  Maybe<std::string> NickName;
  std::int32_t Gem = 0;
  std::int32_t NickNameChangeCount = 0;  // changes so far

  FIELDS_OF(ProtocolRes, NickName, Gem, NickNameChangeCount)
};

struct ChangeCountryReq : Request<911> {
  Maybe<std::string> Country;  // nation code

  FIELDS_OF(Protocol, Country)
};

// Unlike ChangeNickNameRes it has no count of changes; that takes a CountryChangeCountReq.
struct ChangeCountryRes : Response<911> {
  Maybe<std::string> Country;  // nation code
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, Country, Gem)
};

struct CountryChangeCountReq : Request<912> {};

struct CountryChangeCountRes : Response<912> {
  std::int32_t Count = 0;  // changes so far

  FIELDS_OF(ProtocolRes, Count)
};

struct ChangePhotoReq : Request<913> {
  std::int32_t PhotoPickId = 0;  // row of the picture table

  FIELDS_OF(Protocol, PhotoPickId)
};

// The request picks a row but the answer is text, so PhotoUrl cannot be compared with the
// PhotoPickId that was sent.
struct ChangePhotoRes : Response<913> {
  Maybe<std::string> PhotoUrl;  // a picture code or an address

  FIELDS_OF(ProtocolRes, PhotoUrl)
};

}  // namespace PinewickGame
