/*
 * Turns a finished shot into progress: EndShot takes the lock, notes the shot in the profile,
 * tries it against the combo mission, the achievements and the drawn quests, and calls keep when
 * all of that is done. The quests lie in the player's record and are reached through quests(),
 * which first replaces those whose period is over. drawQuest picks them by the number of the
 * period and of the changes made, without chance. A request to change a quest uses the same draw
 * and pays only once it is known that another quest is there.
 */
#include <algorithm>

#include "engine/maths/Math.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;
using PinewickRTNetClass::TERRAIN_TYPE;

// What the player's shots count for: missions that come one after the other, achievements, and the quests of the
// premium pass.

namespace {

constexpr std::size_t QuestsOfAKind = 2;

struct QuestKind {
  PremiumQuestType Type;
  std::int64_t Length;  // seconds until there are other quests
  std::int32_t Times;   // how often the quest has to be done
};
// The order counts: quests() keeps the kind of entry i here at place i of the player's list.
// Length also numbers the periods, because now() is divided by it.
constexpr QuestKind QuestKinds[] = {
    {PremiumQuestType::Daily, Day, 1}, {PremiumQuestType::Weekly, Week, 3}, {PremiumQuestType::Premium, 28 * Day, 5}};

float lengthOf(const PinewickRTNetClass::SwingInfo& swing) { return Distance(swing.srcPos, NextPos(swing)); }

// Whether a shot counts for a mission. Missions about reaching the cup or the green have the par of the hole as their
// first condition, and the most shots as the second.
bool bringsOn(const golf::TbComboMission& mission, const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  const auto isDoneIn = [&](std::int32_t shots) {
    // The par has to match exactly, while the shots are an upper limit. With the conditions 4 and
    // 2, only a par 4 counts, and only with two shots or fewer.
    return shot.Par == Math::ToInt(mission.CompLeteCondition01) && shots <= Math::ToInt(mission.CompLeteCondition02);
  };
  switch (ComboMissionType(mission.ComboMissionType)) {
    case ComboMissionType::HOLE_OUT_SHOT_COUNT:
      return swing.holeIn && isDoneIn(shot.Number);
    case ComboMissionType::ONGREEN_SHOT_COUNT:
      // The shot that reaches the green is left out of the count. With a limit of 2 the third shot
      // still counts, as 3 - 1 = 2.
      return !swing.holeIn && swing.resultTerrain == TERRAIN_TYPE::GREEN && isDoneIn(shot.Number - 1);
    default:
      return ComboMissionShots::Count(mission, swing);
  }
}

// Checks a shot against the mission behind a quest. MissionValue means something else for each
// kind: a score against par, a least length or a greatest distance to the pin. Kinds without a
// case here bring no progress.
bool fulfils(const golf::TbMission& mission, const BattleWorld::Shot& shot) {
  enum { HoleIn = 1, Drive = 2, Strike = 5, Putt = 7, Approach = 8 };  // kinds of missions
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  const bool isPutt = swing.startTerrain == TERRAIN_TYPE::GREEN;
  const bool isLost = swing.shotType == PinewickRTNetClass::SHOT_TYPE::OB;
  switch (mission.MissionType) {
    case HoleIn:
      // The value is relative to par: -1 asks for a birdie or better, so 3 shots on a par 4 give 3
      // - 4 = -1 and count.
      return swing.holeIn && shot.Number - shot.Par <= mission.MissionValue;
    case Drive:
      return lengthOf(swing) >= float(mission.MissionValue);
    case Strike:
      return ComboMissionShots::IsPerfect(swing);
    case Putt:
      return isPutt && swing.holeIn && lengthOf(swing) >= float(mission.MissionValue);
    case Approach:
      return !isPutt && !swing.holeIn && !isLost && shot.ToPin <= float(mission.MissionValue);
    default:
      return false;
  }
}

// Notes a shot for the player's profile.
void record(KeptPlayer& player, const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  TotalResult& all = player.Results;
  ++all.TotalShotCnt;
  all.PerfectShotCnt += ComboMissionShots::IsPerfect(swing);
  const auto lengthen = [&swing](float& longest) { longest = std::max(longest, lengthOf(swing)); };
  if (swing.startTerrain == TERRAIN_TYPE::TEE) lengthen(player.LongestShots.MaxDriverShot);
  if (!swing.holeIn) return;
  ++all.HoleInCount;
  // An ace ends here, so it is not counted a second time below. On a par 3 it would otherwise be
  // two under par and raise Eagle as well.
  if (shot.Number == 1) return void(++all.HoleInOne);
  lengthen(swing.startTerrain == TERRAIN_TYPE::GREEN ? player.LongestShots.MaxPuttingShot
                                                     : player.LongestShots.MaxChipShot);
  // The place in this list is the number of shots under par: a par 5 done in 3 gives 2, which is
  // Eagle. Scores over par are negative and are not counted.
  std::int32_t* const scores[] = {&all.Par, &all.Birdie, &all.Eagle, &all.Albatross};
  const std::int32_t underPar = shot.Par - shot.Number;
  if (underPar >= 0 && underPar < std::int32_t(std::size(scores))) ++*scores[underPar];
}

}  // namespace

