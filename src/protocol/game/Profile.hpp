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

struct PlayerProfileReq : Request<ProtocolId::PlayerProfile> {
  std::int64_t Suid = 0;

  FIELDS_OF(Protocol, Suid)
};

struct PlayerProfileRes : Response<ProtocolId::PlayerProfile> {
  Maybe<PinewickCommon::PlayerProfile> Profile;
  Maybe<PinewickCommon::ClanSimpleInfo> ClanInfo;

  FIELDS_OF(ProtocolRes, Profile, ClanInfo)
};

struct SocialDetailReq : Request<ProtocolId::SocialDetail> {
  std::int64_t Suid = 0;

  FIELDS_OF(Protocol, Suid)
};

struct SocialDetailRes : Response<ProtocolId::SocialDetail> {
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;

  FIELDS_OF(ProtocolRes, UserDetail)
};

struct SocialDetailMultipleReq : Request<ProtocolId::SocialDetailMultiple> {
  Maybe<std::vector<std::int64_t>> Suids;

  FIELDS_OF(Protocol, Suids)
};

struct SocialDetailMultipleRes : Response<ProtocolId::SocialDetailMultiple> {
  Maybe<OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>> SocialDetails;  // by player

  FIELDS_OF(ProtocolRes, SocialDetails)
};

struct ChangeNickNameReq : Request<ProtocolId::ChangeNickName> {
  Maybe<std::string> NickName;

  FIELDS_OF(Protocol, NickName)
};

struct ChangeNickNameRes : Response<ProtocolId::ChangeNickName> {
  Maybe<std::string> NickName;
  std::int32_t Gem = 0;
  std::int32_t NickNameChangeCount = 0;  // so far

  FIELDS_OF(ProtocolRes, NickName, Gem, NickNameChangeCount)
};

struct ChangeCountryReq : Request<ProtocolId::ChangeCountry> {
  Maybe<std::string> Country;  // nation code

  FIELDS_OF(Protocol, Country)
};

struct ChangeCountryRes : Response<ProtocolId::ChangeCountry> {
  Maybe<std::string> Country;  // nation code
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, Country, Gem)
};

struct CountryChangeCountReq : Request<ProtocolId::CountryChangeCount> {};

struct CountryChangeCountRes : Response<ProtocolId::CountryChangeCount> {
  std::int32_t Count = 0;  // so far

  FIELDS_OF(ProtocolRes, Count)
};

struct ChangePhotoReq : Request<ProtocolId::ChangePhoto> {
  std::int32_t PhotoPickId = 0;  // row of the picture table

  FIELDS_OF(Protocol, PhotoPickId)
};

struct ChangePhotoRes : Response<ProtocolId::ChangePhoto> {
  Maybe<std::string> PhotoUrl;  // a picture code or an address

  FIELDS_OF(ProtocolRes, PhotoUrl)
};

}  // namespace PinewickGame
