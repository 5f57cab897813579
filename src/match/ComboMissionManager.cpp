/*
 * Follows a single current mission together with its table row and announces when it is cleared.
 * Server answers put both in place through SetCurrentMission. Events on the course and in the
 * lobby then take the same path: isAbout tells whether the mission wants them, the row's
 * conditions are compared, and count raises the number and lets ClearCheck announce. A cleared
 * mission fails isAbout, so counting rests until the server sends another state.
 */
#include "match/ComboMissionManager.hpp"

#include <algorithm>
#include <array>

#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "protocol/game/Missions.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"

using PinewickRTNetClass::TERRAIN_TYPE;
using enum ComboMissionType;

ComboMissionManager::ComboMissionManager() = default;
ComboMissionManager::~ComboMissionManager() = default;

void ComboMissionManager::OnInstance() {
  const ClientNetworkManager& network = TheNetwork();
  _subscriptions += network.WhenReceiveMissionComboClearByCurrencyRes.Subscribe(
      [this](const auto& answer) { SetCurrentMission(answer->Mission); });
  _subscriptions += network.WhenReceiveMissionComboRewardRes.Subscribe(
      [this](const auto& answer) { SetCurrentMission(answer->Mission); });
  _subscriptions += network.WhenReceiveAchievementInfo.Subscribe(
      [this](const auto& answer) { SetCurrentMission(answer->ComboMission); });
  _subscriptions += Replies<PinewickGame::MissionComboInfoRes>().Subscribe([this](const auto& reply) {
    // A reply that failed leaves the mission as it stands.
    if (reply.IsOk()) SetCurrentMission(reply.Message->ComboMission);
  });
  _subscriptions += network.WhenClubUpgradeUpdate.Subscribe([this](const auto& club) {
    if (club && isAbout(CLUB_UPGRADE_COUNT)) count();
  });
  _subscriptions +=
      golf::ShotNews::Instance().WhenShotFlown.Subscribe([this](const golf::ShotFlown& shot) { onShot(shot); });
}

void ComboMissionManager::SetCurrentMission(const Maybe<PinewickGame::ComboMission>& mission) {
  _mission = mission;
  // Dropped before the search, so that a mission without a table entry doesn't keep the row of the
  // one before. Without a row isAbout is false and nothing counts.
  _row.Reset();
  const auto table = mission ? TheTables().TbComboMissionEx() : nullptr;
  const auto* grade = table ? table->GetComboMissionDataByGrade(mission->MissionGrade) : nullptr;
  if (!grade) return;
  // The grade picks the list, and the order within the grade picks the row.
  const auto row = std::ranges::find_if(*grade, [&](auto& one) { return one->DisplayOrder == mission->MissionOrder; });
  if (row != grade->end()) _row = *row;
}

bool ComboMissionManager::IsCurrentMissionCleared() const {
  return _mission && _row && _mission->MissionCount >= _row->CompLeteCount;
}

void ComboMissionManager::ClearCheck(bool showWhenBallStop) {
  if (!IsCurrentMissionCleared()) return;
  if (SceneControler::IsIn(SCENE_TYPE::GAME)) {
    const PinewickCommon::ZRGameMode mode = TheMatch().GetGameMode();
    // Only the notice is held back here: count has raised the number already. A later ClearCheck
    // outside such a match can still announce it.
    if (IsPractice(mode) || (IsTournament(mode) && !_row->IncludeTournameNt)) return;
  }
  WhenMissionCleared.Raise(*_mission, showWhenBallStop);
}

// --- Counting

bool ComboMissionManager::isAbout(ComboMissionType type) const {
  // Callers read _row right after this without a check of their own, so it has to come first in
  // their conditions.
  return _mission && _row && _row->ComboMissionType == Number(type) && !IsCurrentMissionCleared();
}
bool ComboMissionManager::isAbout(ComboMissionType type, std::int32_t tour) const {
  // A tour of -1 stands for any tour; otherwise it is the lowest that counts. With 3, tours 3 and
  // 4 pass and 2 doesn't.
  return isAbout(type) && (_row->CompLeteConditionTour == -1 || tour >= _row->CompLeteConditionTour);
}

// Call it only after isAbout was true: _mission is used unchecked, and a cleared mission would be
// announced once more. If the row asks for 3 and the count is 2, this call makes it 3 and raises
// the signal.
void ComboMissionManager::count(bool showWhenBallStop) {
  ++_mission->MissionCount;
  ClearCheck(showWhenBallStop);
}

static std::int32_t tour() { return TheMatch().tourIdx; }

void ComboMissionManager::onShot(const golf::ShotFlown& shot) {
  if (!shot.IsNew || !_row || !ComboMissionShots::Count(*_row, *shot.Packet.Data)) return;
  const ComboMissionType type{_row->ComboMissionType};
  // A long drive counts on any tour, whatever the row says about it.
  const bool isWanted = type == LONG_DRIVER ? isAbout(type) : isAbout(type, tour());
  // Perfect and critical shots are announced at once, the other kinds when the ball rests.
  if (isWanted) count(type != PERFECT_SHOT_COUNT && type != CRITICAL_SHOT_COUNT);
}