void PlayerServer::EndShot(std::int64_t player, const BattleWorld::Shot& shot) {
  const std::scoped_lock lock(_lock);
  serve(player);
  useBall(shot.Ball);
  record(_player, shot);
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  if (golf::TbComboMission* mission = comboMission().Get()) {
    // A mission counts from its own tour upwards, but one for long drives counts on any tour.
    const bool isFarEnough = _player.Tour >= mission->CompLeteConditionTour ||
                             mission->ComboMissionType == Number(ComboMissionType::LONG_DRIVER);
    if (isFarEnough && bringsOn(*mission, shot)) ++_player.Combo.MissionCount;
  }
  if (ComboMissionShots::IsPerfect(swing)) countToday(ComboMissionType::PERFECT_SHOT_COUNT, 1);
  if (const auto match = _playing.find(player); match != _playing.end()) {
    match->second.PerfectShots +=
        ComboMissionShots::IsPerfect(swing) && swing.club <= PinewickRTNetClass::CLUB_TYPE::TYPE_SW;
  }
  const bool isPutt = swing.startTerrain == TERRAIN_TYPE::GREEN;
  // Putts are left out here, although the profile and the count of the day above include them.
  if (ComboMissionShots::IsPerfect(swing) && !isPutt) achieve(AchievementType::ACHIEVEMENT_PERFECT_SHOT, 1);
  if (swing.holeIn) {
    using enum AchievementType;
    // The ace is asked for first because on a par 3 it is also par - 2, and only one of the three
    // may be counted.
    if (shot.Number == 1) {
      achieve(ACHIEVEMENT_TRY_HOLE_IN_ONE, 1);
    } else if (shot.Number == shot.Par - 2) {
      achieve(ACHIEVEMENT_TRY_EAGLE, 1);
    } else if (shot.Number == shot.Par - 1) {
      achieve(ACHIEVEMENT_TRY_BIRDIE, 1);
    }
  }
  if (!isPutt) {
    achieve(AchievementType::ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED, Math::ToInt(lengthOf(swing)));
  }
  newPassSeason();
  for (KeptQuests& kind : quests()) {
    for (PremiumQuest& quest : kind.Quests) {
      // This leaves only the inner loop; the next kind comes to the same check and stops there
      // too.
      if (!isPassOpen()) break;
      const auto row = FindRow(_tables.Quests, quest.QuestId);
      const auto mission = row ? FindRow(_tables.MatchMissions, row->MissionId) : nullptr;
      const bool needsPass = quest.QuestType == PremiumQuestType::Premium && _player.Passes == ePrimiumPassType::NONE;
      if (!mission || needsPass || quest.Count >= quest.MaxCount || !fulfils(*mission, shot)) continue;
      // Points are given at the very step that reaches MaxCount. Finished quests are skipped
      // above, so a further shot can't bring them again.
      if (++quest.Count == quest.MaxCount) _player.PassPoints += quest.RewardPoint;
    }
  }
  keep();
}

// --- Quests

