/*
 * Supplies the made-up players and clans that the player meets. Ten players are written out by
 * hand; Entrants puts generated ones behind them, Rivals copies the front part of that list, and
 * Find searches all of it. The lists are built on first use and then stay as they are, but
 * trophies are worked out from the clock at each call. Players name their clan by id, and the
 * clans count and list their members from the ten.
 */
#include "peers/Neighbours.hpp"

#include <algorithm>
#include <string_view>
#include <utility>

#include "peers/game/Calendar.hpp"

using namespace PinewickCommon;

constexpr std::int32_t MostTrophies = 6800;  // of a player who has all that there are on the tours

const std::vector<Neighbour>& Neighbour::All() {
  static const std::vector<Neighbour> all{
      {2001, "Marguerite", "FR", 1, 310, 2, 501, 1, 9}, {2002, "Bo Larsen", "DK", 2, 6780, 10, 0, 2, 1},
      {2003, "Akira", "JP", 3, 920, 4, 501, 0, 14},     {2004, "Old Tom", "GB", 4, 88, 1, 502, 1, 5},
      {2005, "Priya", "IN", 5, 640, 3, 502, 0, 11},     {2006, "Joao", "BR", 6, 12, 1, 0, 0, 3},
      {2007, "Hanna", "DE", 7, 505, 3, 503, 1, 8},      {2008, "Min-seo", "KR", 8, 1204, 5, 503, 2, 16},
      {2009, "Sven", "SE", 1, 260, 2, 503, 0, 4},       {2010, "Lucy", "US", 2, 33, 1, 0, 0, 6},
  };
  return all;
}

// The place in this list decides the id: Ada is 3001 and Aiko 3002. A name put in between would
// give the later ids to other players.
static constexpr const char* Names[] = {
    "Ada",   "Aiko",   "Amos",   "Anouk", "Arne",  "Asha",  "Bea",     "Björn",  "Bruno", "Carla",  "Chidi", "Clara",
    "Cyrus", "Dana",   "Darius", "Dora",  "Edith", "Eero",  "Elif",    "Emil",   "Enzo",  "Esther", "Fabio", "Farah",
    "Felix", "Freya",  "Gil",    "Greta", "Gus",   "Haru",  "Hazel",   "Hugo",   "Ida",   "Igor",   "Ines",  "Iris",
    "Ivo",   "Jada",   "Jonas",  "Juna",  "Kai",   "Karla", "Kenji",   "Kirsi",  "Lars",  "Leila",  "Leo",   "Linus",
    "Lola",  "Luca",   "Maja",   "Malik", "Mara",  "Marco", "Mila",    "Milo",   "Nadia", "Nils",   "Nina",  "Noa",
    "Olga",  "Omar",   "Oskar",  "Otto",  "Paco",  "Pia",   "Quentin", "Rafael", "Rania", "Remy",   "Rosa",  "Ruben",
    "Runa",  "Sami",   "Selma",  "Silas", "Sofia", "Stig",  "Tamar",   "Tariq",  "Tessa", "Theo",   "Tilda", "Uma",
    "Vera",  "Viktor", "Wanda",  "Yara",  "Zeno"};

// Takes the ten and the first round of generated players, whose names have no initial yet: 10 + 89
// = 99 entries.
const std::vector<Neighbour>& Neighbour::Rivals() {
  static const std::vector<Neighbour> rivals(Entrants().begin(),
                                             Entrants().begin() + std::ssize(All()) + std::ssize(Names));
  return rivals;
}

const std::vector<Neighbour>& Neighbour::Entrants() {
  static const std::vector<Neighbour> entrants = [] {
    static constexpr const char* nations[] = {"US", "SE", "JP", "FR", "BR", "IN", "DE", "KR", "AT", "GB", "DK"};
    static constexpr std::string_view initials = "BKSFLMTDHRWG";
    constexpr std::int64_t names = std::size(Names), namesakes = 8;  // so many fill each tournament
    constexpr std::int64_t count = names * namesakes;
    std::vector<Neighbour> all = All();
    for (std::int64_t i = 0; i < count; ++i) {
      // Spreads the strengths over the names. As 37 and 89 share no factor, each place from 0 to
      // 711 comes up exactly once; a changed number of names must keep that. For i = 90, turn is 1
      // and place is 37 * 8 + 1 = 297, which gives 1183 trophies. The product needs 64 bits: for
      // place 711 it is above three thousand million.
      const std::int64_t turn = i / names, place = i * 37 % names * namesakes + turn;
      const auto trophies = std::int32_t(place * place * MostTrophies / (count * count));  // only few players have many
      std::string name = Names[i % names];
      // Later rounds tell namesakes apart by an initial: i = 90 becomes "Aiko S.". The 12
      // different letters are enough for the 7 rounds that need one.
      if (turn > 0) name += {' ', initials[std::size_t(i % names + turn) % initials.size()], '.'};
      all.push_back({3001 + i, std::move(name), nations[std::size_t(i) % std::size(nations)], std::int32_t(1 + i % 8),
                     trophies, 1 + trophies / 700});
    }
    return all;
  }();
  return entrants;
}

