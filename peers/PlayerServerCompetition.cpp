#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <tuple>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/BattleWorld.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Codec.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/MatchRewards.hpp"

// Leagues, the challenge and near the pin. Leagues and near-pin seasons begin on Mondays. Tournaments are in
// PlayerServerTournaments.cpp.

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

constexpr std::int64_t Counting = 10 * Minute;  // the time to count results at the end of each season
// A season with the pause at its end, and that pause.
constexpr std::int64_t ChallengeTime = 30 * Day, ChallengePause = Day;
constexpr std::int64_t FreeTryEach = 4 * Hour;  // pause between two free tries of the challenge
constexpr std::int16_t RewardGroup = 1;
constexpr std::int32_t ByRank = 1;  // kind of a reward for a rank; others are for a percentage

std::uint8_t weekday() { return std::uint8_t((today() + 4) % 7); }  // 0 is Sunday

}  // namespace

void PlayerServer::answerCompetitions() {
  answerTournaments();
  answerLeagues();
  answerChallenges();
  answerNearpin();
}

void PlayerServer::tellCompetitions(UserDataLoadRes& answer) {
  tellTournament(answer);
  const KeptLeague& mine = league();
  const bool isOver = mine.Season != _players.WeeklySeason();
  const std::int32_t rank = ownLeagueRank();
  League& standing = answer.League.Emplace();
  standing.Season = LeagueSeason{_players.WeeklySeason(), secondsLeftOfWeek()};
  standing.Grade = LeagueGrade{mine.Grade, mine.Season, mine.MaxGrade};
  // A sign at home tells whether the player has risen since he saw his rank. In another season he hasn't seen any.
  standing.View = LeagueView{isOver || mine.Seen == 0 ? rank : mine.Seen};
  standing.Division = LeagueDivision{rank};
  standing.NeedGradeUpdate = isOver;
  tellChallenge(answer.Challenge.Emplace());
  const KeptNearpin& shots = nearpin();
  NearpinChallengeShortInfo& pin = answer.NearpinChallenge.Emplace();
  pin.SeasonCloseRemainSeconds = std::int32_t(secondsLeftOfWeek() - Counting);
  pin.NextSeasonOpenRemainSeconds = std::int32_t(secondsLeftOfWeek());
  pin.FreeCount = std::int16_t(freeNearpinTries());
  pin.BuyCount = std::int16_t(_player.TicketOf(TicketKind::NearpinChallengeTicket).Count);
  pin.PlayCount = std::int16_t(shots.Plays);
  pin.PlayRewardsReceived = shots.PlayRewards;
  pin.RewardGroup = RewardGroup;
}

// --- Leagues. A division ranks the gold that its players have won.

KeptLeague& PlayerServer::league() {
  KeptLeague& mine = _player.Competitions.League;
  if (mine.Season == 0) mine.Season = _players.WeeklySeason();
  return mine;
}

// What somebody wins in a week, by his zeal from 0 to 1. Most play now and then. The few who play every evening win all
// the more the higher their league, or whoever plays like them would be the first of the highest one each week.
static std::int64_t weeksGold(std::int32_t grade, double zeal) {
  const double evenings = std::pow(zeal, 4) * (grade - 1) * (grade - 1) / 40;
  return std::int64_t((9000 * grade - 6000) * zeal * (1 + evenings));
}

std::vector<LeaguePlayerRank> PlayerServer::division() {
  const KeptLeague& mine = league();
  const bool isOver = mine.Season != _players.WeeklySeason();
  const std::int64_t played = isOver ? Week : Week - secondsLeftOfWeek();
  std::vector<LeaguePlayerRank> ranks;
  for (const KeptPlayer* one : _players.Everybody()) {
    const KeptLeague& his = one->Competitions.League;
    const bool isThere = his.Season == mine.Season;
    if (!isThere && his.LastSeason != mine.Season) continue;
    if ((isThere ? his.Grade : his.LastGrade) != mine.Grade) continue;
    ranks.push_back({one->Id, isThere ? his.Gold : his.LastGold, 0, 0, _players.CardOf(one->Id)});
  }
  const auto row = _tables.Leagues.TryGetValue(mine.Grade);
  for (const Neighbour& one : Neighbour::Rivals()) {
    if (row && std::ssize(ranks) >= row->TotalPlayer) break;
    const double zeal = double((one.Id * 7919 + mine.Season * 1049) % 9000) / 9000;
    ranks.push_back({one.Id, weeksGold(mine.Grade, zeal) * played / Week / 10 * 10, 0, 0, one.Card()});
  }
  std::ranges::stable_sort(ranks, std::greater(), &LeaguePlayerRank::gold);
  for (std::size_t i = 0; i < ranks.size(); ++i) ranks[i].rank = std::int32_t(i) + 1;
  return ranks;
}

