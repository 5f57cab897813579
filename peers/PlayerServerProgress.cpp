/*
 * Counts what the player does towards missions, achievements and the premium pass, and hands out
 * the rewards. Progress comes in through count, countToday and achieve, and is kept in _player;
 * the handlers set up by answerProgress and answerPass read it and pay out. No timer ends a day,
 * week or season here: newDay and newPassSeason compare the stored period with the current one and
 * start afresh if it has changed. They therefore have to run before the state of a period is read
 * or changed. Rewards that were won but not taken are mailed at that moment.
 */
#include <array>
#include <chrono>

#include "foundation/ZRGameModeExtension.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Result.hpp"
#include "tables/lookups/Achievements.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

constexpr std::int32_t SummaryMission = 1;  // the type of mission that counts the others
constexpr std::int64_t MissionsAtOnce = 3;  // besides that one

// A season of the premium pass lasts four weeks.
constexpr std::int64_t SeasonLength = 28 * Day;
constexpr std::int64_t LastDay = Day;  // on this day nothing is won any more, and rewards can still be taken
// Seasons are numbered by whole lengths of the clock, so every player changes season at the same
// moment.
std::int32_t season() { return std::int32_t(now() / SeasonLength); }
// Lies between 1 and SeasonLength: at the very start of a season the remainder is 0 and the full
// length is left. The pass is open while this exceeds LastDay, which is the first 27 of the 28
// days.
std::int32_t untilNextSeason() { return std::int32_t(SeasonLength - now() % SeasonLength); }

Reward rewardOf(const golf::TbDayweekMission& row) {
  return {REWARD_TYPE(row.RewardType), row.RewardSubtype, row.RewardValue};
}

// The order matters: callers pick a reward with track / 2, which turns the tracks 1, 2 and 4 into
// the places 0, 1 and 2.
std::array<Reward, 3> rewardsOf(const golf::TbPremiumPass& tier) {
  return {Reward{REWARD_TYPE(tier.RewardType1), tier.RewardSubtype1, tier.RewardValue1},
          Reward{REWARD_TYPE(tier.RewardType2), tier.RewardSubtype2, tier.RewardValue2},
          Reward{REWARD_TYPE(tier.RewardType3), tier.RewardSubtype3, tier.RewardValue3}};
}

}  // namespace

// --- What the player has done

// Counts something for the missions of the day and of the week.
void PlayerServer::countToday(ComboMissionType what, std::int32_t amount) {
  // Must come first, or the amount would go to missions of a day or week that is already over.
  newDay();
  const bool isChest = what == ComboMissionType::STAR_CHEST_OPEN_COUNT;
  // The table has its own number for star chests; other conditions use the number of the enum.
  const std::int32_t condition = isChest ? TbDayweekMissionEx::StarChests : Number(what);
  for (auto* missions : {&_player.Missions, &_player.WeekMissions}) {
    for (DayWeekMission& mission : *missions) {
      const auto row = FindRow(_tables.Missions, mission.MissionId);
      // Summary missions are left out because they count other missions. Those of the day move on
      // when a reward is taken, in the handler of MissionDailyRewardReq.
      if (row && row->MissionType != SummaryMission && row->MissionCondition == condition) mission.Amount += amount;
    }
  }
}

void PlayerServer::count(ComboMissionType what, std::int32_t amount) {
  countToday(what, amount);
  const auto combo = comboMission();
  // Only the combo mission at hand counts. What the player does before a mission begins is not
  // credited to it later.
  if (combo && combo->ComboMissionType == Number(what)) _player.Combo.MissionCount += amount;
  if (what == ComboMissionType::EARN_GOLD) achieve(AchievementType::ACHIEVEMENT_GOLD_ACQUISITION, amount);
  if (what == ComboMissionType::STAR_CHEST_OPEN_COUNT) achieve(AchievementType::ACHIEVEMENT_CHEST_OPEN, amount);
  if (what == ComboMissionType::CLUB_UPGRADE_COUNT) achieve(AchievementType::ACHIEVEMENT_CLUB_UPGRADE, amount);
  // Closes an old season before the trophies are added, or they would count for that season and be
  // wiped with it. Trophies won on the last day add no points.
  newPassSeason();
  if (what == ComboMissionType::EARN_TROPHY_COUNT && isPassOpen()) _player.PassPoints += amount;
}

