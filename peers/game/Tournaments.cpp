/*
 * Runs seasons of five stages, a day each, and works out rankings, promotion, prizes and star
 * rewards from them. Rankings aren't stored: ranksOf builds them anew from the kept holes of
 * players and from neighbours' scores, which are drawn from a seed. Who is in a later stage
 * follows from the ranking of an earlier one, so isInStage, hasPassed and ranksOf call each other
 * down to a preliminary round. Mine hands out the player's own record after moving a finished
 * season aside. For a match, Enter notes the stage, EndHole adds holes and TakeStars adds stars.
 */
#include "peers/game/Tournaments.hpp"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>

#include "engine/maths/Random.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Codec.hpp"
#include "tables/lookups/BalanceEx.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

struct Stage {
  TournamentStepType Step;
  std::uint8_t Round;  // round of the preliminary
};
// In order of play, so the index is also the day of the season. The preliminary rounds are
// alternatives: a player is in the one he joined last. Round r has index r - 1, on which code
// below relies.
constexpr Stage Stages[] = {{TournamentStepType::Preliminary, 1},
                            {TournamentStepType::Preliminary, 2},
                            {TournamentStepType::Preliminary, 3},
                            {TournamentStepType::SemiFinal, 1},
                            {TournamentStepType::Final, 1}};
constexpr std::size_t SemiFinal = 3;

constexpr std::int64_t SeasonTime = std::int64_t(std::size(Stages)) * Day;
constexpr std::int64_t Counting = 10 * Minute;  // the time to count results at the end of each stage
constexpr std::int16_t RewardGroup = 1;
constexpr std::size_t Winners = 3;  // winners of whom everybody hears

// Adds a hole to the figures of a step in a player's rank.
void addHole(TournamentPlayerRank& rank, TournamentStepType step, std::int32_t overPar) {
  // The figures count strokes over par: a hole at -2 lowers shots by 2 and raises holes and eagles
  // by 1. The step chooses which four counters are passed in.
  const auto add = [&](std::int32_t& shots, std::int32_t& holes, std::int32_t& albatrosses, std::int32_t& eagles) {
    shots += overPar;
    ++holes;
    albatrosses += overPar == -3;
    eagles += overPar == -2;
  };
  switch (step) {
    case TournamentStepType::Preliminary:
      return add(rank.QualifyingShotCount, rank.QualifyingHole, rank.QualifyingAlbatross, rank.QualifyingEagle);
    case TournamentStepType::SemiFinal:
      return add(rank.OpeningShotCount, rank.OpeningHole, rank.OpeningAlbatross, rank.OpeningEagle);
    default:
      return add(rank.FinalShotCount, rank.FinalHole, rank.FinalAlbatross, rank.FinalEagle);
  }
}

