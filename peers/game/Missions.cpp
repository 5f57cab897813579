/*
 * Counts what the player does towards four things: missions of the day, missions of the week, a
 * chain of combo missions and lasting achievements. Count() and EndShot() are the ways in for
 * other features; they spread each event over all that it touches. TurnDay() replaces the lists of
 * the day and week when their time is over, so whatever reads or changes those lists calls it
 * first. Answer() tells the client how things stand and hands out rewards, each of them once.
 */
#include "peers/game/Missions.hpp"

#include <algorithm>
#include <utility>

#include "engine/maths/Math.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/PremiumPass.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Result.hpp"
#include "tables/lookups/Achievements.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

constexpr std::int32_t SummaryMission = 1;  // the type of mission that counts the others
constexpr std::int64_t MissionsAtOnce = 3;  // besides that one

Reward rewardOf(const golf::TbDayweekMission& row) {
  return {REWARD_TYPE(row.RewardType), row.RewardSubtype, row.RewardValue};
}

// Whether a shot counts for a mission. Missions about reaching the cup or the green have the par of the hole as their
// first condition, and the most shots as the second.
bool bringsOn(const golf::TbComboMission& mission, const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  const auto isDoneIn = [&](std::int32_t shots) {
    // The par must match exactly, while the number of shots is an upper limit. With conditions 4
    // and 3, a hole of par 4 counts when it is done in three shots or fewer.
    return shot.Par == Math::ToInt(mission.CompLeteCondition01) && shots <= Math::ToInt(mission.CompLeteCondition02);
  };
  switch (ComboMissionType(mission.ComboMissionType)) {
    case ComboMissionType::HOLE_OUT_SHOT_COUNT:
      return swing.holeIn && isDoneIn(shot.Number);
    case ComboMissionType::ONGREEN_SHOT_COUNT:
      // A ball in the cup is left to the hole-out missions, so one shot never counts as both.
      return !swing.holeIn && swing.resultTerrain == TERRAIN_TYPE::GREEN && isDoneIn(shot.Number - 1);
    default:
      return ComboMissionShots::Count(mission, swing);
  }
}

}  // namespace

// --- What the player has done

// Counts something for the missions of the day and of the week.
void Missions::countToday(ComboMissionType what, std::int32_t amount) {
  // The day may have changed since the last event. Without this the amount would go to yesterday's
  // missions, which are about to be replaced.
  TurnDay();
  const bool isChest = what == ComboMissionType::STAR_CHEST_OPEN_COUNT;
  // The table of these missions has a number of its own for star chests; for everything else it
  // uses that of ComboMissionType.
  const std::int32_t condition = isChest ? TbDayweekMissionEx::StarChests : Number(what);
  for (auto* missions : {&_player.Missions, &_player.WeekMissions}) {
    for (DayWeekMission& mission : *missions) {
      const auto row = FindRow(_tables.Missions, mission.MissionId);
      if (row && row->MissionType != SummaryMission && row->MissionCondition == condition) mission.Amount += amount;
    }
  }
}

// One event may move on several things at once: the missions of day and week, the current combo
// mission, an achievement and the pass. The combo mission only counts when it is the current one,
// so nothing is saved up for a later one.
void Missions::Count(ComboMissionType what, std::int32_t amount) {
  countToday(what, amount);
  const auto combo = comboMission();
  if (combo && combo->ComboMissionType == Number(what)) _player.Combo.MissionCount += amount;
  if (what == ComboMissionType::EARN_GOLD) Achieve(AchievementType::ACHIEVEMENT_GOLD_ACQUISITION, amount);
  if (what == ComboMissionType::STAR_CHEST_OPEN_COUNT) Achieve(AchievementType::ACHIEVEMENT_CHEST_OPEN, amount);
  if (what == ComboMissionType::CLUB_UPGRADE_COUNT) Achieve(AchievementType::ACHIEVEMENT_CLUB_UPGRADE, amount);
  // Trophies are what the pass earns by. Any other event only makes sure that its season is the
  // current one.
  what == ComboMissionType::EARN_TROPHY_COUNT ? _pass.Earn(amount) : _pass.TurnSeason();
}

