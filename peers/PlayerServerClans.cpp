/*
 * Answers what players ask about clans: searching, founding, joining, leading, chat, invitations
 * and the weekly league. answerClans() registers the rules; a typical one looks a clan up, checks
 * whether the player may do it, changes the kept clans, saves them with keepClans() and describes
 * the result. The list holds founded clans in full, but of a neighbours' clan just what players
 * added, so describe() and membersOf() put both halves together for each answer. Points belong to
 * members, and a clan's points are summed up from them. Pointers into the list shouldn't outlive a
 * call that adds or removes clans.
 */
#include <algorithm>

#include "engine/Guard.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Clans that players of this machine have founded, and those of the neighbours. Of the neighbours' clans only what
// players have changed is kept: which players are members, who asks to join, and the chat.

static DateTime moment(std::int64_t seconds) {
  // Takes seconds since 1970, as now() gives them, and returns a time in UTC.
  return {DateTime::UnixEpochTicks + seconds * TimeSpan::TicksPerSecond, DateKind::Utc};
}

// A season of the clan league is a week.
static constexpr std::int64_t SeasonLength = 7 * 86'400;
// Counts whole weeks since 1970, so a season begins on a Thursday at midnight UTC. At second
// 700,000 it is season 1.
static std::int32_t season() { return std::int32_t(now() / SeasonLength); }
// The last second of the season before. At second 700,000 this is 604,799, where pointsOf() gives
// nearly the whole yield of season 0.
static std::int64_t endOfLastSeason() { return now() / SeasonLength * SeasonLength - 1; }

// Points that a neighbour has won for his clan by some time in a season. A clan plays more in one season than in
// others.
static std::int32_t pointsOf(const Neighbour& one, std::int64_t time) {
  // The form in percent, from 10 to 109, the same for all neighbours of a clan during a week. Clan
  // 3 in season 2 has 10 + (183 + 142) % 100 = 35.
  const std::int64_t form = 10 + (one.Clan * 61 + time / SeasonLength * 71) % 100;
  // Points grow evenly from 0 at the start of the week. With 1600 first trophies and a form of 35,
  // half a week gives 160 * 35 / 2 / 100 = 28. The divisions come last, since the share of the
  // week alone would be rounded down to 0.
  return std::int32_t((60 + one.FirstTrophies / 16) * form * (time % SeasonLength) / SeasonLength / 100);
}

static constexpr std::int64_t TimeToAnswer = 3 * 86'400;  // so long an invitation holds

// --- Who is where

KeptClan* PlayerServer::clanWith(std::int64_t player) {
  // Looks only at kept members. A neighbour who belongs to a neighbours' clan from the start isn't
  // found here; clanIdOf() knows him too.
  const auto found = std::ranges::find_if(_clans.Clans, [player](KeptClan& clan) { return clan.Find(player); });
  return found == _clans.Clans.end() ? nullptr : &*found;
}

// Finds a clan by its number, null if there is none. A neighbours' clan that no player has touched
// gets an entry with nothing but its number, so that members, requests and chat have a place. Thus
// even a lookup can lengthen the list.
KeptClan* PlayerServer::findClan(std::int64_t id) {
  const auto found = std::ranges::find(_clans.Clans, id, &KeptClan::Id);
  if (found != _clans.Clans.end()) return &*found;
  if (!NeighbourClan::Find(id)) return nullptr;
  _clans.Clans.emplace_back().Id = id;
  return &_clans.Clans.back();
}

std::int64_t PlayerServer::clanIdOf(std::int64_t player) {
  const Neighbour* neighbour = Neighbour::Find(player);
  if (neighbour && neighbour->Clan != 0) return neighbour->Clan;
  const KeptClan* clan = clanWith(player);
  return clan ? clan->Id : 0;
}

Maybe<ClanSimpleInfo> PlayerServer::clanCard(std::int64_t player) {
  const KeptClan* kept = clanWith(player);
  if (!kept) return {};
  const tblClan clan = describe(*kept);
  const auto me = std::ranges::find(kept->Members, player, &KeptMember::Id);
  return ClanSimpleInfo{clan.ClanId, clan.Name, clan.IconIndex, clan.LeagueGrade, std::uint8_t(Number(me->Grade))};
}

// Moves a clan out of an old player's file: once each player kept his clan himself, and all clans had the same number.
void PlayerServer::meetClan() {
  // Taking the clan out of the player makes this happen once: the next call finds the number 0 and
  // stops.
  KeptClan clan = std::exchange(_player.Clan, {});
  if (clan.Id == 0 || _player.Id == 0) return;
  const bool isNeighbours = NeighbourClan::Find(clan.Id);
  KeptMember me{_player.Id, isNeighbours ? eClanMemberGrade::Member : eClanMemberGrade::Owner, season(), now()};
  clan.Members.insert(clan.Members.begin(), me);
  if (!isNeighbours) {
    clan.Id = newClanId();
    _clans.Clans.push_back(std::move(clan));
  } else {
    // Of the old copy of a neighbours' clan just the membership moves on, into the entry that all
    // players of this machine share.
    findClan(clan.Id)->Members.push_back(me);
  }
  keepClans();
}

