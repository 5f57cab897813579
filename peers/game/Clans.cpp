/*
 * Runs the clans for one player: finding, founding, joining and leaving one, inviting, grading and
 * removing members, chat and clan icons. Answer registers the handlers; a handler finds the clan
 * in the ClanBook, checks what the player may do, changes the clan through enter, leave and
 * setGrade, calls Keep and then fills the reply from the new state. Members come from two sources,
 * the neighbours that NeighbourClan lists and those kept in the book, and MembersOf joins them.
 * enter checks nothing itself, so canEnter or a like test has to come first.
 */
#include "peers/game/Clans.hpp"

#include <algorithm>
#include <functional>

#include "engine/text/Text.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Bags.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "peers/game/Tournaments.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

static constexpr std::int64_t TimeToAnswer = 3 * Day;  // so long an invitation holds

// --- What there is to tell

std::vector<CompatibleClanMember> Clans::MembersOf(const KeptClan& clan) {
  std::vector<CompatibleClanMember> members = NeighbourClan::MembersOf(clan.Id);
  for (CompatibleClanMember& member : members) {
    member.Point = ClanBook::PointsOf(*Neighbour::Find(member.Social->Suid), now());
    member.LastUpdateDate = moment(now() - 7'500);
  }
  for (const KeptMember& kept : clan.Members) {
    const Neighbour* neighbour = Neighbour::Find(kept.Id);
    const KeptPlayer* player = _players.Find(kept.Id);
    CompatibleClanMember& member = members.emplace_back();
    member.ClanId = clan.Id;
    member.Point = kept.Point;
    // A kept member can be a neighbour whom an invitation or an accepted request brought in, so
    // both lookups are tried. Somebody found by neither has 0 trophies.
    member.Trophy = neighbour ? neighbour->Trophies() : player ? player->TotalTrophy() : 0;
    member.Grade = std::uint8_t(Number(kept.Grade));
    // A neighbour is shown as last seen 7,500 seconds ago, which is 2 hours 5 minutes, whenever
    // somebody asks. A player is shown with the time that Tell keeps in Seen.
    member.LastUpdateDate = moment(neighbour ? now() - 7'500 : kept.Seen);
    member.Social = _players.CardOf(kept.Id);
  }
  for (CompatibleClanMember& member : members) {
    PlayerProfile played;
    _tournaments.Describe(member.Social->Suid, played);
    if (!played.TournamentHistories->empty()) member.LastTournamentHistory = played.TournamentHistories->front();
  }
  // Best points first. The sort is stable, so with equal points the neighbours listed above stay
  // ahead of kept members, and these stay in the order they joined. Invitations takes the first
  // entry for the best.
  std::ranges::stable_sort(members, std::greater(), &CompatibleClanMember::Point);
  return members;
}

// Lists the requests to join. A request lives for a day.
template <class Reply>
void Clans::tell(Reply& answer, KeptClan& clan) {
  answer.Clan = _book.Describe(clan);
  answer.MemberList = listOf(MembersOf(clan));
  answer.RequireList.Emplace();
  // Outdated requests go before the question of membership, so a look from outside clears them as
  // well.
  std::erase_if(clan.Joining, [](const KeptJoining& one) { return one.Time + Day <= now(); });
  // Somebody from outside gets the clan and its members, but an empty list of requests.
  if (!clan.Find(_player.Id)) return;
  for (const KeptJoining& one : clan.Joining) {
    const Neighbour* neighbour = Neighbour::Find(one.Id);
    const KeptPlayer* player = _players.Find(one.Id);
    CompatibleClanRequireJoin request;
    request.ClanId = clan.Id;
    request.Trophy = neighbour ? neighbour->Trophies() : player ? player->TotalTrophy() : 0;
    request.CreateDate = moment(one.Time);
    request.Social = _players.CardOf(one.Id);
    answer.RequireList->push_back(request);
  }
}

// Tells the chat after the tick the client names, newest first. It walks back from the end and
// stops at the first line that isn't newer, so the lines have to be kept in the order of their
// ticks. With ticks 10, 20 and 30 and after = 10 the reply holds 30, then 20.
template <class Reply>
void Clans::tellChat(Reply& answer, std::int64_t after) {
  const KeptClan* clan = _book.ClanOf(_player.Id);
  answer.ChatList.Emplace();
  if (!clan) return void(answer.Result = Result::NotJoindClan);
  answer.ClanId = clan->Id;
  const auto neighbours = NeighbourClan::MembersOf(clan->Id);
  // Gives the grade of today, not the one from when the line was written. The writer may have left
  // since, and then counts as a plain Member.
  const auto gradeOf = [&](std::int64_t who) {
    for (const CompatibleClanMember& one : neighbours) {
      if (one.Social && one.Social->Suid == who) return eClanMemberGrade(one.Grade);
    }
    const auto member = std::ranges::find(clan->Members, who, &KeptMember::Id);
    return member == clan->Members.end() ? eClanMemberGrade::Member : member->Grade;
  };
  for (auto line = clan->Chat.rbegin(); line != clan->Chat.rend() && line->Tick > after; ++line) {
    ClanChatSummary one;
    one.Message = line->Message;
    one.TimeTick = line->Tick;
    one.MessageType = std::uint8_t(Number(line->Type));
    one.Grade = gradeOf(line->Who);
    one.Social = _players.CardOf(line->Who);
    answer.ChatList->push_back(one);
  }
}

// --- Coming and going

void Clans::enter(KeptClan& clan, std::int64_t player, eClanMemberGrade grade) {
  // A player belongs to one clan at most, so his requests end everywhere, here included. Iterators
  // that a caller holds into Joining are invalid afterwards.
  for (KeptClan& other : _book.Clans) std::erase_if(other.Joining, [player](auto& one) { return one.Id == player; });
  clan.Members.push_back({player, grade, ClanBook::RunningSeason(), now()});
  _book.WriteChat(clan, eClanMessageType::Join, "", player);
  const auto neighbours = NeighbourClan::MembersOf(clan.Id);
  if (neighbours.empty()) return;
  _book.WriteChat(clan, eClanMessageType::Chat, "Welcome! Who is up for nine holes?", neighbours.front().Social->Suid);
}

// Takes a player out of a clan. When the owner goes, the next in rank leads the clan. A clan ends with its last player.
void Clans::leave(KeptClan& clan, std::int64_t player, eClanMessageType how) {
  // The player must be a kept member, as the result of Find isn't tested. The grade is read before
  // the erase because it decides further down whether a new owner is needed.
  const eClanMemberGrade grade = clan.Find(player)->Grade;
  std::erase_if(clan.Members, [player](const KeptMember& one) { return one.Id == player; });
  _book.WriteChat(clan, how, "", player);
  if (KeptPlayer* const left = _players.Find(player)) {
    const golf::tb_Balance& balance = _tables.Balance;
    const bool isKicked = how == eClanMessageType::Kick;
    // The wait before he may apply again, in seconds; being kicked and leaving have their own
    // lengths in the tables. It is saved for him by id, since the one who goes needn't be the
    // player who asked.
    left->NextClan = now() + (isKicked ? balance.CLAN_REJOIN_TIME_KICKED : balance.CLAN_REJOIN_TIME_SELF_KICKED);
    _players.Save(player);
  }
  // A clan that NeighbourClan knows goes on without kept members, and gets no new owner here.
  if (NeighbourClan::Find(clan.Id)) return;
  const auto isPlayer = [](const KeptMember& one) { return !Neighbour::Find(one.Id); };
  if (std::ranges::none_of(clan.Members, isPlayer)) {
    // Neighbours alone don't keep a clan alive. The id is copied into the test because the clan
    // itself lies in the list that is being changed; after this the reference is dead and callers
    // mustn't use it.
    std::erase_if(_book.Clans, [id = clan.Id](const KeptClan& one) { return one.Id == id; });
  } else if (grade == eClanMemberGrade::Owner) {
    // Pairs compare by their first part first, so a player who is a plain Member comes before a
    // neighbour who is CoOwner. Among players the grade decides, and with equal grades the one who
    // joined first, since max_element returns the first of equals. At least one player is left
    // here, so next is valid.
    const auto next = std::ranges::max_element(
        clan.Members, {}, [&](const KeptMember& one) { return std::pair(isPlayer(one), Number(one.Grade)); });
    setGrade(clan, *next, eClanMemberGrade::Owner);
  }
}

void Clans::setGrade(KeptClan& clan, KeptMember& member, eClanMemberGrade grade) {
  if (member.Grade == grade) return;  // another leader was faster
  const auto type = grade > member.Grade ? eClanMessageType::GradeUp : eClanMessageType::GradeDown;
  member.Grade = grade;
  // The text carries the id and the number of the grade: member 42 set to grade 3 gives 42|3.
  _book.WriteChat(clan, type, std::to_string(member.Id) + "|" + std::to_string(Number(grade)), member.Id);
}

// What keeps a player out of a clan; OK when nothing does.
Result Clans::canEnter(const KeptClan& clan, std::int64_t player) {
  const tblClan known = _book.Describe(clan);
  // Membership is tested before room. The code depends on who is meant: the player hears that he
  // is in a clan already, a leader who wants somebody else hears it of the target.
  if (_book.IdOf(player) != 0) return player == _player.Id ? Result::AlreadyJoindClan : Result::TargetAlreadyJoindClan;
  return known.CurrentMember >= known.MaxMember ? Result::ClanMemberFull : Result::OK;
}

// Lets the neighbours' clans answer requests. They take a moment to think.
void Clans::answerRequests() {
  constexpr std::int64_t thinking = 15;
  for (KeptClan& clan : _book.Clans) {
    const auto mine = std::ranges::find(clan.Joining, _player.Id, &KeptJoining::Id);
    // Clans that NeighbourClan doesn't know are left to their own members. A request made at
    // second 100 is answered from second 115 on, at the next Tell.
    if (!NeighbourClan::Find(clan.Id) || mine == clan.Joining.end() || mine->Time + thinking > now()) continue;
    if (canEnter(clan, _player.Id) == Result::OK) enter(clan, _player.Id, eClanMemberGrade::Member);
    // After enter the iterator mine is invalid and the player has no requests left, so the loop
    // must not go on. When canEnter refuses, the request stays in the list.
    return _book.Keep();
  }
}

void Clans::Tell(AliveRes& answer) {
  // Comes first so that a player who is taken in now finds his clan in this same reply.
  answerRequests();
  answer.ConnectionClanMember.Emplace();
  KeptClan* const clan = _book.ClanOf(_player.Id);
  if (!clan) return;
  answer.ClanId = clan->Id;
  // The rule for absent owners in answerMembers depends on this time being renewed here.
  clan->Find(_player.Id)->Seen = now();
  const auto tell = [&](std::int64_t id) {
    if (_players.StateOf(id) != 0) answer.ConnectionClanMember->push_back(id);
  };
  for (const CompatibleClanMember& one : NeighbourClan::MembersOf(clan->Id)) tell(one.Social->Suid);
  for (const KeptMember& one : clan->Members) tell(one.Id);
}

std::vector<ClanInvite> Clans::Invitations() {
  std::vector<ClanInvite> invitations;
  if (_book.IdOf(_player.Id) != 0) return invitations;
  for (KeptInvitation& one : _player.Invitations) {
    // An invitation without an end gets its three days from the first look at it. This has to
    // happen before the erase below, which would take 0 for long past.
    if (one.Until == 0) one.Until = now() + TimeToAnswer;
  }
  std::erase_if(_player.Invitations, [](const KeptInvitation& one) { return one.Until <= now(); });
  for (const auto& [id, until] : _player.Invitations) {
    const KeptClan* kept = _book.Find(id);
    if (!kept) continue;
    const tblClan clan = _book.Describe(*kept);
    ClanInvite& one = invitations.emplace_back();
    one.Seq = one.ClanId = id;
    one.ClanName = clan.Name;
    one.IconIndex = clan.IconIndex;
    one.LeagueGrade = clan.LeagueGrade;
    // A kept invitation has only the clan and its end, not who sent it, so the member with the
    // most points stands for the clan.
    one.InvitePlayerSocial = MembersOf(*kept).front().Social;
    one.PlayerId = one.InvitePlayerSocial->Suid;
    one.ExpireDate = moment(until);
  }
  return invitations;
}

// --- The rules

void Clans::Answer(GameRules& rules) {
  answerSearch(rules);
  answerJoining(rules);
  answerInvitations(rules);
  answerMembers(rules);
  answerOptions(rules);
  rules.On<GetClanChatReq, GetClanChatRes>(
      [this](const auto& asked, auto& answer) { tellChat(answer, asked.LastMessageTick); });
  rules.On<ClanChatReq, ClanChatRes>([this](const auto& asked, auto& answer) {
    if (KeptClan* const clan = _book.ClanOf(_player.Id)) {
      // Only the server writes notices.
      const bool isFeat = asked.MessageType == eClanMessageType::CongraturationsPlay;
      _book.WriteChat(*clan, isFeat ? asked.MessageType : eClanMessageType::Chat, asked.Message.OrEmpty(), _player.Id);
      _book.Keep();
    }
    tellChat(answer, asked.LastMessageTick);
  });
}

void Clans::answerSearch(GameRules& rules) {
  rules.On<ClanSearchReq, ClanSearchRes>([this](const auto& asked, auto& answer) {
    const ClanSearchParamter& wanted = asked.Parameter.OrEmpty();
    answer.ClanList.Emplace();
    for (const tblClan& clan : _book.DescribeAll()) {
      const bool isOpen = clan.JoinType != Number(eJoinType::InviteOnly) || wanted.IncludeInvliteClan;
      const bool hasRoom = clan.CurrentMember < clan.MaxMember || wanted.IncludeFullClan;
      // A part of the name is enough, in upper or lower case. An empty wish fits all names, since
      // find gives 0 for an empty text.
      const bool isNamed = ToLower(*clan.Name).find(ToLower(wanted.Name.OrEmpty())) != std::string::npos;
      const bool isThere = wanted.Country == "all" || wanted.Country == clan.Country;
      // Both ends count: with MinLeageGrade 2 and JoinCondition 5, clans that ask for 2, 3, 4 or 5
      // are shown.
      const bool isFit = clan.JoinCondition <= wanted.JoinCondition && clan.JoinCondition >= wanted.MinLeageGrade;
      if (isOpen && hasRoom && isNamed && isThere && isFit) answer.ClanList->push_back(clan);
    }
  });
  rules.On<GetClanInfoReq, GetClanInfoRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = _book.Find(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    answer.ClanId = asked.ClanId;
    tell(answer, *clan);
  });
}

void Clans::answerJoining(GameRules& rules) {
  rules.On<CreateClanReq, CreateClanRes>([this](const auto& asked, auto& answer) {
    const CreateClanParameter& wanted = asked.Parameter.OrEmpty();
    if (_book.IdOf(_player.Id) != 0) return void(answer.Result = Result::AlreadyJoindClan);
    if (wanted.InvalidParameter()) return void(answer.Result = Result::NotAllowNameText);
    for (const tblClan& other : _book.DescribeAll()) {
      if (EqualIgnoringCase(*other.Name, *wanted.Name)) return void(answer.Result = Result::NameDuplicate);
    }
    answer.PriceType = PriceType(_tables.Balance.CLAN_CREATE_PRICE_TYPE);
    // The other refusals come before Pay, so that no price is taken for a clan that can't be
    // founded.
    answer.Result = _player.Pay(_tables.Balance.CLAN_CREATE_PRICE_GOLD, answer.PriceType);
    if (answer.Result != Result::OK) return;
    const std::int64_t id = _book.NewId();
    KeptClan& clan = _book.Clans.emplace_back();
    clan.Id = id;
    clan.Take(wanted);
    clan.Name = *wanted.Name;
    enter(clan, _player.Id, eClanMemberGrade::Owner);
    // Two neighbours ask to join a new clan unless they have one. Their number sets how long ago
    // they asked: 2006 % 20 = 6 makes it 6 hours, 2010 % 20 = 10 makes it 10. Both are under a
    // day, so tell still lists them.
    for (const std::int64_t neighbour : {2006, 2010}) {
      if (_book.IdOf(neighbour) == 0) clan.Joining.push_back({neighbour, now() - neighbour % 20 * 3'600});
    }
    _book.Keep();
    answer.Clan = _book.Describe(clan);
    answer.Member = MembersOf(clan).front();
    answer.LastValue = answer.PriceType == PriceType::Gold ? _player.Gold : _player.Gem;
  });
  rules.On<ApplyClanReq, ApplyClanRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = _book.Find(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    answer.Result = canEnter(*clan, _player.Id);
    if (answer.Result != Result::OK) return;
    // This is the wait that leave has set. canEnter doesn't look at it, so it holds for applying
    // but not for an invitation.
    if (_player.NextClan > now()) {
      answer.JoinLimitTime = moment(_player.NextClan);
      answer.JoinLimitReaminSecond = secondsUntil(_player.NextClan);
      return void(answer.Result = Result::ClanJoinLimitTime);
    }
    const tblClan known = _book.Describe(*clan);
    // A player with league grade 0 counts as grade 1, so a clan with condition 1 is open to him
    // and one with condition 2 isn't.
    if (std::max<int>(_player.Competitions.League.Grade, 1) < known.JoinCondition) {
      return void(answer.Result = Result::ClanJoinConditionNotMatch);
    }
    if (known.JoinType == Number(eJoinType::InviteOnly)) return void(answer.Result = Result::OnlyInviteJoin);
    if (known.JoinType == Number(eJoinType::Public)) {
      enter(*clan, _player.Id, eClanMemberGrade::Member);
      answer.Clan = _book.Describe(*clan);
      answer.Member = listOf(MembersOf(*clan));
      answer.PlayerBagSlotCount = std::uint8_t(_bags.Slot().SlotCount);
    } else if (std::ranges::count(clan->Joining, _player.Id, &KeptJoining::Id) > 0) {
      answer.Result = Result::AlreadyJoinRequest;
    } else {
      clan->Joining.push_back({_player.Id, now()});  // a member has to agree
    }
    _book.Keep();
  });
  rules.On<LeaveClanReq, LeaveClanRes>([this](const auto&, auto& answer) {
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    // If he was the last player the clan may be gone after this, so nothing of it is read any
    // more.
    leave(*clan, _player.Id, eClanMessageType::Leave);
    _book.Keep();
  });
}

void Clans::answerInvitations(GameRules& rules) {
  rules.On<InviteClanReq, InviteClanRes>(
      [this](const auto& asked, auto& answer) { answer.Result = invite(asked.PlayerId); });
  rules.On<InviteClanAnswerReq, InviteClanAnswerRes>([this](const auto& asked, auto& answer) {
    answer.Seq = asked.Seq;
    // An invitation whose Until is still 0 doesn't count here; Invitations has to date it first.
    const auto isMeant = [&](const KeptInvitation& one) { return one.Clan == asked.ClanId && one.Until > now(); };
    // Removing is the test as well: nothing removed means there was no invitation. Yes and no both
    // use it up, also when the clan turns out to be full or gone.
    if (std::erase_if(_player.Invitations, isMeant) == 0) return void(answer.Result = Result::InviteDataNotFound);
    if (!asked.Answer) return;
    KeptClan* const clan = _book.Find(asked.ClanId);
    answer.Result = clan ? canEnter(*clan, _player.Id) : Result::NotExistClan;
    if (answer.Result != Result::OK) return;
    enter(*clan, _player.Id, eClanMemberGrade::Member);
    _book.Keep();
    answer.ClanId = asked.ClanId;
    answer.Clan = _book.Describe(*clan);
    answer.MemberList = listOf(MembersOf(*clan));
    answer.PlayerBagSlotCount = std::uint8_t(_bags.Slot().SlotCount);
  });
}

// Invites somebody. A neighbour comes at once, a player reads of it in his mail.
Result Clans::invite(std::int64_t player) {
  KeptClan* const clan = _book.ClanOf(_player.Id);
  if (!clan) return Result::NotJoindClan;
  // A SeniorMember may invite and accept requests, while grades, options and icons take a higher
  // grade.
  if (clan->Find(_player.Id)->Grade <= eClanMemberGrade::Member) return Result::NotEnoughAuthority;
  if (const Result reason = canEnter(*clan, player); reason != Result::OK) return reason;
  if (Neighbour::Find(player)) {
    enter(*clan, player, eClanMemberGrade::Member);
    _book.Keep();
    return Result::OK;
  }
  KeptPlayer* const invited = _players.Find(player);
  if (!invited) return Result::TargetMemberNotFound;
  if ((invited->Flags & Number(ServerBitMaskFlagType::ALLOWCLANINVITE)) == 0) return Result::TargetUserInviteNotAllow;
  // A player holds one invitation from a clan at most: a running one is refused, an outdated one
  // is replaced.
  const auto known = std::ranges::find(invited->Invitations, clan->Id, &KeptInvitation::Clan);
  if (known != invited->Invitations.end() && known->Until > now()) return Result::TargetAlreadyInviteClan;
  if (known != invited->Invitations.end()) invited->Invitations.erase(known);
  invited->Invitations.push_back({clan->Id, now() + TimeToAnswer});
  _players.Save(player);
  return Result::OK;
}

void Clans::answerMembers(GameRules& rules) {
  rules.On<ClanRequireJoinAcceptReq, ClanRequireJoinAcceptRes>([this](const auto& asked, auto& answer) {
    answer.TargetPlayerId = asked.TargetPlayerId;
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    if (clan->Find(_player.Id)->Grade <= eClanMemberGrade::Member) {
      return void(answer.Result = Result::NotEnoughAuthority);
    }
    const auto request = std::ranges::find(clan->Joining, asked.TargetPlayerId, &KeptJoining::Id);
    if (request == clan->Joining.end()) return void(answer.Result = Result::RequireDataNotFound);
    if (asked.Accept) answer.Result = canEnter(*clan, asked.TargetPlayerId);
    // When the clan is full the request stays, so it can be accepted once there is room. If the
    // target has joined a clan meanwhile, the request is removed below and the result says so.
    if (answer.Result == Result::ClanMemberFull) return;
    // This comes before enter, which erases from Joining itself and would leave the iterator
    // request invalid.
    clan->Joining.erase(request);
    if (asked.Accept && answer.Result == Result::OK) {
      enter(*clan, asked.TargetPlayerId, eClanMemberGrade::Member);
    }
    _book.Keep();
    tell(answer, *clan);
  });
  // An owner who makes another member the owner becomes his deputy.
  rules.On<ChangeClanMemberGradeReq, ChangeClanMemberGradeRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    KeptMember* const me = clan->Find(_player.Id);
    KeptMember* const member = clan->Find(asked.TargetPlayerId);
    if (!member) return void(answer.Result = Result::TargetMemberNotFound);
    const bool isTransfer = asked.Grade == eClanMemberGrade::Owner && me->Grade == eClanMemberGrade::Owner;
    const bool isGrade = asked.Grade >= eClanMemberGrade::Member && asked.Grade <= eClanMemberGrade::Owner;
    // Nobody can change his own grade, as it isn't below itself. A CoOwner can make a Member a
    // SeniorMember, but not a CoOwner, which isn't below his own grade. Giving away one's own
    // grade is left to the owner, as a transfer.
    const bool isAllowed = me->Grade > eClanMemberGrade::SeniorMember && member->Grade < me->Grade &&
                           (asked.Grade < me->Grade || isTransfer);
    if (!isGrade || !isAllowed) return void(answer.Result = Result::NotEnoughAuthority);
    setGrade(*clan, *member, asked.Grade);
    // isTransfer was settled before a grade changed, so the owner's step down can't undo the right
    // to do this.
    if (isTransfer) setGrade(*clan, *me, eClanMemberGrade::CoOwner);
    _book.Keep();
    tell(answer, *clan);
  });
  // An owner who has stayed away for long can be removed by anybody.
  rules.On<KickClanMemberReq, KickClanMemberRes>([this](const auto& asked, auto& answer) {
    constexpr std::int64_t longAway = 40 * Day;
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    const KeptMember* const member = clan->Find(asked.TargetPlayerId);
    if (!member) return void(answer.Result = Result::TargetMemberNotFound);
    const bool isAbsent = member->Grade == eClanMemberGrade::Owner && member->Seen + longAway <= now();
    // A player can't kick himself; LeaveClanReq is for that. Members of equal grade can't remove
    // each other, and the absent owner is the one exception to the order of grades.
    if (member->Id == _player.Id || (member->Grade >= clan->Find(_player.Id)->Grade && !isAbsent)) {
      return void(answer.Result = Result::NotEnoughAuthority);
    }
    // The clan is still there for the reply, since the player who kicks stays in it.
    leave(*clan, asked.TargetPlayerId, eClanMessageType::Kick);
    _book.Keep();
    tell(answer, *clan);
  });
}

