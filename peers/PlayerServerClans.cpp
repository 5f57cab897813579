#include <algorithm>

#include "engine/Time.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/game/Clans.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// The player's clan is one of the neighbours', which he has joined, or his own, in which he is alone at first and two
// neighbours ask to join.

static DateTime moment(std::int64_t seconds) {
  return {DateTime::UnixEpochTicks + seconds * TimeSpan::TicksPerSecond, DateKind::Utc};
}

tblClan PlayerServer::clanOf(std::int64_t id) const {
  if (const tblClan* clan = NeighbourClan::Find(id)) {
    tblClan known = *clan;
    if (id == _player.Clan.Id) ++known.CurrentMember;
    return known;
  }
  const KeptClan& own = _player.Clan;
  tblClan clan;
  clan.ClanId = own.Id;
  clan.Name = own.Name;
  clan.IconIndex = own.Icon;
  clan.Country = own.Country;
  clan.Notice = own.Notice;
  clan.WelComeMent = own.Welcome;
  clan.JoinType = std::uint8_t(own.JoinType);
  clan.JoinCondition = std::uint8_t(own.JoinCondition);
  clan.LeagueGrade = 1;
  clan.MaxMember = std::uint8_t(_tables->Balance.CLAN_MAX_USER_COUNT);
  clan.CurrentMember = std::uint8_t(own.Members.size() + 1);
  return clan;
}

