/*
 * Keeps the player's achievement progress current between two answers of the server. Server lists
 * and reward answers overwrite the local progress; shots, club upgrades and opened chests raise it
 * through the subscriptions made in OnInstance, and other events come in through
 * UpdateAchievementData. These counts end in count, which changes the total, moves the reward step
 * on and hands a cleared achievement to the popups. Counts that wait for the ball lie in two
 * queues, which WhenHoleCupIn and WhenBallStop empty one by one, the hole's first.
 */
#include "match/AchievementManager.hpp"

#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/ImpactType.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Result.hpp"
#include "sim/SwingInfoEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "ui/AchievementData.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

using PinewickGame::Achievement;
using PinewickRTNetClass::TERRAIN_TYPE;
using enum AchievementType;

namespace {

constexpr float betweenNotices = 7.5f;  // seconds

bool isInMatch() { return SceneControler::IsIn(SCENE_TYPE::GAME); }

// A listed game mode is enough by itself. Otherwise the row needs OutGame 1 and a scene other than
// the match: in a match such a row counts only if its modes include the one being played.
bool countsNow(const TbAchievementEx& achievement) {
  if (!achievement.OpenCheck()) return false;
  return achievement.IsApplyGameModes(Number(TheMatch().GetGameMode())) ||
         (achievement.TbAchievement->OutGame == 1 && !isInMatch());
}

}  // namespace

AchievementManager::AchievementManager() = default;
AchievementManager::~AchievementManager() = default;

void AchievementManager::OnInstance() {
  const ClientNetworkManager& network = TheNetwork();
  _subscriptions += network.WhenReceiveAchievementInfo.Subscribe([this](const auto& answer) {
    if (!answer->Achievements) return;
    // The list replaces everything: an achievement that it doesn't name loses its local progress
    // too. The reset also lets the loop below tell whether an entry was already filled by this
    // answer.
    for (const auto& [index, achievement] : all()) achievement->serverData.Reset();
    for (const Maybe<Achievement>& one : *answer->Achievements) {
      const auto* achievement = one ? all().Find(one->AchievementId) : nullptr;
      // If an id comes twice in one list, the first entry stays. Ids that the table doesn't know
      // are passed over.
      if (achievement && !(*achievement)->serverData) (*achievement)->serverData = one;
    }
    countRewards();
  });
  _subscriptions += network.WhanReceiveAchievementReward.Subscribe([this](const auto& answer) {
    const Maybe<Achievement>& one = answer->Achievement;
    if (!one) return;
    if (const auto* achievement = all().Find(one->AchievementId)) (*achievement)->serverData = one;
    // From here on a Sets achievement can be announced again, for its next step.
    _type3NotReceivedReward.erase(one->AchievementId);
    countRewards();
  });
  _subscriptions += network.WhenClubUpgradeUpdate.Subscribe([this](const auto& club) {
    if (club) UpdateAchievementData(ACHIEVEMENT_CLUB_UPGRADE, 1);
  });
  _subscriptions += network.WhenReceiveRes.Subscribe([this](const auto& answer) {
    // Answers of other kinds come through the same signal, so the id is compared first. A chest
    // that was refused doesn't count.
    const bool isChest = answer->ProtocolId == PinewickGame::GetItemTourStarChestRes::Id;
    if (isChest && answer->Result == PinewickGame::Result::OK) UpdateAchievementData(ACHIEVEMENT_CHEST_OPEN, 1);
  });
  _subscriptions +=
      golf::ShotNews::Instance().WhenShotFlown.Subscribe([this](const golf::ShotFlown& shot) { onShot(shot); });
}

// Filled from the table at first use. As long as the table isn't there, callers get an empty map
// and the next call tries again; once filled, the table isn't asked any more.
OrderedMap<std::int32_t, Ptr<AchievementData>>& AchievementManager::all() {
  const auto table = _achievementDatas.empty() ? TheTables().TbAchievements() : nullptr;
  if (table) {
    for (const auto& [index, row] : *table) {
      _achievementDatas.Add(index, Ptr<AchievementData>::Make(AchievementData{row, {}, 0}));
    }
  }
  return _achievementDatas;
}

