/*
 * Ranks all clans in one list by the points of this season or the last, moves them between the
 * leagues when the week turns, and gives members a prize for the past season. TurnSeason has to
 * run before requests are answered, as they read the points and leagues that it has moved.
 * EndMatch adds points through the clan book, and each request sorts the clans afresh from there.
 * A member's own Season shows whether he has seen the last turn: one request compares it, another
 * sets it and gives the prize.
 */
#include "peers/game/ClanLeague.hpp"

#include <algorithm>
#include <functional>
#include <utility>

#include "peers/Neighbours.hpp"
#include "peers/game/Bags.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/Clans.hpp"
#include "peers/game/GameTables.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Ranks count from 1, so a line at 0 holds no clan.
static constexpr std::int16_t lastRising = 1, lastStaying = 3, nobody = 0;

// Draws the lines of a ranking. Nobody rises out of the highest league or falls out of the lowest one.
template <class Answer>
static void drawLines(Answer& answer, const Table<golf::TbClanLeague>& leagues, std::int32_t grade) {
  answer.PromotionMaxRank = FindRow(leagues, grade + 1) ? lastRising : nobody;
  answer.MaintenanceMaxRank = answer.DemotionMaxRank = FindRow(leagues, grade - 1) ? lastStaying : nobody;
}

// Clans with equal points keep their order in the book. DescribeAll may add clans and so move the
// others; take a pointer to a clan only after this call.
std::vector<ClanRank> ClanLeague::ranksBy(std::int32_t tblClan::*points) {
  std::vector<tblClan> clans = _book.DescribeAll();
  std::ranges::stable_sort(clans, std::greater(), points);
  std::vector<ClanRank> ranks;
  for (const tblClan& clan : clans) {
    ranks.push_back(ClanRank{clan.ClanId, clan.Name, clan.IconIndex, clan.Country, std::uint8_t(clan.LeagueGrade),
                             clan.*points, std::int16_t(ranks.size() + 1), clan.MaxMember, clan.CurrentMember});
  }
  return ranks;
}

// The player must be in a clan, as the result of the search isn't checked. The reference points
// into ranks and lives no longer than that list.
const ClanRank& ClanLeague::ownRank(const std::vector<ClanRank>& ranks) {
  return *std::ranges::find(ranks, _book.IdOf(_player.Id), &ClanRank::ClanId);
}

// After a clock that was far ahead one season may pass without an end, but not all until it gets there again.
static void turnBack(KeptClans& book, std::int32_t next) {
  // With a kept season of 3000 and a running one of 2900, it becomes 2901. The weeks 2900 and 2901
  // then end nothing, and 2902 ends a season again.
  book.Season = std::min(book.Season, next);
  for (KeptClan& clan : book.Clans) {
    for (KeptMember& member : clan.Members) member.Season = std::min(member.Season, next);
  }
}

// Ends a season of the clan league: the best clans rise, the last ones fall, and all begin again.
void ClanLeague::TurnSeason() {
  const std::int32_t running = ClanBook::RunningSeason();
  turnBack(_book, running + 1);
  if (_book.Season >= running) return;
  for (KeptClan& clan : _book.Clans) {
    // This comes before the ranking, which sums LastPoint. Point starts at 0 for the new season.
    for (KeptMember& member : clan.Members) member.LastPoint = std::exchange(member.Point, 0);
  }
  for (const ClanRank& one : ranksBy(&tblClan::LastSeasonPoint)) {
    KeptClan& clan = *_book.Find(one.ClanId);
    // In league 4 the first clan goes to 5, the second and third stay, and the fourth and later
    // ones go to 3. Where the table has no such league, the clan stays where it is.
    const std::int32_t next = one.Grade + (one.Rank <= lastRising) - (one.Rank > lastStaying);
    clan.LastLeague = one.Grade;
    clan.League = FindRow(_tables.ClanLeagues, next) ? next : one.Grade;
  }
  // Set last, so that further calls in the same week return early and don't move the points again.
  _book.Season = running;
}

std::vector<CompatibleClanMember> ClanLeague::membersOfLastSeason(KeptClan& clan) {
  std::vector<CompatibleClanMember> members = _clans.MembersOf(clan);
  for (CompatibleClanMember& member : members) {
    const KeptMember* const kept = clan.Find(member.Social->Suid);
    // Kept members have their old points stored. The others are neighbours, whose points are
    // computed for the last second of that season. The sort follows because the order by the
    // current points no longer fits.
    member.Point =
        kept ? kept->LastPoint : ClanBook::PointsOf(*Neighbour::Find(member.Social->Suid), ClanBook::EndOfLastSeason());
  }
  std::ranges::stable_sort(members, std::greater(), &CompatibleClanMember::Point);
  return members;
}

