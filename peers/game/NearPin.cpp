/*
 * Runs the weekly near-pin challenge for one player: his tries and tickets, his best shots, the
 * rankings and the rewards. The kept record is moved on by thisWeek when a day or a week has
 * turned, so that has to run before the current or the last record is relied on. A match goes from
 * Enter, which keeps the wish in Match, through PayForMatch and the two Describe methods to
 * EndMatch, which writes the shot. Rankings aren't stored: ranksOf builds them anew from shotsOf
 * and summaryOf each time, and the answers and rewardsFor take their ranks from that list.
 */
#include "peers/game/NearPin.hpp"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

#include "foundation/EnumerableExtention.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Taken off the time that is left of the week, so the challenge closes this long before the next
// season opens.
static constexpr std::int64_t Counting = 10 * Minute;  // the time to count results at the end of each season
static constexpr std::int16_t RewardGroup = 1;
static constexpr std::int32_t ForSeason = 1, ForPlays = 2, ForDistance = 3;  // kinds of rewards
static constexpr std::int32_t ByRank = 1;  // kind of reward of a season for a rank; others are for a percentage

// Day number 0 gives 4, a Thursday, and day number 3 gives 0. Kept shots, course groups and holes
// all use this numbering.
static std::uint8_t weekday() { return std::uint8_t((today() + 4) % 7); }  // 0 is Sunday

// The player keeps a callback that captures this object, so it must stay where it is for as long
// as the callback can be called.
NearPin::NearPin(ActivePlayer& player, Players& players) : _player(player), _players(players) {
  _player.FreeNearpinTries = [this] { return freeTries(); };
}

// Finds the highest season in the course table and lets the weeks go round through the seasons
// from 2 on. With 5 seasons, week 1 has season 1, weeks 2 to 5 have seasons 2 to 5, and week 6
// starts again at 2. Several weeks therefore share one season number, which is why records keep
// the week too.
std::int32_t NearPin::seasonOf(std::int32_t week) const {
  std::int32_t last = 1;
  for (const auto& [index, row] : _tables.NearpinCourses) last = std::max(last, row->NearpinSeason);
  return last == 1 ? 1 : 2 + (week - 2) % (last - 1);
}

// Requests only name a season, which isn't enough to tell a week. If the running week has that
// season it is meant; any other season is taken for the week before.
std::int32_t NearPin::weekWith(std::int32_t season) const {
  const std::int32_t running = _players.WeeklySeason();
  return season == seasonOf(running) ? running : running - 1;
}

// Collects the play rewards that the week has earned but whose ids aren't in PlayRewards yet.
// Nothing is marked as taken here; the caller mails them once, at the turn of the week.
std::vector<Reward> NearPin::untakenPlayRewards(const KeptNearpin& over) const {
  std::vector<Reward> waiting;
  const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, ForPlays, 0);
  // The table may have no rows for this key; an empty table stands in then, and the loop does
  // nothing.
  for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
    if (over.Plays < row->NearpinRewardStart || std::ranges::count(over.PlayRewards, row->Id) > 0) continue;
    waiting.emplace_back(REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue);
  }
  return waiting;
}

// A season that was already claimed gives an empty list; otherwise the ranking is worked out again
// by rewardsFor.
std::vector<Reward> NearPin::untakenRankRewards(const KeptNearpin& over) {
  std::vector<Reward> waiting;
  for (const NearpinRankReward& one : over.IsRewarded ? std::vector<NearpinRankReward>() : rewardsFor(over)) {
    waiting.emplace_back(REWARD_TYPE(one.ItemType), one.ItemSubtype, one.ItemValue);
  }
  return waiting;
}