// Counts something for an achievement. Most count in some modes only.
void PlayerServer::achieve(AchievementType what, std::int32_t amount) {
  const auto row = FindRow(_tables.Achievements, Number(what));
  const bool isOutOfMatches = row && row->OutGame == 1;
  const auto counts = [&] { return TbAchievementEx(row).IsApplyGameModes(Number(TaughtMode(_player.Mode))); };
  // The check for a missing row has to stand first, since counts builds its helper from that row.
  // Achievements marked OutGame skip the test of the mode.
  if (!row || (!isOutOfMatches && !counts())) return;
  const auto known = std::ranges::find(_player.Achievements, Number(what), &Achievement::AchievementId);
  // An achievement gets its entry when it is first counted, so a missing entry means no progress
  // yet.
  Achievement& achievement = known != _player.Achievements.end() ? *known : _player.Achievements.emplace_back();
  achievement.AchievementId = Number(what);
  constexpr std::int32_t best = 3;  // type of an achievement that keeps the highest amount, and not the sum
  // With 250 stored and 230 coming in, this type stays at 250, while a sum would become 480.
  if (row->Type == best) {
    achievement.TotalAmount = std::max(achievement.TotalAmount, amount);
  } else {
    achievement.TotalAmount += amount;
  }
}

// Gives null when the table has no such grade or no mission at that place in it, so callers have
// to check. This also happens once the player has passed the last grade.
Ptr<golf::TbComboMission> PlayerServer::comboMission() const {
  const auto* grade = _tables.ComboMissions.GetComboMissionDataByGrade(_player.Combo.MissionGrade);
  if (!grade) return nullptr;
  const auto row =
      std::ranges::find(*grade, _player.Combo.MissionOrder, [](const auto& one) { return one->DisplayOrder; });
  return row == grade->end() ? nullptr : *row;
}

// The player's current grade of missions. The last mission of a grade asks for the others, so it is done as soon as it
// is there.
const ComboMission& PlayerServer::combo() {
  const auto mission = comboMission();
  const bool isLast = mission && mission->ComboMissionType == Number(ComboMissionType::GRADE_MISSION_ALL_CLEAR);
  // Writes to the stored count, so a caller that compares the count must call combo first.
  if (isLast) _player.Combo.MissionCount = mission->CompLeteCount;
  return _player.Combo;
}

// Sends the rewards of missions whose time is over by mail, where the player has done them and not taken the rewards.
void PlayerServer::mailMissionRewards(const std::vector<DayWeekMission>& missions) {
  std::vector<Reward> waiting;
  for (const DayWeekMission& one : missions) {
    const auto row = FindRow(_tables.Missions, one.MissionId);
    // Missions that have left the table are passed over, since their goal and reward can no longer
    // be looked up.
    if (row && !one.IsRewarded && one.Amount >= row->MissionValue) waiting.push_back(rewardOf(*row));
  }
  if (!waiting.empty()) _player.Mail("MISSIONS", waiting);
}

// Begins a new day and a new week where due. Calling it again within the same period changes
// nothing, so any method may call it as a precaution.
void PlayerServer::newDay() {
  // Inside this function, now is the number of the day or week and hides the clock function of
  // that name.
  const auto begin = [this](std::int64_t& current, std::int64_t now, auto& missions, bool isWeek) {
    // Stores the new number and compares the old one in a single step. After a long absence there
    // is one change of period, not one for each day missed.
    if (std::exchange(current, now) == now) return;
    // Takes the old missions out and leaves an empty list to fill. They must be mailed here, as
    // nothing else keeps them.
    mailMissionRewards(std::exchange(missions, {}));
    constexpr std::int32_t firstOfTheWeek = 100;
    std::vector<std::int32_t> others;
    for (const auto& [id, row] : _tables.Missions) {
      // A mission with tour 0 suits everyone; others fit only players whose highest tour is
      // exactly that one.
      const bool isForTour = row->MissionTour == 0 || row->MissionTour == _player.HighestTour();
      if (!row->MissionUse || !isForTour || (id > firstOfTheWeek) != isWeek) continue;
      // Every fitting summary mission is taken at once, while the others go into a pool to choose
      // from. The id serves both as slot and as mission, so a client's SlotId finds its mission.
      row->MissionType == SummaryMission ? void(missions.push_back({id, id})) : others.push_back(id);
    }
    // By turns, or each day would be like the one before.
    const std::int64_t count = std::ssize(others);
    // The limit keeps a small pool from giving the same mission twice. With an empty pool the loop
    // does not run, so nothing is divided by zero.
    for (std::int64_t i = 0; i < std::min(MissionsAtOnce, count); ++i) {
      // With 7 missions in the pool, day 10 starts at 30 % 7 = 2 and takes places 2, 3 and 4; day
      // 11 starts at 5 and takes 5, 6 and 0.
      const std::int32_t id = others[std::size_t((now * MissionsAtOnce + i) % count)];
      missions.push_back({id, id});
    }
  };
  begin(_player.Day, today(), _player.Missions, false);
  begin(_player.Week, now() / Week, _player.WeekMissions, true);
}