std::int32_t PlayerServer::ownLeagueRank() {
  const auto ranks = division();
  return std::ranges::find(ranks, _player.Id, &LeaguePlayerRank::suid)->rank;
}

// The league of a player. Everybody in the current player's division is in the same league.
std::int32_t PlayerServer::leagueOf(std::int64_t player) {
  if (std::ranges::count(division(), player, &LeaguePlayerRank::suid) > 0) return league().Grade;
  const Neighbour* neighbour = Neighbour::Find(player);
  return neighbour ? neighbour->League : _players.Find(player)->Competitions.League.Grade;
}

void PlayerServer::answerLeagues() {
  on<GetLeagueRankDivisionReq, GetLeagueRankDivisionRes>([this](const auto&, auto& answer) {
    answer.PlayerRank = listOf(division());
    league().Seen = ownLeagueRank();
    answer.LViewRank = LeagueView{league().Seen};
    answer.LDivisionRank = LeagueDivision{league().Seen};
  });
  on<GetLeagueRankResultReq, GetLeagueRankResultRes>([this](const auto&, auto& answer) {
    answer.PlayerRank = listOf(division());
    answer.RankDiff = LeagueResultRank{ownLeagueRank(), league().RankBeforeMatch};
    answer.LeagueGrade = league().Grade;
    answer.LeagueSeason = LeagueSeason{_players.WeeklySeason(), secondsLeftOfWeek()};
  });
  on<LeagueUpdateGradeReq, LeagueUpdateGradeRes>([this](const auto&, auto& answer) {
    KeptLeague& mine = league();
    if (mine.Season != _players.WeeklySeason()) endLeague(answer.UpdateResult.Emplace());
    answer.CurrentSeason = LeagueSeason{mine.Season, secondsLeftOfWeek()};
    answer.LastestGrade = LeagueGrade{mine.Grade, mine.Season, mine.MaxGrade};
  });
  const auto byTrophies = [this] {
    std::vector<GlobalPlayerRank> ranks;
    for (const KeptPlayer* one : _players.Everybody())
      ranks.push_back({one->Id, 0, one->TotalTrophy(), _players.CardOf(one->Id)});
    for (const Neighbour& one : Neighbour::Rivals()) ranks.push_back({one.Id, 0, one.Trophies(), one.Card()});
    std::ranges::stable_sort(ranks, std::greater(), &GlobalPlayerRank::Trophy);
    for (std::size_t i = 0; i < ranks.size(); ++i) ranks[i].Rank = std::int32_t(i) + 1;
    return ranks;
  };
  on<GetGlobalRankReq, GetGlobalRankRes>([this, byTrophies](const auto&, auto& answer) {
    const auto ranks = byTrophies();
    const std::int32_t own = std::ranges::find(ranks, _player.Id, &GlobalPlayerRank::Suid)->Rank;
    answer.AroundRanks.Emplace();
    for (const GlobalPlayerRank& one : ranks) {
      if (one.Rank <= _tables.Balance.GLOBAL_RANKING_PERSONNEL) add(answer.TopRanks, one);
      if (std::abs(one.Rank - own) <= _tables.Balance.RANKING_RANGE) answer.AroundRanks->push_back(one);
    }
  });
}

void PlayerServer::endLeague(LeagueSeasonChange& change) {
  KeptLeague& mine = league();
  const auto ranks = division();
  const std::int32_t rank = ownLeagueRank();
  change.PrevGrade = mine.Grade;
  change.Rank = rank;
  change.Ranks = listOf(ranks);
  const std::int32_t chest = _tables.LeaguePrizes.GetChestGrade(mine.Grade, rank);
  if (chest > 0) _player.Grant({REWARD_TYPE::BOX, chest, 1}, change.Reward.Emplace());
  _player.TellGoods(change);
  const auto row = _tables.Leagues.TryGetValue(mine.Grade);
  const auto next = _tables.Leagues.TryGetValue(mine.Grade + 1);
  const bool isNextOpen = next && next->LeagueOpen && _players.WeeklySeason() > next->LeagueOpenSeason;
  if (row && isNextOpen && rank <= row->Promotion) {
    ++mine.Grade;
  } else if (row && mine.Grade > 1 && rank > std::int32_t(ranks.size()) - row->Demotion) {
    --mine.Grade;
  }
  mine = {_players.WeeklySeason(), mine.Grade, std::max(mine.Grade, mine.MaxGrade), 0, 0, 0, mine.Season,
          change.PrevGrade,        mine.Gold};
  mine.Seen = ownLeagueRank();
}