// Entrants begins with the ten, so one search covers both kinds. The pointer stays valid, as the
// list doesn't change once it is built.
const Neighbour* Neighbour::Find(std::int64_t id) {
  const auto found = std::ranges::find(Entrants(), id, &Neighbour::Id);
  return found == Entrants().end() ? nullptr : &*found;
}

std::int32_t Neighbour::Trophies() const {
  constexpr std::int64_t begun = 1'796'083'200;  // 1 December 2026
  // Before the start nothing is won. Multiplying first lets parts of a Week count: with a Progress
  // of 9, half a Week brings 4 trophies, and dividing first would bring none.
  const std::int64_t won = std::max<std::int64_t>(now() - begun, 0) * Progress / Week;
  return std::int32_t(std::min<std::int64_t>(FirstTrophies + won, MostTrophies));
}

UserSocialDetail Neighbour::Card() const {
  UserSocialDetail card;
  card.Suid = Id;
  card.Nickname = Name;
  card.PhotoUrl = "golf,11," + std::to_string(Picture);
  card.Nation = Nation;
  // Even ids get frame 1 and odd ones frame 2.
  card.PhotoFrameId = 1 + std::int32_t(Id % 2);
  card.Trophy = Trophies();
  // The card of a player whose clan isn't found goes without ClanInfo.
  if (const tblClan* clan = NeighbourClan::Find(Clan)) {
    card.ClanInfo = ClanSimpleInfo{clan->ClanId, clan->Name, clan->IconIndex, clan->LeagueGrade};
  }
  return card;
}

static tblClan clan(std::int64_t id, const char* name, const char* icon, const char* notice, const char* country,
                    eJoinType join, std::int32_t league) {
  tblClan clan;
  clan.ClanId = id;
  clan.Name = name;
  clan.IconIndex = icon;
  clan.Notice = notice;
  clan.Country = country;
  clan.JoinType = std::uint8_t(Number(join));
  clan.JoinCondition = 1;
  clan.LeagueGrade = league;
  clan.MaxMember = 50;
  // Counted from the same list that MembersOf goes through, so the number fits the members shown:
  // 2 for clan 501 and 3 for clan 503.
  clan.CurrentMember = std::uint8_t(std::ranges::count(Neighbour::All(), id, &Neighbour::Clan));
  return clan;
}

// The ids lie below 900, where LastId in KeptClans starts. A new player's first invitation names
// clan 503, so that id must stay.
const std::vector<tblClan>& NeighbourClan::All() {
  static const std::vector<tblClan> all{
      clan(501, "Early Birdies", "1,101,#FFD95A,#2486E0,#FFFFFF", "We play before breakfast.", "FR", eJoinType::Public,
           2),
      clan(502, "The Bunker Club", "2,102,#FF6B5E,#14263B,#FFFFFF", "Sand is where we feel at home.", "GB",
           eJoinType::Accept, 1),
      clan(503, "Links & Rechts", "8,102,#FFFFFF,#2B9E4B,#FFD95A", "Friends only.", "DE", eJoinType::InviteOnly, 3),
  };
  return all;
}

const tblClan* NeighbourClan::Find(std::int64_t id) {
  const auto found = std::ranges::find(All(), id, &tblClan::ClanId);
  return found == All().end() ? nullptr : &*found;
}

std::vector<CompatibleClanMember> NeighbourClan::MembersOf(std::int64_t clan) {
  std::vector<CompatibleClanMember> members;
  for (const Neighbour& one : Neighbour::All()) {
    if (one.Clan != clan) continue;
    CompatibleClanMember member;
    member.ClanId = clan;
    member.Trophy = one.Trophies();
    member.Grade = std::uint8_t(Number(eClanMemberGrade::Member));
    member.Social = one.Card();
    members.push_back(member);
  }
  // The owner is whoever has the most trophies now, so the grade can only be given after sorting,
  // and it may pass to another member as trophies grow. A clan without members here gives an empty
  // list, which has no front.
  std::ranges::sort(members, std::greater(), &CompatibleClanMember::Trophy);
  if (!members.empty()) members.front().Grade = std::uint8_t(Number(eClanMemberGrade::Owner));
  return members;
}