std::int64_t PlayerServer::newClanId() {
  // Goes past the highest number in the list as well: with a LastId of 5 and a clan 9 the next is
  // 10. LastId doesn't go down when a clan ends, so its number isn't given to another.
  for (const KeptClan& clan : _clans.Clans) _clans.LastId = std::max(_clans.LastId, clan.Id);
  return ++_clans.LastId;
}

void PlayerServer::keepClans() {
  // One failed save leaves the flag false, even if later saves in the same request succeed.
  // Without a folder there is nothing to save, and that doesn't count as a failure.
  if (!_folder.empty()) _isKept &= Guarded("clans", [this] { _clans.Save(_folder / "clans.json"); });
}

// --- What there is to tell

tblClan PlayerServer::describe(const KeptClan& kept) const {
  tblClan clan;
  // A neighbours' clan starts from its fixed row, a founded one from what is kept. The steps below
  // add to either of them.
  if (const tblClan* known = NeighbourClan::Find(kept.Id)) {
    clan = *known;
  } else {
    clan.ClanId = kept.Id;
    clan.Name = kept.Name;
    clan.IconIndex = kept.Icon;
    clan.Country = kept.Country;
    clan.Notice = kept.Notice;
    clan.WelComeMent = kept.Welcome;
    clan.JoinType = std::uint8_t(kept.JoinType);
    clan.JoinCondition = std::uint8_t(kept.JoinCondition);
    clan.LeagueGrade = 1;
  }
  // 0 means that no season has set a league yet; then the grade from above stays.
  if (kept.League != 0) clan.LeagueGrade = kept.League;
  const auto league = FindRow(_tables->ClanLeagues, clan.LeagueGrade);
  clan.MaxMember = std::uint8_t(_tables->Balance.CLAN_MAX_USER_COUNT + (league ? league->ClanMemberPlus : 0));
  // The fixed row counts the neighbours already, so only the kept members are added.
  clan.CurrentMember = std::uint8_t(clan.CurrentMember + kept.Members.size());
  // Neighbours who were invited into a clan have no clan of their own, since canEnter() turns the
  // others away. They count among the kept members below, and nobody is counted twice.
  for (const Neighbour& one : Neighbour::All()) {
    if (one.Clan != kept.Id) continue;
    clan.Point += pointsOf(one, now());
    clan.LastSeasonPoint += pointsOf(one, endOfLastSeason());
  }
  for (const KeptMember& member : kept.Members) {
    clan.Point += member.Point;
    clan.LastSeasonPoint += member.LastPoint;
  }
  return clan;
}

golf::TbClanLeague PlayerServer::clanBonus() {
  const KeptClan* const clan = clanWith(_player.Id);
  const auto league = clan ? FindRow(_tables->ClanLeagues, describe(*clan).LeagueGrade) : nullptr;
  // Without a clan or a league row the default row is returned, so callers needn't test for null.
  return league ? *league : golf::TbClanLeague();
}

std::vector<tblClan> PlayerServer::allClans() {
  // Gives each neighbours' clan its entry first; otherwise the loop below would miss those that no
  // player has touched.
  for (const tblClan& clan : NeighbourClan::All()) findClan(clan.ClanId);
  std::vector<tblClan> all;
  for (const KeptClan& clan : _clans.Clans) all.push_back(describe(clan));
  return all;
}

