#pragma once

#include <cstdint>
#include <string>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"

namespace PinewickCommon {

// A player's clan as the player's card shows it.
struct ClanSimpleInfo {
  std::int64_t ClanId = 0;
  Maybe<std::string> Name;
  Maybe<std::string> IconIndex;  // "icon,background,#RRGGBB,#RRGGBB,#RRGGBB" (colours of icon, background, frame)
  std::int32_t LeagueGrade = 0;
  std::uint8_t Grade = 0;  // an eClanMemberGrade

  // Not on the wire.
  std::int64_t PlayerId = 0;

  FIELDS(ClanId, Name, IconIndex, LeagueGrade, Grade)
};

// The card by which players see one another.
struct UserSocialDetail {
  std::int64_t Suid = 0;
  Maybe<std::string> Nickname;
  Maybe<std::string> PhotoUrl;  // a built-in picture's code or an address
  Maybe<std::string> Nation;
  std::int32_t AuthPhotoAccountType = 0;
  Maybe<std::string> AuthPhotoUrl;
  std::int32_t PhotoPickId = 0;
  std::int32_t PhotoFrameId = 0;
  Maybe<ClanSimpleInfo> ClanInfo;  // absent: in no clan
  Maybe<std::int32_t> Trophy;

  FIELDS(Suid, Nickname, PhotoUrl, Nation, AuthPhotoAccountType, AuthPhotoUrl, PhotoPickId, PhotoFrameId, ClanInfo,
         Trophy)
};

struct Friend {
  std::int64_t FriendSuid = 0;
  Maybe<UserSocialDetail> FriendDetail;
  std::int32_t WinCount = 0;  // against this friend
  std::int32_t LoseCount = 0;
  SocialFriendType SocialType{};
  Maybe<std::string> SocialId;
  std::int32_t WinStreak = 0;
  std::int32_t LoseStreak = 0;
  std::int32_t FriendLeagueGrade = 0;
  std::int32_t FriendTrophy = 0;

  FIELDS(FriendSuid, FriendDetail, WinCount, LoseCount, SocialType, SocialId, WinStreak, LoseStreak, FriendLeagueGrade,
         FriendTrophy)
};

struct UserPlayState {
  std::int64_t Suid = 0;
  std::int32_t PlayState = 0;  // 0 offline, 1 lobby, 2 in game

  FIELDS(Suid, PlayState)
};

// A room that a friend opened and invites the player to.
struct FriendRoom {
  std::uint64_t RoomId = 0;  // 0: none to join, open a new match
  Maybe<std::string> Host;
  std::int32_t Port = 0;
  std::int32_t State = 0;
  std::int64_t Suid = 0;
  Maybe<UserSocialDetail> UserDetail;
  std::int64_t CreateTime = 0;  // identifies the invitation
  std::uint8_t TourId = 0;
  std::uint8_t GameMode = 0;
  Maybe<std::string> AnswerTokens;

  FIELDS(RoomId, Host, Port, State, Suid, UserDetail, CreateTime, TourId, GameMode, AnswerTokens)
};

// A notable shot that the player may congratulate.
struct SocialCongratulation {
  std::int16_t Mode = 0;  // a ZRGameMode
  std::uint16_t HoleId = 0;
  std::uint16_t TourId = 0;
  std::int8_t ParResult = 0;  // a battle ParResult
  Maybe<UserSocialDetail> UserSocial;
  std::uint16_t GetGold = 0;
  std::int64_t UniqueId = 0;

  FIELDS(Mode, HoleId, TourId, ParResult, UserSocial, GetGold, UniqueId)
};

struct FriendBattleHistory {
  std::int32_t GameMode = 0;
  std::int32_t TourId = 0;
  std::int32_t HoleNo = 0;
  std::int64_t WinnerSuid = 0;
  std::int32_t PastSec = 0;

  // Not on the wire.
  Maybe<std::string> RoomPlayerRanks;
  DateTime CreateAt;

  FIELDS(GameMode, TourId, HoleNo, WinnerSuid, PastSec)
};

struct GlobalPlayerRank {
  std::int64_t Suid = 0;
  std::int32_t Rank = 0;
  std::int32_t Trophy = 0;
  Maybe<UserSocialDetail> UserDetail;

  FIELDS(Suid, Rank, Trophy, UserDetail)
};

struct GlobalPlayerScore : GlobalPlayerRank {
  double Score = 0;

  FIELDS_OF(GlobalPlayerRank, Gap, Gap, Score)
};

}  // namespace PinewickCommon
