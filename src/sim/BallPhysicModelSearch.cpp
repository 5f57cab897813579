#include <algorithm>

#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelParabola.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

// Finds the club, its angles and the speed that carry the ball to the aimed point, by formulas of a flight without air.
// Only the device of the player who aims asks; the others read the answer from the swing.

namespace {

const golf::tb_Shot_Balance& balance() { return Host<FlightHost>().ShotBalance(); }

struct Throw {
  float Speed = 0;      // km/h; 0 when no speed gets there
  float CarryTime = 0;  // ms
};

struct Elevation {
  float Cosine, Tangent;

  // In the launch the same angles are added up in another order.
  explicit Elevation(const SwingInfoEx& swing) {
    const float angle = (((swing.loft + swing.attack) - TheBall().CalTopSpinLoft(swing.topspin)) -
                         TheBall().CalTopSpinAttack(swing.topspin)) *
                        Math::ToRadians;
    Cosine = Math::Cos(angle);
    Tangent = Math::Tan(angle);
  }
};

Throw throwOver(float distance, float rise, float cosine) {
  const float speed =
      std::sqrt((distance * (distance * TheFactors().GRAVITY_MPMS)) / (cosine * (cosine * (rise + rise))));
  return {Util::MPMS2KMPH(speed), distance / (cosine * speed)};
}

Throw throwToTarget(const SwingInfoEx& swing) {
  const Elevation launch(swing);
  const Vector3 way = swing.direction();
  const float distance = Util::GetXZVector(way).Magnitude();
  const float rise = distance * launch.Tangent - way.y;  // of the launch line over the target
  if (Util::IsSame(0, launch.Cosine) || !(rise > 0) || distance == 0) return {};
  return throwOver(distance, rise, launch.Cosine);
}

// The longest shot of a club on flat ground. At a launch angle of 0 or below it is no number, and limits nothing.
Throw longestThrow(const SwingInfoEx& swing, float clubDistance) {
  const Elevation launch(swing);
  if (Util::IsSame(0, launch.Cosine)) return {};
  const float distance = (balance().POWER_DRAG_MAX * clubDistance) * balance().POW_DRAG_CRITICAL;
  return throwOver(distance, launch.Tangent * distance, launch.Cosine);
}

void limit(SwingInfoEx& swing, const Throw& most) {
  if (!(swing.swingspeed > most.Speed)) return;
  swing.swingspeed = most.Speed;
  swing.carrytime = most.CarryTime;
}

void takeClub(SwingInfoEx& swing, PinewickRTNetClass::CLUB_TYPE club, float distance) {
  swing.SetClub(club);
  swing.loft = TheBall().CalClubAngle(club, distance);
  swing.attack = BallFactors::Entry(TheFactors().CLUB_ATTACK_ANGLE, club);
}

void moveTarget(SwingInfoEx& swing, float distance) {
  swing.SetDistancexz(distance);
  swing.destPos = TheTerrain().GetSnappedPos(swing.destPos, true);
}

}  // namespace

void BallPhysicModelParabola::CalSwingSpeed(SwingInfoEx& info) {
  const Throw found = throwToTarget(info);
  info.swingspeed = found.Speed;
  info.carrytime = found.CarryTime;
  info.findResult = found.Speed > 0;
  info.maxbound = TheFactors().GUIDE_RATE_MAX;
}

void BallPhysicModelParabola::MakeShotSwingSpeedSync(SwingInfoEx& info, const GetPower& maxPower, bool critical) {
  float power = std::max(info.dragPower, 1.0f);
  if (power > 1 && critical) power *= balance().POW_DRAG_CRITICAL;
  const Throw most = longestThrow(info, maxPower(info.club) * power);
  CalSwingSpeed(info);
  limit(info, most);
}

void BallPhysicModelParabola::FindSwingSpeedSync(SwingInfoEx& info, const GetPower& minPower,
                                                 const GetPower& maxPower) {
  info.findResult = false;
  if (!minPower || !maxPower) return;
  info.startTerrain = TheTerrain().GetTerrainType(info.srcPos);
  info.temperature = TheFactors().DEFAULT_TEMPERATURE;
  const float target = info.distancexz();
  const std::vector<CLUB_TYPE>* clubs = findClub(info, minPower, maxPower);
  if (clubs == nullptr) return;
  if (info.isEndDrag) preferNearerClub(info, *clubs, target, minPower, maxPower);
  const Throw most = longestThrow(info, maxPower(info.club));
  CalSwingSpeed(info);
  limit(info, most);
}

// The longest club whose shortest shot is not too long; a target beyond its reach moves in. The answer is the list of
// clubs for this ground, none when there is no such list.
const std::vector<BallPhysicModelParabola::CLUB_TYPE>* BallPhysicModelParabola::findClub(SwingInfoEx& info,
                                                                                         const GetPower& minPower,
                                                                                         const GetPower& maxPower) {
  const std::vector<CLUB_TYPE>* clubs = Host<FlightHost>().Clubs(info.startTerrain);
  if (clubs == nullptr || clubs->empty()) return nullptr;
  const float target = info.distancexz();
  CLUB_TYPE best = clubs->front();
  info.findResult = true;
  for (const CLUB_TYPE club : *clubs) {
    info.SetClub(club);
    const float least = minPower(club), most = maxPower(club);
    if (least < target) {
      best = std::min(best, club);
    } else if (club == clubs->front() || most <= target) {
      takeClub(info, club, least);
      return clubs;
    }
  }
  float reach = maxPower(best);
  if (info.allowCriticalPower) reach *= balance().POW_DRAG_CRITICAL;
  reach *= 0.999f;
  if (info.allowOverPower) reach *= balance().POWER_DRAG_MAX;
  moveTarget(info, target < reach ? target : reach);
  takeClub(info, best, reach);
  return clubs;
}

// A target between the chosen club's longest shot and the next one's shortest goes to whichever is nearer.
void BallPhysicModelParabola::preferNearerClub(SwingInfoEx& info, const std::vector<CLUB_TYPE>& clubs, float target,
                                               const GetPower& minPower, const GetPower& maxPower) {
  const float most = maxPower(info.club);
  const auto chosen = std::find(clubs.begin(), clubs.end(), info.club);
  if (target <= most || chosen == clubs.end() || chosen + 1 == clubs.end()) return;
  const CLUB_TYPE next = chosen[1];
  const float least = minPower(next);
  if (!(std::abs(target - least) < std::abs(target - most))) return;
  moveTarget(info, least);
  takeClub(info, next, least);
}
