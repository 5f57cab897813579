/*
 * Turns the swing record of a flown shot into achievement counts. OnInstance subscribes countShot
 * to the shot news, and from then on the counting runs by itself. What is certain once the ball is
 * struck goes straight into Progress. What depends on the ball being holed or coming to rest is
 * put into one of two queues, as a type with its value.
 */
#include "screens/progress/AchievementManager.hpp"

#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "shot/ShotNews.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/ImpactType.hpp"
#include "swing/UIBallSpin.hpp"
#include "tables/lookups/TbBallEx.hpp"

using PinewickRTNetClass::TERRAIN_TYPE;

AchievementManager::AchievementManager() = default;
AchievementManager::~AchievementManager() = default;

void AchievementManager::OnInstance() {
  _shots = golf::ShotNews::Instance().WhenShotFlown.Subscribe([this](const golf::ShotFlown& shot) { countShot(shot); });
}

// Some counts are made at once, and only for a new shot; the queued ones wait for the ball.
void AchievementManager::countShot(const golf::ShotFlown& shot) {
  const auto count = [&](AchievementType type) {
    if (shot.IsNew) UpdateAchievementData(type, 1);
  };
  const Ptr<Player> me = MatchManager::Instance().GetPlayerByUID(LocalPlayer::Instance().UID);
  const auto board = UIBallSpin::Instance() ? UIBallSpin::Instance()->uiBallSelectBoard : nullptr;
  // Clearing the flag makes one choice of a special ball count once: the next shot counts only if
  // the board has set it again.
  if (me && me->currentSelectedBallId != TbBallEx::defaultBallIdx && board && board->specialBallSelected) {
    count(AchievementType::ACHIEVEMENT_USE_SPECIAL_BALLS);
    board->SetSpecialBallSelectFlag(false);
  }

  const PinewickRTNetClass::SwingInfo& record = *shot.Packet.Data;
  const TERRAIN_TYPE from = record.startTerrain;
  const bool green = from == TERRAIN_TYPE::GREEN;
  if (record.directHoleOut == 1 && !green) AddHoleInQueue(AchievementType::ACHIEVEMENT_DUNK_SHOT, 1);
  // One perfect stroke can count several times. From a bunker with shotOverPower 2 it adds to
  // PERFECT_SHOT, BUNKER_ESCAPE and PERFECT_OVER_POWER, while a perfect putt adds to
  // PERFECT_PUTTING alone.
  if (record.shotPerfectType == Number(golf::IMPACT_TYPE::PERFECT)) {
    count(green ? AchievementType::ACHIEVEMENT_PERFECT_PUTTING : AchievementType::ACHIEVEMENT_PERFECT_SHOT);
    if (from == TERRAIN_TYPE::ROUGH_HEAVY || from == TERRAIN_TYPE::ROUGH_SEMI) {
      count(AchievementType::ACHIEVEMENT_ROUGH_ESCAPE);
    }
    if (from == TERRAIN_TYPE::BUNKER) count(AchievementType::ACHIEVEMENT_BUNKER_ESCAPE);
    if (!green && record.shotOverPower == 2) count(AchievementType::ACHIEVEMENT_PERFECT_OVER_POWER);
  }
  if (record.holeIn) {
    AddHoleInQueue(green ? AchievementType::ACHIEVEMENT_PUTTING_SUCCESS : AchievementType::ACHIEVEMENT_CHIP_IN_SUCCESS,
                   1);
  }
  // Here the value is the distance from start to rest, not 1. A putt has to go in to be queued;
  // from elsewhere the ball need not be holed.
  if (record.shotType == PinewickRTNetClass::SHOT_TYPE::SHOT && (!green || record.holeIn)) {
    AddBallStopQueue(green ? AchievementType::ACHIEVEMENT_LONG_PUTTING_SUCCESS
                           : AchievementType::ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED,
                     Math::ToInt(Distance(record.srcPos, record.resultPos)));
  }
  if (record.sidespin != 0 && record.topspin != 0) count(AchievementType::ACHIEVEMENT_TRY_SPIN);
}