// Returns the record of the running week, after turning the week and the day if needed. The
// reference is always to the same Nearpin member, so a later turn changes the contents behind a
// reference that a caller still holds.
KeptNearpin& NearPin::thisWeek() {
  KeptCompetitions& kept = _player.Competitions;
  const std::int32_t week = _players.WeeklySeason();
  // An old file doesn't have the week, only the season with its courses.
  if (kept.Nearpin.Week == 0 && kept.Nearpin.Season != 0) kept.Nearpin.Week = weekWith(kept.Nearpin.Season);
  if (kept.Nearpin.Week != week) {
    std::vector<Reward> forRank, forPlays;
    if (kept.Nearpin.Week != 0) {
      // Has to come before the exchange, which overwrites LastNearpin. These are the rewards of
      // the season before the one that ends now, and this is the last moment at which they can be
      // worked out.
      forRank = untakenRankRewards(kept.LastNearpin);
      // The week that ends becomes the last one, and the empty record that takes its place also
      // clears Plays, PlayRewards and Match. EndMatch relies on the cleared Match to notice that
      // the week has turned during a try.
      kept.LastNearpin = std::exchange(kept.Nearpin, {});
      // Play rewards can only be asked for in the running week, so those left over are mailed at
      // once. The rank rewards of the same week stay in LastNearpin, where the player can still
      // claim them.
      forPlays = untakenPlayRewards(kept.LastNearpin);
    }
    kept.Nearpin.Week = week;
    kept.Nearpin.Season = seasonOf(week);
    // Not before the new week has begun: who gets a ticket is told how many tries he has in it.
    for (const auto& rewards : {forRank, forPlays}) {
      if (!rewards.empty()) _player.Mail("NEARPIN", rewards);
    }
  }
  // Only the free tries are counted by day. Plays and PlayRewards go on through the whole week.
  if (kept.Nearpin.Day != today()) {
    kept.Nearpin.Day = today();
    kept.Nearpin.UsedFreeTries = 0;
  }
  return kept.Nearpin;
}

// Gives the row for a season and level, or null when the table has none; callers check for that.
Ptr<golf::TbNearpinChallengeCourse> NearPin::courseOf(std::int32_t season, std::int32_t level) const {
  for (const auto& [index, row] : _tables.NearpinCourses) {
    if (row->NearpinSeason == season && row->NearpinLevel == level) return row;
  }
  return nullptr;
}

// The limit comes from the course of level 1 and holds for all levels together. With a limit of 3
// and one try used, 2 are left; without a course there are none.
std::int32_t NearPin::freeTries() {
  const auto course = courseOf(seasonOf(_players.WeeklySeason()), 1);
  return course ? std::max(course->NearpinHolePlayLimit - thisWeek().UsedFreeTries, 0) : 0;
}

// How many days of a week have begun.
int NearPin::daysOf(std::int32_t week) const { return week == _players.WeeklySeason() ? (weekday() + 6) % 7 + 1 : 7; }

// A player's best shots of a week. Neighbours have one for each day that is over, and for today.
std::vector<KeptNearpinShot> NearPin::shotsOf(std::int64_t player, std::int32_t week, std::int32_t level) {
  std::vector<KeptNearpinShot> shots;
  if (const KeptPlayer* const known = _players.Find(player)) {
    // Another player's record only turns when his own thisWeek runs, so the week asked for may
    // still be in his Nearpin or already in LastNearpin. Both are searched, and the kept Week
    // decides.
    for (const KeptNearpin* kept : {&known->Competitions.Nearpin, &known->Competitions.LastNearpin}) {
      const auto counts = [&](const KeptNearpinShot& shot) { return kept->Week == week && shot.Level == level; };
      std::ranges::copy_if(kept->Shots, std::back_inserter(shots), counts);
    }
    return shots;
  }
  for (int i = 0; i < daysOf(week); ++i) {
    // A neighbour's shot is computed from his id, the week, the level and the day, so each call
    // gives the same one and nothing has to be kept. Player 1 in week 2 on level 1 has on Monday
    // (7919 + 34 + 29) % 250 = 232, which is 23.2 yards, after 4.1 seconds. Luck below 3 gives 0,
    // a hole in one.
    const std::int64_t luck = (player * 7919 + week * 17 + level * 29 + i * 53) % 250;
    // The loop starts on Monday, so i = 0 gives day 1 and i = 6 gives day 0, Sunday.
    shots.push_back({level, std::uint8_t((i + 1) % 7), luck < 3 ? 0 : float(luck) / 10, 4 + float(player % 50) / 10});
  }
  return shots;
}

// Days that share a group compete with each other, and only the best of them counts in the total.
static std::int32_t groupOf(const golf::TbNearpinChallengeCourse& course, std::uint8_t day) {
  const std::int32_t groups[] = {course.NearpinSunGroup, course.NearpinMonGroup, course.NearpinTueGroup,
                                 course.NearpinWedGroup, course.NearpinThuGroup, course.NearpinFriGroup,
                                 course.NearpinSatGroup};
  return groups[day % 7];
}