// --- The challenge

std::int64_t PlayerServer::challengeTimeLeft() const {
  return ChallengeTime - (now() - _players.Begun()) % ChallengeTime;
}

// The rewards of a stage, one for each medal.
static std::array<Reward, 3> rewardsOf(const golf::TbChallenge& row) {
  return {Reward(REWARD_TYPE(row.RewardType1), row.RewardSubtype1, row.RewardValue1),
          Reward(REWARD_TYPE(row.RewardType2), row.RewardSubtype2, row.RewardValue2),
          Reward(REWARD_TYPE(row.RewardType3), row.RewardSubtype3, row.RewardValue3)};
}

KeptChallenge& PlayerServer::challenge() {
  KeptChallenge& mine = _player.Competitions.Challenge;
  const auto season = std::int32_t((now() - _players.Begun()) / ChallengeTime) + 1;
  if (mine.Season == season) return mine;
  std::vector<Reward> waiting;
  for (const ChallengeStage& stage : mine.Stages) {
    const auto row = FindRow(_tables.Stages, stage.Stage);
    if (!row) continue;
    const auto rewards = rewardsOf(*row);
    for (std::int32_t medal = stage.Rewarded; medal < stage.Mission; ++medal) {
      waiting.push_back(rewards[std::size_t(medal)]);
    }
  }
  mine = {season};
  if (!waiting.empty()) _player.Mail("CHALLENGE", waiting);
  return mine;
}

void PlayerServer::tellChallenge(Challenge& record) {
  const KeptChallenge& mine = challenge();
  const std::int64_t left = challengeTimeLeft();
  record.Current = ChallengeSeason{mine.Season, std::max<std::int64_t>(left - ChallengePause, 0)};
  if (left <= ChallengePause) record.Next = ChallengeNextOpen{mine.Season + 1, left};
  record.PlayerLastSeason = mine.Stages.empty() ? mine.Season - 1 : mine.Season;
}

ChallengeStage& PlayerServer::challengeStage(std::int32_t stage) {
  std::vector<ChallengeStage>& stages = challenge().Stages;
  const auto found = std::ranges::find(stages, stage, &ChallengeStage::Stage);
  return found == stages.end() ? stages.emplace_back(ChallengeStage{stage}) : *found;
}

void PlayerServer::answerChallenges() {
  on<ChallengePlayerInfoReq, ChallengePlayerInfoRes>([this](const auto&, auto& answer) {
    const KeptChallenge& mine = challenge();
    ChallengePlayerInfo& info = answer.Info.Emplace();
    info.RetryCount = mine.Retries;
    info.RetrySec = secondsUntil(mine.FreeTry);
    info.Stages = listOf(mine.Stages);
    info.Ticket = _player.TicketOf(TicketKind::ChallengeTicket).Count;
  });
  on<ChallengeRewardReq, ChallengeRewardRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Stages, asked.Stage);
    ChallengeStage& mine = challengeStage(asked.Stage);
    if (!row || mine.Rewarded >= mine.Mission) return void(answer.Result = Result::NotExistChallengeReward);
    const auto rewards = rewardsOf(*row);
    for (bool isFirst = true; mine.Rewarded < mine.Mission; isFirst = false) {
      Maybe<ChestItem>& goods = isFirst ? answer.Reward1 : answer.Reward2;
      _player.Grant(rewards[std::size_t(mine.Rewarded++)], goods ? *goods : goods.Emplace());
    }
    answer.Stage = mine;
    _player.TellGoods(answer);
  });
}

// Lets the player into a stage. One try is free every few hours; another one costs a ticket or, more and more, gems.
Result PlayerServer::enterChallenge(std::int32_t stage) {
  const auto row = FindRow(_tables.Stages, stage);
  const bool isClosed = challengeTimeLeft() <= ChallengePause;
  if (!row || isClosed || (stage > _tables.Stages.begin()->Key && challengeStage(stage - 1).Mission == 0)) {
    return Result::ClosedChallenge;
  }
  if (challengeStage(stage).Mission == 3) return Result::ChallegeStageCleared;
  KeptChallenge& mine = challenge();
  mine.Match = stage;
  const bool isFree = mine.FreeTry <= now() || _player.TicketOf(TicketKind::ChallengeTicket).Count > 0;
  return isFree || _player.Gem >= challengePrice() ? Result::OK : Result::LackGem;
}