// --- What he is told of it, and what he gets

void PlayerServer::answerProgress() {
  on<AchievementInfoReq, AchievementInfoRes>([this](const auto&, auto& answer) {
    // Runs before the lists are copied, so that they match the times until the reset sent with
    // them.
    newDay();
    answer.Achievements = listOf(_player.Achievements);
    answer.DailyMissions = listOf(_player.Missions);
    answer.DailyResetSec = secondsOfToday();
    answer.WeeklyMissions = listOf(_player.WeekMissions);
    answer.WeeklyResetSec = std::int32_t(Week - now() % Week);
    answer.ComboMission = combo();
  });
  on<MissionComboInfoReq, MissionComboInfoRes>([this](const auto&, auto& answer) { answer.ComboMission = combo(); });
  on<AchievementRewardReq, AchievementRewardRes>([this](const auto& asked, auto& answer) {
    const auto known = std::ranges::find(_player.Achievements, asked.AchievementId, &Achievement::AchievementId);
    const auto table = FindRow(_tables.Achievements, asked.AchievementId);
    if (known == _player.Achievements.end() || !table) return void(answer.Result = Result::AchievementInvalid);
    const TbAchievementEx row(table);
    // RewardStep is the step to be taken next, and the total must reach the amount of that step.
    if (known->RewardStep >= row.MaxStep() || known->TotalAmount < row.GetMaxAmountByLevel(known->RewardStep)) {
      return void(answer.Result = Result::AchievementInsufficientCondition);
    }
    // Reads the reward of the current step and then moves on. One request pays one step, so a
    // player whose total covers several has to ask several times.
    _player.Gem += row.GetRewardNumByLevel(known->RewardStep++);
    answer.Achievement = *known;
    answer.Gem = _player.Gem;
  });
  on<MissionDailyRewardReq, MissionDailyRewardRes>([this](const auto& asked, auto& answer) {
    rewardMission(_player.Missions, asked.SlotId, answer);
    answer.MissionResetSec = secondsOfToday();
    if (answer.Result != Result::OK) return;
    for (DayWeekMission& one : _player.Missions) {
      // Each reward taken moves the daily summary missions on by one, so they count rewards taken
      // and not missions merely done. Taking the reward of a summary mission does not count
      // towards itself.
      if (FindRow(_tables.Missions, one.MissionId)->MissionType != SummaryMission || one.SlotId == asked.SlotId)
        continue;
      ++one.Amount;
      answer.FixedMission = one;
    }
  });
  on<MissionWeeklyRewardReq, MissionWeeklyRewardRes>(
      [this](const auto& asked, auto& answer) { rewardMission(_player.WeekMissions, asked.SlotId, answer); });

  // Takes the reward of a mission that is done or was paid for; then the next one begins.
  const auto finish = [this](auto& answer, bool isPaid) {
    // Fills in the count of a grade's last mission, which would otherwise fail the comparison
    // below.
    combo();
    const auto row = comboMission();
    if (!row) return void(answer.Result = Result::MissionInsufficientCondition);
    const golf::TbComboMission& mission = *row;
    // Paying replaces the test of the count. If Pay refuses, the function returns below with
    // nothing granted and the mission unchanged.
    if (isPaid) answer.Result = _player.Pay(mission.CompLeteCostValue, PriceType::Gem);
    if (!isPaid && _player.Combo.MissionCount < mission.CompLeteCount)
      answer.Result = Result::MissionInsufficientCondition;
    if (answer.Result != Result::OK) return;
    answer.RewardType = mission.RewardType;
    answer.RewardSubType = mission.RewardSubtype;
    answer.RewardCount = mission.RewardCount;
    answer.UnlockTour = _player.HighestTour();
    answer.LeagueGrade = _leagues.Mine().Grade;
    _player.Grant({REWARD_TYPE(mission.RewardType), mission.RewardSubtype, mission.RewardCount},
                  answer.ChestItem.Emplace());
    const bool isLast = mission.DisplayOrder == _tables.ComboMissions.GetLastOrder(_player.Combo.MissionGrade);
    // If a grade ends with order 5, finishing order 4 in grade 2 leads to grade 2, order 5, and
    // finishing that leads to grade 3, order 1. The whole value is replaced, so the old count does
    // not carry over.
    _player.Combo = {_player.Combo.MissionGrade + isLast, isLast ? 1 : mission.DisplayOrder + 1};
    answer.Mission = combo();
    _player.TellGoods(answer);
  };
  // Both handlers keep their own copy of finish, since the local one is gone by the time a request
  // arrives.
  on<MissionComboRewardReq, MissionComboRewardRes>([finish](const auto&, auto& answer) { finish(answer, false); });
  on<MissionComboClearByCurrencyReq, MissionComboClearByCurrencyRes>(
      [finish](const auto&, auto& answer) { finish(answer, true); });

  answerPass();
}