const Maybe<Achievement>& AchievementManager::GetAchievementDataByIdx(std::int32_t index) {
  // Lives as long as the program, because the method returns a reference and an unknown index
  // needs something to refer to.
  static const Maybe<Achievement> none;
  const auto* achievement = all().Find(index);
  return achievement ? (*achievement)->serverData : none;
}

void AchievementManager::countRewards() {
  std::int32_t rewards = 0;
  for (const auto& [index, achievement] : all()) {
    // Adds 0 or 1 for an achievement, however many of its steps wait for their reward.
    rewards += achievement->tableData->OpenCheck() && achievement->HasReward();
  }
  RedDotNum = rewards;
}

// --- Counting

void AchievementManager::UpdateAchievementData(AchievementType type, std::int32_t value) {
  if (isInMatch() && IsPractice(TheMatch().GetGameMode())) return;
  const auto* achievement = all().Find(Number(type));
  if (!achievement) return;
  // The first count of an achievement that the server hasn't listed starts a record with nothing
  // but its id. It must exist before count, which uses serverData without a check.
  if (!(*achievement)->serverData) (*achievement)->serverData = Achievement{.AchievementId = Number(type)};
  count(*achievement, value);
}

void AchievementManager::count(const Ptr<AchievementData>& achievement, std::int32_t value) {
  const TbAchievementEx& row = *achievement->tableData;
  Achievement& progress = *achievement->serverData;
  // After the last step nothing is added any more.
  if (!countsNow(row) || progress.RewardStep >= row.MaxStep()) return;
  enum { CarriesExcess = 1, Adds, Sets, AddsInARow };
  switch (row.RewardType()) {
    case AddsInARow:
      // A zero breaks the row: after three successes the total is 3, a 0 makes it 0, and the next
      // 1 starts again at 1.
      if (value == 0) progress.TotalAmount = 0;
      [[fallthrough]];
    case CarriesExcess:
    case Adds:
      // Added as double, since two large 32-bit numbers could overflow before ToInt sees their
      // sum.
      progress.TotalAmount = Math::ToInt(double(progress.TotalAmount) + value);
      break;
    case Sets:
      progress.TotalAmount = value;
      break;
    default:
      return;
  }
  if (!achievement->IsCleared()) return;
  countRewards();
  // An achievement that is set, not added up, would be cleared again and again.
  if (row.RewardType() == Sets && !_type3NotReceivedReward.insert(row.Idx()).second) return;
  // Must come before RewardStep rises, as the amount belongs to the step just cleared. If that
  // step asks for 10, a total of 8 and a value of 5 make 13, and 3 go into the next step. One call
  // clears one step at most; what is carried over is looked at again with the next count.
  if (row.RewardType() == CarriesExcess) progress.TotalAmount -= row.GetMaxAmountByLevel(progress.RewardStep);
  // The popup gets the step that was cleared, while the progress already stands at the next:
  // clearing step 2 leaves 2 here and 3 in RewardStep.
  achievement->originRewardStepForDirection = progress.RewardStep++;
  if (const auto& popups = PopupManager::Instance()) popups->AddAchievementCompleteDirection(achievement);
}

// --- What waits for the ball: one notice after the other, those of the hole first.

void AchievementManager::WhenHoleCupIn() {
  if (!_atHoleIn.empty()) {
    const auto [type, value] = _atHoleIn.front();
    _atHoleIn.pop_front();
    UpdateAchievementData(type, value);
  }
  // The last count of the hole and the first of the resting ball share one call. With two for the
  // hole and one for the ball, the first goes out at once and the other two together 7.5 seconds
  // later.
  if (_atHoleIn.empty()) return WhenBallStop();
  _nextAtHoleIn = After(betweenNotices, [this] { WhenHoleCupIn(); });
}

void AchievementManager::WhenBallStop() {
  if (_atBallStop.empty()) return;
  const auto [type, value] = _atBallStop.front();
  _atBallStop.pop_front();
  UpdateAchievementData(type, value);
  // The timer is set only while something is left, so the chain ends by itself.
  if (!_atBallStop.empty()) _nextAtBallStop = After(betweenNotices, [this] { WhenBallStop(); });
}