std::int32_t PlayerServer::challengePrice() {
  return BalanceEx::ChallengeTicketPrice(_tables.Balance, challenge().Retries).ValueOr(0);
}

void PlayerServer::payForChallenge() {
  KeptChallenge& mine = challenge();
  KeptTicket& tickets = _player.TicketOf(TicketKind::ChallengeTicket);
  if (mine.FreeTry <= now()) {
    mine.FreeTry = now() + FreeTryEach;
    mine.Retries = 1;
  } else if (tickets.Count > 0) {
    --tickets.Count;
  } else {
    _player.Pay(challengePrice(), PriceType::Gem);
    ++mine.Retries;
  }
}

static bool isForDistance(const golf::TbMission& mission) {
  using enum PinewickRTNetClass::MissionGroup;
  return mission.MissionType == Number(GROUP_DISTANCE) || mission.MissionType == Number(GROUP_HOLE_APPROACH);
}

// Ends a match of the challenge. A harder mission that is done earns the medals before it, too.
void PlayerServer::endChallenge(PinewickRTNetClass::ZRGameResult& result) {
  const auto row = FindRow(_tables.Stages, challenge().Match);
  if (!row) return;
  const bool isHoled = result.ParResult != PinewickRTNetClass::ParResult::NOT_COMPLETE;
  ChallengeStage& mine = challengeStage(row->IdX);
  std::int32_t medal = 0;
  for (const std::int32_t index : {row->MissionIdX1, row->MissionIdX2, row->MissionIdX3}) {
    ++medal;
    const auto mission = FindRow(_tables.MatchMissions, index);
    if (!mission) continue;
    const bool isDone = isForDistance(*mission)
                            ? isHoled || result.NearpinDistance <= mission->MissionValue
                            : isHoled && float(result.ShotCount) <= float(row->Par) + mission->MissionValue;
    add(result.arrInGameMissionResult, PinewickRTNetClass::UserInGameMissionResult{index, isDone});
    if (isDone) mine.Mission = std::max(mine.Mission, medal);
  }
  // The player has these rewards at once, as the result shows them. Rewards that older matches have left are taken on
  // the stage's card.
  const auto rewards = rewardsOf(*row);
  for (ChestItem goods; mine.Rewarded < mine.Mission;) {
    _player.Grant(rewards[std::size_t(mine.Rewarded++)], goods);
  }
}

// --- Near the pin. The best shot of each group of days counts.

std::int32_t PlayerServer::nearpinSeason(std::int32_t week) const {
  std::int32_t last = 1;
  for (const auto& [index, row] : _tables.NearpinCourses) last = std::max(last, row->NearpinSeason);
  return last == 1 ? 1 : 2 + (week - 2) % (last - 1);
}

std::int32_t PlayerServer::nearpinWeek(std::int32_t season) const {
  const std::int32_t running = _players.WeeklySeason();
  return season == nearpinSeason(running) ? running : running - 1;
}

std::vector<Reward> PlayerServer::untakenPlayRewards(const KeptNearpin& over) const {
  std::vector<Reward> waiting;
  const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, 2, 0);
  for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
    if (over.Plays < row->NearpinRewardStart || std::ranges::count(over.PlayRewards, row->Id) > 0) continue;
    waiting.emplace_back(REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue);
  }
  return waiting;
}

std::vector<Reward> PlayerServer::untakenRankRewards(const KeptNearpin& over) {
  std::vector<Reward> waiting;
  for (const NearpinRankReward& one : over.IsRewarded ? std::vector<NearpinRankReward>() : nearpinRewards(over)) {
    waiting.emplace_back(REWARD_TYPE(one.ItemType), one.ItemSubtype, one.ItemValue);
  }
  return waiting;
}

KeptNearpin& PlayerServer::nearpin() {
  KeptCompetitions& kept = _player.Competitions;
  const std::int32_t week = _players.WeeklySeason();
  // An old file doesn't have the week, only the season with its courses.
  if (kept.Nearpin.Week == 0 && kept.Nearpin.Season != 0) kept.Nearpin.Week = nearpinWeek(kept.Nearpin.Season);
  if (kept.Nearpin.Week != week) {
    std::vector<Reward> forRank, forPlays;
    if (kept.Nearpin.Week != 0) {
      forRank = untakenRankRewards(kept.LastNearpin);
      kept.LastNearpin = std::exchange(kept.Nearpin, {});
      forPlays = untakenPlayRewards(kept.LastNearpin);
    }
    kept.Nearpin.Week = week;
    kept.Nearpin.Season = nearpinSeason(week);
    // Not before the new week has begun: who gets a ticket is told how many tries he has in it.
    for (const auto& rewards : {forRank, forPlays}) {
      if (!rewards.empty()) _player.Mail("NEARPIN", rewards);
    }
  }
  if (kept.Nearpin.Day != today()) {
    kept.Nearpin.Day = today();
    kept.Nearpin.UsedFreeTries = 0;
  }
  return kept.Nearpin;
}