PremiumQuest PlayerServer::drawQuest(const KeptQuests& kind, std::int32_t slot) const {
  // The type must be one of QuestKinds, because the result of the search is used without a check.
  const auto& [type, length, times] = *std::ranges::find(QuestKinds, kind.Type, &QuestKind::Type);
  std::vector<Ptr<golf::TbPremiumMission>> others;
  for (const auto& [id, row] : _tables.Quests) {
    const bool isThere = std::ranges::count(kind.Quests, id, &PremiumQuest::QuestId) > 0;
    // Leaving out what the kind already has keeps its slots different, and makes sure that a
    // change brings another quest.
    if (row->PremiumMissionType == Number(type) && !isThere) others.push_back(row);
  }
  if (others.empty()) return {};
  // The same period and number of changes give the same pick from the same list. With seven
  // others, period 20000 takes place 1 and after one change place 2.
  const golf::TbPremiumMission& row = *others[std::size_t(kind.Period + kind.Refreshes) % others.size()];
  return {type, slot, row.PremiumMissionIdX, 0, times, row.PassPoint};
}

std::vector<KeptQuests>& PlayerServer::quests() {
  _player.Quests.resize(std::size(QuestKinds));
  for (std::size_t i = 0; i < std::size(QuestKinds); ++i) {
    KeptQuests& kept = _player.Quests[i];
    const std::int64_t period = now() / QuestKinds[i].Length;
    if (kept.Period == period && kept.Type == QuestKinds[i].Type) continue;
    // Replacing the whole entry also drops the old quests and sets Refreshes back. It has to come
    // before the draws, which read the period and the quests already there.
    kept = {QuestKinds[i].Type, period};
    for (std::size_t slot = 1; slot <= QuestsOfAKind; ++slot) {
      const PremiumQuest quest = drawQuest(kept, std::int32_t(slot));
      if (quest.QuestId != 0) kept.Quests.push_back(quest);
    }
  }
  return _player.Quests;
}

static PremiumQuestRefresh refreshOf(const KeptQuests& kind) {
  const std::int64_t length = std::ranges::find(QuestKinds, kind.Type, &QuestKind::Type)->Length;
  return {kind.Type, kind.Refreshes + 1, std::int32_t(length - now() % length)};
}

void PlayerServer::tellQuests(PremiumPassDataRes& answer) {
  answer.Quests.Emplace();
  answer.Refreshes.Emplace();
  for (const KeptQuests& kind : quests()) {
    answer.Refreshes->push_back(refreshOf(kind));
    for (const PremiumQuest& quest : kind.Quests) answer.Quests->push_back(quest);
  }
}

// Adds the rules for quests. In each period the first change of a quest is free.
void PlayerServer::answerQuests() {
  on<PremiumPassQuestRefreshReq, PremiumPassQuestRefreshRes>([this](const auto& asked, auto& answer) {
    const auto kind = std::ranges::find(quests(), asked.QuestType, &KeptQuests::Type);
    if (kind == _player.Quests.end() || !isPassOpen()) return void(answer.Result = Result::PremiumPassQuestInvalidSlot);
    const auto quest = std::ranges::find(kind->Quests, asked.SlotId, &PremiumQuest::SlotId);
    const PremiumQuest other = drawQuest(*kind, asked.SlotId);
    // A finished quest can't be changed, or its slot could bring points twice in one period.
    if (quest == kind->Quests.end() || other.QuestId == 0 || quest->Count >= quest->MaxCount) {
      return void(answer.Result = Result::PremiumPassQuestInvalidSlot);
    }
    // Refreshes belongs to the kind and not to the slot, so the quests of a kind share one free
    // change.
    const std::int32_t price = kind->Refreshes == 0 ? 0 : _tables.Balance.PREMIUM_PASS_MISSION_REFRESH_PRICE2;
    answer.Result = _player.Pay(price, PriceType::Gem);
    answer.Gem = _player.Gem;
    if (answer.Result != Result::OK) return;
    ++kind->Refreshes;
    *quest = other;
    answer.Quest = other;
    answer.Refresh = refreshOf(*kind);
  });
}