// The best shots of the groups whose days have begun. `days` of the week have, from Monday on.
static NearpinChallengeRankSummary summaryOf(const std::vector<KeptNearpinShot>& shots,
                                             const golf::TbNearpinChallengeCourse& course, int days) {
  NearpinChallengeRankSummary sum;
  std::map<std::int32_t, float> best;
  // Each group that has begun starts at the limit, so a group without a shot costs the full limit
  // instead of nothing. The days must cover every shot's day: a group missing here would start at
  // 0 in the map and could not be beaten.
  for (int i = 0; i < days; ++i) best[groupOf(course, std::uint8_t(i + 1))] = float(course.NearpinLimitYard);
  for (const KeptNearpinShot& shot : shots) {
    // With a limit of 30, Monday and Tuesday in one group and Wednesday in another, shots of 12.5
    // on Monday and 8 on Tuesday give 8 + 30 = 38 as the total after three days. The subtotal adds
    // up all shots, 20.5, and only serves to part equal totals.
    float& of = best[groupOf(course, shot.Day)];
    of = std::min(of, shot.Yards);
    sum.HoleInOne += shot.Yards == 0;
    sum.SubTotalScore += shot.Yards;
    sum.TotalShotSeconds += shot.Seconds;
  }
  for (const auto& [group, metres] : best) sum.TotalScore += metres;
  return sum;
}

// Builds the whole ranking of one level in a week, best first. Without a course for that week and
// level it is empty.
std::vector<NearpinChallengeRank> NearPin::ranksOf(std::int32_t week, std::int32_t level) {
  std::vector<NearpinChallengeRank> ranks;
  const auto course = courseOf(seasonOf(week), level);
  if (!course) return ranks;
  const auto enter = [&](std::int64_t id) {
    const auto shots = shotsOf(id, week, level);
    // Who has no shot isn't ranked at all, so rankOf gives 0 for him and he doesn't count among
    // the players when percentages are worked out.
    if (!shots.empty()) ranks.push_back({_players.CardOf(id), summaryOf(shots, *course, daysOf(week))});
  };
  for (const KeptPlayer* one : _players.Everybody()) enter(one->Id);
  for (const Neighbour& one : Neighbour::Rivals()) {
    // Neighbours only take part on levels that their tour would have unlocked.
    if (_tables.HighestTour(one.FirstTrophies) >= course->NearpinUnlockTour) enter(one.Id);
  }
  // The lowest total wins. Equal totals are parted by more holes in one, negated because the sort
  // is ascending, then by the smaller subtotal, then by less time. If all four are equal the order
  // of entering stays, with kept players before neighbours.
  std::ranges::stable_sort(ranks, {}, [](const NearpinChallengeRank& one) {
    return std::tuple(one.Record->TotalScore, -one.Record->HoleInOne, one.Record->SubTotalScore,
                      one.Record->TotalShotSeconds);
  });
  // Ranks are simply places in the list, so players with equal records still get different ranks.
  for (std::size_t i = 0; i < ranks.size(); ++i) ranks[i].Record->Rank = std::int32_t(i) + 1;
  return ranks;
}

// A player's rank; 0 when he hasn't played.
static std::int32_t rankOf(const std::vector<NearpinChallengeRank>& ranks, std::int64_t player) {
  for (const NearpinChallengeRank& one : ranks) {
    if (one.UserSocialDetail->Suid == player) return one.Record->Rank;
  }
  return 0;
}

// Levels are numbered from 1 up to this.
constexpr std::int32_t NearpinLevels = 3;

// Fills the short form of what the info answer tells, without shots or ranks.
void NearPin::Tell(NearpinChallengeShortInfo& pin) {
  const KeptNearpin& shots = thisWeek();
  // Falls below zero while results are counted: with 4 minutes left of the week it stands at minus
  // 6 minutes.
  pin.SeasonCloseRemainSeconds = std::int32_t(secondsLeftOfWeek() - Counting);
  pin.NextSeasonOpenRemainSeconds = std::int32_t(secondsLeftOfWeek());
  pin.FreeCount = std::int16_t(freeTries());
  pin.BuyCount = std::int16_t(_player.TicketOf(TicketKind::NearpinChallengeTicket).Count);
  pin.PlayCount = std::int16_t(shots.Plays);
  pin.PlayRewardsReceived = shots.PlayRewards;
  pin.RewardGroup = RewardGroup;
}