// Counts something for an achievement. Most count in some modes only.
void Missions::Achieve(AchievementType what, std::int32_t amount) {
  const auto row = FindRow(_tables.Achievements, Number(what));
  const bool isOutOfMatches = row && row->OutGame == 1;
  // A lambda, so that the row is wrapped only where it is known to exist and the mode matters.
  const auto counts = [&] { return TbAchievementEx(row).IsApplyGameModes(Number(TaughtMode(_player.Mode))); };
  if (!row || (!isOutOfMatches && !counts())) return;
  const auto known = std::ranges::find(_player.Achievements, Number(what), &Achievement::AchievementId);
  // An achievement gets its entry the first time it counts, so the list holds only those that have
  // been begun.
  Achievement& achievement = known != _player.Achievements.end() ? *known : _player.Achievements.emplace_back();
  achievement.AchievementId = Number(what);
  constexpr std::int32_t best = 3;  // type of an achievement that keeps the highest amount, and not the sum
  if (row->Type == best) {
    // After 250, an amount of 240 leaves the total at 250.
    achievement.TotalAmount = std::max(achievement.TotalAmount, amount);
  } else {
    achievement.TotalAmount += amount;
  }
}

void Missions::EndShot(const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  if (golf::TbComboMission* mission = comboMission().Get()) {
    // A mission asks for its tour or a higher one. LONG_DRIVER missions count on any tour.
    const bool isFarEnough = _player.Tour >= mission->CompLeteConditionTour ||
                             mission->ComboMissionType == Number(ComboMissionType::LONG_DRIVER);
    if (isFarEnough && bringsOn(*mission, shot)) ++_player.Combo.MissionCount;
  }
  // Perfect putts count for the missions of the day and week, but not for the achievement below.
  if (ComboMissionShots::IsPerfect(swing)) countToday(ComboMissionType::PERFECT_SHOT_COUNT, 1);
  const bool isPutt = swing.startTerrain == TERRAIN_TYPE::GREEN;
  if (ComboMissionShots::IsPerfect(swing) && !isPutt) Achieve(AchievementType::ACHIEVEMENT_PERFECT_SHOT, 1);
  if (swing.holeIn) {
    using enum AchievementType;
    // The order decides: on a par 3, a first shot into the cup is also two under par, and it
    // counts as a hole in one and not as an eagle.
    if (shot.Number == 1) {
      Achieve(ACHIEVEMENT_TRY_HOLE_IN_ONE, 1);
    } else if (shot.Number == shot.Par - 2) {
      Achieve(ACHIEVEMENT_TRY_EAGLE, 1);
    } else if (shot.Number == shot.Par - 1) {
      Achieve(ACHIEVEMENT_TRY_BIRDIE, 1);
    }
  }
  if (!isPutt) {
    // Putts are left out, and so the length is only that of shots from outside the green.
    Achieve(AchievementType::ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, Math::ToInt(shot.Length()));
  }
}

// Finds the row by grade and order, and is null when the table has no such grade or order. Every
// caller has to check for that.
Ptr<golf::TbComboMission> Missions::comboMission() const {
  const auto* grade = _tables.ComboMissions.GetComboMissionDataByGrade(_player.Combo.MissionGrade);
  if (!grade) return nullptr;
  const auto row =
      std::ranges::find(*grade, _player.Combo.MissionOrder, [](const auto& one) { return one->DisplayOrder; });
  return row == grade->end() ? nullptr : *row;
}

// The player's current grade of missions. The last mission of a grade asks for the others, so it is done as soon as it
// is there.
const ComboMission& Missions::combo() {
  const auto mission = comboMission();
  const bool isLast = mission && mission->ComboMissionType == Number(ComboMissionType::GRADE_MISSION_ALL_CLEAR);
  // Nothing else has to bring this mission on: whoever has reached it has finished the others of
  // the grade, as they come in order. The count is set whenever combo() is called, so call it
  // before reading the count.
  if (isLast) _player.Combo.MissionCount = mission->CompLeteCount;
  return _player.Combo;
}