// Joins the neighbours who belong to the clan from the start with the kept members, and puts those
// with the most points first. Neighbours seem to have been there 7,500 seconds ago, a little over
// two hours.
std::vector<CompatibleClanMember> PlayerServer::membersOf(const KeptClan& clan) {
  std::vector<CompatibleClanMember> members = NeighbourClan::MembersOf(clan.Id);
  for (CompatibleClanMember& member : members) {
    member.Point = pointsOf(*Neighbour::Find(member.Social->Suid), now());
    member.LastUpdateDate = moment(now() - 7'500);
  }
  for (const KeptMember& kept : clan.Members) {
    const Neighbour* neighbour = Neighbour::Find(kept.Id);
    const KeptPlayer* player = find(kept.Id);
    CompatibleClanMember& member = members.emplace_back();
    member.ClanId = clan.Id;
    member.Point = kept.Point;
    // A member who is neither a neighbour nor a known player is still listed, with 0 trophies.
    member.Trophy = neighbour ? neighbour->Trophies() : player ? player->TotalTrophy() : 0;
    member.Grade = std::uint8_t(Number(kept.Grade));
    member.LastUpdateDate = moment(neighbour ? now() - 7'500 : kept.Seen);
    member.Social = cardOf(kept.Id);
  }
  for (CompatibleClanMember& member : members) {
    PlayerProfile played;
    describeTournaments(member.Social->Suid, played);
    if (!played.TournamentHistories->empty()) member.LastTournamentHistory = played.TournamentHistories->back();
  }
  // With equal points the order from above stays: first the neighbours, then the kept members as
  // they joined. Callers rely on front() being the best member.
  std::ranges::stable_sort(members, std::greater(), &CompatibleClanMember::Point);
  return members;
}

// Lists the requests to join. A request lives for a day.
template <class Answer>
void PlayerServer::tellClan(Answer& answer, KeptClan& clan) {
  answer.Clan = describe(clan);
  answer.MemberList = listOf(membersOf(clan));
  answer.RequireList.Emplace();
  // Old requests are dropped whenever the clan is told, also to an outsider. One made at second
  // 1,000 goes at 87,400.
  std::erase_if(clan.Joining, [](const KeptJoining& one) { return one.Time + 86'400 <= now(); });
  // Only members read who asks to join; others get the empty list from above.
  if (!clan.Find(_player.Id)) return;
  for (const KeptJoining& one : clan.Joining) {
    const Neighbour* neighbour = Neighbour::Find(one.Id);
    const KeptPlayer* player = find(one.Id);
    CompatibleClanRequireJoin request;
    request.ClanId = clan.Id;
    request.Trophy = neighbour ? neighbour->Trophies() : player ? player->TotalTrophy() : 0;
    request.CreateDate = moment(one.Time);
    request.Social = cardOf(one.Id);
    answer.RequireList->push_back(request);
  }
}

// Tells the chat lines that are newer than `after`, the newest first. A player without a clan gets
// an empty list and an error.
template <class Answer>
void PlayerServer::tellChat(Answer& answer, std::int64_t after) {
  const KeptClan* clan = clanWith(_player.Id);
  answer.ChatList.Emplace();
  if (!clan) return void(answer.Result = Result::NotJoindClan);
  answer.ClanId = clan->Id;
  const auto neighbours = NeighbourClan::MembersOf(clan->Id);
  // Gives the grade that the writer has now, not the one he had when he wrote. Whoever has left
  // the clan is shown as a plain member.
  const auto gradeOf = [&](std::int64_t who) {
    for (const CompatibleClanMember& one : neighbours) {
      if (one.Social && one.Social->Suid == who) return eClanMemberGrade(one.Grade);
    }
    const auto member = std::ranges::find(clan->Members, who, &KeptMember::Id);
    return member == clan->Members.end() ? eClanMemberGrade::Member : member->Grade;
  };
  // Walks back from the end and stops at the first line that was known already. That works only
  // because writeChat() gives each line a higher tick than the one before.
  for (auto line = clan->Chat.rbegin(); line != clan->Chat.rend() && line->Tick > after; ++line) {
    ClanChatSummary one;
    one.Message = line->Message;
    one.TimeTick = line->Tick;
    one.MessageType = std::uint8_t(Number(line->Type));
    one.Grade = gradeOf(line->Who);
    one.Social = cardOf(line->Who);
    answer.ChatList->push_back(one);
  }
}

void PlayerServer::writeChat(KeptClan& clan, eClanMessageType type, const std::string& message, std::int64_t who) {
  constexpr std::size_t kept = 200;
  const std::int64_t last = clan.Chat.empty() ? 0 : clan.Chat.back().Tick;
  // now() counts whole seconds, so two lines can fall on the same time. The second then gets one
  // tick more: after 5,000 comes 5,001. With equal ticks, a player who had read up to the first
  // would never be told the second.
  clan.Chat.push_back({std::max(moment(now()).Ticks, last + 1), type, message, who});
  // Each call adds one line, so dropping the oldest one is enough to hold the limit.
  if (clan.Chat.size() > kept) clan.Chat.erase(clan.Chat.begin());
}

// --- Coming and going

void PlayerServer::enterClan(KeptClan& clan, std::int64_t player, eClanMemberGrade grade) {
  // A player is in one clan at most, so his requests everywhere end here. Iterators to them are no
  // good afterwards. Nothing is checked in this method: callers make sure before that he may
  // enter.
  for (KeptClan& other : _clans.Clans) std::erase_if(other.Joining, [player](auto& one) { return one.Id == player; });
  // The current season is marked as seen, so a newcomer gets no prize for a season before he
  // joined.
  clan.Members.push_back({player, grade, season(), now()});
  writeChat(clan, eClanMessageType::Join, "", player);
  const auto neighbours = NeighbourClan::MembersOf(clan.Id);
  if (neighbours.empty()) return;
  // Only clans with neighbours of their own greet; the best of them does.
  writeChat(clan, eClanMessageType::Chat, "Welcome! Who is up for nine holes?", neighbours.front().Social->Suid);
}

// Takes a player out of a clan. When the owner goes, the next in rank leads the clan. A clan ends with its last player.
void PlayerServer::leaveClan(KeptClan& clan, std::int64_t player, eClanMessageType how) {
  // Read before the member is erased, since it decides below whether the clan needs a new owner.
  const eClanMemberGrade grade = clan.Find(player)->Grade;
  std::erase_if(clan.Members, [player](const KeptMember& one) { return one.Id == player; });
  writeChat(clan, how, "", player);
  if (KeptPlayer* const left = find(player)) {
    const golf::tb_Balance& balance = _tables->Balance;
    const bool isKicked = how == eClanMessageType::Kick;
    left->NextClan = now() + (isKicked ? balance.CLAN_REJOIN_TIME_KICKED : balance.CLAN_REJOIN_TIME_SELF_KICKED);
    // Saved here because a player who is kicked isn't the one who asks. Neighbours have no player
    // to find, and so no waiting time.
    left->Save(fileOf(player));
  }
  // A neighbours' clan goes on without players, and none of its kept members has to lead it.
  if (NeighbourClan::Find(clan.Id)) return;
  const auto isPlayer = [](const KeptMember& one) { return !Neighbour::Find(one.Id); };
  if (std::ranges::none_of(clan.Members, isPlayer)) {
    // The number is copied into the lambda because `clan` lies in the very list that is being
    // changed. Callers mustn't use their reference to it after this.
    std::erase_if(_clans.Clans, [id = clan.Id](const KeptClan& one) { return one.Id == id; });
  } else if (grade == eClanMemberGrade::Owner) {
    // Compares first whether somebody is a player, then his grade. So a plain member who is a
    // player goes before a neighbour of a higher grade. Among equals the first in the list, who
    // joined earliest, is taken.
    const auto next = std::ranges::max_element(
        clan.Members, {}, [&](const KeptMember& one) { return std::pair(isPlayer(one), Number(one.Grade)); });
    setGrade(clan, *next, eClanMemberGrade::Owner);
  }
}

void PlayerServer::setGrade(KeptClan& clan, KeptMember& member, eClanMemberGrade grade) {
  if (member.Grade == grade) return;  // another leader was faster
  const auto type = grade > member.Grade ? eClanMessageType::GradeUp : eClanMessageType::GradeDown;
  member.Grade = grade;
  // The message holds the member's number and the number of his new grade with a bar between, such
  // as "2006|" and then the grade.
  writeChat(clan, type, std::to_string(member.Id) + "|" + std::to_string(Number(grade)), member.Id);
}

// What keeps a player out of a clan; OK when nothing does.
Result PlayerServer::canEnter(const KeptClan& clan, std::int64_t player) {
  const tblClan known = describe(clan);
  // Tells the asking player and somebody he wants to bring in apart, as each has an error of his
  // own. The waiting time, the league needed and the way of joining are checked only where a
  // player applies.
  if (clanIdOf(player) != 0) return player == _player.Id ? Result::AlreadyJoindClan : Result::TargetAlreadyJoindClan;
  return known.CurrentMember >= known.MaxMember ? Result::ClanMemberFull : Result::OK;
}

// Lets the neighbours' clans answer requests. They take a moment to think.
void PlayerServer::answerRequests() {
  constexpr std::int64_t thinking = 15;
  for (KeptClan& clan : _clans.Clans) {
    // Only requests of the active player are looked at. One made at second 100 is answered from
    // 115 on, when he next asks.
    const auto mine = std::ranges::find(clan.Joining, _player.Id, &KeptJoining::Id);
    if (!NeighbourClan::Find(clan.Id) || mine == clan.Joining.end() || mine->Time + thinking > now()) continue;
    if (canEnter(clan, _player.Id) == Result::OK) enterClan(clan, _player.Id, eClanMemberGrade::Member);
    // Must end the loop here: enterClan() has erased the request to which `mine` points, and a
    // player can't join a second clan anyway.
    return keepClans();
  }
}

void PlayerServer::tellAboutClan(AliveRes& answer) {
  // Comes first, so that a clan that has just taken him in is told in the same answer.
  answerRequests();
  answer.ConnectionClanMember.Emplace();
  KeptClan* const clan = clanWith(_player.Id);
  if (!clan) return;
  answer.ClanId = clan->Id;
  // KickClanMemberReq measures an owner's absence by this time.
  clan->Find(_player.Id)->Seen = now();
  const auto tell = [&](std::int64_t id) {
    if (stateOf(id) != 0) answer.ConnectionClanMember->push_back(id);
  };
  for (const CompatibleClanMember& one : NeighbourClan::MembersOf(clan->Id)) tell(one.Social->Suid);
  for (const KeptMember& one : clan->Members) tell(one.Id);
}

std::int32_t PlayerServer::earnForClan(const PinewickRTNetClass::ZRGameResult& result) {
  KeptClan* const clan = clanWith(_player.Id);
  const auto* const points = _tables->ClanPoints.TryGetValue(_player.Tour, _player.Mode);
  // Ranks begin at 1, the list at 0: rank 3 reads entry 2. A rank of 0 or less counts as the
  // first.
  const std::size_t place = std::size_t(std::max<int>(result.rank, 1) - 1);
  if (!clan || points == nullptr || result.retire || place >= points->size()) return 0;
  // The points go to the member, not to the clan. describe() adds them up, and they leave the clan
  // together with him.
  clan->Find(_player.Id)->Point += (*points)[place];
  keepClans();
  return (*points)[place];
}

std::vector<ClanInvite> PlayerServer::clanInvitations() {
  std::vector<ClanInvite> invitations;
  // The invitations of a clan member aren't told, but they stay with him and can show up again
  // once he has left.
  if (clanIdOf(_player.Id) != 0) return invitations;
  for (KeptInvitation& one : _player.Invitations) {
    // An invitation without an end gets its three days from the first time it is looked at.
    if (one.Until == 0) one.Until = now() + TimeToAnswer;
  }
  std::erase_if(_player.Invitations, [](const KeptInvitation& one) { return one.Until <= now(); });
  for (const auto& [id, until] : _player.Invitations) {
    const KeptClan* kept = findClan(id);
    if (!kept) continue;
    const tblClan clan = describe(*kept);
    ClanInvite& one = invitations.emplace_back();
    // The clan's number serves as the number of the invitation too, as invite() keeps no second
    // one from the same clan.
    one.Seq = one.ClanId = id;
    one.ClanName = clan.Name;
    one.IconIndex = clan.IconIndex;
    one.LeagueGrade = clan.LeagueGrade;
    // Who invited isn't kept, so the best member of the clan stands in for him.
    one.InvitePlayerSocial = membersOf(*kept).front().Social;
    one.PlayerId = one.InvitePlayerSocial->Suid;
    one.ExpireDate = moment(until);
  }
  return invitations;
}

// --- The rules

void PlayerServer::answerClans() {
  answerClanSearch();
  answerClanJoining();
  answerClanMembers();
  answerClanOptions();
  on<GetClanChatReq, GetClanChatRes>(
      [this](const auto& asked, auto& answer) { tellChat(answer, asked.LastMessageTick); });
  on<ClanChatReq, ClanChatRes>([this](const auto& asked, auto& answer) {
    // A player without a clan writes nothing, and tellChat() then gives him the error.
    if (KeptClan* const clan = clanWith(_player.Id)) {
      // Only the server writes notices.
      const bool isFeat = asked.MessageType == eClanMessageType::CongraturationsPlay;
      writeChat(*clan, isFeat ? asked.MessageType : eClanMessageType::Chat, asked.Message.OrEmpty(), _player.Id);
      keepClans();
    }
    tellChat(answer, asked.LastMessageTick);
  });
  answerClanLeague();
}

void PlayerServer::answerClanSearch() {
  on<ClanSearchReq, ClanSearchRes>([this](const auto& asked, auto& answer) {
    const ClanSearchParamter& wanted = asked.Parameter.OrEmpty();
    answer.ClanList.Emplace();
    for (const tblClan& clan : allClans()) {
      const bool isOpen = clan.JoinType != Number(eJoinType::InviteOnly) || wanted.IncludeInvliteClan;
      const bool hasRoom = clan.CurrentMember < clan.MaxMember || wanted.IncludeFullClan;
      // Ignores case and finds parts of a name. An empty wish is part of every name and so fits
      // all clans.
      const bool isNamed = ToLower(*clan.Name).find(ToLower(wanted.Name.OrEmpty())) != std::string::npos;
      const bool isThere = wanted.Country == "all" || wanted.Country == clan.Country;
      // Both limits belong to the range: a wish from 1 to 3 leaves out a clan that asks for league
      // 4.
      const bool isFit = clan.JoinCondition <= wanted.JoinCondition && clan.JoinCondition >= wanted.MinLeageGrade;
      if (isOpen && hasRoom && isNamed && isThere && isFit) answer.ClanList->push_back(clan);
    }
  });
  on<GetClanInfoReq, GetClanInfoRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = findClan(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    answer.ClanId = asked.ClanId;
    tellClan(answer, *clan);
  });
}

void PlayerServer::answerClanJoining() {
  on<CreateClanReq, CreateClanRes>([this](const auto& asked, auto& answer) {
    const CreateClanParameter& wanted = asked.Parameter.OrEmpty();
    // Whatever can refuse the founding is checked before pay(), so that nobody pays for a clan he
    // doesn't get.
    if (clanIdOf(_player.Id) != 0) return void(answer.Result = Result::AlreadyJoindClan);
    if (wanted.InvalidParameter()) return void(answer.Result = Result::NotAllowNameText);
    for (const tblClan& other : allClans()) {
      if (EqualIgnoringCase(*other.Name, *wanted.Name)) return void(answer.Result = Result::NameDuplicate);
    }
    answer.PriceType = PriceType(_tables->Balance.CLAN_CREATE_PRICE_TYPE);
    answer.Result = pay(_tables->Balance.CLAN_CREATE_PRICE_GOLD, answer.PriceType);
    if (answer.Result != Result::OK) return;
    // allClans() above has listed the neighbours' clans too, so the new number lies above theirs.
    const std::int64_t id = newClanId();
    KeptClan& clan = _clans.Clans.emplace_back();
    clan.Id = id;
    clan.Take(wanted);
    // Take() also serves ChangeClanOptionReq; the name is set on its own, here alone.
    clan.Name = *wanted.Name;
    enterClan(clan, _player.Id, eClanMemberGrade::Owner);
    for (const std::int64_t neighbour : {2006, 2010}) {
      // Neighbours without a clan ask to join at once. 2006 % 20 = 6 and 2010 % 20 = 10, so the
      // requests look 6 and 10 hours old and have 18 and 14 hours left of their day.
      if (clanIdOf(neighbour) == 0) clan.Joining.push_back({neighbour, now() - neighbour % 20 * 3'600});
    }
    keepClans();
    answer.Clan = describe(clan);
    // The founder is the only member yet, so the first one is he.
    answer.Member = membersOf(clan).front();
    answer.LastValue = answer.PriceType == PriceType::Gold ? _player.Gold : _player.Gem;
  });
  on<ApplyClanReq, ApplyClanRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = findClan(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    answer.Result = canEnter(*clan, _player.Id);
    if (answer.Result != Result::OK) return;
    if (_player.NextClan > now()) {
      answer.JoinLimitTime = moment(_player.NextClan);
      answer.JoinLimitReaminSecond = secondsUntil(_player.NextClan);
      return void(answer.Result = Result::ClanJoinLimitTime);
    }
    const tblClan known = describe(*clan);
    // A player who isn't in a league yet counts as one of league 1.
    if (std::max<int>(_player.Competitions.League.Grade, 1) < known.JoinCondition) {
      return void(answer.Result = Result::ClanJoinConditionNotMatch);
    }
    if (known.JoinType == Number(eJoinType::InviteOnly)) return void(answer.Result = Result::OnlyInviteJoin);
    if (known.JoinType == Number(eJoinType::Public)) {
      enterClan(*clan, _player.Id, eClanMemberGrade::Member);
      answer.Clan = describe(*clan);
      answer.Member = listOf(membersOf(*clan));
      answer.PlayerBagSlotCount = std::uint8_t(bagSlot().SlotCount);
    } else if (std::ranges::count(clan->Joining, _player.Id, &KeptJoining::Id) > 0) {
      answer.Result = Result::AlreadyJoinRequest;
    } else {
      clan->Joining.push_back({_player.Id, now()});  // a member has to agree
    }
    keepClans();
  });
  on<LeaveClanReq, LeaveClanRes>([this](const auto&, auto& answer) {
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    // May end the clan, so `clan` isn't used after this.
    leaveClan(*clan, _player.Id, eClanMessageType::Leave);
    keepClans();
  });
  on<InviteClanReq, InviteClanRes>([this](const auto& asked, auto& answer) { answer.Result = invite(asked.PlayerId); });
  on<InviteClanAnswerReq, InviteClanAnswerRes>([this](const auto& asked, auto& answer) {
    answer.Seq = asked.Seq;
    const auto isMeant = [&](const KeptInvitation& one) { return one.Clan == asked.ClanId && one.Until > now(); };
    // The invitation is used up by any answer, also when the clan turns out to be full or gone.
    if (std::erase_if(_player.Invitations, isMeant) == 0) return void(answer.Result = Result::InviteDataNotFound);
    if (!asked.Answer) return;
    KeptClan* const clan = findClan(asked.ClanId);
    answer.Result = clan ? canEnter(*clan, _player.Id) : Result::NotExistClan;
    if (answer.Result != Result::OK) return;
    enterClan(*clan, _player.Id, eClanMemberGrade::Member);
    keepClans();
    answer.ClanId = asked.ClanId;
    answer.Clan = describe(*clan);
    answer.MemberList = listOf(membersOf(*clan));
    answer.PlayerBagSlotCount = std::uint8_t(bagSlot().SlotCount);
  });
}

// Invites somebody. A neighbour comes at once, a player reads of it in his mail.
Result PlayerServer::invite(std::int64_t player) {
  KeptClan* const clan = clanWith(_player.Id);
  if (!clan) return Result::NotJoindClan;
  // Needs a grade above that of a plain member.
  if (clan->Find(_player.Id)->Grade <= eClanMemberGrade::Member) return Result::NotEnoughAuthority;
  if (const Result reason = canEnter(*clan, player); reason != Result::OK) return reason;
  if (Neighbour::Find(player)) {
    enterClan(*clan, player, eClanMemberGrade::Member);
    keepClans();
    return Result::OK;
  }
  KeptPlayer* const invited = find(player);
  if (!invited) return Result::TargetMemberNotFound;
  if ((invited->Flags & Number(ServerBitMaskFlagType::ALLOWCLANINVITE)) == 0) return Result::TargetUserInviteNotAllow;
  // An invitation that still holds is refused a second time, one that has run out is replaced. So
  // each clan has at most one with a player.
  const auto known = std::ranges::find(invited->Invitations, clan->Id, &KeptInvitation::Clan);
  if (known != invited->Invitations.end() && known->Until > now()) return Result::TargetAlreadyInviteClan;
  if (known != invited->Invitations.end()) invited->Invitations.erase(known);
  invited->Invitations.push_back({clan->Id, now() + TimeToAnswer});
  // The invited player isn't the one who asks: that one is in a clan, and canEnter() has turned
  // him away. So he is saved here.
  invited->Save(fileOf(player));
  return Result::OK;
}

void PlayerServer::answerClanMembers() {
  on<ClanRequireJoinAcceptReq, ClanRequireJoinAcceptRes>([this](const auto& asked, auto& answer) {
    answer.TargetPlayerId = asked.TargetPlayerId;
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    if (clan->Find(_player.Id)->Grade <= eClanMemberGrade::Member) {
      return void(answer.Result = Result::NotEnoughAuthority);
    }
    const auto request = std::ranges::find(clan->Joining, asked.TargetPlayerId, &KeptJoining::Id);
    if (request == clan->Joining.end()) return void(answer.Result = Result::RequireDataNotFound);
    if (asked.Accept) answer.Result = canEnter(*clan, asked.TargetPlayerId);
    // When the clan is full the request stays, to be accepted once there is room. With any other
    // outcome, also a refusal, it goes.
    if (answer.Result == Result::ClanMemberFull) return;
    // Erased before enterClan(), which removes all requests of this player and would leave
    // `request` pointing nowhere.
    clan->Joining.erase(request);
    if (asked.Accept && answer.Result == Result::OK) {
      enterClan(*clan, asked.TargetPlayerId, eClanMemberGrade::Member);
    }
    keepClans();
    tellClan(answer, *clan);
  });
  // An owner who makes another member the owner becomes his deputy.
  on<ChangeClanMemberGradeReq, ChangeClanMemberGradeRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    KeptMember* const me = clan->Find(_player.Id);
    KeptMember* const member = clan->Find(asked.TargetPlayerId);
    if (!member) return void(answer.Result = Result::TargetMemberNotFound);
    const bool isTransfer = asked.Grade == eClanMemberGrade::Owner && me->Grade == eClanMemberGrade::Owner;
    const bool isGrade = asked.Grade >= eClanMemberGrade::Member && asked.Grade <= eClanMemberGrade::Owner;
    // Both the member's old grade and his new one must be below the player's own, which also rules
    // out changing oneself. A deputy can make a member a senior member, but not a second deputy.
    // Only an owner may give away a grade equal to his own.
    const bool isAllowed = me->Grade > eClanMemberGrade::SeniorMember && member->Grade < me->Grade &&
                           (asked.Grade < me->Grade || isTransfer);
    if (!isGrade || !isAllowed) return void(answer.Result = Result::NotEnoughAuthority);
    setGrade(*clan, *member, asked.Grade);
    if (isTransfer) setGrade(*clan, *me, eClanMemberGrade::CoOwner);
    keepClans();
    tellClan(answer, *clan);
  });
  // An owner who has stayed away for long can be removed by anybody.
  on<KickClanMemberReq, KickClanMemberRes>([this](const auto& asked, auto& answer) {
    constexpr std::int64_t longAway = 40 * 86'400;
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    const KeptMember* const member = clan->Find(asked.TargetPlayerId);
    if (!member) return void(answer.Result = Result::TargetMemberNotFound);
    // An owner last seen on day 10 can be removed from day 50 on. leaveClan() then passes the clan
    // on.
    const bool isAbsent = member->Grade == eClanMemberGrade::Owner && member->Seen + longAway <= now();
    if (member->Id == _player.Id || (member->Grade >= clan->Find(_player.Id)->Grade && !isAbsent)) {
      return void(answer.Result = Result::NotEnoughAuthority);
    }
    leaveClan(*clan, asked.TargetPlayerId, eClanMessageType::Kick);
    keepClans();
    // The clan still exists: the player who asked is a member himself, so leaveClan() hasn't ended
    // it.
    tellClan(answer, *clan);
  });
}

// The clan whose owner or deputy the player is; null where somebody else decides.
KeptClan* PlayerServer::ledClan() {
  KeptClan* const clan = clanWith(_player.Id);
  return clan && clan->Find(_player.Id)->Grade > eClanMemberGrade::SeniorMember ? clan : nullptr;
}

void PlayerServer::answerClanOptions() {
  on<ChangeClanOptionReq, ChangeClanOptionRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = ledClan();
    if (!clan) return void(answer.Result = Result::NotEnoughAuthority);
    clan->Take(asked.Option.OrEmpty());
    keepClans();
    answer.Option = asked.Option;
    tellClan(answer, *clan);
  });
  on<GetClanItemReq, GetClanItemRes>([this](const auto& asked, auto& answer) {
    const KeptClan* const clan = clanWith(_player.Id);
    answer.ClanId = asked.ClanId;
    answer.ItemList = clan ? clan->Shapes : std::vector<std::int32_t>();
  });
  on<BuyClanItemReq, BuyClanItemRes>([this](const auto& asked, auto& answer) {
    const auto shape = FindRow(_tables->ClanIcons, asked.BuyItemId);
    KeptClan* const clan = ledClan();
    if (!shape || !clan) return void(answer.Result = Result::NotEnoughAuthority);
    answer.PriceType = PriceType(shape->PriceType);
    // The player pays by himself, but the shape goes to the clan and stays there when he leaves.
    answer.Result = pay(std::int32_t(shape->DisplayPriceValue), answer.PriceType);
    if (answer.Result != Result::OK) return;
    clan->Shapes.push_back(asked.BuyItemId);
    keepClans();
    answer.ClanId = asked.ClanId;
    answer.BuyItemId = asked.BuyItemId;
    answer.LastValue = answer.PriceType == PriceType::Gem ? _player.Gem : _player.Gold;
  });
}