void AchievementManager::WhenShowMyParResult(PinewickRTNetClass::ParResult result) {
  using PinewickRTNetClass::ParResult;
  switch (result) {
    case ParResult::HOLE_IN_ONE:
      return UpdateAchievementData(ACHIEVEMENT_TRY_HOLE_IN_ONE, 1);
    case ParResult::ALBATROSS:
      return UpdateAchievementData(ACHIEVEMENT_TRY_ALBATROSS, 1);
    case ParResult::EAGLE:
      return UpdateAchievementData(ACHIEVEMENT_TRY_EAGLE, 1);
    case ParResult::BIRDIE:
      return UpdateAchievementData(ACHIEVEMENT_TRY_BIRDIE, 1);
    default:
      return;
  }
}

// --- Shots

AchievementManager::ShotCounts AchievementManager::CountsOf(const PinewickRTNetClass::SwingInfo& shot) {
  // One shot can fill all three lists. A perfect SHOT from a bunker straight into the hole gives a
  // perfect shot and a bunker escape at once, a dunk and a chip-in for the hole, and its distance
  // for the resting ball.
  ShotCounts counts;
  const TERRAIN_TYPE from = shot.startTerrain;
  const bool green = from == TERRAIN_TYPE::GREEN;
  if (shot.holeIn && shot.directHoleOut == 1 && !green) counts.AtHoleIn.emplace_back(ACHIEVEMENT_DUNK_SHOT, 1);
  if (shot.shotPerfectType == Number(golf::IMPACT_TYPE::PERFECT)) {
    counts.Now.emplace_back(green ? ACHIEVEMENT_PERFECT_PUTTING : ACHIEVEMENT_PERFECT_SHOT, 1);
    const bool rough = from == TERRAIN_TYPE::ROUGH_HEAVY || from == TERRAIN_TYPE::ROUGH_SEMI;
    if (rough) counts.Now.emplace_back(ACHIEVEMENT_ROUGH_ESCAPE, 1);
    if (from == TERRAIN_TYPE::BUNKER) counts.Now.emplace_back(ACHIEVEMENT_BUNKER_ESCAPE, 1);
    if (!green && shot.shotOverPower == 2) counts.Now.emplace_back(ACHIEVEMENT_PERFECT_OVER_POWER, 1);
  }
  if (shot.holeIn) counts.AtHoleIn.emplace_back(green ? ACHIEVEMENT_PUTTING_SUCCESS : ACHIEVEMENT_CHIP_IN_SUCCESS, 1);
  // From the green a distance counts only if the ball went in; from elsewhere it counts either
  // way. It is measured straight from start to end, not along the path.
  if (shot.shotType == PinewickRTNetClass::SHOT_TYPE::SHOT && (!green || shot.holeIn)) {
    counts.AtBallStop.emplace_back(green ? ACHIEVEMENT_LONG_PUTTING_SUCCESS : ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED,
                                   Math::ToInt(Distance(shot.srcPos, shot.resultPos)));
  }
  if (shot.sidespin != 0 && shot.topspin != 0) counts.Now.emplace_back(ACHIEVEMENT_TRY_SPIN, 1);
  return counts;
}

void AchievementManager::onShot(const golf::ShotFlown& shot) {
  if (!shot.IsNew) return;
  ShotCounts counts = CountsOf(*shot.Packet.Data);
  const Ptr<Player> me = TheMatch().GetPlayerByUID(LocalPlayer::Instance().UID);
  // The default ball ends the test below early, so TakeSpecialBall isn't called for it.
  const bool isSpecial = me && me->currentSelectedBallId() != TbBallEx::defaultBallIdx;
  if (isSpecial && Host<ViewsHost>().TakeSpecialBall()) counts.Now.emplace_back(ACHIEVEMENT_USE_SPECIAL_BALLS, 1);
  for (const auto& [type, value] : counts.Now) UpdateAchievementData(type, value);
  // In place of what waits for a ball that nobody has seen come to rest: the player left that match, or lost his line.
  _atHoleIn.assign(counts.AtHoleIn.begin(), counts.AtHoleIn.end());
  // Both queues are replaced even when the new lists are empty. What AddHoleInQueue or
  // AddBallStopQueue put there before this shot goes too, so such reports must come after it.
  _atBallStop.assign(counts.AtBallStop.begin(), counts.AtBallStop.end());
}
