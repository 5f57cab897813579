/*
 * Works out the numbers behind a player's clubs and keeps track of the ball in play.
 * TryGetClubStatus leads from a club type through the bag in use to the club's status, and the
 * lookups by type start there. GetClubTotalAbility joins that status with the fittings and the
 * selected ball, and both distances come from its POWER case. SetbChangeBall runs at the turn from
 * one shot to the next and uses up the ball just played, while MakeCastClubRandomOption rolls over
 * the clubs of all bags, not just the one in use.
 */
#include <algorithm>

#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "tables/rows/ShotBalance.hpp"

// What a player plays with: the ball, and clubs with all that improves them.

// --- The ball

Ptr<golf::TbBall> Player::currentSelectedBallData() const {
  return TheTables().BallDatas.Find(currentSelectedBallId());
}

void Player::SetBall(std::int32_t ball) {
  // A computer may play with any ball.
  SelectedBallIdx = AIFlag || invenModel.balls.Contains(ball) ? ball : TbBallEx::defaultBallIdx;
  // The ball is held twice, in the player's record and in the packet container.
  // currentSelectedBallId() reads the container, so without this line the abilities would still be
  // those of the old ball.
  playerPacketContainer.SetDefaultBall(SelectedBallIdx);
}

// Looks back before it looks ahead: bChangeBall still holds what was set for the last shot, so the
// ball must be charged before the new value is stored. Nothing is charged at a ShotCount() of 1,
// when the shot in hand is the first, nor in practice, nor for a ball that isn't in the inventory.
void Player::SetbChangeBall(bool canChange) {
  const Ptr<TbBallEx>* used = invenModel.balls.Find(currentSelectedBallId());
  if (bChangeBall && ShotCount() != 1 && used != nullptr && !IsPractice(TheMatch().GetGameMode())) {
    (*used)->UseBall(1);
  }
  bChangeBall = canChange;
  WhenSetChangeBall.Raise(canChange);
}

// --- The clubs

namespace {

float abilityOf(const golf::TbBall& ball, CLUB_ABIL_TYPE ability) {
  switch (ability) {
    case CLUB_ABIL_TYPE::POWER:
      return ball.PowerLevel > 0 ? float(ball.PowerLevelValue) : 0;
    case CLUB_ABIL_TYPE::IMPACT:
      return ball.ImpActLevel > 0 ? float(ball.ImpActValue) : 0;
    case CLUB_ABIL_TYPE::IMPACT_OP:
      return std::max(0.0f, std::trunc(ball.OverPowerNeedleSpeed));
    case CLUB_ABIL_TYPE::SIDE_SPIN:
      return ball.SidESpinLevel > 0 ? float(ball.SidESpinValue) : 0;
    case CLUB_ABIL_TYPE::WIND_RESISTANCE:
      return ball.WindResistanceLevel > 0 ? float(ball.WindResistanceValue) : 0;
    default:
      return 0;
  }
}

}  // namespace

// Null in two cases: the bag in use has no club of this type, or its uid isn't among the clubs of
// the inventory.
Ptr<TbClubStatusEx> Player::TryGetClubStatus(CLUB_TYPE type) const {
  const std::int64_t* uid = equipModel.CurrentEquipClubUids().Find(type);
  return uid != nullptr ? FindRow(invenModel.clubs, *uid) : nullptr;
}

std::int32_t Player::GetInvenClubIdx(CLUB_TYPE type) const {
  const auto club = TryGetClubStatus(type);
  return club ? club->ClubIdX : -1;
}