std::vector<CompatibleClanMember> PlayerServer::membersOf(std::int64_t clan, std::int64_t player) {
  std::vector<CompatibleClanMember> members = NeighbourClan::MembersOf(clan);
  if (clan != _player.Clan.Id) return members;
  const bool isOwner = !NeighbourClan::Find(clan);
  const auto enter = [&](const UserSocialDetail& card, eClanMemberGrade grade, std::int32_t trophies) {
    CompatibleClanMember member;
    member.ClanId = clan;
    member.Trophy = trophies;
    member.Grade = std::uint8_t(Number(grade));
    member.Social = card;
    members.push_back(member);
  };
  enter(cardOf(player), isOwner ? eClanMemberGrade::Owner : eClanMemberGrade::Member, _player.TrophyMax);
  for (const KeptMember& kept : _player.Clan.Members) {
    const Neighbour* neighbour = Neighbour::Find(kept.Id);
    if (neighbour) enter(neighbour->Card(), kept.Grade, neighbour->Trophies);
  }
  for (CompatibleClanMember& member : members) {
    member.LastUpdateDate = moment(now() - 7'500);
    PlayerProfile played;
    describeTournaments(member.Social->Suid, played);
    if (!played.TournamentHistories->empty()) member.LastTournamentHistory = played.TournamentHistories->back();
  }
  return members;
}

template <class Answer>
void PlayerServer::tellClan(Answer& answer, std::int64_t clan) {
  answer.Clan = clanOf(clan);
  answer.MemberList = listOf(membersOf(clan, _player.Id));
  answer.RequireList.Emplace();
  if (clan != _player.Clan.Id) return;
  for (const std::int64_t id : _player.Clan.Requests) {
    CompatibleClanRequireJoin request;
    request.ClanId = clan;
    request.Trophy = Neighbour::Find(id)->Trophies;
    request.CreateDate = moment(now() - id % 20 * 3'600);
    request.Social = Neighbour::Find(id)->Card();
    answer.RequireList->push_back(request);
  }
}

void PlayerServer::writeChat(eClanMessageType type, const std::string& message, std::int64_t who) {
  const auto& lines = _player.Clan.Chat;
  const std::int64_t last = lines.empty() ? 0 : lines.back().Tick;
  _player.Clan.Chat.push_back({std::max(moment(now()).Ticks, last + 1), type, message, who});
}

// A season of the clan league is a week.
static constexpr std::int64_t SeasonLength = 7 * 86'400;
static std::int32_t season() { return std::int32_t(now() / SeasonLength); }

void PlayerServer::enterClan(KeptClan clan) {
  _player.Clan = std::move(clan);
  _player.Clan.Season = season();
  writeChat(eClanMessageType::Join, "", _player.Id);
}

void PlayerServer::joinClan(std::int64_t id) {
  KeptClan joined;
  joined.Id = id;
  enterClan(std::move(joined));
  writeChat(eClanMessageType::Chat, "Welcome! Who is up for nine holes?",
            NeighbourClan::MembersOf(id).front().Social->Suid);
}

std::vector<ClanInvite> PlayerServer::clanInvitations() const {
  std::vector<ClanInvite> invitations;
  if (_player.Clan.Id != 0) return invitations;
  for (const std::int64_t id : _player.ClanInvitations) {
    const tblClan* clan = NeighbourClan::Find(id);
    if (!clan) continue;
    ClanInvite& one = invitations.emplace_back();
    one.Seq = one.ClanId = id;
    one.ClanName = clan->Name;
    one.IconIndex = clan->IconIndex;
    one.LeagueGrade = clan->LeagueGrade;
    one.InvitePlayerSocial = NeighbourClan::MembersOf(id).front().Social;
    one.PlayerId = one.InvitePlayerSocial->Suid;
    one.ExpireDate = moment(now() + 3 * 86'400);
  }
  return invitations;
}

template <class Answer>
void PlayerServer::tellChat(Answer& answer, std::int64_t after) {
  answer.ClanId = _player.Clan.Id;
  answer.ChatList.Emplace();
  for (auto line = _player.Clan.Chat.rbegin(); line != _player.Clan.Chat.rend() && line->Tick > after; ++line) {
    ClanChatSummary one;
    one.Message = line->Message;
    one.TimeTick = line->Tick;
    one.MessageType = std::uint8_t(Number(line->Type));
    one.Grade = eClanMemberGrade::Member;
    one.Social = cardOf(line->Who);
    answer.ChatList->push_back(one);
  }
}

void PlayerServer::answerClans() {
  on<ClanSearchReq, ClanSearchRes>([](const auto& asked, auto& answer) {
    const ClanSearchParamter& wanted = asked.Parameter.OrEmpty();
    answer.ClanList.Emplace();
    for (const tblClan& clan : NeighbourClan::All()) {
      const bool isOpen = clan.JoinType != Number(eJoinType::InviteOnly) || wanted.IncludeInvliteClan;
      const bool isNamed = clan.Name->find(wanted.Name.OrEmpty()) != std::string::npos;
      const bool isThere = wanted.Country == "all" || wanted.Country == clan.Country;
      if (isOpen && isNamed && isThere && clan.JoinCondition <= wanted.JoinCondition) answer.ClanList->push_back(clan);
    }
  });
  on<GetClanInfoReq, GetClanInfoRes>([this](const auto& asked, auto& answer) {
    if (asked.ClanId != _player.Clan.Id && !NeighbourClan::Find(asked.ClanId)) {
      return void(answer.Result = Result::NotExistClan);
    }
    answer.ClanId = asked.ClanId;
    tellClan(answer, asked.ClanId);
  });
  on<CreateClanReq, CreateClanRes>([this](const auto& asked, auto& answer) {
    const CreateClanParameter& wanted = asked.Parameter.OrEmpty();
    if (_player.Clan.Id != 0) return void(answer.Result = Result::AlreadyJoindClan);
    if (wanted.InvalidParameter()) return void(answer.Result = Result::NotAllowNameText);
    answer.PriceType = PriceType(_tables->Balance.CLAN_CREATE_PRICE_TYPE);
    answer.Result = pay(_tables->Balance.CLAN_CREATE_PRICE_GOLD, answer.PriceType);
    if (answer.Result != Result::OK) return;
    constexpr std::int64_t ownClan = 900;
    KeptClan clan;
    clan.Id = ownClan;
    clan.Requests = {2006, 2010};
    clan.Take(wanted);
    clan.Name = *wanted.Name;
    enterClan(std::move(clan));
    answer.Clan = clanOf(ownClan);
    answer.Member = membersOf(ownClan, _player.Id).front();
    answer.LastValue = answer.PriceType == PriceType::Gold ? _player.Gold : _player.Gem;
  });
  on<ApplyClanReq, ApplyClanRes>([this](const auto& asked, auto& answer) {
    const tblClan* clan = NeighbourClan::Find(asked.ClanId);
    if (!clan) return void(answer.Result = Result::NotExistClan);
    if (_player.Clan.Id != 0) return void(answer.Result = Result::AlreadyJoindClan);
    if (clan->JoinType != Number(eJoinType::Public)) return;  // somebody there has to agree
    joinClan(asked.ClanId);
    answer.Clan = clanOf(asked.ClanId);
    answer.Member = listOf(membersOf(asked.ClanId, _player.Id));
  });
  on<LeaveClanReq, LeaveClanRes>([this](const auto&, auto&) { _player.Clan = {}; });
  on<ClanRequireJoinAcceptReq, ClanRequireJoinAcceptRes>([this](const auto& asked, auto& answer) {
    answer.TargetPlayerId = asked.TargetPlayerId;
    if (std::erase(_player.Clan.Requests, asked.TargetPlayerId) == 0) {
      return void(answer.Result = Result::RequireDataNotFound);
    }
    if (asked.Accept) {
      _player.Clan.Members.push_back({asked.TargetPlayerId, eClanMemberGrade::Member});
      writeChat(eClanMessageType::Join, "", asked.TargetPlayerId);
    }
    tellClan(answer, _player.Clan.Id);
  });
  on<ChangeClanMemberGradeReq, ChangeClanMemberGradeRes>([this](const auto& asked, auto& answer) {
    const auto member = std::ranges::find(_player.Clan.Members, asked.TargetPlayerId, &KeptMember::Id);
    if (member == _player.Clan.Members.end()) return void(answer.Result = Result::NotEnoughAuthority);
    const bool isUp = asked.Grade > member->Grade;
    member->Grade = asked.Grade;
    writeChat(isUp ? eClanMessageType::GradeUp : eClanMessageType::GradeDown,
              std::to_string(member->Id) + "|" + std::to_string(Number(asked.Grade)), member->Id);
    tellClan(answer, _player.Clan.Id);
  });
  on<KickClanMemberReq, KickClanMemberRes>([this](const auto& asked, auto& answer) {
    const auto isIt = [&](const KeptMember& member) { return member.Id == asked.TargetPlayerId; };
    if (std::erase_if(_player.Clan.Members, isIt) == 0) return void(answer.Result = Result::NotEnoughAuthority);
    writeChat(eClanMessageType::Kick, "", asked.TargetPlayerId);
    tellClan(answer, _player.Clan.Id);
  });
  on<ChangeClanOptionReq, ChangeClanOptionRes>([this](const auto& asked, auto& answer) {
    if (NeighbourClan::Find(_player.Clan.Id)) return void(answer.Result = Result::NotEnoughAuthority);
    _player.Clan.Take(asked.Option.OrEmpty());
    answer.Option = asked.Option;
    tellClan(answer, _player.Clan.Id);
  });
  on<GetClanChatReq, GetClanChatRes>(
      [this](const auto& asked, auto& answer) { tellChat(answer, asked.LastMessageTick); });
  on<ClanChatReq, ClanChatRes>([this](const auto& asked, auto& answer) {
    if (_player.Clan.Id == 0) return void(answer.Result = Result::NotJoindClan);
    // Notices are the server's.
    const bool isFeat = asked.MessageType == eClanMessageType::CongraturationsPlay;
    writeChat(isFeat ? asked.MessageType : eClanMessageType::Chat, asked.Message.OrEmpty(), _player.Id);
    tellChat(answer, asked.LastMessageTick);
  });
  on<GetClanItemReq, GetClanItemRes>([this](const auto& asked, auto& answer) {
    answer.ClanId = asked.ClanId;
    answer.ItemList = _player.Clan.Shapes;
  });
  on<BuyClanItemReq, BuyClanItemRes>([this](const auto& asked, auto& answer) {
    const auto shape = FindRow(_tables->ClanIcons, asked.BuyItemId);
    if (!shape || NeighbourClan::Find(_player.Clan.Id)) return void(answer.Result = Result::NotEnoughAuthority);
    answer.PriceType = PriceType(shape->PriceType);
    answer.Result = pay(std::int32_t(shape->DisplayPriceValue), answer.PriceType);
    if (answer.Result != Result::OK) return;
    _player.Clan.Shapes.push_back(asked.BuyItemId);
    answer.ClanId = asked.ClanId;
    answer.BuyItemId = asked.BuyItemId;
    answer.LastValue = answer.PriceType == PriceType::Gem ? _player.Gem : _player.Gold;
  });
  nothingNew<InviteClanReq, InviteClanRes>();
  on<InviteClanAnswerReq, InviteClanAnswerRes>([this](const auto& asked, auto& answer) {
    answer.Seq = asked.Seq;
    if (std::erase(_player.ClanInvitations, asked.ClanId) == 0) return void(answer.Result = Result::InviteDataNotFound);
    if (!asked.Answer) return;
    if (_player.Clan.Id != 0) return void(answer.Result = Result::AlreadyJoindClan);
    joinClan(asked.ClanId);
    answer.ClanId = asked.ClanId;
    answer.Clan = clanOf(asked.ClanId);
    answer.MemberList = listOf(membersOf(asked.ClanId, _player.Id));
  });
  answerClanLeague();
}

// --- The league of clans

std::vector<ClanRank> PlayerServer::clanRanks() const {
  std::vector<tblClan> clans = NeighbourClan::All();
  if (_player.Clan.Id != 0 && !NeighbourClan::Find(_player.Clan.Id)) clans.push_back(clanOf(_player.Clan.Id));
  std::ranges::stable_sort(clans, std::greater(), &tblClan::Point);
  std::vector<ClanRank> ranks;
  for (const tblClan& clan : clans) {
    ranks.push_back(ClanRank{clan.ClanId, clan.Name, clan.IconIndex, clan.Country, std::uint8_t(clan.LeagueGrade),
                             clan.Point, std::int16_t(ranks.size() + 1), clan.MaxMember, clan.CurrentMember});
  }
  return ranks;
}

const ClanRank& PlayerServer::ownRank(const std::vector<ClanRank>& ranks) const {
  return *std::ranges::find(ranks, _player.Clan.Id, &ClanRank::ClanId);
}

static constexpr std::int16_t lastRising = 1, lastStaying = 3;

void PlayerServer::answerClanLeague() {
  on<ClanLastSeasonMemberContributionReq, ClanLastSeasonMemberContributionRes>([this](const auto& asked, auto& answer) {
    ClanMemberContribution& all = answer.Contribution.Emplace();
    all.ClanId = asked.ClanId;
    const auto members = membersOf(asked.ClanId, _player.Id);
    for (const CompatibleClanMember& member : members) all.ClanPoint += member.Point;
    all.Members = listOf(members);
  });
  on<ClanRanksReq, ClanRanksRes>([this](const auto&, auto& answer) {
    answer.Season = season();
    answer.SeasonEndRemainSec = std::int32_t(SeasonLength - now() % SeasonLength);
    answer.PromotionMaxRank = lastRising;
    answer.MaintenanceMaxRank = answer.DemotionMaxRank = lastStaying;
    answer.ClanRanks = listOf(clanRanks());
  });
  on<ClanRankCheckReq, ClanRankCheckRes>([this](const auto&, auto& answer) {
    if (_player.Clan.Id == 0) return void(answer.Result = Result::NotJoindClan);
    answer.IsSeasonChanged = _player.Clan.Season < season();
    answer.Rank = ownRank(clanRanks());
  });
  // Leagues of neighbours stay as they are; their prizes are real.
  on<ClanLeagueChangeReq, ClanLeagueChangeRes>([this](const auto&, auto& answer) {
    if (_player.Clan.Id == 0) return void(answer.Result = Result::NotJoindClan);
    const std::vector<ClanRank> ranks = clanRanks();
    const ClanRank& own = ownRank(ranks);
    answer.Season = season() - 1;
    answer.PrevLeagueGrade = answer.NextLeagueGrade = own.Grade;
    answer.PromotionMaxRank = lastRising;
    answer.MaintenanceMaxRank = answer.DemotionMaxRank = lastStaying;
    answer.Ranks = listOf(ranks);
    if (std::exchange(_player.Clan.Season, season()) >= season()) return;  // taken already
    const auto prize = std::ranges::find_if(_tables->ClanPrizes, [&](const auto& row) {
      return row.Value->ClanLeagueIdX == own.Grade && row.Value->ClanLeagueRewardRank == own.Rank;
    });
    if (prize == _tables->ClanPrizes.end()) return;
    const golf::TbClanLeagueReward& reward = *prize->Value;
    answer.RewardItem = RewardItem{reward.ItemType, reward.ItemSubtype, reward.ItemValue};
    grant({REWARD_TYPE(reward.ItemType), reward.ItemSubtype, reward.ItemValue}, answer.ChestItem.Emplace());
    tellGoods(answer.CurrencyResult.Emplace());
  });
}
