/*
 * Holds the records of clans, from creation and search options to members, join requests,
 * invitations and chat. Each struct closes with a FIELDS list of the members that are serialized;
 * a member missing from that list, such as NextGrade, stays local. Options flow from
 * CreateClanParameter into tblClan, by way of IsChangeOption and UpdateParameter. Rows that hold a
 * player's name, picture and country as flat fields become network records through ToNetwork,
 * which moves those fields into a UserSocialDetail.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/common/Tournaments.hpp"

namespace PinewickCommon {

// The options of a clan that is created or changed.
struct CreateClanParameter {
  // Not complete enough to send.
  bool InvalidParameter() const;
  // The main icon's index in the emblem text, 0 when there is none.
  std::int32_t IconEmblem() const;

  Maybe<std::string> Name;
  // IconEmblem reads just the part before the first comma.
  Maybe<std::string> IconIndex;
  Maybe<std::string> Country;
  // The default makes InvalidParameter return true if it equals None, so a join type has to be
  // chosen explicitly.
  eJoinType JoinType{};
  // 0 means not chosen and makes the options invalid.
  std::uint8_t JoinCondition = 0;
  Maybe<std::string> Notice;
  Maybe<std::string> WelComeMent;

  FIELDS(Name, IconIndex, Country, JoinType, JoinCondition, Notice, WelComeMent)
};

// The two Include flags have no part in validity; both start as false.
struct ClanSearchParamter {
  // A search by name is always valid; one without needs country, league grade and condition.
  bool InvalidParameter() const;

  Maybe<std::string> Name;
  // Must not be blank when Name is; a search in all countries therefore needs its own word.
  Maybe<std::string> Country;  // or "all"
  // 0 counts as not set, which is refused in a search without a name.
  std::uint8_t JoinCondition = 0;
  bool IncludeFullClan = false;
  bool IncludeInvliteClan = false;
  std::uint8_t MinLeageGrade = 0;

  FIELDS(Name, Country, JoinCondition, IncludeFullClan, IncludeInvliteClan, MinLeageGrade)
};

// UpdateParameter touches just the options; id, member counts, points, seasons and dates stay as
// they are.
struct tblClan {
  bool IsChangeOption(const CreateClanParameter& options) const;
  // Takes over every option but the name.
  void UpdateParameter(const CreateClanParameter& options);

  std::int64_t ClanId = 0;
  std::uint8_t MaxMember = 0;
  std::uint8_t CurrentMember = 0;
  std::int32_t Point = 0;
  Maybe<std::string> IconIndex;  // as in ClanSimpleInfo
  Maybe<std::string> Name;
  Maybe<std::string> Notice;
  Maybe<std::string> Country;
  // Held as a byte, so the enum of the options is cast before it is compared or assigned.
  std::uint8_t JoinType = 0;  // an eJoinType
  DateTime CreateDate;
  std::uint8_t JoinCondition = 0;  // lowest league grade that may join
  std::int32_t LeagueGrade = 0;
  std::int32_t LastSeason = 0;
  std::int32_t LeavePoint = 0;
  Maybe<std::string> WelComeMent;
  std::int32_t LastSeasonPoint = 0;

  FIELDS(ClanId, MaxMember, CurrentMember, Point, IconIndex, Name, Notice, Country, JoinType, CreateDate, JoinCondition,
         LeagueGrade, LastSeason, LeavePoint, WelComeMent, LastSeasonPoint)
};

// Member counts take 16 bits here but 8 in tblClan, so copying them back narrows them.
struct ClanRank {
  std::int64_t ClanId = 0;
  Maybe<std::string> Name;
  Maybe<std::string> IconIndex;
  Maybe<std::string> Country;
  std::uint8_t Grade = 0;
  std::int32_t Point = 0;
  std::int16_t Rank = 0;
  std::int16_t MaxMember = 0;
  std::int16_t CurrentMember = 0;

  // Not on the wire.
  std::uint8_t NextGrade = 0;

  FIELDS(ClanId, Name, IconIndex, Country, Grade, Point, Rank, MaxMember, CurrentMember)
};

// One member of a clan.
struct CompatibleClanMember {
  std::int64_t ClanId = 0;
  std::int32_t Point = 0;
  std::int32_t LastSeason = 0;
  std::int32_t Trophy = 0;
  std::uint8_t Grade = 0;  // an eClanMemberGrade
  DateTime LastUpdateDate;
  // The one place where the member's player id travels, as Suid; without the card the member can't
  // be identified.
  Maybe<UserSocialDetail> Social;
  Maybe<TournamentHistory> LastTournamentHistory;

  FIELDS(ClanId, Point, LastSeason, Trophy, Grade, LastUpdateDate, Social, LastTournamentHistory)
};

struct ClanMemberContribution {
  std::int64_t ClanId = 0;
  std::int32_t ClanPoint = 0;
  // Both the list and each entry can be absent, so test both before reading a member.
  Maybe<std::vector<Maybe<CompatibleClanMember>>> Members;  // best first

  FIELDS(ClanId, ClanPoint, Members)
};

// A player who asks to join; lives for a day.
struct CompatibleClanRequireJoin {
  std::int64_t ClanId = 0;
  std::int32_t OpenTour = 0;
  std::int32_t Trophy = 0;
  DateTime CreateDate;
  // Identifies the applicant by Suid, as the request has no player id of its own.
  Maybe<UserSocialDetail> Social;

  FIELDS(ClanId, OpenTour, Trophy, CreateDate, Social)
};

// RemainSecond is a stored value, not worked out on reading. Call CalculateRemainSecond shortly
// before the record is sent, or it keeps its last value, which is 0 at first.
struct ClanInvite {
  // Strictly later: at ExpireDate itself the invitation still stands. During its last second it
  // has not expired, yet RemainSecond is already 0.
  bool IsExpired(DateTime now) const { return now > ExpireDate; }
  void CalculateRemainSecond(DateTime now);

  std::int64_t Seq = 0;
  std::int64_t PlayerId = 0;
  std::int64_t ClanId = 0;
  Maybe<std::string> ClanName;
  Maybe<std::string> IconIndex;
  std::int32_t LeagueGrade = 0;
  DateTime ExpireDate;
  std::int32_t RemainSecond = 0;
  Maybe<UserSocialDetail> InvitePlayerSocial;

  FIELDS(Seq, PlayerId, ClanId, ClanName, IconIndex, LeagueGrade, ExpireDate, RemainSecond, InvitePlayerSocial)
};

struct ClanChatSummary {
  Maybe<std::string> Message;
  std::int64_t TimeTick = 0;     // ticks of a universal DateTime
  std::uint8_t MessageType = 0;  // an eClanMessageType; says what Message holds
  Maybe<UserSocialDetail> Social;
  // A typed enum here, whereas the member records hold their grade as a byte.
  eClanMemberGrade Grade{};

  FIELDS(Message, TimeTick, MessageType, Social, Grade)
};

// A member together with the player data needed for a card, so ToNetwork needs no further lookup.
struct tblClanMemer {
  CompatibleClanMember ToNetwork() const;

  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  std::int64_t PlayerId = 0;
  std::int32_t Point = 0;
  std::int32_t LastSeason = 0;
  // Sent twice by ToNetwork, in the member record and on its card.
  std::int32_t Trophy = 0;
  // Becomes PhotoPickId on the card.
  std::int32_t PhotoPickld = 0;
  // Becomes PhotoFrameId on the card.
  std::int32_t PhotoFameId = 0;
  Maybe<std::string> ProfileImg;
  Maybe<std::string> NickName;
  Maybe<std::string> Country;
  // Passed on unchanged, so it has to hold an eClanMemberGrade.
  std::uint8_t Grade = 0;
  DateTime LastUpdateDate;
  Maybe<TournamentHistory> LastTournamentHistory;

  FIELDS(Seq, ClanId, PlayerId, Point, LastSeason, Trophy, PhotoPickld, PhotoFameId, ProfileImg, NickName, Country,
         Grade, LastUpdateDate, LastTournamentHistory)
};

// The bare request without name, picture or trophy; it can be tested for expiry but has no
// ToNetwork.
struct tblClanRequireJoin {
  bool IsExpired(DateTime now) const;

  std::int32_t Seq = 0;
  std::int64_t ClanId = 0;
  std::int64_t PlayerId = 0;
  std::int32_t OpenTourId = 0;
  DateTime CreateDate;

  FIELDS(Seq, ClanId, PlayerId, OpenTourId, CreateDate)
};

// A join request combined with its player's data, enough to fill both the request and the card.
// Seq has 64 bits here but 32 in tblClanRequireJoin.
struct CombineClanRequireJoinAndPlayer {
  CompatibleClanRequireJoin ToNetwork() const;
  bool IsExpired(DateTime now) const;

  std::int64_t Seq = 0;
  std::int64_t ClanId = 0;
  std::int64_t PlayerId = 0;
  std::int32_t OpenTourId = 0;
  std::int32_t Trophy = 0;
  Maybe<std::string> Nickname;
  Maybe<std::string> ProfileImg;
  Maybe<std::string> Country;
  std::int32_t PhotoPickId = 0;
  std::int32_t PhotoFrameId = 0;
  // The lifetime counts from here, so a later date prolongs the request.
  DateTime CreateDate;

  FIELDS(Seq, ClanId, PlayerId, OpenTourId, Trophy, Nickname, ProfileImg, Country, PhotoPickId, PhotoFrameId,
         CreateDate)
};

// Plain data without an expiry method; whoever reads it compares the times.
struct ClanJoinLimit {
  std::int64_t PlayerId = 0;
  DateTime LimitTime;
  DateTime UpdateTime;

  FIELDS(PlayerId, LimitTime, UpdateTime)
};

}  // namespace PinewickCommon