std::int32_t ClanLeague::EndMatch(const PinewickRTNetClass::ZRGameResult& result) {
  const auto* const points = _tables.ClanPoints.TryGetValue(_player.Tour, _player.Mode);
  // A rank of 0 or less counts as the first. Rank 2 takes the second entry of the list; a place
  // beyond its end brings nothing, and neither does a match that was given up.
  const std::size_t place = std::size_t(std::max<int>(result.rank, 1) - 1);
  if (!_book.ClanOf(_player.Id) || points == nullptr || result.retire || place >= points->size()) return 0;
  _book.Earn(_player.Id, (*points)[place]);
  return (*points)[place];
}

void ClanLeague::Answer(GameRules& rules) {
  rules.On<ClanLastSeasonMemberContributionReq, ClanLastSeasonMemberContributionRes>(
      [this](const auto& asked, auto& answer) {
        KeptClan* const clan = _book.Find(asked.ClanId);
        if (!clan) return void(answer.Result = Result::NotExistClan);
        ClanMemberContribution& all = answer.Contribution.Emplace();
        all.ClanId = asked.ClanId;
        all.ClanPoint = _book.Describe(*clan).LastSeasonPoint;
        all.Members = listOf(membersOfLastSeason(*clan));
      });
  rules.On<ClanRanksReq, ClanRanksRes>([this](const auto&, auto& answer) {
    answer.Season = ClanBook::RunningSeason();
    // Counted on the same weeks as RunningSeason. The function for weeks from Monday would tell
    // another end.
    answer.SeasonEndRemainSec = std::int32_t(Week - now() % Week);
    const std::vector<ClanRank> ranks = ranksBy(&tblClan::Point);
    // The lines depend on the league of the player's own clan, so they are left out for a player
    // without one.
    if (_book.ClanOf(_player.Id)) drawLines(answer, _tables.ClanLeagues, ownRank(ranks).Grade);
    answer.ClanRanks = listOf(ranks);
  });
  rules.On<ClanRankCheckReq, ClanRankCheckRes>([this](const auto&, auto& answer) {
    const std::vector<ClanRank> ranks = ranksBy(&tblClan::Point);
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    // Stays true until the request below has set the member's season.
    answer.IsSeasonChanged = clan->Find(_player.Id)->Season < ClanBook::RunningSeason();
    answer.Rank = ownRank(ranks);
  });
  rules.On<ClanLeagueChangeReq, ClanLeagueChangeRes>([this](const auto&, auto& answer) {
    // Ranked before the clan is looked up, because ranking can move the clans in the book.
    const std::vector<ClanRank> ranks = ranksBy(&tblClan::LastSeasonPoint);
    KeptClan* const clan = _book.ClanOf(_player.Id);
    if (!clan) return void(answer.Result = Result::NotJoindClan);
    const ClanRank& own = ownRank(ranks);
    answer.Season = ClanBook::RunningSeason() - 1;
    answer.NextLeagueGrade = own.Grade;
    // TurnSeason has already put the new league into the clan, so the old one comes from
    // LastLeague. That is 0 for a clan that hasn't been through a turn yet, and both grades are
    // then the same.
    answer.PrevLeagueGrade = clan->LastLeague != 0 ? clan->LastLeague : own.Grade;
    drawLines(answer, _tables.ClanLeagues, answer.PrevLeagueGrade);
    answer.Ranks = listOf(ranks);
    answer.PlayerBagSlotCount = std::uint8_t(_bags.Slot().SlotCount);
    // The player has taken the prize already.
    if (std::exchange(clan->Find(_player.Id)->Season, ClanBook::RunningSeason()) >= ClanBook::RunningSeason()) return;
    // Stored before the prize is given, so the season already counts as seen when the goods
    // arrive.
    _book.Keep();
    // The prize depends on the player's own rank in the clan.
    const auto members = membersOfLastSeason(*clan);
    const auto me =
        std::ranges::find(members, _player.Id, [](const CompatibleClanMember& one) { return one.Social->Suid; });
    // The prize goes by the league in which the season was played and by the place in the clan,
    // from 1: the member at index 2 is third.
    const auto prize = _tables.ClanPrizes.GetData(answer.PrevLeagueGrade, std::int32_t(me - members.begin()) + 1);
    // A member without points gets no prize, though his season is marked as seen all the same.
    if (!prize || me->Point < 1) return;
    const golf::TbClanLeagueReward& reward = *prize;
    answer.RewardItem = RewardItem{reward.ItemType, reward.ItemSubtype, reward.ItemValue};
    _player.GrantWithExtraCardsApart({REWARD_TYPE(reward.ItemType), reward.ItemSubtype, reward.ItemValue},
                                     answer.ChestItem.Emplace());
    _player.TellGoods(answer.CurrencyResult.Emplace());
  });
}