// Fittings are looked up by the club's index, not its uid, so two clubs with the same index share
// them.
float Player::GetClubFittingOption(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const {
  return invenModel.FittingValue(GetInvenClubIdx(type), PersonalUserData::GetClubAbilTypeToFittingOptionType(ability));
}

// Each ability has its own way of joining club, fitting and ball. Without a ball row the result is
// 0 for every ability, even those that the ball doesn't touch.
float Player::GetClubTotalAbility(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const {
  const auto ball = currentSelectedBallData();
  if (!ball) {
    Log::Error(FormatText("currentSelectedBallData is Null currentSelectedBallId : {0}", currentSelectedBallId()));
    return 0;
  }
  // Stands in for a club that isn't there, so that the cases below need no null check.
  static const golf::TbClubStatus none;
  const auto held = TryGetClubStatus(type);
  const golf::TbClubStatus& club = held ? *held : none;
  const float fitting = GetClubFittingOption(type, ability);
  const float ofBall = abilityOf(*ball, ability);
  switch (ability) {
    case CLUB_ABIL_TYPE::POWER:
      // The ball raises power by percent, after the fitting is added: club 200, fitting 10 and
      // ball 5 give 1.05 * 210 = 220.5. A putter takes neither fitting nor ball.
      return BallFactors::IsPutter(type) ? club.Power : (1 + ofBall * 0.01f) * (club.Power + fitting);
    case CLUB_ABIL_TYPE::ACCURACY:
      return std::min(float(club.Accuracy) + fitting, 100.0f);
    case CLUB_ABIL_TYPE::IMPACT:
      // The limit comes last: impact 90, fitting 5 and ball 10 make 1.1 * 95 = 104.5, which is cut
      // to 100.
      return std::min((1 + ofBall * 0.01f) * (float(club.ImpAct) + fitting), 100.0f);
    case CLUB_ABIL_TYPE::IMPACT_OP:
      // Turns percent into a fraction, so 12 from the ball becomes 0.12. Club and fitting have no
      // part in it.
      return ofBall * 0.01f;
    case CLUB_ABIL_TYPE::TOP_SPIN:
      return std::min(float(club.TopSpin) + fitting, 100.0f);
    case CLUB_ABIL_TYPE::BACK_SPIN:
      return std::min(float(club.BackSpin) + fitting, 100.0f);
    case CLUB_ABIL_TYPE::SIDE_SPIN:
      return ofBall;
    case CLUB_ABIL_TYPE::CURL:
      return std::min(float(club.Curl) + fitting, 100.0f);
    case CLUB_ABIL_TYPE::CURL_RIGHT:
    case CLUB_ABIL_TYPE::CURL_LEFT:
      return float(club.Curl);
    case CLUB_ABIL_TYPE::BALL_GUIDE:
      return std::min(club.BallGuidE + fitting, 5.0f);
    case CLUB_ABIL_TYPE::WIND_RESISTANCE:
      return std::min(fitting + ofBall, 100.0f);
    case CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE:
      return fitting;
    default:
      return 0;
  }
}

float Player::GetClubTotalMaxDistance(CLUB_TYPE type) const { return GetClubTotalAbility(type, CLUB_ABIL_TYPE::POWER); }

// A share of the greatest distance, with a rate for each club type: at a rate of 0.5, a club that
// reaches 200 has a least distance of 100. Whatever raises the power raises this too.
float Player::GetClubTotalMinDistance(CLUB_TYPE type) const {
  return GetClubTotalMaxDistance(type) *
         BallFactors::Entry(Host<FlightHost>().ShotBalance().CLUB_MIN_DISTANCE_RATE, type);
}

Color Player::GetClubGradeColor(CLUB_TYPE type) const {
  const auto club = TheTables().ClubDatas.Find(GetInvenClubIdx(type));
  const auto resources = DummyResourceContainer::Instance();
  // Opaque black when the club has no row or the pictures aren't there.
  return club && resources ? resources->GetClubGradeColor(club->GradeIdX) : Color{0, 0, 0, 1};
}

// --- Options that work at random

Player::CastOptions Player::MakeCastClubRandomOption() const {
  OrderedMap<std::int32_t, bool> clubs;  // each club once, in the order of the bags
  for (const IngameEquipModel::Bag& bag : equipModel.Equips) {
    for (const auto& [type, uid] : bag) {
      if (const auto club = FindRow(invenModel.clubs, uid)) clubs.Add(club->ClubIdX, true);
    }
  }
  CastOptions cast;
  for (const auto& [club, held] : clubs) {
    for (const auto type :
         {PinewickCommon::ClubFittingOptionType::LuckyShot, PinewickCommon::ClubFittingOptionType::FullGuide}) {
      const float chance = invenModel.FittingValue(club, Number(type));
      // An option without a chance leaves no entry at all, whereas one that was rolled and missed
      // is sent along as false.
      if (!(chance > 0)) continue;
      const float roll = ThreadSafeRandom::ThisThreadsRandom().Range(0.0f, 100.0f);
      // With a chance of 30, a roll of 25 or of exactly 30 hits and 31 misses. Each option of each
      // club gets its own roll.
      cast.push_back(PinewickRTNetClass::CastClubRandomOption{club, Number(type), chance >= roll});
    }
  }
  return cast;
}
