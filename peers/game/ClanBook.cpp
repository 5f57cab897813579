/*
 * Tells which clan a player belongs to and how the clan stands. Describe joins two sources on each
 * call: the neighbours, whose points are computed from the time, and the kept clans with their
 * members' points. A clan's total is therefore summed afresh and not stored. Earn and TakeFrom
 * store the book themselves; after other changes, such as a chat message or an entry that Find
 * adds, the caller has to call Keep.
 */
#include "peers/game/ClanBook.hpp"

#include <algorithm>
#include <utility>

#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"

using namespace PinewickCommon;

// Without a folder the book starts empty and nothing is loaded.
ClanBook::ClanBook(Storage& storage, const GameTables& tables)
    : KeptClans(storage.Folder().empty() ? KeptClans() : KeptClans::Load(storage.Clans())),
      _storage(storage),
      _tables(tables) {}

// The cast leaves just the kept clans to be stored, without the references that this class adds.
void ClanBook::Keep() { _storage.Keep("clans", static_cast<const KeptClans&>(*this), _storage.Clans()); }

// Weeks are counted straight from 1970, which began on a Thursday, so this season turns on
// Thursday at 0:00 UTC and not on Monday as weekOf does.
std::int32_t ClanBook::RunningSeason() { return std::int32_t(now() / Week); }
std::int64_t ClanBook::EndOfLastSeason() { return now() / Week * Week - 1; }

// Points that a neighbour has won for his clan by some time in a season. A clan plays more in one season than in
// others.
std::int32_t ClanBook::PointsOf(const Neighbour& one, std::int64_t time) {
  // The form is a percentage from 10 to 109, fixed for a clan and a week. Points grow evenly from
  // 0 over the week: with 1600 trophies, a form of 50 and half the week gone, 160 * 50 / 2 / 100
  // gives 40. The division comes last to keep the fractions, and the 64-bit form keeps the product
  // from overflowing.
  const std::int64_t form = 10 + (one.Clan * 61 + time / Week * 71) % 100;
  return std::int32_t((60 + one.FirstTrophies / 16) * form * (time % Week) / Week / 100);
}

KeptClan* ClanBook::ClanOf(std::int64_t player) {
  const auto found = std::ranges::find_if(Clans, [player](KeptClan& clan) { return clan.Find(player); });
  return found == Clans.end() ? nullptr : &*found;
}

KeptClan* ClanBook::Find(std::int64_t id) {
  const auto found = std::ranges::find(Clans, id, &KeptClan::Id);
  if (found != Clans.end()) return &*found;
  if (!NeighbourClan::Find(id)) return nullptr;
  Clans.emplace_back().Id = id;
  return &Clans.back();
}

std::int64_t ClanBook::IdOf(std::int64_t player) {
  // Neighbours are asked first, since their membership is in their own record and not among the
  // kept members.
  const Neighbour* neighbour = Neighbour::Find(player);
  if (neighbour && neighbour->Clan != 0) return neighbour->Clan;
  const KeptClan* clan = ClanOf(player);
  return clan ? clan->Id : 0;
}

Maybe<ClanSimpleInfo> ClanBook::CardOf(std::int64_t player) {
  const KeptClan* kept = ClanOf(player);
  if (!kept) return {};
  const tblClan clan = Describe(*kept);
  const auto me = std::ranges::find(kept->Members, player, &KeptMember::Id);
  return ClanSimpleInfo{clan.ClanId, clan.Name, clan.IconIndex, clan.LeagueGrade, std::uint8_t(Number(me->Grade))};
}

std::vector<tblClan> ClanBook::DescribeAll() {
  // Find adds the neighbours' clans that aren't kept yet. That can move Clans, so it is finished
  // before the loop over them begins.
  for (const tblClan& clan : NeighbourClan::All()) Find(clan.ClanId);
  std::vector<tblClan> all;
  for (const KeptClan& clan : Clans) all.push_back(Describe(clan));
  return all;
}

golf::TbClanLeague ClanBook::BonusOf(std::int64_t player) {
  const KeptClan* const clan = ClanOf(player);
  const auto league = clan ? FindRow(_tables.ClanLeagues, Describe(*clan).LeagueGrade) : nullptr;
  return league ? *league : golf::TbClanLeague();
}

tblClan ClanBook::Describe(const KeptClan& kept) const {
  tblClan clan;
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
  // A grade from a season's end replaces the one a clan began with. It has to be settled before
  // the next lines, which take the extra places for members from the league.
  if (kept.League != 0) clan.LeagueGrade = kept.League;
  const auto league = FindRow(_tables.ClanLeagues, clan.LeagueGrade);
  clan.MaxMember = std::uint8_t(_tables.Balance.CLAN_MAX_USER_COUNT + (league ? league->ClanMemberPlus : 0));
  // For a neighbours' clan the count already holds its own members, and the players are added to
  // it.
  clan.CurrentMember = std::uint8_t(clan.CurrentMember + kept.Members.size());
  for (const Neighbour& one : Neighbour::All()) {
    if (one.Clan != kept.Id) continue;
    clan.Point += PointsOf(one, now());
    clan.LastSeasonPoint += PointsOf(one, EndOfLastSeason());
  }
  for (const KeptMember& member : kept.Members) {
    clan.Point += member.Point;
    clan.LastSeasonPoint += member.LastPoint;
  }
  return clan;
}

// Moves a clan out of an old player's file: once each player kept his clan himself, and all clans had the same number.
void ClanBook::TakeFrom(KeptPlayer& player) {
  // The exchange empties the player's copy, so a second call finds no clan and does nothing.
  KeptClan clan = std::exchange(player.Clan, {});
  if (clan.Id == 0 || player.Id == 0) return;
  const bool isNeighbours = NeighbourClan::Find(clan.Id);
  KeptMember me{player.Id, isNeighbours ? eClanMemberGrade::Member : eClanMemberGrade::Owner, RunningSeason(), now()};
  clan.Members.insert(clan.Members.begin(), me);
  if (!isNeighbours) {
    // A founded clan gets a new number, as the old ones were all alike. For a neighbours' clan the
    // number stays and just the membership moves into the shared entry.
    clan.Id = NewId();
    Clans.push_back(std::move(clan));
  } else {
    Find(clan.Id)->Members.push_back(me);
  }
  Keep();
}

std::int64_t ClanBook::NewId() {
  // LastId is first raised to the highest number in use: with LastId 5 and clans 3 and 8 the new
  // one is 9. It never goes down, so the number of a clan that is gone isn't given out again.
  for (const KeptClan& clan : Clans) LastId = std::max(LastId, clan.Id);
  return ++LastId;
}

void ClanBook::WriteChat(KeptClan& clan, eClanMessageType type, const std::string& message, std::int64_t who) {
  constexpr std::size_t kept = 200;
  const std::int64_t last = clan.Chat.empty() ? 0 : clan.Chat.back().Tick;
  // The clock counts whole seconds, so a second message in the same second gets the last tick plus
  // 1. Ticks thus rise strictly from message to message.
  clan.Chat.push_back({std::max(moment(now()).Ticks, last + 1), type, message, who});
  if (clan.Chat.size() > kept) clan.Chat.erase(clan.Chat.begin());
}

void ClanBook::Earn(std::int64_t player, std::int32_t points) {
  KeptClan* const clan = ClanOf(player);
  if (!clan) return;
  clan->Find(player)->Point += points;
  Keep();
}
