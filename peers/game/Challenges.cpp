/*
 * Runs the player's challenge: it shows the season, lets him into a stage, takes the price of a
 * match, judges the result and pays the rewards of the medals. Enter only checks and notes the
 * stage; Describe and EndMatch then work on the noted stage, and PayForMatch takes the free try,
 * ticket or gems. All of it rests on one kept record of the player. Methods that change the record
 * reach it through thisSeason, which closes an old season first; Describe is const and reads it as
 * it stands.
 */
#include "peers/game/Challenges.hpp"

#include <algorithm>
#include <array>

#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/Result.hpp"
#include "tables/lookups/BalanceEx.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// A season with the pause at its end, and that pause.
static constexpr std::int64_t ChallengeTime = 30 * Day, ChallengePause = Day;
static constexpr std::int64_t FreeTryEach = 4 * Hour;  // pause between two free tries

// Seasons follow each other in blocks of 30 days from Begun, with the pause inside the block. 65
// days after Begun, 5 days of the third season are over and 25 are left. The result is never 0,
// because at that moment the next block has begun.
std::int64_t Challenges::timeLeft() const { return ChallengeTime - (now() - _players.Begun()) % ChallengeTime; }

// The rewards of a stage, one for each medal.
static std::array<Reward, 3> rewardsOf(const golf::TbChallenge& row) {
  return {Reward(REWARD_TYPE(row.RewardType1), row.RewardSubtype1, row.RewardValue1),
          Reward(REWARD_TYPE(row.RewardType2), row.RewardSubtype2, row.RewardValue2),
          Reward(REWARD_TYPE(row.RewardType3), row.RewardSubtype3, row.RewardValue3)};
}

// Seasons count from 1. If the kept number differs from the running one, the record starts again
// with only the new number, and rewards that were earned but not taken go out by mail.
KeptChallenge& Challenges::thisSeason() {
  KeptChallenge& mine = _player.Competitions.Challenge;
  const auto season = std::int32_t((now() - _players.Begun()) / ChallengeTime) + 1;
  if (mine.Season == season) return mine;
  std::vector<Reward> waiting;
  for (const ChallengeStage& stage : mine.Stages) {
    const auto row = FindRow(_tables.Stages, stage.Stage);
    if (!row) continue;
    const auto rewards = rewardsOf(*row);
    // Rewarded and Mission both count medals from the first one on, so the unpaid rewards are at
    // the places Rewarded to Mission - 1: with 1 taken of 3 earned, places 1 and 2.
    for (std::int32_t medal = stage.Rewarded; medal < stage.Mission; ++medal) {
      waiting.push_back(rewards[std::size_t(medal)]);
    }
  }
  // This clears the stages, so the rewards have to be gathered before it. The record is already
  // the new one when the mail goes out, and a later call in this season returns early and sends
  // nothing again.
  mine = {season};
  if (!waiting.empty()) _player.Mail("CHALLENGE", waiting);
  return mine;
}

void Challenges::Tell(Challenge& record) {
  const KeptChallenge& mine = thisSeason();
  const std::int64_t left = timeLeft();
  // Current runs until the pause, Next until the new season, and Next is set only during the
  // pause. With 12 hours left, Current tells 0 and Next tells 12 hours.
  record.Current = ChallengeSeason{mine.Season, std::max<std::int64_t>(left - ChallengePause, 0)};
  if (left <= ChallengePause) record.Next = ChallengeNextOpen{mine.Season + 1, left};
  record.PlayerLastSeason = mine.Stages.empty() ? mine.Season - 1 : mine.Season;
}

// Adds the stage if the player doesn't have it yet. The result points into a vector that grows
// here, so don't hold it over a call for another stage.
ChallengeStage& Challenges::stageOf(std::int32_t stage) {
  std::vector<ChallengeStage>& stages = thisSeason().Stages;
  const auto found = std::ranges::find(stages, stage, &ChallengeStage::Stage);
  return found == stages.end() ? stages.emplace_back(ChallengeStage{stage}) : *found;
}

void Challenges::Answer(GameRules& rules) {
  rules.On<ChallengePlayerInfoReq, ChallengePlayerInfoRes>([this](const auto&, auto& answer) {
    const KeptChallenge& mine = thisSeason();
    ChallengePlayerInfo& info = answer.Info.Emplace();
    info.RetryCount = mine.Retries;
    info.RetrySec = secondsUntil(mine.FreeTry);
    info.Stages = listOf(mine.Stages);
    info.Ticket = _player.TicketOf(TicketKind::ChallengeTicket).Count;
  });
  rules.On<ChallengeRewardReq, ChallengeRewardRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Stages, asked.Stage);
    ChallengeStage& mine = stageOf(asked.Stage);
    if (!row || mine.Rewarded >= mine.Mission) return void(answer.Result = Result::NotExistChallengeReward);
    const auto rewards = rewardsOf(*row);
    // The first reward goes into Reward1 and all later ones together into Reward2: with three
    // medals and none taken, Reward2 holds the second and the third. Rewarded goes up with each
    // grant, so no medal pays twice.
    for (bool isFirst = true; mine.Rewarded < mine.Mission; isFirst = false) {
      Maybe<ChestItem>& goods = isFirst ? answer.Reward1 : answer.Reward2;
      _player.Grant(rewards[std::size_t(mine.Rewarded++)], goods ? *goods : goods.Emplace());
    }
    answer.Stage = mine;
    _player.TellGoods(answer);
  });
}

