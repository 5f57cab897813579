/*
 * Checks, compares and converts the clan records. Options for a clan are validated, compared with
 * an existing clan and then copied into it, while member and join request rows are turned into the
 * records sent to players, with the flat player fields gathered on a nested card. The methods that
 * judge time get the current moment from the caller and read no clock themselves.
 */
#include "protocol/common/Clans.hpp"

#include "engine/text/Letters.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickCommon {

namespace {

// Shared by both kinds of join request, so that the two IsExpired methods agree on the moment.
constexpr TimeSpan requestLifetime{TimeSpan::TicksPerDay};

// An absent text counts as blank, so callers need no test of their own for it.
bool isBlank(const Maybe<std::string>& text) { return IsBlank(text.OrEmpty()); }

// Letter case makes no difference; absent and empty do.
bool sameText(const Maybe<std::string>& a, const Maybe<std::string>& b) {
  // Two absent texts are equal, one absent text differs from any present one; past this line both
  // can be dereferenced.
  if (!a || !b) return !a && !b;
  return EqualIgnoringCase(*a, *b);
}

}  // namespace

// IconIndex, Notice and WelComeMent are not looked at, so they may be absent in valid options.
bool CreateClanParameter::InvalidParameter() const {
  return isBlank(Name) || isBlank(Country) || JoinType == eJoinType::None || JoinCondition == 0;
}

// Takes the part before the first comma: "12,3" gives 12. Without a comma, find returns npos and
// substr keeps the whole text, so "7" gives 7. Text that is no number gives 0.
std::int32_t CreateClanParameter::IconEmblem() const {
  std::string_view first = IconIndex.OrEmpty();
  first = first.substr(0, first.find(','));
  return TryParseNumber<std::int32_t>(first).ValueOr(0);
}

bool ClanSearchParamter::InvalidParameter() const {
  if (!isBlank(Name)) return false;
  return isBlank(Country) || MinLeageGrade == 0 || JoinCondition == 0;
}

// The name is compared too, although UpdateParameter leaves it alone, so a different name still
// counts as a change after that update. A text that differs just in letter case is no change.
bool tblClan::IsChangeOption(const CreateClanParameter& options) const {
  return !sameText(Country, options.Country) || !sameText(Name, options.Name) ||
         !sameText(IconIndex, options.IconIndex) || !sameText(Notice, options.Notice) ||
         !sameText(WelComeMent, options.WelComeMent) || JoinType != std::uint8_t(options.JoinType) ||
         JoinCondition != options.JoinCondition;
}

// Copies without checking, so InvalidParameter has to be asked beforehand. An absent text in the
// options overwrites the one held here.
void tblClan::UpdateParameter(const CreateClanParameter& options) {
  Country = options.Country;
  IconIndex = options.IconIndex;
  Notice = options.Notice;
  WelComeMent = options.WelComeMent;
  JoinType = std::uint8_t(options.JoinType);
  JoinCondition = options.JoinCondition;
}

// Drops the fraction: 90.7 seconds left become 90, and less than one second, or a date already
// past, becomes 0.
void ClanInvite::CalculateRemainSecond(DateTime now) {
  const double seconds = (ExpireDate - now).TotalSeconds();
  // Capped before the cast, because converting a double beyond the range of the integer is
  // undefined.
  RemainSecond = seconds < 1 ? 0 : std::int32_t(std::min(seconds, double(INT32_MAX)));
}

// Seq is dropped, and the player's id goes out just as the card's Suid. Card fields without a
// counterpart here, such as ClanInfo, keep their defaults.
CompatibleClanMember tblClanMemer::ToNetwork() const {
  CompatibleClanMember member;
  member.ClanId = ClanId;
  member.Point = Point;
  member.LastSeason = LastSeason;
  member.Trophy = Trophy;
  member.Grade = Grade;
  member.LastUpdateDate = LastUpdateDate;
  member.LastTournamentHistory = LastTournamentHistory;
  // Refers to the card inside member, so the lines below fill it in place.
  UserSocialDetail& card = member.Social.Emplace();
  card.Suid = PlayerId;
  card.Nickname = NickName;
  card.PhotoUrl = ProfileImg;
  card.Nation = Country;
  card.PhotoPickId = PhotoPickld;
  card.PhotoFrameId = PhotoFameId;
  card.Trophy = Trophy;
  return member;
}

// Exactly one day after CreateDate the request has already expired.
bool tblClanRequireJoin::IsExpired(DateTime now) const { return now - CreateDate >= requestLifetime; }

// Trophy goes on the request alone; unlike a member's card, this card leaves its own Trophy
// absent.
CompatibleClanRequireJoin CombineClanRequireJoinAndPlayer::ToNetwork() const {
  CompatibleClanRequireJoin request;
  request.ClanId = ClanId;
  request.OpenTour = OpenTourId;
  request.Trophy = Trophy;
  request.CreateDate = CreateDate;
  UserSocialDetail& card = request.Social.Emplace();
  card.Suid = PlayerId;
  card.Nickname = Nickname;
  card.PhotoUrl = ProfileImg;
  card.Nation = Country;
  card.PhotoPickId = PhotoPickId;
  card.PhotoFrameId = PhotoFrameId;
  return request;
}

bool CombineClanRequireJoinAndPlayer::IsExpired(DateTime now) const { return now - CreateDate >= requestLifetime; }

}  // namespace PinewickCommon

// Explicit instantiations: the code of these formats is generated here, where the template's
// definition is included.
template struct Format<PinewickCommon::ClanJoinLimit>;
template struct Format<PinewickCommon::CombineClanRequireJoinAndPlayer>;
template struct Format<PinewickCommon::tblClanMemer>;
template struct Format<PinewickCommon::tblClanRequireJoin>;