// Sends the rewards of missions whose time is over by mail, where the player has done them and not taken the rewards.
void Missions::mailRewards(const std::vector<DayWeekMission>& missions) {
  std::vector<Reward> waiting;
  for (const DayWeekMission& one : missions) {
    const auto row = FindRow(_tables.Missions, one.MissionId);
    // A mission that has gone from the table is passed over, and one whose reward was taken isn't
    // paid twice.
    if (row && !one.IsRewarded && one.Amount >= row->MissionValue) waiting.push_back(rewardOf(*row));
  }
  if (!waiting.empty()) _player.Mail("MISSIONS", waiting);
}

void Missions::TurnDay() {
  const auto begin = [this](std::int64_t& current, std::int64_t now, auto& missions, bool isWeek) {
    // The new number is stored while the old one is compared, so the lists are replaced once for
    // each day or week, however often this is called.
    if (std::exchange(current, now) == now) return;
    // The old list is emptied and handed over in one step, and the missions below go into a fresh
    // one.
    mailRewards(std::exchange(missions, {}));
    constexpr std::int32_t firstOfTheWeek = 100;
    std::vector<std::int32_t> others;
    for (const auto& [id, row] : _tables.Missions) {
      // A MissionTour of 0 fits everybody; other missions are only for players whose highest tour
      // is exactly that one.
      const bool isForTour = row->MissionTour == 0 || row->MissionTour == _player.HighestTour();
      // Ids up to 100 belong to the day and those above to the week.
      if (!row->MissionUse || !isForTour || (id > firstOfTheWeek) != isWeek) continue;
      // The summary is always there and doesn't take one of the three places. The id serves as
      // slot too, so a slot is unique in its list.
      row->MissionType == SummaryMission ? void(missions.push_back({id, id})) : others.push_back(id);
    }
    // By turns, or each day would be like the one before.
    const std::int64_t count = std::ssize(others);
    for (std::int64_t i = 0; i < std::min(MissionsAtOnce, count); ++i) {
      // With 5 missions, day 7 starts at 21 % 5 = 1 and takes 1, 2 and 3; day 8 starts at 24 % 5 =
      // 4 and takes 4, 0 and 1. The limit of the loop keeps a mission from coming twice when there
      // are fewer than three, and the division from running with a count of 0.
      const std::int32_t id = others[std::size_t((now * MissionsAtOnce + i) % count)];
      missions.push_back({id, id});
    }
  };
  begin(_player.Day, today(), _player.Missions, false);
  begin(_player.Week, now() / Week, _player.WeekMissions, true);
}

// --- What he is told of it, and what he gets