// The clan whose owner or deputy the player is; null where somebody else decides.
KeptClan* Clans::ledClan() {
  KeptClan* const clan = _book.ClanOf(_player.Id);
  // Null covers both no clan and too low a grade, so the handlers answer NotEnoughAuthority for
  // either.
  return clan && clan->Find(_player.Id)->Grade > eClanMemberGrade::SeniorMember ? clan : nullptr;
}

void Clans::answerOptions(GameRules& rules) {
  rules.On<ChangeClanOptionReq, ChangeClanOptionRes>([this](const auto& asked, auto& answer) {
    KeptClan* const clan = ledClan();
    if (!clan) return void(answer.Result = Result::NotEnoughAuthority);
    clan->Take(asked.Option.OrEmpty());
    _book.Keep();
    answer.Option = asked.Option;
    tell(answer, *clan);
  });
  rules.On<GetClanItemReq, GetClanItemRes>([this](const auto& asked, auto& answer) {
    const KeptClan* const clan = _book.ClanOf(_player.Id);
    answer.ClanId = asked.ClanId;
    answer.ItemList = clan ? clan->Shapes : std::vector<std::int32_t>();
  });
  rules.On<BuyClanItemReq, BuyClanItemRes>([this](const auto& asked, auto& answer) {
    const auto shape = FindRow(_tables.ClanIcons, asked.BuyItemId);
    KeptClan* const clan = ledClan();
    if (!shape || !clan) return void(answer.Result = Result::NotEnoughAuthority);
    answer.PriceType = PriceType(shape->PriceType);
    const bool isOwned = std::ranges::count(clan->Shapes, asked.BuyItemId) > 0;  // another leader was quicker
    // An icon the clan already has costs nothing, and the reply is that of a purchase, with the
    // player's balance unchanged.
    if (!isOwned) answer.Result = _player.Pay(std::int32_t(shape->DisplayPriceValue), answer.PriceType);
    if (answer.Result != Result::OK) return;
    if (!isOwned) clan->Shapes.push_back(asked.BuyItemId);
    _book.Keep();
    answer.ClanId = asked.ClanId;
    answer.BuyItemId = asked.BuyItemId;
    answer.LastValue = answer.PriceType == PriceType::Gem ? _player.Gem : _player.Gold;
  });
}