// Pays the reward of one mission from the list given, which is the player's own daily or weekly
// list. A mission not found or not done is refused before one already rewarded, so the client can
// tell the two apart.
template <class Answer>
void PlayerServer::rewardMission(std::vector<DayWeekMission>& missions, std::int32_t slot, Answer& answer) {
  // May replace the contents of missions, so it must run before the search. A reward left from the
  // day before has then been mailed and cannot be taken here as well.
  newDay();
  const auto mission = std::ranges::find(missions, slot, &DayWeekMission::SlotId);
  const auto row = mission != missions.end() ? FindRow(_tables.Missions, mission->MissionId) : nullptr;
  if (!row || mission->Amount < row->MissionValue) return void(answer.Result = Result::MissionInsufficientCondition);
  if (mission->IsRewarded) return void(answer.Result = Result::MissionRewardReceived);
  // Bars a second request and also keeps mailMissionRewards from sending the same reward again.
  mission->IsRewarded = true;
  _player.Grant(rewardOf(*row), answer.ChestItem.Emplace());
  answer.Mission = *mission;
  _player.TellGoods(answer);
}

// --- The premium pass. Trophies are its points, and its prizes those of the highest tour that the player has reached.

bool PlayerServer::isPassOpen() const { return untilNextSeason() > LastDay; }

// Gives the extra gold that the player's passes bring. The season is checked first because passes
// end with it, and on the last day the result is 0.
std::int32_t PlayerServer::passGold() {
  newPassSeason();
  return isPassOpen() ? _tables.PassEffects.MoreGold(_player.Passes) : 0;
}

// Closes the season the player was last seen in and clears his points, passes and record of
// rewards. Everything that touches these calls it first.
void PlayerServer::newPassSeason() {
  if (_player.PassSeason == season()) return;
  // Has to come before the clearing below, since it works from the points, passes and rewards
  // taken of the old season. A season of 0 means that there was none before.
  if (_player.PassSeason != 0) mailPassRewards();
  _player.PassSeason = season();
  _player.PassPoints = 0;
  _player.Passes = ePrimiumPassType::NONE;
  _player.PassRewards.clear();
  _player.PassBonusPoints.clear();
}