// Registers the handlers for all near-pin requests. They capture this object and run later, so it
// has to outlive their use.
void NearPin::Answer(GameRules& rules) {
  rules.On<NearpinChallengeInfoReq, NearpinChallengeInfoRes>([this](const auto&, auto& answer) {
    const KeptNearpin& mine = thisWeek();
    const KeptNearpin& last = _player.Competitions.LastNearpin;
    answer.CurrentSeason = std::int16_t(mine.Season);
    answer.CurrentDay = weekday();
    answer.UpdateRemainSeconds = secondsOfToday();
    answer.SeasonCloseRemainSeconds = std::int32_t(secondsLeftOfWeek() - Counting);
    answer.NextSeasonOpenRemainSeconds = std::int32_t(secondsLeftOfWeek());
    answer.TotalPlayCount = std::int16_t(mine.Plays);
    answer.FreeTicketCount = std::int16_t(freeTries());
    answer.BuyTicketCount = std::int16_t(_player.TicketOf(TicketKind::NearpinChallengeTicket).Count);
    answer.PlayRewardReceived = mine.PlayRewards;
    answer.RewardGroup = RewardGroup;
    // The seasons, times and counts are already filled in above, so an answer that ends here or at
    // the next check still carries them; only the levels are left out.
    if (answer.SeasonCloseRemainSeconds <= 0) return void(answer.Result = Result::ClosedNearpinChallenge);
    // Levels are held back until the rank rewards of the last season are claimed. Without shots
    // there is nothing to claim, and the player isn't stopped.
    if (!last.Shots.empty() && !last.IsRewarded) {
      return void(answer.Result = Result::NeedToReceiveNearpinChallengeRankReward);
    }
    answer.LevelInfos.Emplace();
    for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
      NearpinChallengeLevelInfo info{level, rankOf(ranksOf(mine.Week, level), _player.Id)};
      info.DayInfos.Emplace();
      const auto course = courseOf(mine.Season, level);
      for (const KeptNearpinShot& shot : shotsOf(_player.Id, mine.Week, level)) {
        // A first try that misses the limit is kept with the limit itself as its distance. The
        // strict comparison makes that -1, a day that was played without a shot that counts.
        const bool isNear = !course || shot.Yards < float(course->NearpinLimitYard);
        info.DayInfos->Add(shot.Day, NearpinChallengeDayInfo{shot.Day, isNear ? shot.Yards : -1, shot.Rewards});
      }
      answer.LevelInfos->Add(level, info);
    }
  });
  answerRanks(rules);
  answerRewards(rules);
}

void NearPin::answerRanks(GameRules& rules) {
  rules.On<NearpinChallengeRanksReq, NearpinChallengeRanksRes>([this](const auto& asked, auto& answer) {
    const auto ranks = ranksOf(weekWith(asked.Season), asked.ChallengeLevel);
    answer.TotalPlayerCount = std::int32_t(ranks.size());
    answer.Ranks = listOf(ranks);
  });
  rules.On<NearpinChallengeBestPlayersReq, NearpinChallengeBestPlayersRes>([this](const auto& asked, auto& answer) {
    constexpr std::int32_t shown = 3;
    for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
      for (const NearpinChallengeRank& one : ranksOf(weekWith(asked.Season), level)) {
        // The list is sorted by rank, so the first one beyond the shown places ends the level.
        if (one.Record->Rank > shown) break;
        add(answer.Players, NearpinChallengeBestPlayer{one.Record->Rank, std::uint8_t(level), one.UserSocialDetail,
                                                       one.UserSocialDetail->Suid});
      }
    }
  });
  rules.On<NearpinChallengePlayerRecordReq, NearpinChallengePlayerRecordRes>([this](const auto& asked, auto& answer) {
    const auto course = courseOf(asked.Season, asked.ChallengeLevel);
    // The summary and the groups below need the course, so an unknown season or level is refused
    // before anything is read.
    if (!course) return void(answer.Result = Result::NotFoundNearpinChallengeData);
    const std::int32_t week = weekWith(asked.Season);
    const auto shots = shotsOf(asked.PlayerId, week, asked.ChallengeLevel);
    answer.Season = asked.Season;
    answer.ChallengeLevel = asked.ChallengeLevel;
    answer.UserSocialDetail = _players.CardOf(asked.PlayerId);
    answer.TotalScore = summaryOf(shots, *course, daysOf(week)).TotalScore;
    answer.Records.Emplace();
    for (const KeptNearpinShot& shot : shots) {
      // Sorts the shots by group, so that those which compete for one place in the total come
      // together.
      add((*answer.Records)[groupOf(*course, shot.Day)], NearpinChallengeRecord{shot.Day, shot.Yards, shot.Seconds});
    }
  });
}