// How a neighbour plays a hole, over par. The two highest grades have better players: their score is the best of
// several. The grade is 0 in the pre-season.
std::int32_t neighbourScore(std::int64_t player, std::int32_t season, std::uint8_t grade, std::size_t stage,
                            std::int32_t hole) {
  static constexpr std::int32_t scores[] = {-1, 0, 1, 0, -1, 1, 0, -2, 2, 0, 1};
  // The seed holds player, season, stage and hole as decimal fields, so that a ranking built again
  // has the same scores. Player 7, season 12, stage 3 and hole 5 give 70012305. To keep the fields
  // apart, the season must stay below 10,000, the stage below 10 and the hole below 100.
  Random luck(std::uint64_t(((player * 10'000 + season) * 10 + std::int64_t(stage)) * 100 + hole));
  const auto draw = [&luck] { return scores[luck.Range(0, std::int32_t(std::size(scores)))]; };
  std::int32_t score = draw();
  // Grades up to 2 draw once, grade 3 twice, grade 4 three times, and the lowest score stays.
  for (int more = grade - 2; more > 0; --more) score = std::min(score, draw());
  return score;
}

// Sorts players by their strokes; the fewest win. Players with too few holes come after all others.
void order(std::vector<TournamentPlayerRank>& ranks, std::int32_t neededHoles, bool isPreSeason) {
  // The smallest tuple wins. False sorts before true, which puts players with enough holes first;
  // counts of which more is better are negated. Equal strokes are decided by holes, albatrosses
  // and eagles of the final, then by the figures of the semi-final, then by those of the
  // preliminary.
  const auto place = [=](const TournamentPlayerRank& rank) {
    const std::int32_t holes = GetStepHole(rank, isPreSeason);
    return std::tuple(holes < neededHoles, GetStepShotCount(rank, isPreSeason), -rank.FinalHole, -rank.FinalAlbatross,
                      -rank.FinalEagle, rank.OpeningShotCount, -rank.OpeningHole, -rank.OpeningAlbatross,
                      -rank.OpeningEagle, rank.QualifyingShotCount, -rank.QualifyingHole, -rank.QualifyingAlbatross,
                      -rank.QualifyingEagle);
  };
  std::ranges::stable_sort(ranks, {}, place);
  for (std::size_t i = 0; i < ranks.size(); ++i) {
    // The entry above already has its numbers. Equal tuples share a Rank and the next one skips:
    // A, A, B get 1, 1, 3. RoundRank is shared on equal strokes alone, so players may differ in
    // Rank and still have the same RoundRank.
    const TournamentPlayerRank* above = i > 0 ? &ranks[i - 1] : nullptr;
    const auto after = std::int32_t(i) + 1;
    ranks[i].Rank = above && place(*above) == place(ranks[i]) ? above->Rank : after;
    const bool isTie = above && GetStepShotCount(*above, isPreSeason) == GetStepShotCount(ranks[i], isPreSeason);
    ranks[i].RoundRank = isTie ? above->RoundRank : after;
  }
}

// Null if the player isn't in the ranking. The pointer leads into the vector, so callers keep the
// ranking in a local while they use it.
TournamentPlayerRank* rankOf(std::vector<TournamentPlayerRank>& ranks, std::int64_t player) {
  const auto found = std::ranges::find(ranks, player, &TournamentPlayerRank::Suid);
  return found == ranks.end() ? nullptr : &*found;
}

std::int32_t better(const Maybe<std::int32_t>& best, std::int32_t score) {
  return std::min(best.ValueOr(score), score);
}

// What a player has played in a season; null for nothing.
const KeptTournament* playedBy(const KeptPlayer& player, std::int32_t season) {
  // Both records have to be looked at: Mine moves on just its own player's record, so someone who
  // hasn't been back may still have a past season in Tournament.
  const KeptCompetitions& kept = player.Competitions;
  return kept.Tournament.Season == season       ? &kept.Tournament
         : kept.LastTournament.Season == season ? &kept.LastTournament
                                                : nullptr;
}

}  // namespace

// --- The calendar

std::int32_t Tournaments::Season() const {
  // At 12 days after the beginning, 12 / 5 gives 2, so season 4 is running; the remainder of 2
  // makes it stage 2, the third preliminary round.
  return std::int32_t((now() - _players.Begun()) / SeasonTime) + 2;  // one season was over when the first player came
}

std::size_t Tournaments::runningStage() const { return std::size_t((now() - _players.Begun()) % SeasonTime / Day); }

// True in the last ten minutes of a stage. The pre-season goes on through the semi-final and the
// final, so its players aren't stopped between the two, but are at the end of the season.
bool Tournaments::isCounting() {
  const bool isLast = runningStage() + 1 == std::size(Stages);
  return (now() - _players.Begun()) % Day >= Day - Counting && (isLast || !isPreSeason());
}

// While the last results are counted the next season's balls are sold already.
std::int32_t Tournaments::SoldSeason() const {
  return std::int32_t((now() + Counting - _players.Begun()) / SeasonTime) + 2;
}
// Season s ends s - 1 season lengths after the beginning: season 4 after 15 days, less the ten
// minutes of counting. At that moment SoldSeason moves on. In the shop, purchases of tour deals
// that come again count anew from then.
std::int64_t Tournaments::EndOfSoldSeason() const {
  return _players.Begun() + (SoldSeason() - 1) * SeasonTime - Counting;
}

// Changes the package table itself, so it has to run before a package is read, as in Shop::sell.
// Without a row for the season the packages stay as they are.
void Tournaments::PackSeasonBalls() const {
  if (const auto row = FindRow(_tables.TournamentNames, SoldSeason())) _tables.Packages.SetSeasonBalls(*row);
}

// The change of season happens here, at the first call after it, so code that needs an up-to-date
// LastTournament must call Mine before. A record with Season 0 hasn't been joined in and stays
// where it is. The reference leads to the same object before and after a change, but its content
// is replaced.
KeptTournament& Tournaments::Mine() {
  KeptCompetitions& kept = _player.Competitions;
  if (Season() != kept.Tournament.Season && kept.Tournament.Season != 0) {
    // The outcome has to be taken while LastTournament is still in place, as ranksOf finds the
    // record through playedBy. outcomeOf must not call Mine: Season still differs here, and the
    // change would start again.
    if (const auto past = outcomeOf(_player.Id, kept.LastTournament)) kept.PastTournaments.push_back(*past);
    kept.LastTournament = std::exchange(kept.Tournament, {});
    mailStarRewards(kept.LastTournament);
  }
  return kept.Tournament;
}

void Tournaments::mailStarRewards(const KeptTournament& over) {
  const std::uint8_t grade = over.Grade != 0 ? over.Grade : over.PreGrade;
  std::vector<Reward> waiting;
  const auto collect = [&](std::int32_t shopItem, const Rows<golf::TbTournamentReward>* rewards) {
    for (const auto& row : rewards ? *rewards : Rows<golf::TbTournamentReward>()) {
      // A reward is known by shop item and stars together, with item 0 for the free ones. With 50
      // stars, an untaken reward for 40 is mailed and one for 60 is not.
      const bool isTaken = std::ranges::count(over.StarRewards, KeptStarReward{shopItem, row->RequireStarCnt}) > 0;
      if (isTaken || over.Stars < row->RequireStarCnt) continue;
      waiting.emplace_back(REWARD_TYPE(row->RewardType), row->RewardSubType, row->RewardValue);
    }
  };
  collect(0, _tables.StarRewards.GetTournamentFreeRewards(RewardGroup, grade));
  for (const std::int32_t bought : over.Bought) {
    collect(bought, _tables.StarRewards.GetTournamentSpecialRewards(RewardGroup, grade));
  }
  if (!waiting.empty()) _player.Mail("TOURNAMENT", waiting);
}

// --- The ranking

// The grade in which a neighbour plays: the highest that his league opens; 0 while tournaments are closed to him.
std::uint8_t Tournaments::gradeOf(const Neighbour& one) const {
  const golf::tb_Balance& balance = _tables.Balance;
  if (_tables.HighestTour(one.FirstTrophies) < balance.MODE_TOURNAMENT_OPEN_TOUR_INDEX) return 0;
  std::uint8_t highest = 0;
  for (std::uint8_t grade = 1; grade < Number(TournamentGradeType::NextMax); ++grade) {
    if (one.League >= *BalanceEx::TournamentLeague(balance, TournamentGradeType(grade))) highest = grade;
  }
  return highest;
}

std::vector<const Neighbour*> Tournaments::neighboursIn(std::uint8_t grade) const {
  constexpr std::size_t most = 99;  // with the player there are a hundred
  std::vector<const Neighbour*> neighbours;
  if (grade == 0) return neighbours;  // those who can't play yet
  for (const Neighbour& one : Neighbour::Entrants()) {
    if (neighbours.size() < most && gradeOf(one) == grade) neighbours.push_back(&one);
  }
  return neighbours;
}

TournamentPlayerRank Tournaments::newRank(std::int64_t player, std::uint8_t grade, std::size_t stage) {
  TournamentPlayerRank rank;
  rank.Suid = player;
  rank.Grade = grade;
  rank.Step = Number(Stages[stage].Step);
  rank.Round = Stages[stage].Round;
  rank.UserDetail = _players.CardOf(player);
  return rank;
}

// From the semi-final on, this first builds the ranking of the stage before, down to the third
// preliminary round, to see which neighbours go on. Kept players are checked through isInStage
// instead, as they may have passed in an earlier round. The recursion ends because it asks for
// lower stages until it reaches a preliminary one.
std::vector<TournamentPlayerRank> Tournaments::ranksOf(std::int32_t season, std::uint8_t grade, std::size_t stage) {
  const TbTournamentEx& rules = _tables.Tournament;
  const auto [step, round] = Stages[stage];
  std::vector<TournamentPlayerRank> ranks;
  const std::vector<TournamentPlayerRank> before =
      stage < SemiFinal ? std::vector<TournamentPlayerRank>() : ranksOf(season, grade, stage - 1);
  // Preliminary rounds take in all chosen neighbours. Later, the rank in the stage before decides:
  // with a promotion number of 20, rank 20 goes on and rank 21 doesn't.
  const auto goesOn = [&](std::int64_t id) {
    return stage < SemiFinal || std::ranges::any_of(before, [&](const auto& rank) {
             return rank.Suid == id && rank.Rank <= rules.GetTournamentPromotionUserNum(rank.Step);
           });
  };
  for (const Neighbour* one : neighboursIn(grade)) {
    if (!goesOn(one->Id)) continue;
    TournamentPlayerRank& rank = ranks.emplace_back(newRank(one->Id, grade, stage));
    // Gives a neighbour the holes of his way here: stage 1 has just its own, the final those of
    // stages 2, 3 and 4.
    for (std::size_t i = std::min(stage, SemiFinal - 1); i <= stage; ++i) {
      const std::int32_t holes = rules.GetTournamentHoleCountByStep(Number(Stages[i].Step));
      for (std::int32_t hole = 0; hole < holes; ++hole) {
        addHole(rank, Stages[i].Step, neighbourScore(one->Id, season, grade, i, hole));
      }
    }
  }
  for (const KeptPlayer* one : _players.Everybody()) {
    const KeptTournament* const his = playedBy(*one, season);
    if (his == nullptr || his->Grade != grade || !isInStage(one->Id, *his, stage)) continue;
    TournamentPlayerRank& rank = ranks.emplace_back(newRank(one->Id, grade, stage));
    for (const TournamentRoundResult& hole : his->Results) {
      // The numbers of the steps must rise in order of play. Earlier steps count whatever their
      // round, the step of this stage for its own round alone. Later holes are left out, so a past
      // stage can be ranked again.
      const bool counts = hole.Step < Number(step) || (hole.Step == Number(step) && hole.Round == round);
      if (counts) addHole(rank, TournamentStepType(hole.Step), hole.ParResult);
    }
  }
  order(ranks, rules.GetTournamentMinPlayRoundNum(Number(step)), false);
  return ranks;
}

// Whether there is a pre-season: for everybody else, while the semi-final and the final are played.
bool Tournaments::isPreSeason() {
  // Before the semi-final the player's record isn't looked at. A player who fails in the
  // semi-final gets into the pre-season on the day of the final.
  return runningStage() >= SemiFinal && !isInStage(_player.Id, Mine(), runningStage());
}

std::uint8_t Tournaments::runningGrade() { return isPreSeason() ? Mine().PreGrade : Mine().Grade; }

// The ranking of the pre-season. Its holes are counted like those of a final.
std::vector<TournamentPlayerRank> Tournaments::preSeasonRanks(std::int32_t season, std::uint8_t grade,
                                                              std::size_t stage) {
  const std::int32_t step = Number(Stages[stage].Step);
  std::vector<TournamentPlayerRank> ranks;
  for (const Neighbour* one : neighboursIn(grade)) {
    TournamentPlayerRank& rank = ranks.emplace_back(newRank(one->Id, grade, stage));
    for (std::int32_t hole = 0; hole < _tables.Tournament.GetTournamentHoleCountByStep(step); ++hole) {
      // Grade 0 means a single draw, and the stage number 5, one past the last, gives other seeds
      // than the regular stages have.
      addHole(rank, TournamentStepType::Final, neighbourScore(one->Id, season, 0, std::size(Stages), hole));
    }
  }
  for (const KeptPlayer* one : _players.Everybody()) {
    const KeptTournament* const his = playedBy(*one, season);
    if (his == nullptr || his->PreGrade != grade) continue;
    TournamentPlayerRank& rank = ranks.emplace_back(newRank(one->Id, grade, stage));
    for (const TournamentRoundResult& hole : his->PreResults) {
      addHole(rank, TournamentStepType::Final, hole.ParResult);
    }
  }
  order(ranks, _tables.Tournament.GetTournamentMinPlayRoundNum(step), true);
  return ranks;
}

// Enough holes are asked for as well as the rank, because in a short list a player without holes
// could be within the promotion number. The rank is dereferenced unchecked: his must be the record
// that playedBy finds for the season, so that ranksOf lists the player.
bool Tournaments::hasPassed(std::int64_t player, const KeptTournament& his, std::size_t stage) {
  if (!isInStage(player, his, stage)) return false;
  auto ranks = ranksOf(his.Season, his.Grade, stage);
  const TournamentPlayerRank& own = *rankOf(ranks, player);
  return GetStepHole(own, false) >= _tables.Tournament.GetTournamentMinPlayRoundNum(own.Step) &&
         own.Rank <= _tables.Tournament.GetTournamentPromotionUserNum(own.Step);
}

// The semi-final asks for a pass in the preliminary round joined last, the final for a pass in the
// semi-final. Round - 1 needs a Round of at least 1, which a join sets together with Grade; Grade
// 0 is turned away before.
bool Tournaments::isInStage(std::int64_t player, const KeptTournament& his, std::size_t stage) {
  if (his.Grade == 0) return false;
  if (stage < SemiFinal) return his.Round == Stages[stage].Round;
  return hasPassed(player, his, stage == SemiFinal ? std::size_t(his.Round - 1) : stage - 1);
}

// The stage that a player sees. If he is out, or waits for the next step, it is his last one, and how that has ended.
std::size_t Tournaments::shownStage(const KeptTournament& mine) {
  // Ends at 0 even for a player who isn't in that stage, so a caller that needs him in it has to
  // ask isInStage again.
  std::size_t stage = runningStage();
  while (stage > 0 && !isInStage(_player.Id, mine, stage)) --stage;
  return stage;
}

// The last step that a player plays, or has played, in the season; 0 for none.
std::uint8_t Tournaments::reachedStep(const KeptTournament& mine) {
  if (mine.Grade == 0) return 0;
  std::uint8_t step = Number(TournamentStepType::Preliminary);
  // Stages still to come aren't asked, as their entrants would follow from unfinished results.
  // Reset also uses the step as an index into Resets.
  for (std::size_t stage = SemiFinal; stage <= runningStage(); ++stage) {
    if (isInStage(_player.Id, mine, stage)) step = std::uint8_t(Number(Stages[stage].Step));
  }
  return step;
}

// --- What the player is told

// How the last stage that is over has ended for the player.
Maybe<TournamentPass> Tournaments::LastPass() {
  const KeptTournament& mine = Mine();
  // Looks for the latest stage before the running one that the player was in, as the running one
  // has no final result yet. On the day of the final, someone who was just in stage 0 stops the
  // loop at 1, and the decrement below makes it 0. If the loop reaches 0, nothing is over for him.
  std::size_t stage = runningStage();
  while (stage > 0 && !isInStage(_player.Id, mine, stage - 1)) --stage;
  if (stage-- == 0) return {};
  auto ranks = ranksOf(mine.Season, mine.Grade, stage);
  const TournamentPlayerRank& own = *rankOf(ranks, _player.Id);
  return TournamentPass{hasPassed(_player.Id, mine, stage),
                        own.Rank,
                        _tables.Tournament.GetTournamentPromotionUserNum(own.Step),
                        Season(),
                        std::uint8_t(own.Step),
                        Stages[stage].Round};
}

void Tournaments::Tell(UserDataLoadRes& answer) {
  const std::int32_t season = Season();
  // Seconds from now to the start of the season, so 0 or less. At 12 days after the beginning,
  // season 4 has been open since day 10, which gives -2 days; stage 2 then opens at 0 and closes
  // in 23 hours and 50 minutes.
  const std::int64_t opened = _players.Begun() + (season - 2) * SeasonTime - now();
  const KeptTournament& mine = Mine();
  Tournament& record = answer.Tournament.Emplace();
  for (std::size_t i = 0; i < std::size(Stages); ++i) {
    const std::int64_t opens = opened + std::int64_t(i) * Day, closes = opens + Day - Counting;
    // With 0 seconds left a stage still counts as the running one.
    add(record.Current, TournamentSeason{season, std::uint8_t(Number(Stages[i].Step)), Stages[i].Round,
                                         closes == 0 ? -1 : closes, opens});
  }
  record.Next = TournamentNextOpen{season + 1, opened + SeasonTime};
  TournamentGrade& grade = record.Grade.Emplace();
  std::string resets;
  for (const std::int32_t count : mine.Resets) resets += (resets.empty() ? "" : "|") + std::to_string(count);
  grade.RoundReset = resets;
  const std::size_t current = runningStage();
  if (mine.Grade != 0) {
    grade.Season = season;
    grade.Grade = mine.Grade;
    grade.Round = mine.Round;
    grade.Step = reachedStep(mine);
  }
  if (isPreSeason()) {
    // One entry covers both days: it opens three days into the season and closes ten minutes
    // before the season's end.
    const std::int64_t closes = opened + SeasonTime;
    record.PreSeason = TournamentSeason{season, std::uint8_t(Number(Stages[current].Step)), 1, closes - Counting,
                                        opened + std::int64_t(SemiFinal) * Day};
    grade.PreGrade = mine.PreGrade;
  }
  record.PassTournament = LastPass();
  const KeptTournament& last = _player.Competitions.LastTournament;
  answer.HasTournamentReward = isRewardDue(last, false) || isRewardDue(last, true);
}

// Whether a season's reward is still to be shown. A player who was sent into a pre-season and hasn't played it hears no
// more of it.
bool Tournaments::isRewardDue(const KeptTournament& last, bool isPreSeason) {
  return isPreSeason ? last.PreGrade != 0 && !last.PreResults.empty() && !last.IsPreRewarded
                     : last.Grade != 0 && !last.IsRewarded;
}

// Fills in how the last season has ended for the player, with the prize for his rank.
void Tournaments::tellReward(TournamentRewardSeason& season, bool isPreSeason) {
  const KeptTournament& last = _player.Competitions.LastTournament;
  // A pre-season is ranked as the last stage. For a regular season the loop goes back to the last
  // stage that the player was in; as a Grade other than 0 puts him at least in his preliminary
  // round, rankOf finds him there.
  std::size_t stage = std::size(Stages) - 1;
  while (!isPreSeason && stage > 0 && !isInStage(_player.Id, last, stage)) --stage;
  const std::uint8_t grade = isPreSeason ? last.PreGrade : last.Grade;
  auto ranks = isPreSeason ? preSeasonRanks(last.Season, grade, stage) : ranksOf(last.Season, grade, stage);
  const TournamentPlayerRank& own = *rankOf(ranks, _player.Id);
  const std::int32_t step = isPreSeason ? 0 : own.Step;  // a pre-season has no medals
  season = {last.Season, grade, step, own.Round, isPreSeason, own, {}, listOf(ranks)};
  const auto* prizes = _tables.TournamentPrizes.GetRewardDataByGrade(TournamentGradeType(grade), isPreSeason);
  const bool hasPlayed = GetStepHole(own, isPreSeason) >= _tables.Tournament.GetTournamentMinPlayRoundNum(own.Step);
  const bool isFinal = stage + 1 == std::size(Stages);
  // The ranking is told in any case, but a prize needs the last stage, enough holes and a rank
  // that the table has. Rank 1 takes entry 0.
  if (!isFinal || !hasPlayed || !prizes || std::size_t(own.Rank) > prizes->size()) return;
  const golf::TbTournamentChest& prize = *(*prizes)[std::size_t(own.Rank) - 1];
  _book.Earn(_player.Id, prize.ClanPoint);
  ChestItem& goods = season.Reward.Emplace();
  if (const golf::TbChest* usual = _tables.Chest(_player.HighestTour(), prize.ChestGrade)) {
    // Works on a copy, as the row belongs to the tables. Equal limits fix the amount of gold. The
    // prize's own balls are granted below, even if there is no usual chest.
    golf::TbChest chest = *usual;
    chest.GoldMin = chest.GoldMax = prize.GoldMax;
    chest.TotalCardCnt = prize.TotalCardCnt;
    // Announced as rare and epic cards, also where such a chest usually has none.
    chest.GuaranteedClub1Grade = 2;
    chest.GuaranteedClub1Value = prize.GuaranteedClub1Value;
    chest.GuaranteedClub2Grade = 3;
    chest.GuaranteedClub2Value = prize.GuaranteedClub2Value;
    chest.BallRate = 0;
    _player.Open(&chest, goods);
  }
  const std::int32_t balls[][2] = {{prize.BallIdX1, prize.BallCntMin1}, {prize.BallIdX2, prize.BallCntMin2}};
  for (const auto& [ball, count] : balls) {
    if (count > 0) _player.Grant({REWARD_TYPE::BALL, ball, count}, goods);
  }
}

TournamentStar Tournaments::starsOf(const KeptTournament& mine) {
  TournamentStar stars;
  stars.StarCount = mine.Stars;
  stars.RewardedList.Emplace();
  TournamentBuyStarRewardInfo& bought = stars.BuyRewardInfo.Emplace();
  bought.BuyShopIndices = mine.Bought;
  bought.RewardReceivedByShopIndex.Emplace();
  for (const KeptStarReward& taken : mine.StarRewards) {
    // Item 0 marks the free rewards. The others are listed by shop item, and a list is made when
    // its first reward turns up.
    if (taken.ShopItem == 0) {
      stars.RewardedList->push_back(taken.Stars);
    } else {
      auto& list = (*bought.RewardReceivedByShopIndex)[taken.ShopItem];
      if (!list) list.Emplace();
      list->push_back(taken.Stars);
    }
  }
  return stars;
}

// --- Requests

void Tournaments::Answer(GameRules& rules) {
  answerPlaying(rules);
  answerOthers(rules);
  answerRewards(rules);
}

void Tournaments::answerPlaying(GameRules& rules) {
  rules.On<TournamentPlayInfoReq, TournamentPlayInfoRes>([this](const auto& asked, auto& answer) {
    const KeptTournament& mine = Mine();
    answer.RewardGroup = RewardGroup;
    answer.NeedPreSeason = asked.NeedPreSeason;
    answer.LeaderBoard = listOf(asked.NeedPreSeason ? mine.PreResults : mine.Results);
    answer.TournamentStar = starsOf(mine);
    if (asked.NeedPreSeason) {
      return void(answer.Ranks = listOf(preSeasonRanks(Season(), mine.PreGrade, runningStage())));
    }
    const std::size_t stage = shownStage(mine);
    if (isInStage(_player.Id, mine, stage)) answer.Ranks = listOf(ranksOf(mine.Season, mine.Grade, stage));
  });
  rules.On<TournamentJoinReq, TournamentJoinRes>([this](const auto& asked, auto& answer) {
    KeptTournament& mine = Mine();
    const std::size_t stage = runningStage();
    answer.Grade = asked.Grade;
    answer.IsPreSeason = asked.IsPreSeason;
    if (isCounting()) return void(answer.Result = Result::ClosedTournamentPreliminary);
    if (asked.IsPreSeason) {
      if (!isPreSeason() || mine.PreGrade != 0) return void(answer.Result = Result::TournamentJoinFailCondition);
      const std::int32_t fee = _tables.Tournament.GetTournamentEntreeFeeByGrade(TournamentGradeType(asked.Grade));
      // A player who has paid for the season plays the pre-season for free.
      answer.Result = mine.Grade == 0 ? _player.Pay(fee, PriceType::Gold) : Result::OK;
      answer.Gold = _player.Gold;
      if (answer.Result != Result::OK) return;
      // Without its Season the record wouldn't be put away by Mine, and playedBy wouldn't find its
      // holes.
      mine.Season = Season();
      mine.PreGrade = asked.Grade;
      return;
    }
    if (stage >= SemiFinal) return void(answer.Result = Result::ClosedTournamentPreliminary);
    const bool isAgain = mine.Grade != 0;
    // A player who joined round 1 is refused on that day, and on the next one if he has passed. If
    // he hasn't, he may pay again, for another grade if he likes; Round then becomes 2, and his
    // old holes stay stored.
    if (isAgain && (mine.Round == Stages[stage].Round || hasPassed(_player.Id, mine, std::size_t(mine.Round - 1)))) {
      return void(answer.Result = Result::TournamentJoinFailCondition);
    }
    const std::int32_t fee = _tables.Tournament.GetTournamentEntreeFeeByGrade(TournamentGradeType(asked.Grade));
    answer.Result = fee > 0 ? _player.Pay(fee, PriceType::Gold) : Result::TournamentJoinFailCondition;
    answer.Gold = _player.Gold;
    if (answer.Result != Result::OK) return;
    mine.Season = Season();
    mine.Grade = asked.Grade;
    mine.Round = Stages[stage].Round;
  });
}

void Tournaments::answerOthers(GameRules& rules) {
  rules.On<TournamentWorldBestReq, TournamentWorldBestRes>([this](const auto&, auto& answer) {
    answer.Season = Season() - 1;
    for (std::uint8_t grade = 1; grade < Number(TournamentGradeType::NextMax); ++grade) {
      const auto ranks = ranksOf(answer.Season, grade, std::size(Stages) - 1);
      for (std::size_t i = 0; i < std::min(ranks.size(), Winners); ++i) {
        add(answer.WorldBestPlayers,
            TournamentWorldBestPlayer{ranks[i].Suid, ranks[i].UserDetail, grade, std::uint8_t(ranks[i].Rank)});
      }
    }
  });
  rules.On<TournamentOtherPlayerInfoReq, TournamentOtherPlayerInfoRes>([this](const auto& asked, auto& answer) {
    answer.LeaderBoard.Emplace();
    if (const KeptPlayer* const known = _players.Find(asked.Suid)) {
      const KeptTournament* const his = playedBy(*known, asked.SeasonNo);
      if (his != nullptr) answer.LeaderBoard = listOf(asked.IsPreSeason ? his->PreResults : his->Results);
      return;
    }
    const Neighbour* const neighbour = Neighbour::Find(asked.Suid);
    if (neighbour == nullptr) return;
    const bool isOver = asked.SeasonNo < Season();
    const auto tell = [&](std::uint8_t step, std::uint8_t round, std::int32_t holes, const auto& scoreOf) {
      // Holes are numbered from 1 in the answer but drawn from 0, as in the rankings; with other
      // arguments the scores wouldn't match those.
      for (std::int32_t hole = 0; hole < holes; ++hole) {
        answer.LeaderBoard->push_back(TournamentRoundResult{step, round, std::uint8_t(hole + 1), scoreOf(hole)});
      }
    };
    // A season that is over is shown up to its final. In the running one, the regular season goes
    // as far as the stage that the asking player sees, so that the holes fit his ranking.
    const std::size_t last = isOver ? std::size(Stages) - 1 : asked.IsPreSeason ? runningStage() : shownStage(Mine());
    const auto holesOf = [&](std::size_t stage) {
      return _tables.Tournament.GetTournamentHoleCountByStep(Number(Stages[stage].Step));
    };
    if (asked.IsPreSeason) {
      return tell(0, Stages[last].Round, holesOf(last),
                  [&](int hole) { return neighbourScore(asked.Suid, asked.SeasonNo, 0, std::size(Stages), hole); });
    }
    // All steps, as far as the player has come.
    const std::uint8_t grade = gradeOf(*neighbour);
    for (std::size_t stage = std::min(last, SemiFinal - 1); stage <= last; ++stage) {
      auto ranks = ranksOf(asked.SeasonNo, grade, stage);
      if (rankOf(ranks, asked.Suid) == nullptr) break;
      tell(std::uint8_t(Number(Stages[stage].Step)), Stages[stage].Round, holesOf(stage),
           [&](int hole) { return neighbourScore(asked.Suid, asked.SeasonNo, grade, stage, hole); });
    }
  });
}

void Tournaments::answerRewards(GameRules& rules) {
  rules.On<TournamentRewardReq, TournamentRewardRes>([this](const auto& asked, auto& answer) {
    KeptTournament& mine = Mine();
    const KeptStarReward wanted{asked.ShopIndex, asked.TournamentStarCount};
    const std::uint8_t grade = runningGrade();
    const auto* rewards = asked.ShopIndex == 0 ? _tables.StarRewards.GetTournamentFreeRewards(RewardGroup, grade)
                                               : _tables.StarRewards.GetTournamentSpecialRewards(RewardGroup, grade);
    const golf::TbTournamentReward* found = nullptr;
    for (const auto& row : rewards ? *rewards : Rows<golf::TbTournamentReward>()) {
      if (row->RequireStarCnt == wanted.Stars) found = row.Get();
    }
    const bool isBought = asked.ShopIndex == 0 || !mine.Bought.empty();  // a purchase for another grade counts, too
    if (!found || !isBought) return void(answer.Result = Result::NotFoundTournamentStarRewardData);
    if (mine.Stars < wanted.Stars) return void(answer.Result = Result::LackTournamentStar);
    if (std::ranges::count(mine.StarRewards, wanted) > 0) {
      return void(answer.Result = Result::TournamentStarRewardAlreadyReceived);
    }
    // mailStarRewards looks here, too, so a reward taken now isn't mailed after the season.
    mine.StarRewards.push_back(wanted);
    answer.TournamentStarCount = wanted.Stars;
    answer.ShopIndex = wanted.ShopItem;
    answer.RewardType = found->RewardType;
    answer.RewardSubType = found->RewardSubType;
    answer.RewardValue = found->RewardValue;
    answer.RewardGroup = RewardGroup;
    _player.Grant({REWARD_TYPE(found->RewardType), found->RewardSubType, found->RewardValue},
                  answer.ChestItem.Emplace());
    answer.TourStarChestKey = _player.StarChestKeys();
    _player.TellGoods(answer);
  });
  // Tells of one at a time, so that the player sees each: the season, then its pre-season.
  rules.On<TournamentRankRewardReq, TournamentRankRewardRes>([this](const auto&, auto& answer) {
    // Called for its effect: a season that is over has to be in LastTournament before its reward
    // is looked up.
    Mine();
    KeptTournament& last = _player.Competitions.LastTournament;
    const bool isPreSeason = !isRewardDue(last, false);
    if (!isRewardDue(last, isPreSeason)) return void(answer.Result = Result::TournamentRankRewardAlreadyReceived);
    (isPreSeason ? last.IsPreRewarded : last.IsRewarded) = true;
    auto& reward = answer.TournamentRankReward.Emplace();
    tellReward((isPreSeason ? reward.PreSeason : reward.RegularSeason).Emplace(), isPreSeason);
    _player.TellGoods(answer);
  });
}

// What a player has reached in a season, from his first stage to his last one.
Maybe<KeptPastTournament> Tournaments::outcomeOf(std::int64_t player, std::int32_t season, std::uint8_t grade,
                                                 std::size_t first) {
  Maybe<KeptPastTournament> outcome;
  // Someone who joined in round 2 has 1 as first and is looked for in stages 1, 3 and 4, until a
  // ranking doesn't have him. End is overwritten on the way and so holds the last stage. BestScore
  // is the lowest of the steps with a hole played, and stays unset if there are none.
  for (const std::size_t stage : {first, SemiFinal, SemiFinal + 1}) {
    auto ranks = ranksOf(season, grade, stage);
    const TournamentPlayerRank* const rank = rankOf(ranks, player);
    if (rank == nullptr) break;
    KeptPastTournament& so = outcome ? *outcome : outcome.Emplace();
    so.End = {season, grade, std::uint8_t(Number(Stages[stage].Step)), Stages[stage].Round, rank->Rank};
    if (GetStepHole(*rank, false) > 0) so.BestScore = better(so.BestScore, GetStepShotCount(*rank, false));
  }
  return outcome;
}

Maybe<KeptPastTournament> Tournaments::outcomeOf(std::int64_t player, const KeptTournament& his) {
  if (his.Grade == 0 || his.Season >= Season()) return {};
  return outcomeOf(player, his.Season, his.Grade, std::size_t(his.Round - 1));
}

// Adds a player's tournaments to his profile. The last season comes first.
void Tournaments::Describe(std::int64_t player, PlayerProfile& profile) {
  std::vector<KeptPastTournament> past;
  const auto remember = [&](const Maybe<KeptPastTournament>& one) {
    if (one) past.push_back(*one);
  };
  std::array<TournamentResult, Number(TournamentGradeType::NextMax)> results;
  std::array<Maybe<std::int32_t>, std::size(results)> scores;
  if (const KeptPlayer* const known = _players.Find(player)) {
    const KeptCompetitions& his = known->Competitions;
    // Oldest first: the stored outcomes, the last season, then the record in Tournament. That one
    // counts if its season is over, as for a player who hasn't been back since. The reversal below
    // depends on this order.
    past = his.PastTournaments;
    remember(outcomeOf(player, his.LastTournament));
    remember(outcomeOf(player, his.Tournament));
  } else if (const Neighbour* const neighbour = Neighbour::Find(player)) {
    remember(outcomeOf(player, Season() - 1, gradeOf(*neighbour), SemiFinal - 1));
  }
  std::ranges::reverse(past);
  profile.TournamentResults.Emplace();
  profile.TournamentHistories.Emplace();
  // An end in the final adds 1 to all three counters, one in the semi-final to two of them.
  // MaxScore gets the lowest score, or 0 if there is none. A grade beyond the array makes at
  // throw.
  for (const KeptPastTournament& one : past) {
    TournamentResult& result = results.at(one.End.Grade);
    result.Grade = one.End.Grade;
    ++result.PreliminaryCnt;
    result.SemiFinalCnt += one.End.Step >= Number(TournamentStepType::SemiFinal);
    result.FinalCnt += one.End.Step >= Number(TournamentStepType::Final);
    Maybe<std::int32_t>& best = scores.at(one.End.Grade);
    if (one.BestScore) best = better(best, *one.BestScore);
    result.MaxScore = best.ValueOr(0);
    profile.TournamentHistories->push_back(one.End);
  }
  for (const TournamentResult& result : results) {
    if (result.Grade != 0) profile.TournamentResults->push_back(result);
  }
}

Bytes Tournaments::BuyStarRewards(std::int32_t shopItem) {
  KeptTournament& mine = Mine();
  // An item is listed once, since mailStarRewards goes through the list and would send the rewards
  // of a repeated one twice.
  if (std::ranges::count(mine.Bought, shopItem) == 0) mine.Bought.push_back(shopItem);
  return Encode(starsOf(mine));
}

// --- Matches

// Tournaments have stars of their own; there a better place brings more.
void Tournaments::TakeStars(PinewickRTNetClass::ZRGameResult& result) {
  const golf::tb_Balance& balance = _tables.Balance;
  const std::int32_t stars[] = {balance.TOURNAMENT_1ST_STAR_POINT, balance.TOURNAMENT_2ND_STAR_POINT,
                                balance.TOURNAMENT_3RD_STAR_POINT, balance.TOURNAMENT_4TH_STAR_POINT};
  // Places 1 to 4 earn stars: place 2 takes entry 1. A player who retired gets 0. The result is
  // overwritten with the figure, so that it agrees with what the record gains.
  const bool isPlaced = result.rank >= 1 && result.rank <= std::size(stars) && !result.retire;
  result.TourStarPoint = isPlaced ? stars[result.rank - 1] : 0;
  Mine().Stars += result.TourStarPoint;
}

Result Tournaments::canPlay() {
  const KeptTournament& mine = Mine();
  const std::size_t stage = runningStage();
  // The limit follows the running stage, also for the pre-season, whose holes from both days are
  // counted together. Someone who hasn't joined the pre-season falls through to the second check,
  // which tells him so.
  const std::int32_t most = _tables.Tournament.GetTournamentHoleCountByStep(Number(Stages[stage].Step));
  if (isPreSeason() && mine.PreGrade != 0) {
    return std::int32_t(mine.PreResults.size()) < most ? Result::OK : Result::TournamentRoundHoleFinished;
  }
  if (mine.Grade == 0 || !isInStage(_player.Id, mine, stage)) return Result::NotJoinedTournament;
  const auto played = std::ranges::count_if(mine.Results, [&](const TournamentRoundResult& hole) {
    return hole.Step == Number(Stages[stage].Step) && hole.Round == Stages[stage].Round;
  });
  return played < most ? Result::OK : Result::TournamentRoundHoleFinished;
}

// Lets the player into a match of the tournament. While the results are counted nobody begins another one.
Result Tournaments::Enter() {
  if (isCounting()) return Result::ClosedTournament;
  const Result result = canPlay();
  // EndHole compares this with the stage running at the end of a hole. A match begun in time can
  // go on while results are counted, as EndHole doesn't ask isCounting.
  if (result == Result::OK) Mine().Match = std::int32_t(runningStage());
  return result;
}

// Adds the holes that the player has behind him in the running step, or in the pre-season.
void Tournaments::Describe(PinewickRTNetClass::ZRPlayerInfo& player) {
  const auto [step, round] = Stages[runningStage()];
  auto& holes = player.TournamentRoundResult.Emplace();
  const bool isPre = isPreSeason();
  for (const TournamentRoundResult& hole : isPre ? Mine().PreResults : Mine().Results) {
    if (!isPre && (hole.Step != Number(step) || hole.Round != round)) continue;
    holes.push_back(
        PinewickRTNetClass::ZRTournamentRoundResult{Season(), hole.Step, hole.Round, hole.Hole, hole.ParResult});
  }
}

// Counts a hole for the stage in which its match has begun. After the end of that stage it counts nowhere.
bool Tournaments::EndHole(std::int32_t overPar) {
  if (canPlay() != Result::OK) return false;
  KeptTournament& mine = Mine();
  const std::size_t stage = runningStage();
  if (isPreSeason()) {
    // The pre-season spans two stages, so a match begun on the day of the semi-final still counts
    // on the day of the final. One begun in a preliminary round doesn't.
    if (std::size_t(mine.Match) < SemiFinal) return false;
    mine.PreResults.push_back({0, 1, std::uint8_t(mine.PreResults.size() + 1), overPar});
    return true;
  }
  if (std::size_t(mine.Match) != stage) return false;
  const auto [step, round] = Stages[stage];
  const auto before = std::ranges::count_if(mine.Results, [&](const TournamentRoundResult& hole) {
    return hole.Step == Number(step) && hole.Round == round;
  });
  mine.Results.push_back({std::uint8_t(Number(step)), round, std::uint8_t(before + 1), overPar});
  return true;
}

// Drops the holes of a match that broke off. The next match plays all its holes, and beside the old ones its last ones
// would count nowhere.
void Tournaments::ForgetUnfinishedHoles() {
  const auto mode = FindRow(_tables.Modes, Number(_player.Mode));
  // With 3 holes to a match, 7 kept holes are cut to 6, and 6 stay 6. Without a row, or with a
  // count below 1, the length is 1 and nothing is dropped. This relies on whole matches before the
  // last one.
  const auto holesOfMatch = std::size_t(mode ? std::max(mode->RoundCount, 1) : 1);
  KeptTournament& mine = _player.Competitions.Tournament;
  for (auto* const holes : {&mine.Results, &mine.PreResults})
    holes->resize(holes->size() - holes->size() % holesOfMatch);
}

Result Tournaments::CanReset() {
  const KeptTournament& mine = Mine();
  const bool plays = isPreSeason() ? mine.PreGrade != 0 : isInStage(_player.Id, mine, runningStage());
  if (!plays) return Result::TournamentResetNotAllow;
  const auto row = FindRow(_tables.TournamentResets, std::int32_t(runningGrade()));
  std::int32_t used = 0;
  // The limit is for the season as a whole, so the resets of all steps are added up. The shop asks
  // this before it takes the price, and calls Reset after the sale.
  for (const std::int32_t count : mine.Resets) used += count;
  return row && used < row->TotalResetCount ? Result::OK : Result::TournamentAlreadyMaxReset;
}

// Lets the player play the pre-season, or else the running step, from its first hole again.
void Tournaments::Reset() {
  KeptTournament& mine = Mine();
  ++mine.Resets.at(reachedStep(mine));
  if (isPreSeason()) return mine.PreResults.clear();
  const Stage& stage = Stages[runningStage()];
  // Holes of earlier stages have to stay, as hasPassed reads them to decide whether the player
  // belongs in this stage at all. Once those of the running one are gone, canPlay lets him begin
  // anew, and EndHole numbers from 1 again.
  std::erase_if(mine.Results, [&](const TournamentRoundResult& hole) {
    return hole.Step == Number(stage.Step) && hole.Round == stage.Round;
  });
}