// Lets the player into a stage. One try is free every few hours; another one costs a ticket or, more and more, gems.
Result Challenges::Enter(std::int32_t stage) {
  const auto row = FindRow(_tables.Stages, stage);
  const bool isClosed = timeLeft() <= ChallengePause;
  // The first stage of the table is open from the start; a later one needs a medal in the stage
  // numbered one lower. The key is compared first, so that the first stage doesn't make stageOf
  // add an entry before it.
  if (!row || isClosed || (stage > _tables.Stages.begin()->Key && stageOf(stage - 1).Mission == 0)) {
    return Result::ClosedChallenge;
  }
  if (stageOf(stage).Mission == 3) return Result::ChallegeStageCleared;
  KeptChallenge& mine = thisSeason();
  mine.Match = stage;
  // A ticket counts as free here, too. Nothing is taken yet; PayForMatch goes through the same
  // three ways in the same order, so change them together.
  const bool isFree = mine.FreeTry <= now() || _player.TicketOf(TicketKind::ChallengeTicket).Count > 0;
  return isFree || _player.Gem >= price() ? Result::OK : Result::LackGem;
}

std::int32_t Challenges::price() {
  return BalanceEx::ChallengeTicketPrice(_tables.Balance, thisSeason().Retries).ValueOr(0);
}

void Challenges::PayForMatch() {
  KeptChallenge& mine = thisSeason();
  KeptTicket& tickets = _player.TicketOf(TicketKind::ChallengeTicket);
  // The four hours run from the moment of use, so free tries don't pile up. Setting Retries to 1
  // also brings the price in gems back to its start.
  if (mine.FreeTry <= now()) {
    mine.FreeTry = now() + FreeTryEach;
    mine.Retries = 1;
  } else if (tickets.Count > 0) {
    --tickets.Count;
  } else {
    // The price depends on Retries, so it is asked before the count goes up. A try with a ticket
    // leaves the count, and with it the next price, as it was.
    _player.Pay(price(), PriceType::Gem);
    ++mine.Retries;
  }
}

// EndMatch judges by this and Describe limits the shots by it, so both treat a mission as the same
// kind.
static bool isForDistance(const golf::TbMission& mission) {
  using enum PinewickRTNetClass::MissionGroup;
  return mission.MissionType == Number(GROUP_DISTANCE) || mission.MissionType == Number(GROUP_HOLE_APPROACH);
}

// Ends a match of the challenge. A harder mission that is done earns the medals before it, too.
void Challenges::EndMatch(PinewickRTNetClass::ZRGameResult& result) {
  const auto row = FindRow(_tables.Stages, thisSeason().Match);
  if (!row) return;
  const bool isHoled = result.ParResult != PinewickRTNetClass::ParResult::NOT_COMPLETE;
  ChallengeStage& mine = stageOf(row->IdX);
  std::int32_t medal = 0;
  for (const std::int32_t index : {row->MissionIdX1, row->MissionIdX2, row->MissionIdX3}) {
    // Counted before the mission is looked up, so that a missing row doesn't shift the medals
    // after it.
    ++medal;
    const auto mission = FindRow(_tables.MatchMissions, index);
    if (!mission) continue;
    // A holed ball fulfils a distance mission whatever the distance says. For the others the value
    // is added to par: with -1 on a par 4, the ball must be in the hole after 3 shots or fewer.
    const bool isDone = isForDistance(*mission)
                            ? isHoled || result.NearpinDistance <= mission->MissionValue
                            : isHoled && float(result.ShotCount) <= float(row->Par) + mission->MissionValue;
    add(result.arrInGameMissionResult, PinewickRTNetClass::UserInGameMissionResult{index, isDone});
    // A worse match later doesn't lower the count. If only the third mission is done, it becomes
    // 3, and the loop below pays each reward that is still open.
    if (isDone) mine.Mission = std::max(mine.Mission, medal);
  }
  // The player has these rewards at once, as the result shows them. Rewards that older matches have left are taken on
  // the stage's card.
  const auto rewards = rewardsOf(*row);
  for (ChestItem goods; mine.Rewarded < mine.Mission;) {
    _player.Grant(rewards[std::size_t(mine.Rewarded++)], goods);
  }
}

Maybe<Challenges::Limits> Challenges::Describe(PinewickRTNetClass::RsGameRoomInfo& room) const {
  const KeptChallenge& mine = _player.Competitions.Challenge;
  const auto row = FindRow(_tables.Stages, mine.Match);
  const golf::TbChallenge stage = row ? *row : golf::TbChallenge();
  room.ChallengeStageIdx = stage.IdX;
  room.HoleNo = stage.HoleIdX;
  if (!row) return {};
  const auto known = std::ranges::find(mine.Stages, stage.IdX, &ChallengeStage::Stage);
  // The count of medals won is also the place of the next mission: 0 picks the first, 1 the
  // second. With all 3 won it stays at the third, as the arrays below have three places.
  const std::size_t medal = known == mine.Stages.end() ? 0 : std::size_t(std::clamp(known->Mission, 0, 2));
  const std::int32_t missions[] = {stage.MissionIdX1, stage.MissionIdX2, stage.MissionIdX3};
  const auto mission = FindRow(_tables.MatchMissions, missions[medal]);
  const std::int32_t shots[] = {stage.MaxShotCount1, stage.MaxShotCount2, stage.MaxShotCount3};
  return Limits{mission && isForDistance(*mission) ? 1 : shots[medal], float(stage.WindMin), float(stage.WindMax)};
}