// Sends the rewards that the player has won and not taken by mail.
void PlayerServer::mailPassRewards() {
  const auto* tiers = _tables.Passes.GetPremiumPassDataByRewardGroup(_player.HighestTour());
  if (!tiers) return;
  std::vector<Reward> waiting;
  for (const auto& [number, tier] : *tiers) {
    for (const std::int32_t track : {1, 2, 4}) {
      // The free track is 1. The bits of the passes stand one place lower than their tracks: pass
      // bit 1 opens track 2, pass bit 2 opens track 4, and a value of 3 opens both.
      const bool isOwned = track == 1 || (Number(_player.Passes) * 2 & track) != 0;
      PremiumPassTierRewardItemReq request;
      request.Tier = number;
      request.RewardStep = ePrimiumPassRewardType(track);
      PremiumPassTierRewardItemRes taken;
      // Goes through takeTier like a request from the client, so what was already taken is not
      // sent again. An ordinary tier succeeds once and then refuses, while a repeating one goes on
      // until its bonus points are spent. takeTier records the taking, so the other tests must
      // stand before it.
      while (isOwned && _player.PassPoints >= tier->PassPointTotal && takeTier(*tier, request, taken)) {
        waiting.push_back(rewardsOf(*tier)[std::size_t(track / 2)]);
      }
    }
  }
  if (!waiting.empty()) _player.Mail("SEASON", waiting);
}