std::string ComboMissionManager::Describe(const golf::TbComboMission& mission) {
  // The values move up when there is no tour to name. Tour 3 with conditions 4 and 2 fills the
  // places with 3, 4 and 2; without the tour they hold 4, 2 and an empty text.
  std::array<std::string, 3> values;
  auto value = values.begin();
  const auto type = ComboMissionType(mission.ComboMissionType);
  // For these the first condition is a grade, shown by the tournament's name, and the tour is left
  // out.
  const bool isTournament = type == TOURNAMENT_ENTER_GRADE || type == TOURNAMENT_FINAL_RANK_OVER ||
                            type == TOURNAMENT_ADVANCE_OPENING_ROUND || type == TOURNAMENT_ADVANCE_FINAL_ROUND;
  if (mission.CompLeteConditionTour != -1 && !isTournament) *value++ = std::to_string(mission.CompLeteConditionTour);
  const std::int32_t grade = Math::ToInt(mission.CompLeteCondition01);
  *value++ =
      isTournament ? tblStringEx::GetTournamentNameByGrade(grade).OrEmpty() : ToText(mission.CompLeteCondition01);
  *value = ToText(mission.CompLeteCondition02);
  return FormatText(GameText(mission.MissionText.OrEmpty()), values[0], values[1], values[2]);
}

// The first condition of these is the par of the hole, the second the most shots.
static bool isDoneIn(const golf::TbComboMission& mission, std::int32_t shots) {
  // The par must match exactly, while fewer shots are welcome. With conditions 4 and 3, three
  // shots on a par 4 count, but neither four there nor three on a par 5.
  return TheMatch().Par == Math::ToInt(mission.CompLeteCondition01) &&
         shots <= Math::ToInt(mission.CompLeteCondition02);
}
static std::int32_t myShots() {
  const Ptr<Player> me = TheMatch().GetPlayerByUID(LocalPlayer::Instance().UID);
  return me ? me->ShotCount() : 0;
}

void ComboMissionManager::CheckHoleOut(const BallTrajectoryData& flight) {
  if (flight.IsHoleIn() && isAbout(HOLE_OUT_SHOT_COUNT, tour()) && isDoneIn(*_row, myShots())) count(true);
}
void ComboMissionManager::CheckOnGreen(const BallTrajectoryData& flight) {
  const bool isOnGreen = !flight.IsHoleIn() && flight.ResultTerrainType() == TERRAIN_TYPE::GREEN;
  // Compares one shot fewer than CheckHoleOut does: a ShotCount of 3 is held against the limit as
  // 2. A holed ball is left to CheckHoleOut.
  if (isOnGreen && isAbout(ONGREEN_SHOT_COUNT, tour()) && isDoneIn(*_row, myShots() - 1)) count(true);
}
void ComboMissionManager::CheckNearPinHoleDistance(float distance) {
  if (isAbout(NEARPIN_HOLECUP_DISTANCE, tour()) && distance <= _row->CompLeteCondition01) count();
}
void ComboMissionManager::CheckRushModeMission() {
  if (isAbout(RUSHMODE_PLAY_COUNT, tour())) count();
}
void ComboMissionManager::CheckClassicModeMission() {
  if (isAbout(CLASSICMODE_PLAY_COUNT, tour())) count();
}

void ComboMissionManager::CheckPinChestMission() {
  if (isAbout(PIN_CHEST_OPEN_COUNT)) count();
}
void ComboMissionManager::CheckTourChestMission(std::int32_t chestTour) {
  // The tour of the chest decides here, not that of a match.
  if (isAbout(STAR_CHEST_OPEN_COUNT, chestTour)) count();
}
void ComboMissionManager::CheckSpecialDealBuyMission() {
  if (isAbout(BUY_SPECIAL_DEAL)) count();
}
void ComboMissionManager::CheckTournamentEnterMission(std::int32_t grade) {
  // The condition is the lowest grade that counts; higher ones count too.
  if (isAbout(TOURNAMENT_ENTER_GRADE) && grade >= _row->CompLeteCondition01) count();
}
void ComboMissionManager::CheckTournamentOpeningAdvanceMission(std::int32_t grade) {
  if (isAbout(TOURNAMENT_ADVANCE_OPENING_ROUND) && grade >= _row->CompLeteCondition01) count();
}
void ComboMissionManager::CheckTournamentFinalAdvanceMission(std::int32_t grade) {
  if (isAbout(TOURNAMENT_ADVANCE_FINAL_ROUND) && grade >= _row->CompLeteCondition01) count();
}
void ComboMissionManager::CheckTournamentFinalRank(std::int32_t grade, std::int32_t rank) {
  if (!isAbout(TOURNAMENT_FINAL_RANK_OVER)) return;
  // The grade is a lower bound and the rank an upper one, both included. With conditions 2 and 3,
  // rank 3 in grade 2 counts and rank 4 doesn't.
  if (grade >= _row->CompLeteCondition01 && rank <= _row->CompLeteCondition02) count();
}