Ptr<golf::TbNearpinChallengeCourse> PlayerServer::nearpinCourse(std::int32_t season, std::int32_t level) const {
  for (const auto& [index, row] : _tables.NearpinCourses) {
    if (row->NearpinSeason == season && row->NearpinLevel == level) return row;
  }
  return nullptr;
}

std::int32_t PlayerServer::freeNearpinTries() {
  const auto course = nearpinCourse(nearpinSeason(_players.WeeklySeason()), 1);
  return course ? std::max(course->NearpinHolePlayLimit - nearpin().UsedFreeTries, 0) : 0;
}

// A player's best shots of a week. Neighbours have one for each day that is over, and for today.
std::vector<KeptNearpinShot> PlayerServer::nearpinShots(std::int64_t player, std::int32_t week, std::int32_t level) {
  std::vector<KeptNearpinShot> shots;
  if (const KeptPlayer* const known = _players.Find(player)) {
    for (const KeptNearpin* kept : {&known->Competitions.Nearpin, &known->Competitions.LastNearpin}) {
      const auto counts = [&](const KeptNearpinShot& shot) { return kept->Week == week && shot.Level == level; };
      std::ranges::copy_if(kept->Shots, std::back_inserter(shots), counts);
    }
    return shots;
  }
  const int last = week == _players.WeeklySeason() ? (weekday() + 6) % 7 : 6;
  for (int i = 0; i <= last; ++i) {
    const std::int64_t luck = (player * 131 + week * 17 + level * 29 + i * 53) % 260;
    shots.push_back({level, std::uint8_t((i + 1) % 7), luck < 3 ? 0 : float(luck) / 10, 4 + float(player % 50) / 10});
  }
  return shots;
}

static std::int32_t groupOf(const golf::TbNearpinChallengeCourse& course, std::uint8_t day) {
  const std::int32_t groups[] = {course.NearpinSunGroup, course.NearpinMonGroup, course.NearpinTueGroup,
                                 course.NearpinWedGroup, course.NearpinThuGroup, course.NearpinFriGroup,
                                 course.NearpinSatGroup};
  return groups[day % 7];
}

static NearpinChallengeRankSummary summaryOf(const std::vector<KeptNearpinShot>& shots,
                                             const golf::TbNearpinChallengeCourse& course) {
  NearpinChallengeRankSummary sum;
  std::map<std::int32_t, float> best;
  for (std::uint8_t day = 0; day < 7; ++day) best[groupOf(course, day)] = float(course.NearpinLimitYard);
  for (const KeptNearpinShot& shot : shots) {
    float& of = best[groupOf(course, shot.Day)];
    of = std::min(of, shot.Yards);
    sum.HoleInOne += shot.Yards == 0;
    sum.SubTotalScore += shot.Yards;
    sum.TotalShotSeconds += shot.Seconds;
  }
  for (const auto& [group, metres] : best) sum.TotalScore += metres;
  return sum;
}