// --- The league of clans

static constexpr std::int16_t lastRising = 1, lastStaying = 3;

// Ranks all clans together, whatever their league, by the field that is passed: Point for the
// running season, LastSeasonPoint for the one before. Clans with equal points still get different
// ranks, in the order of the list.
std::vector<ClanRank> PlayerServer::clanRanks(std::int32_t tblClan::*points) {
  std::vector<tblClan> clans = allClans();
  std::ranges::stable_sort(clans, std::greater(), points);
  std::vector<ClanRank> ranks;
  for (const tblClan& clan : clans) {
    ranks.push_back(ClanRank{clan.ClanId, clan.Name, clan.IconIndex, clan.Country, std::uint8_t(clan.LeagueGrade),
                             clan.*points, std::int16_t(ranks.size() + 1), clan.MaxMember, clan.CurrentMember});
  }
  return ranks;
}

// The player must have a clan, since the result of the search isn't tested; callers ask clanWith()
// first. The reference points into `ranks` and lives no longer than it does.
const ClanRank& PlayerServer::ownRank(const std::vector<ClanRank>& ranks) {
  return *std::ranges::find(ranks, clanIdOf(_player.Id), &ClanRank::ClanId);
}

// Ends a season of the clan league: the best clans rise, the last ones fall, and all begin again.
void PlayerServer::turnClanSeason() {
  if (_clans.Season >= season()) return;
  for (KeptClan& clan : _clans.Clans) {
    // Must come before the ranking below, which sums up these LastPoint values.
    for (KeptMember& member : clan.Members) member.LastPoint = std::exchange(member.Point, 0);
  }
  for (const ClanRank& one : clanRanks(&tblClan::LastSeasonPoint)) {
    KeptClan& clan = *findClan(one.ClanId);
    // The first clan rises by one, the second and third stay, the fourth and later fall by one.
    // From league 5, rank 1 leads to 6 and rank 4 to 4.
    const std::int32_t next = one.Grade + (one.Rank <= lastRising) - (one.Rank > lastStaying);
    clan.LastLeague = one.Grade;
    // At either end of the table there is no row for the next grade, and the clan stays where it
    // is.
    clan.League = FindRow(_tables->ClanLeagues, next) ? next : one.Grade;
  }
  _clans.Season = season();
}