void Missions::Answer(GameRules& rules) {
  rules.On<AchievementInfoReq, AchievementInfoRes>([this](const auto&, auto& answer) {
    TurnDay();
    answer.Achievements = listOf(_player.Achievements);
    answer.DailyMissions = listOf(_player.Missions);
    answer.DailyResetSec = secondsOfToday();
    answer.WeeklyMissions = listOf(_player.WeekMissions);
    // Counts down to the moment when now() / Week changes, which is when TurnDay() replaces the
    // list.
    answer.WeeklyResetSec = std::int32_t(Week - now() % Week);
    answer.ComboMission = combo();
  });
  rules.On<MissionComboInfoReq, MissionComboInfoRes>(
      [this](const auto&, auto& answer) { answer.ComboMission = combo(); });
  rules.On<AchievementRewardReq, AchievementRewardRes>([this](const auto& asked, auto& answer) {
    const auto known = std::ranges::find(_player.Achievements, asked.AchievementId, &Achievement::AchievementId);
    const auto table = FindRow(_tables.Achievements, asked.AchievementId);
    if (known == _player.Achievements.end() || !table) return void(answer.Result = Result::AchievementInvalid);
    const TbAchievementEx row(table);
    // Steps are paid one at a time and in order, so a player far ahead asks once for each. The
    // check of the last step comes first, since there is no amount to look up beyond it.
    if (known->RewardStep >= row.MaxStep() || known->TotalAmount < row.GetMaxAmountByLevel(known->RewardStep)) {
      return void(answer.Result = Result::AchievementInsufficientCondition);
    }
    // The reward is that of the step just reached, and the step moves on afterwards. The answer
    // below already carries the new step.
    _player.Gem += row.GetRewardNumByLevel(known->RewardStep++);
    answer.Achievement = *known;
    answer.Gem = _player.Gem;
  });
  rules.On<MissionDailyRewardReq, MissionDailyRewardRes>([this](const auto& asked, auto& answer) {
    takeReward(_player.Missions, asked.SlotId, answer);
    answer.MissionResetSec = secondsOfToday();
    if (answer.Result != Result::OK) return;
    for (DayWeekMission& one : _player.Missions) {
      // Each reward taken moves the summary on by one. The summary's own reward is left out, or
      // taking it would count for itself.
      if (FindRow(_tables.Missions, one.MissionId)->MissionType != SummaryMission || one.SlotId == asked.SlotId)
        continue;
      ++one.Amount;
      answer.FixedMission = one;
    }
  });
  rules.On<MissionWeeklyRewardReq, MissionWeeklyRewardRes>(
      [this](const auto& asked, auto& answer) { takeReward(_player.WeekMissions, asked.SlotId, answer); });

  // Takes the reward of a mission that is done or was paid for; then the next one begins.
  const auto finish = [this](auto& answer, bool isPaid) {
    // Called for its effect: it marks the last mission of a grade as done before the count is
    // checked below.
    combo();
    const auto row = comboMission();
    if (!row) return void(answer.Result = Result::MissionInsufficientCondition);
    const golf::TbComboMission& mission = *row;
    // Paying replaces the check of the count. If the player can't pay, the result says so and
    // nothing is granted.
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
    // After the last mission the grade goes up by one and the order starts at 1 again: order 8 of
    // 8 in grade 2 leads to order 1 in grade 3. Otherwise only the order moves on. The count isn't
    // named here, so what was done beyond the goal isn't carried over.
    _player.Combo = {_player.Combo.MissionGrade + isLast, isLast ? 1 : mission.DisplayOrder + 1};
    // Through combo() and not directly, because the next mission may be the last of its grade,
    // which is done as soon as it is there.
    answer.Mission = combo();
    _player.TellGoods(answer);
  };
  // Both handlers hold a copy of finish, as they run after Answer() has returned.
  rules.On<MissionComboRewardReq, MissionComboRewardRes>(
      [finish](const auto&, auto& answer) { finish(answer, false); });
  rules.On<MissionComboClearByCurrencyReq, MissionComboClearByCurrencyRes>(
      [finish](const auto&, auto& answer) { finish(answer, true); });
}

// Serves the lists of the day and of the week alike. If the day has just changed, TurnDay()
// refills the list and mails what was earned, so a slot of the old list may no longer be found.
template <class Reply>
void Missions::takeReward(std::vector<DayWeekMission>& missions, std::int32_t slot, Reply& answer) {
  TurnDay();
  const auto mission = std::ranges::find(missions, slot, &DayWeekMission::SlotId);
  const auto row = mission != missions.end() ? FindRow(_tables.Missions, mission->MissionId) : nullptr;
  // An unknown slot leaves row null, and this is tested before mission is read, as mission is then
  // the end of the list.
  if (!row || mission->Amount < row->MissionValue) return void(answer.Result = Result::MissionInsufficientCondition);
  if (mission->IsRewarded) return void(answer.Result = Result::MissionRewardReceived);
  // Marked before the answer is filled in, so the client gets the mission as taken. The mark also
  // keeps mailRewards() from sending the reward again.
  mission->IsRewarded = true;
  _player.Grant(rewardOf(*row), answer.ChestItem.Emplace());
  answer.Mission = *mission;
  _player.TellGoods(answer);
}