std::vector<NearpinChallengeRank> PlayerServer::nearpinRanks(std::int32_t week, std::int32_t level) {
  std::vector<NearpinChallengeRank> ranks;
  const auto course = nearpinCourse(nearpinSeason(week), level);
  if (!course) return ranks;
  const auto enter = [&](std::int64_t id) {
    const auto shots = nearpinShots(id, week, level);
    if (!shots.empty()) ranks.push_back({_players.CardOf(id), summaryOf(shots, *course)});
  };
  for (const KeptPlayer* one : _players.Everybody()) enter(one->Id);
  for (const Neighbour& one : Neighbour::Rivals()) enter(one.Id);
  std::ranges::stable_sort(ranks, {}, [](const NearpinChallengeRank& one) {
    return std::tuple(one.Record->TotalScore, -one.Record->HoleInOne, one.Record->SubTotalScore,
                      one.Record->TotalShotSeconds);
  });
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

constexpr std::int32_t NearpinLevels = 3;

void PlayerServer::answerNearpin() {
  on<NearpinChallengeInfoReq, NearpinChallengeInfoRes>([this](const auto&, auto& answer) {
    const KeptNearpin& mine = nearpin();
    const KeptNearpin& last = _player.Competitions.LastNearpin;
    answer.CurrentSeason = std::int16_t(mine.Season);
    answer.CurrentDay = weekday();
    answer.UpdateRemainSeconds = secondsOfToday();
    answer.SeasonCloseRemainSeconds = std::int32_t(secondsLeftOfWeek() - Counting);
    answer.NextSeasonOpenRemainSeconds = std::int32_t(secondsLeftOfWeek());
    answer.TotalPlayCount = std::int16_t(mine.Plays);
    answer.FreeTicketCount = std::int16_t(freeNearpinTries());
    answer.BuyTicketCount = std::int16_t(_player.TicketOf(TicketKind::NearpinChallengeTicket).Count);
    answer.PlayRewardReceived = mine.PlayRewards;
    answer.RewardGroup = RewardGroup;
    if (answer.SeasonCloseRemainSeconds <= 0) return void(answer.Result = Result::ClosedNearpinChallenge);
    if (!last.Shots.empty() && !last.IsRewarded) {
      return void(answer.Result = Result::NeedToReceiveNearpinChallengeRankReward);
    }
    answer.LevelInfos.Emplace();
    for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
      NearpinChallengeLevelInfo info{level, rankOf(nearpinRanks(mine.Week, level), _player.Id)};
      info.DayInfos.Emplace();
      const auto course = nearpinCourse(mine.Season, level);
      for (const KeptNearpinShot& shot : nearpinShots(_player.Id, mine.Week, level)) {
        const bool isNear = !course || shot.Yards < float(course->NearpinLimitYard);
        info.DayInfos->Add(shot.Day, NearpinChallengeDayInfo{shot.Day, isNear ? shot.Yards : -1, shot.Rewards});
      }
      answer.LevelInfos->Add(level, info);
    }
  });
  on<NearpinChallengeRanksReq, NearpinChallengeRanksRes>([this](const auto& asked, auto& answer) {
    const auto ranks = nearpinRanks(nearpinWeek(asked.Season), asked.ChallengeLevel);
    answer.TotalPlayerCount = std::int32_t(ranks.size());
    answer.Ranks = listOf(ranks);
  });
  on<NearpinChallengeBestPlayersReq, NearpinChallengeBestPlayersRes>([this](const auto& asked, auto& answer) {
    constexpr std::int32_t shown = 3;
    for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
      for (const NearpinChallengeRank& one : nearpinRanks(nearpinWeek(asked.Season), level)) {
        if (one.Record->Rank > shown) break;
        add(answer.Players, NearpinChallengeBestPlayer{one.Record->Rank, std::uint8_t(level), one.UserSocialDetail,
                                                       one.UserSocialDetail->Suid});
      }
    }
  });
  on<NearpinChallengePlayerRecordReq, NearpinChallengePlayerRecordRes>([this](const auto& asked, auto& answer) {
    const auto course = nearpinCourse(asked.Season, asked.ChallengeLevel);
    if (!course) return void(answer.Result = Result::NotFoundNearpinChallengeData);
    const auto shots = nearpinShots(asked.PlayerId, nearpinWeek(asked.Season), asked.ChallengeLevel);
    answer.Season = asked.Season;
    answer.ChallengeLevel = asked.ChallengeLevel;
    answer.UserSocialDetail = _players.CardOf(asked.PlayerId);
    answer.TotalScore = summaryOf(shots, *course).TotalScore;
    answer.Records.Emplace();
    for (const KeptNearpinShot& shot : shots) {
      add((*answer.Records)[groupOf(*course, shot.Day)], NearpinChallengeRecord{shot.Day, shot.Yards, shot.Seconds});
    }
  });
  on<NearpinChallengeRankRewardReq, NearpinChallengeRankRewardRes>([this](const auto&, auto& answer) {
    nearpin();
    KeptNearpin& last = _player.Competitions.LastNearpin;
    if (last.Shots.empty()) return void(answer.Result = Result::NearpinChallengeRewardNotFound);
    if (std::exchange(last.IsRewarded, true)) {
      return void(answer.Result = Result::NearpinChallengeRewardAlreadyReceived);
    }
    for (NearpinRankReward& one : nearpinRewards(last)) {
      if (one.RewardId != 0) {
        _player.Grant({REWARD_TYPE(one.ItemType), one.ItemSubtype, one.ItemValue}, one.Item.Emplace());
      }
      add(answer.Rewards, one);
    }
    _player.TellGoods(answer);
  });
  on<NearpinChallengePlayRewardReq, NearpinChallengePlayRewardRes>([this](const auto& asked, auto& answer) {
    KeptNearpin& mine = nearpin();
    const auto row = _tables.NearpinRewards.GetDatasReward(RewardGroup, 2, asked.RewardId);
    answer.RewardId = asked.RewardId;
    answer.RewardGroup = RewardGroup;
    if (!row || mine.Plays < row->NearpinRewardStart) {
      return void(answer.Result = Result::NearpinChallengeRewardConditionWrong);
    }
    if (std::ranges::count(mine.PlayRewards, row->Id) > 0) {
      return void(answer.Result = Result::NearpinChallengeRewardAlreadyReceived);
    }
    mine.PlayRewards.push_back(row->Id);
    answer.ItemType = row->ItemType;
    answer.ItemSubType = row->ItemSubtype;
    answer.ItemValue = row->ItemValue;
    _player.Grant({REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue}, answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// The rewards of a season: for the rank on each level, or for how many percent of all are before the player.
std::vector<NearpinRankReward> PlayerServer::nearpinRewards(const KeptNearpin& over) {
  std::vector<NearpinRankReward> rewards;
  for (std::int32_t level = 1; level <= NearpinLevels; ++level) {
    const auto ranks = nearpinRanks(over.Week, level);
    const auto players = std::int32_t(ranks.size());
    const std::int32_t rank = rankOf(ranks, _player.Id);
    if (rank == 0) continue;
    const std::int32_t percent = (rank * 100 + players - 1) / players;
    NearpinRankReward& reward = rewards.emplace_back();
    reward.ChallengeLevel = std::int16_t(level);
    reward.Rank = rank;
    reward.RewardGroup = RewardGroup;
    const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, 1, level);
    for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
      const bool isByRank = row->NearpinRankingType == ByRank;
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

Result PlayerServer::enterNearpin(const NearpinChallengeParameter& wish) {
  KeptNearpin& mine = nearpin();
  const KeptTicket& tickets = _player.TicketOf(TicketKind::NearpinChallengeTicket);
  if (wish.Season != mine.Season || wish.Day != weekday()) return Result::NeedToRefreshNearpinChallenge;
  if (wish.UseBuyCount ? tickets.Count < 1 : freeNearpinTries() < 1) return Result::NearpinChallengeTicketInsufficient;
  mine.Match = wish;
  return Result::OK;
}

void PlayerServer::payForNearpin() {
  KeptNearpin& mine = nearpin();
  ++mine.Plays;
  mine.Match.UseBuyCount ? --_player.TicketOf(TicketKind::NearpinChallengeTicket).Count : ++mine.UsedFreeTries;
}

void PlayerServer::describeNearpin(PinewickRTNetClass::ZRPlayerInfo& player) const {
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

// Ends a near-pin match. Each distance is rewarded once a day.
void PlayerServer::endNearpin(PinewickRTNetClass::ZRGameResult& result) {
  KeptNearpin& mine = nearpin();
  const NearpinChallengeParameter match = mine.Match;
  const auto course = nearpinCourse(match.Season, match.Level);
  if (!course || match.Season != mine.Season) return;
  const float limit = float(course->NearpinLimitYard);  // the ranking only counts shots within this distance
  const float metres = result.NearpinDistance;
  auto shot = std::ranges::find_if(mine.Shots,
                                   [&](const auto& one) { return one.Level == match.Level && one.Day == match.Day; });
  if (shot == mine.Shots.end()) shot = mine.Shots.insert(shot, {match.Level, match.Day, limit});
  if (metres < shot->Yards) {
    shot->Yards = metres;
    shot->Seconds = float(result.playTime) / 1000;
  }
  const auto* rows = _tables.NearpinRewards.GetDatas(RewardGroup, 3, match.Level);
  const auto thousandths = std::int32_t(metres * 1000);
  for (const auto& [id, row] : rows ? *rows : Table<golf::TbNearpinChallengeReward>()) {
    const bool isHere = thousandths >= row->NearpinRewardStart && thousandths <= row->NearpinRewardEnd;
    if (!isHere || std::ranges::count(shot->Rewards, id) > 0) continue;
    shot->Rewards.push_back(id);
    auto& won = result.NearpinChallengeResult.Emplace();
    won.RewardId = id;
    won.RewardGroup = RewardGroup;
    _player.Grant({REWARD_TYPE(row->ItemType), row->ItemSubtype, row->ItemValue}, won.ChestItem.Emplace());
    break;
  }
}

// --- Matches

Result PlayerServer::enterCompetition(const BattleConnectReq& asked) {
  if (IsTournament(asked.GameMode)) return enterTournament();
  if (asked.GameMode == ZRGameMode::CHALLENGE) return enterChallenge(asked.ChallengeStage);
  if (!IsNearPinChallenge(asked.GameMode) || !asked.Parameters) return Result::OK;
  return enterNearpin(Decode<NearpinChallengeParameter>(*asked.Parameters));
}

// Takes the price of a competition once the match begins: until then the player may still leave.
void PlayerServer::payForCompetition() {
  if (_player.Mode == ZRGameMode::CHALLENGE) payForChallenge();
  if (IsNearPinChallenge(_player.Mode)) payForNearpin();
}

// Gives the player his stars. Tournaments have stars of their own; there a better place brings more.
void PlayerServer::takeStars(PinewickRTNetClass::ZRGameResult& result) {
  if (!IsTournament(_player.Mode))
    return void(_player.StarOf(TourOfRewards(_player.Tour)).Amount += result.TourStarPoint);
  const golf::tb_Balance& balance = _tables.Balance;
  const std::int32_t stars[] = {balance.TOURNAMENT_1ST_STAR_POINT, balance.TOURNAMENT_2ND_STAR_POINT,
                                balance.TOURNAMENT_3RD_STAR_POINT, balance.TOURNAMENT_4TH_STAR_POINT};
  const bool isPlaced = result.rank >= 1 && result.rank <= std::size(stars) && !result.retire;
  result.TourStarPoint = isPlaced ? stars[result.rank - 1] : 0;
  tournament().Stars += result.TourStarPoint;
}

void PlayerServer::endCompetition(PinewickRTNetClass::ZRGameResult& result) {
  if (_player.Mode == ZRGameMode::CHALLENGE) endChallenge(result);
  if (IsNearPinChallenge(_player.Mode)) endNearpin(result);
  KeptLeague& mine = league();
  mine.RankBeforeMatch = ownLeagueRank();
  mine.Gold += result.RewardGold;
}

BattleWorld::Rules PlayerServer::Describe(PinewickRTNetClass::RsGameRoomInfo& room, const RoomRules& usual) {
  golf::TbChallenge stage;
  Ptr<golf::TbMission> mission;
  std::size_t medal = 0;
  float mercy = 0;
  {
    const std::scoped_lock lock(_lock);
    if (!room.arrPlayerInfo.OrEmpty().empty()) serve(room.arrPlayerInfo->front().OrEmpty().UserUID);
    constexpr float matchesToLearn = 6;
    mercy = std::max(0.0f, 1 - float(_player.Results.TotalGame) / matchesToLearn);
    if (room.byGameMode == ZRGameMode::CHALLENGE) {
      const auto row = FindRow(_tables.Stages, _player.Competitions.Challenge.Match);
      if (row) stage = *row;
      room.ChallengeStageIdx = stage.IdX;
      room.HoleNo = stage.HoleIdX;
      const std::vector<ChallengeStage>& mine = _player.Competitions.Challenge.Stages;
      const auto known = std::ranges::find(mine, stage.IdX, &ChallengeStage::Stage);
      medal = known == mine.end() ? 0 : std::size_t(std::clamp(known->Mission, 0, 2));
      const std::int32_t missions[] = {stage.MissionIdX1, stage.MissionIdX2, stage.MissionIdX3};
      mission = FindRow(_tables.MatchMissions, missions[medal]);
    } else if (IsNearPinChallenge(room.byGameMode)) {
      const NearpinChallengeParameter& match = nearpin().Match;
      const auto course = nearpinCourse(match.Season, match.Level);
      if (course) {
        const std::int32_t holes[] = {course->HoleSun, course->HoleMon, course->HoleTue, course->HoleWed,
                                      course->HoleThu, course->HoleFri, course->HoleSat};
        room.HoleNo = holes[match.Day % 7];
      }
    }
  }
  BattleWorld::Rules rules = usual(room);
  rules.Mercy = mercy;
  if (stage.IdX == 0) return rules;
  const std::int32_t shots[] = {stage.MaxShotCount1, stage.MaxShotCount2, stage.MaxShotCount3};
  rules.MostShots = mission && isForDistance(*mission) ? 1 : shots[medal];
  rules.LeastWind = stage.WindMin;
  rules.MostWind = stage.WindMax;
  return rules;
}