std::vector<CompatibleClanMember> PlayerServer::membersOfLastSeason(KeptClan& clan) {
  std::vector<CompatibleClanMember> members = membersOf(clan);
  for (CompatibleClanMember& member : members) {
    const KeptMember* const kept = clan.Find(member.Social->Suid);
    // Replaces the points of the running season. Kept members have theirs stored, those of the
    // other neighbours are worked out for the last second of the season. The order of membersOf()
    // no longer fits then, hence the new sorting.
    member.Point = kept ? kept->LastPoint : pointsOf(*Neighbour::Find(member.Social->Suid), endOfLastSeason());
  }
  std::ranges::stable_sort(members, std::greater(), &CompatibleClanMember::Point);
  return members;
}

void PlayerServer::answerClanLeague() {
  on<ClanLastSeasonMemberContributionReq, ClanLastSeasonMemberContributionRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = findClan(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    ClanMemberContribution& all = answer.Contribution.Emplace();
    all.ClanId = asked.ClanId;
    all.ClanPoint = describe(*clan).LastSeasonPoint;
    all.Members = listOf(membersOfLastSeason(*clan));
  });
  on<ClanRanksReq, ClanRanksRes>([this](const auto&, auto& answer) {
    answer.Season = season();
    // At second 700,000 the season is 95,200 seconds old and has 509,600 left.
    answer.SeasonEndRemainSec = std::int32_t(SeasonLength - now() % SeasonLength);
    answer.PromotionMaxRank = lastRising;
    answer.MaintenanceMaxRank = answer.DemotionMaxRank = lastStaying;
    answer.ClanRanks = listOf(clanRanks(&tblClan::Point));
  });
  on<ClanRankCheckReq, ClanRankCheckRes>([this](const auto&, auto& answer) {
    // Ranking can add clans to the list, so the player's clan is looked up afterwards.
    const std::vector<ClanRank> ranks = clanRanks(&tblClan::Point);
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    // A member's Season is the last one whose result he has been shown. It moves on only with
    // ClanLeagueChangeReq.
    answer.IsSeasonChanged = clan->Find(_player.Id)->Season < season();
    answer.Rank = ownRank(ranks);
  });
  on<ClanLeagueChangeReq, ClanLeagueChangeRes>([this](const auto&, auto& answer) {
    const std::vector<ClanRank> ranks = clanRanks(&tblClan::LastSeasonPoint);
    KeptClan* const clan = clanWith(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    const ClanRank& own = ownRank(ranks);
    answer.Season = season() - 1;
    // The ranks are those of the last season, but the grade in them is the league of now, after
    // the clan has risen or fallen. LastLeague holds the one before, and is 0 until a season has
    // ended for the clan.
    answer.NextLeagueGrade = own.Grade;
    answer.PrevLeagueGrade = clan->LastLeague != 0 ? clan->LastLeague : own.Grade;
    answer.PromotionMaxRank = lastRising;
    answer.MaintenanceMaxRank = answer.DemotionMaxRank = lastStaying;
    answer.Ranks = listOf(ranks);
    answer.PlayerBagSlotCount = std::uint8_t(bagSlot().SlotCount);
    // The player has taken the prize already.
    if (std::exchange(clan->Find(_player.Id)->Season, season()) >= season()) return;
    // The mark is saved before anything is granted, so asking again ends above. It also stays when
    // there turns out to be no prize.
    keepClans();
    // The prize depends on the player's own rank in the clan.
    const auto members = membersOfLastSeason(*clan);
    const auto me =
        std::ranges::find(members, _player.Id, [](const CompatibleClanMember& one) { return one.Social->Suid; });
    // The place counts from 1: the best member is at index 0 and reads the row for place 1. The
    // league is the one in which the season was played.
    const auto prize = _tables->ClanPrizes.GetData(answer.PrevLeagueGrade, std::int32_t(me - members.begin()) + 1);
    // A member who won no points gets nothing, however high his place.
    if (!prize || me->Point < 1) return;
    const golf::TbClanLeagueReward& reward = *prize;
    answer.RewardItem = RewardItem{reward.ItemType, reward.ItemSubtype, reward.ItemValue};
    grant({REWARD_TYPE(reward.ItemType), reward.ItemSubtype, reward.ItemValue}, answer.ChestItem.Emplace());
    tellGoods(answer.CurrencyResult.Emplace());
  });
}