void PlayerServer::answerPass() {
  on<PremiumPassSeasonReq, PremiumPassSeasonRes>([this](const auto&, auto& answer) {
    newPassSeason();
    const std::int32_t left = untilNextSeason();
    const std::int32_t number =
        season() - std::int32_t(_players.Begun() / SeasonLength) + 1;  // the first player's first one is 1
    // The time told is that until the pass closes: with five days left in the season it is four,
    // and on the last day it stays at 0.
    answer.Current = PremiumPassSeason{number, std::max(left - std::int32_t(LastDay), 0), _player.HighestTour()};
    const bool hasPlayed = isPassOpen() || _player.PassPoints > 0 || _player.Passes != ePrimiumPassType::NONE;
    // While the pass is open this is the current number. On the last day, a player with neither
    // points nor a pass is given the season before, such as 2 in season 3.
    answer.PlayerLastSeason = number - !hasPlayed;
    if (!isPassOpen()) answer.Next = PremiumPassNextOpenSeason{number + 1, left};
  });
  on<PremiumPassDataReq, PremiumPassDataRes>([this](const auto&, auto& answer) {
    newPassSeason();
    answer.TotalPoint = _player.PassPoints;
    answer.PremiumPassState = _player.Passes;
    answer.Rewards = listOf(_player.PassRewards);
    answer.BonusUsePoints = listOf(_player.PassBonusPoints);
    answer.RewardGroup = _player.HighestTour();
    tellQuests(answer);
  });
  answerQuests();
  on<PremiumPassPointBuyReq, PremiumPassPointBuyRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.PassPoints, asked.PassPointIdx);
    // Comes before the test for an open pass and before the points are added, or bought points
    // could be lost with the old season.
    newPassSeason();
    if (!row || !isPassOpen()) return void(answer.Result = Result::PremiumPassNeedToRefresh);
    answer.Result = _player.Pay(row->PassPointPrice, PriceType::Gem);
    if (answer.Result == Result::OK) _player.PassPoints += row->PassPointValue;
    answer.Gem = _player.Gem;
    answer.TotalPoint = _player.PassPoints;
  });
  on<PremiumPassBuyReq, PremiumPassBuyRes>([this](const auto& asked, auto& answer) {
    const auto item = FindRow(_tables.Shop, asked.ShopIdx);
    if (!item) return void(answer.Result = Result::ShopProductNotExist);
    newPassSeason();
    // Only when TakePaid finds nothing for this product is the price taken from the player here.
    if (!_player.TakePaid(asked.ShopIdx))
      answer.Result = _player.Pay(std::int32_t(item->PriceValue), PriceType(item->PriceType));
    if (answer.Result != Result::OK) return;
    _player.StarChestKeys();  // first gives out the keys that have come at the old pace
    // Adds the new pass to those already owned: 1 and then 2 make 3.
    _player.Passes = ePrimiumPassType(Number(_player.Passes) | item->SubCategoryIdX);
    // The next key can only come sooner. If it is due in 100 seconds and the pace is now 60, it
    // comes in 60; if it is due in 30, that stays.
    _player.NextKey = std::min(_player.NextKey, now() + _player.KeySeconds());
    answer.Gem = _player.Gem;
    answer.ShopIdx = asked.ShopIdx;
    const bool hasAll = _player.Keys >= _tables.Balance.TOUR_BOX_KEY_MAX;
    // The value -1 tells that no key is on its way because the player has as many as he can hold.
    answer.ChestKeyRemainTime = hasAll ? -1 : secondsUntil(_player.NextKey);
  });
  on<PremiumPassTierRewardItemReq, PremiumPassTierRewardItemRes>([this](const auto& asked, auto& answer) {
    newPassSeason();
    const auto* tiers = _tables.Passes.GetPremiumPassDataByRewardGroup(_player.HighestTour());
    const auto tier = tiers ? FindRow(*tiers, asked.Tier) : nullptr;
    const std::int32_t track = Number(asked.RewardStep);
    const bool isFree = asked.RewardStep == ePrimiumPassRewardType::BASIC;
    const bool isOwned = isFree || (Number(_player.Passes) * 2 & track) != 0;
    const bool isOpen = tier && isOwned && _player.PassPoints >= tier->PassPointTotal;
    // takeTier stands last because it records the reward as taken, which must not happen for a
    // tier that is closed to the player. All refusals share one result.
    if (!isOpen || !takeTier(*tier, asked, answer)) return void(answer.Result = Result::PremiumPassRewardAlreadyGet);
    _player.Grant(rewardsOf(*tier)[std::size_t(track / 2)], answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// Records that a reward is taken and tells whether that was possible. It grants nothing itself:
// the caller has to grant or mail one reward for each true.
bool PlayerServer::takeTier(const golf::TbPremiumPass& tier, const PremiumPassTierRewardItemReq& asked,
                            PremiumPassTierRewardItemRes& answer) {
  return tier.RepeatReward ? spendBonus(asked.RewardStep, answer) : markTier(asked, answer);
}

// Keeps one entry for each tier, with a bit for every track taken. Taking track 1 and then 4
// stores 5; asking for 4 again finds its bit set and is refused.
bool PlayerServer::markTier(const PremiumPassTierRewardItemReq& asked, PremiumPassTierRewardItemRes& answer) {
  const auto known = std::ranges::find(_player.PassRewards, asked.Tier, &PremiumPassTierReward::Tier);
  PremiumPassTierReward& taken =
      known != _player.PassRewards.end() ? *known : _player.PassRewards.emplace_back(PremiumPassTierReward{asked.Tier});
  if ((Number(taken.RewardStep) & Number(asked.RewardStep)) != 0) return false;
  taken.RewardStep = ePrimiumPassRewardType(Number(taken.RewardStep) | Number(asked.RewardStep));
  answer.TierReward = taken;
  return true;
}

// Spends points beyond the last tier, which buy its reward again.
bool PlayerServer::spendBonus(ePrimiumPassRewardType track, PremiumPassTierRewardItemRes& answer) {
  const TbPremiumPassEx& passes = _tables.Passes;
  const std::int32_t group = _player.HighestTour();
  // Spent points are kept apart for each track and never leave PassPoints, so the same bonus
  // points can buy the reward once on every track.
  const auto known = std::ranges::find(_player.PassBonusPoints, track, &PremiumPassBonusUsePoint::RewardType);
  PremiumPassBonusUsePoint& used = known != _player.PassBonusPoints.end()
                                       ? *known
                                       : _player.PassBonusPoints.emplace_back(PremiumPassBonusUsePoint{track});
  const std::int32_t points = std::min(_player.PassPoints, passes.GetMaxPointIncludeBonus(group, track));
  const std::int32_t step = passes.GetPassPoint(group);
  // With a last tier at 1000, a step of 100 and 1250 points, the first call sees 250 left, the
  // second 150, and the third 50, which is refused. The loop in mailPassRewards ends through this
  // refusal, so the step has to be above zero.
  if (points - passes.GetMaxPoint(group) - used.UsePoint < step) return false;
  used.UsePoint += step;
  // Bonus rewards are reported under the number of the group's last tier. Both ways here have
  // already found the tiers of this group, so the lookup is not tested again.
  answer.TierReward = PremiumPassTierReward{(passes.GetPremiumPassDataByRewardGroup(group)->end() - 1)->Key};
  answer.BonusUsePoint = used;
  return true;
}