void NearPin::answerRewards(GameRules& rules) {
  rules.On<NearpinChallengeRankRewardReq, NearpinChallengeRankRewardRes>([this](const auto&, auto& answer) {
    // Called only to turn the week: the week that has just ended must be in LastNearpin before it
    // is read.
    thisWeek();
    KeptNearpin& last = _player.Competitions.LastNearpin;
    if (last.Shots.empty()) return void(answer.Result = Result::NearpinChallengeRewardNotFound);
    // Sets the mark and looks at its old value in one step, before anything is granted. A second
    // request finds it set and gets nothing, and the turn of the week won't mail these rewards
    // again.
    if (std::exchange(last.IsRewarded, true)) {
      return void(answer.Result = Result::NearpinChallengeRewardAlreadyReceived);
    }
    for (NearpinRankReward& one : rewardsFor(last)) {
      // A level on which no row fitted the rank keeps id 0. It is still told, with its rank, but
      // nothing is granted for it.
      if (one.RewardId != 0) {
        _player.Grant({REWARD_TYPE(one.ItemType), one.ItemSubtype, one.ItemValue}, one.Item.Emplace());
      }
      add(answer.Rewards, one);
    }
    _player.TellGoods(answer);
  });
  rules.On<NearpinChallengePlayRewardReq, NearpinChallengePlayRewardRes>([this](const auto& asked, auto& answer) {
    KeptNearpin& mine = thisWeek();
    const auto row = _tables.NearpinRewards.GetDatasReward(RewardGroup, ForPlays, asked.RewardId);
    answer.RewardId = asked.RewardId;
    answer.RewardGroup = RewardGroup;
    // The start of a play reward is the number of plays it needs; an unknown id gets the same
    // refusal as too few plays.
    if (!row || mine.Plays < row->NearpinRewardStart) {
      return void(answer.Result = Result::NearpinChallengeRewardConditionWrong);
    }
    if (std::ranges::count(mine.PlayRewards, row->Id) > 0) {
      return void(answer.Result = Result::NearpinChallengeRewardAlreadyReceived);
    }
    // Kept in the week's record, where both a repeated request and untakenPlayRewards look for it.
    mine.PlayRewards.push_back(row->Id);
    answer.ItemType = row->ItemType;
    answer.ItemSubType = row->ItemSubtype;
    answer.ItemValue = row->ItemValue;
    _player.Grant({REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue}, answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// The rewards of a season: for the rank on each level, or for how many percent of all are before the player.
std::vector<NearpinRankReward> NearPin::rewardsFor(const KeptNearpin& over) {
  std::vector<NearpinRankReward> rewards;
  for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
    const auto ranks = ranksOf(over.Week, level);
    const auto players = std::int32_t(ranks.size());
    const std::int32_t rank = rankOf(ranks, _player.Id);
    if (rank == 0) continue;
    // Rounded up, so the first is never at 0 percent and the last is at 100. Rank 7 of 40 gives
    // (700 + 39) / 40 = 18. The division can't be by zero, as a rank above 0 means that the list
    // isn't empty.
    const std::int32_t percent = (rank * 100 + players - 1) / players;
    // Added before a row is looked for, so each level that was played is in the result even if no
    // row fits.
    NearpinRankReward& reward = rewards.emplace_back();
    reward.ChallengeLevel = std::int16_t(level);
    reward.Rank = rank;
    reward.RewardGroup = RewardGroup;
    const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, ForSeason, level);
    for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
      const bool isByRank = row->NearpinRankingType == ByRank;
      // Both kinds of rows share the same start and end columns; the row's type says whether they
      // hold ranks or percentages. The first row that fits ends the search, so the order of the
      // table matters when ranges overlap.
      const std::int32_t place = isByRank ? rank : percent;
      if (place < row->NearpinRewardStart || place > row->NearpinRewardEnd) continue;
      reward.RankPercent = isByRank ? 0 : std::uint8_t(percent);
      reward.RewardId = id;
      reward.ItemType = row->ItemType;
      reward.ItemSubtype = row->ItemSubtype;
      reward.ItemValue = row->ItemValue;
      break;
    }
  }
  return rewards;
}

// Checks the wish and keeps it, but takes nothing yet; PayForMatch does that. A wish made for
// another season or day is sent back to be refreshed, since the course, the hole and the free
// tries may have changed.
Result NearPin::Enter(const NearpinChallengeParameter& wish) {
  KeptNearpin& mine = thisWeek();
  const KeptTicket& tickets = _player.TicketOf(TicketKind::NearpinChallengeTicket);
  if (wish.Season != mine.Season || wish.Day != weekday()) return Result::NeedToRefreshNearpinChallenge;
  if (wish.UseBuyCount ? tickets.Count < 1 : freeTries() < 1) return Result::NearpinChallengeTicketInsufficient;
  mine.Match = wish;
  return Result::OK;
}

void NearPin::PayForMatch() {
  KeptNearpin& mine = thisWeek();
  ++mine.Plays;
  // The wish that Enter kept decides what is used up: a bought ticket or one of today's free
  // tries. Either way the play counts towards the play rewards.
  mine.Match.UseBuyCount ? --_player.TicketOf(TicketKind::NearpinChallengeTicket).Count : ++mine.UsedFreeTries;
}

// Reads the kept match as it stands, without turning the week. The rewards already taken on this
// level and day go along with it.
void NearPin::Describe(PinewickRTNetClass::ZRPlayerInfo& player) const {
  const NearpinChallengeParameter& match = _player.Competitions.Nearpin.Match;
  PinewickRTNetClass::NearpinChallengePlayerInfo& info = player.NearpinChallenge.Emplace();
  info.Day = match.Day;
  info.Level = std::int16_t(match.Level);
  info.RewardGroup = RewardGroup;
  info.RewardsReceived.Emplace();
  for (const KeptNearpinShot& shot : _player.Competitions.Nearpin.Shots) {
    if (shot.Level == match.Level && shot.Day == match.Day) info.RewardsReceived = shot.Rewards;
  }
}

// Ends a near-pin match. Each distance is rewarded once a day. A try that began in the last minute of a week counts for
// that one.
void NearPin::EndMatch(PinewickRTNetClass::ZRGameResult& result) {
  // This call may itself turn the week. Match is empty then, and the try is found in LastNearpin,
  // where the turn has moved it.
  const bool isOfThisWeek = thisWeek().Match.Season != 0;
  KeptNearpin& mine = isOfThisWeek ? _player.Competitions.Nearpin : _player.Competitions.LastNearpin;
  const NearpinChallengeParameter match = mine.Match;
  const auto course = courseOf(match.Season, match.Level);
  if (!course || match.Season != mine.Season) return;
  const float limit = float(course->NearpinLimitYard);  // the ranking only counts shots within this distance
  const float metres = result.NearpinDistance;
  auto shot = std::ranges::find_if(mine.Shots,
                                   [&](const auto& one) { return one.Level == match.Level && one.Day == match.Day; });
  // There is one shot for each level and day. A new one starts at the limit, so a try beyond the
  // limit leaves it there and only a nearer one replaces it.
  if (shot == mine.Shots.end()) shot = mine.Shots.insert(shot, {match.Level, match.Day, limit});
  // An equal distance doesn't replace the shot, so its first time stays.
  if (metres < shot->Yards) {
    shot->Yards = metres;
    shot->Seconds = float(result.playTime) / 1000;
  }
  const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, ForDistance, match.Level);
  // The table holds distances as whole thousandths with both ends included: 4.2567 becomes 4256.
  // It is this try's distance that is looked up, not the best one of the day.
  const auto thousandths = std::int32_t(metres * 1000);
  for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
    const bool isHere = thousandths >= row->NearpinRewardStart && thousandths <= row->NearpinRewardEnd;
    // A row whose reward was already taken on this level and day is passed over, and the search
    // goes on with the next. At most one reward is won by a try.
    if (!isHere || std::ranges::count(shot->Rewards, id) > 0) continue;
    shot->Rewards.push_back(id);
    auto& won = result.NearpinChallengeResult.Emplace();
    won.RewardId = id;
    won.RewardGroup = RewardGroup;
    _player.GrantWithExtraCardsApart({REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue},
                                     won.ChestItem.Emplace());
    break;
  }
}

// Sets the hole that belongs to the day of the kept match, not to the day on the clock. Without a
// course the room is left as it was.
void NearPin::Describe(PinewickRTNetClass::RsGameRoomInfo& room) {
  const NearpinChallengeParameter& match = thisWeek().Match;
  const auto course = courseOf(match.Season, match.Level);
  if (!course) return;
  const std::int32_t holes[] = {course->HoleSun, course->HoleMon, course->HoleTue, course->HoleWed,
                                course->HoleThu, course->HoleFri, course->HoleSat};
  room.HoleNo = holes[match.Day % 7];
}
