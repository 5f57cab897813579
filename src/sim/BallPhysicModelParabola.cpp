/*
 * Flies a shot step by step. FireInit copies the swing into the record, resets what the last
 * flight left behind and stores the first sample; each FireProcess then chooses a step length,
 * rolls or flies the ball, records the outcome and tells whether the flight goes on. A flying step
 * first plans its way, cuts it at the nearest ground or object, and then updates velocity, spin
 * and position before a bounce picks the next state. The flight lives in the members, so one model
 * carries one flight at a time and FireInit has to come first.
 */
#include "sim/BallPhysicModelParabola.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

namespace {

constexpr float LeastEscapeSpeed = 0.0013f;  // m/ms, of a ball that jumps out over the rim of the cup

// Small enough that lengths and distances are numbers too.
bool isSound(Vector3 v) { return v.SqrMagnitude() < 1e37f; }

// While this exists, probes of the ground see the cup or don't.
class CupSight {
 public:
  explicit CupSight(bool ignore) : _before(TheTerrain().IgnoreHolecup()) { TheTerrain().SetIgnoreHolecup(ignore); }
  // Putting the former setting back in the destructor also covers a step left by an exception,
  // such as the one Model() throws without a table.
  ~CupSight() { TheTerrain().SetIgnoreHolecup(_before); }
  CupSight(const CupSight&) = delete;
  CupSight& operator=(const CupSight&) = delete;

 private:
  bool _before;
};

// A vertical plane that a putting guide may reach, beyond the cup and square to the way there.
Plane cupPlane(Vector3 source) {
  const Vector3 hole = TheTerrain().GetHolePos();
  Plane plane;
  plane.Normal = Util::GetXZVector(source - hole).Normalized();
  // The normal points from the cup back to the ball, so subtracting it goes past the cup. From z =
  // 0 to a hole at z = 100 with a margin of 2, the plane stands at z = 102.
  plane.Distance = -Dot(hole - plane.Normal * Host<FlightHost>().OverPowerMinDistance(), plane.Normal);
  return plane;
}

// How far the wind carries a shot until it lands, in metres.
float windDistance(const SwingInfoEx& swing) {
  // The fixed accuracy of 100 keeps the wind's effect independent of the player's club accuracy.
  const float scale = TheBall().GetAimScale(swing.club, swing.distance(), 100);
  const float rate = TheBall().GetClubDistanceRate(swing.club, swing.distance());
  const auto& byRate = Host<FlightHost>().ShotBalance().WIND_EFFECT_POWER_RATE.OrEmpty();
  return scale * (swing.windPower * (Util::ArrayLerfValue(rate, byRate) + 1));
}

// The steady push that moves a ball by that distance while it is in the air.
Vector3 windAcceleration(const SwingInfoEx& swing) {
  const float time = swing.carrytime * swing.carrytime;
  const bool blows = swing.useWind && !BallFactors::IsPutter(swing.club);
  // Without a carry time the division below would have no meaning, so there is no wind then.
  if (time == 0 || (!blows && !Host<FlightHost>().ShowActualTrajectory())) return {};
  const float distance = windDistance(swing);
  const Vector3 wind = Quaternion::AngleAxis(static_cast<float>(swing.windDir), Vector3::Up()) * Vector3::Forward();
  // From distance = a * t² / 2 follows a = 2 * distance / t². To drift 9 m in 3000 ms takes 18 /
  // 9000000 = 0.000002 m/ms².
  return wind * ((distance + distance) / time);
}

Vector3 curlAcceleration(const SwingInfoEx& swing) {
  const Vector3 forward = Util::GetXZVector(swing.direction()).Normalized();
  const Vector3 side = Cross(forward, Vector3::Up()).Normalized();
  return side * swing.curlSideAcc + forward * swing.curlForwardAcc;
}

}  // namespace

int BallPhysicModelParabola::FireInit(SwingInfoEx& info, BallTrajectoryData& data) {
  // Comes before launch(), which reads the swing from the record and not from `info`.
  data.CopySwingInfoEx(info);
  const CupSight sight(info.ignoreHolecup);
  launch(data);
  // The new number makes IsCurrent answer false for whoever still holds an earlier flight.
  return ++_flight;
}

void BallPhysicModelParabola::launch(BallTrajectoryData& data) {
  const SwingInfoEx& swing = data.swingInfo;
  // `swing` refers into this same record, so Clear must leave swingInfo alone.
  data.Clear();
  data.mHolecupPlane = cupPlane(swing.srcPos);
  _lastTreeBoundIndex = 0;
  _holeBottomBound = _holeUpperBoundEscape = _waterBound = false;
  _curBound = BOUND_RESULT::NOTHING;
  _curHoleTerrain = HOLE_TERRAIN_TYPE::NONE;
  _curObjectType = OBJECT_TYPE::TREE;

  // In degrees. A loft of 12 less 1 and an attack of 3 less 0.5 send the ball off at 13.5.
  const float elevation = (swing.loft - TheBall().CalTopSpinLoft(swing.topspin)) +
                          (swing.attack - TheBall().CalTopSpinAttack(swing.topspin));
  _curPos = swing.srcPos;
  _curVel = BallFactors::CalBallVector(swing.direction(), swing.swingspeed, elevation * Math::ToRadians, swing.xzangle);
  _curAccBall = {};
  _initSideAcc = curlAcceleration(swing);
  _initWind = windAcceleration(swing);
  // Needs _curVel, which gives the spin its axis. The side spin stays out of this vector; _sSpin
  // turns the ball when it rebounds.
  _curSpin = BallFactors::CalSpin(-TheBall().CalClubTopSpin(swing.swingspeed, elevation, swing.club), 0, _curVel);
  _tSpin = swing.topspin;
  _sSpin = swing.sidespin;

  Contact start;
  TheTerrain().GetPosInfo(_curPos, start.Surface);
  meet(start);
  _curBallState = BallFactors::IsPutter(swing.club) ? BALL_STATE::ROLL : BALL_STATE::FLY;
  record(data, 0);
}

bool BallPhysicModelParabola::FireProcess(SwingInfoEx& info, BallTrajectoryData& data) {
  const CupSight sight(info.ignoreHolecup);
  // Judged once, from the last recorded position, so that the step length and the gravity of a
  // step agree. It must precede stepLength.
  _nearCup = TheTerrain().IsAroundHolecup(data.ResultPos());
  float time = stepLength(info);
  if (_curBallState == BALL_STATE::ROLL) {
    roll(data, time);
  } else if (_curBallState == BALL_STATE::FLY) {
    // roll and fly take the time by reference and may shorten it at a contact; the sample is
    // recorded with what is left.
    time *= info.timeslice_huristic;
    fly(data, time);
  }
  record(data, time);
  info.posCount = data.mBallPosCount;
  return goesOn(info, data);
}

float BallPhysicModelParabola::stepLength(const SwingInfoEx& info) const {
  // A coarse step set by the caller overrides the finer steps near the cup as well.
  if (info.coarseStep > 0) return info.coarseStep;
  if (_nearCup) return TheFactors().TIME_DELTA_ROLL_GREEN;
  return _curBallState == BALL_STATE::ROLL ? TheFactors().TIME_DELTA_ROLL_OUTGREEN : TheFactors().TIME_DELTA_FLY;
}

void BallPhysicModelParabola::record(BallTrajectoryData& data, float time) {
  // A NaN fails the comparison in isSound too, so it is caught here along with values that are too
  // large.
  if (!isSound(_curPos) || !isSound(_curVel) || !isSound(_curSpin)) {
    // A force beyond all numbers has sent the ball off: it is lost where it was last seen.
    _curPos = data.ResultPos();
    _curVel = _curSpin = {};
    _curBallState = BALL_STATE::STOP;
    _curBound = BOUND_RESULT::NOTHING;
    _curTerrainType = TERRAIN_TYPE::NOWHERE;
  }
  // A step with a contact is stored as BOUND, whatever state the ball goes on in; that state shows
  // from the next sample without a contact.
  data.AddTrajectory({.State = _curBound == BOUND_RESULT::NOTHING ? _curBallState : BALL_STATE::BOUND,
                      .Terrain = _curTerrainType,
                      .Object = _curObjectType,
                      .Bound = _curBound,
                      .Pos = _curPos,
                      .Spin = _curSpin,
                      .Velocity = _curVel,
                      .Normal = _curNormal,
                      .TerrainHeight = _curTerrainHeight},
                     time);
}

bool BallPhysicModelParabola::goesOn(const SwingInfoEx& info, BallTrajectoryData& data) const {
  // Comes first because a full record ends the flight under every stopping rule and has to be
  // reported.
  if (data.IsOverflow()) {
    data.OnOverflow();
    return false;
  }
  if (StopTooMuchLong(data)) return false;
  if (info.isStopAtCarry) return !StopAtCarry(data);
  return !(info.isStopAtMaxBound ? StopAtMaxBound(data) : StopAtRun(data));
}

bool BallPhysicModelParabola::StopTooMuchLong(const BallTrajectoryData& data) const {
  // A ball at rest or in the cup is left to the other rules, so slow movement in the cup doesn't
  // end the flight here.
  if (_curBallState == BALL_STATE::STOP || data.ResultTerrainType() == TERRAIN_TYPE::HOLE) return false;
  return static_cast<int>(data.mBallBoundIndex.size()) > TheFactors().MAX_STOP_BOUND_COUNT || data.IsTooSlow();
}

bool BallPhysicModelParabola::StopAtCarry(const BallTrajectoryData& data) const {
  // Anything but FLY counts, so a ball that is rolling after its step ends here too.
  return _curBallState != BALL_STATE::FLY || data.IsOverflow() || _curBound != BOUND_RESULT::NOTHING;
}

bool BallPhysicModelParabola::StopAtMaxBound(const BallTrajectoryData& data) const {
  return _curBallState == BALL_STATE::STOP || data.IsOverflow();
}

bool BallPhysicModelParabola::StopAfterHoleBottomCollission(const BallTrajectoryData& data) const {
  // The height is needed as well: a ball that hops up from the bottom is slow at the top of its
  // hop without having come to rest.
  return _holeBottomBound && Terrain::IsStopSpeed(_curVel) && TheTerrain().IsHoleBottomCollision(data.ResultPos().y);
}

bool BallPhysicModelParabola::StopAtRun(const BallTrajectoryData& data) const {
  return StopAtMaxBound(data) || StopAfterHoleBottomCollission(data);
}

bool BallPhysicModelParabola::StopAtSamePosition(BallTrajectoryData& data) const {
  if (data.mSamePositionCount < 1) return false;
  const BALL_STATE state = data.mBallState[data.BallPosCount() - 1];
  const TERRAIN_TYPE surface = data.ResultTerrainType();
  // Only rolling outside the cup ends the flight. In other cases the lack of movement is reported
  // and the flight goes on.
  const bool stops = surface != TERRAIN_TYPE::HOLE && state == BALL_STATE::ROLL;
  data.SendError(stops ? FlightError::StoppedInPlace : FlightError::StuckInPlace,
                 FormatText("POSCOUNT:{0} TERRAIN:{1} STATE:{2}", data.BallPosCount(), surface, state));
  return stops;
}

// --- Flying

void BallPhysicModelParabola::fly(BallTrajectoryData& data, float& time) {
  Vector3 move = planFlight(data, time);
  const Contact contact = findCollisionFly(data, move, time);
  meet(contact);
  const bool leaf = contact.Object != nullptr && contact.Object->mType == OBJECT_TYPE::LEAF;
  const bool object = TerrainExtension::IsObjectBound(contact.Bound);
  // For an object the contact's height is that of the hit point, and boundObject lifts the ball
  // above it. A ball passes through leaves, so it gets the height of the ground instead.
  if (object && leaf) _curTerrainHeight = TheTerrain().GetSnappedPos(_curPos + move, false).y;
  // By now `time` ends at the contact, so the bounce starts from the speed the ball has there and
  // not from that of the full step.
  _curVel += _curAccBall * time;
  fadeSpin(TheBall().SPIN_REDUCE_RATE_FLY, time);
  _curPos += move;

  if (_curTerrainType != TERRAIN_TYPE::WATERHAZARD && !leaf) stayAboveGround();
  if (object) {
    _curBallState = boundObject(data, *contact.Object);
  } else if (contact.Bound != BOUND_RESULT::NOTHING) {
    _curBallState = boundTerrain(data, _curTerrainType, contact.HoleUpperEscape);
  }
}

void BallPhysicModelParabola::stayAboveGround() {
  if (_curTerrainType == TERRAIN_TYPE::HOLE && _curHoleTerrain != HOLE_TERRAIN_TYPE::CENTER) {
    // At the rim and walls the ball's centre is held at cup height or above; in the centre it may
    // drop.
    _curPos.y = std::max(TheTerrain().GetHoleCupBallHegiht(), _curPos.y);
  } else if (_curTerrainType == TERRAIN_TYPE::GREEN && _curBound == BOUND_RESULT::NOTHING) {
    const float offset = TheBall().BallHeightOffsetWithNormal(_curNormal.y, _curTerrainGroup);
    _curPos.y = std::max(offset + _curTerrainHeight, _curPos.y);
  }
}

// Sets the acceleration of the step; the answer is its way when nothing is met.
Vector3 BallPhysicModelParabola::planFlight(const BallTrajectoryData& data, float time) {
  // Wind and curl end with the first bounce; from then on gravity alone bends the way.
  _curAccBall = data.HaveBound() ? Vector3{} : _initWind + _initSideAcc;
  float gravity = TheFactors().GRAVITY_MPMS;
  if (_nearCup) gravity *= TheFactors().HOLE_GRAVITY_RATE;
  _curAccBall.y -= gravity;
  // Rising at 0.02 m/ms under a gravity of 0.0000098 m/ms², a step of 20 ms climbs 0.4 - 0.00196 =
  // 0.39804 m.
  return _curVel * time + ((_curAccBall * 0.5f) * time) * time;
}

BallPhysicModelParabola::Contact BallPhysicModelParabola::findCollisionFly(const BallTrajectoryData& data,
                                                                           Vector3& move, float& time) {
  const float radius = TheFactors().BALL_RADIUS;
  const Way way(move);
  Contact contact;
  float distance = way.Length;
  Vector3 probe = move;

  TERRAIN_TYPE type = TERRAIN_TYPE::NOWHERE;
  // The ray follows the ball's centre, which touches one radius before the ray's end, so the ray
  // is longer than the way by that much.
  const bool ahead = TheTerrain().CastTerrain(_curPos, way.Direction, way.Length + radius, _groundHits, type);
  const RaycastHit& hit = _groundHits[0];
  const bool bounces = ahead && (Terrain::IsBoundAngle(move, hit.Normal) ||
                                 (Dot(_curVel, hit.Normal) < 0 && Terrain::IsBoundNormal(hit.Normal)));
  if (bounces) {
    contact.HoleUpperEscape = isHoleUpperEscape(data, hit.Point, type);
    // A hit at 1.5 m with a radius of 0.02 m stops the centre at 1.48 m. A ball escaping over the
    // rim goes on to the point itself.
    distance = contact.HoleUpperEscape ? hit.Distance : hit.Distance - radius;
    contact.Surface = {hit.Point.y, hit.Normal, type, Terrain::GetTerrainGroupFromTerrainType(type)};
    contact.Bound = BOUND_RESULT::FRONT;
  } else {
    if (ahead) {
      distance = hit.Distance - radius;
      // At a glancing hit the ground is looked up below the place of touching, not below the
      // planned end.
      probe = way.Direction * distance;
    }
    SurfaceInfo below;
    if (!TheTerrain().GetPosInfo(_curPos + probe, below, contact.Hole)) {
      // No ground below: the flight stops here. The contact stays NOTHING, so fly() doesn't
      // replace this state, and the step keeps its whole way.
      _curBallState = BALL_STATE::STOP;
      contact.Surface.Height = below.Height;
      return contact;
    }
    contact.Surface = below;
    contact.Hole = below.Type == TERRAIN_TYPE::HOLE ? HOLE_TERRAIN_TYPE::CENTER : HOLE_TERRAIN_TYPE::NONE;
    // A ball that moves away from the ground isn't caught, or one that has just bounced could be
    // held down while still close to it.
    if (Dot(_curVel, below.Normal) <= 0 &&
        TheBall().IsDownCollisionHeight(_curPos.y + probe.y, below.Normal, below.Height, below.Type)) {
      contact.Bound = BOUND_RESULT::DOWN;
    }
  }
  // The ground must be settled first, since an object replaces it only when it isn't farther away;
  // shorten then needs the nearer distance of the two.
  findObject(data, way, distance, contact);
  shorten(way, distance, move, time);
  return contact;
}

bool BallPhysicModelParabola::isHoleUpperEscape(const BallTrajectoryData& data, Vector3 pos, TERRAIN_TYPE type) const {
  return type == TERRAIN_TYPE::HOLE && !_holeBottomBound && !_holeUpperBoundEscape && data.HasRoll() &&
         TheTerrain().IsHoleUpperBoundEscape(pos) && _curVel.Magnitude() > LeastEscapeSpeed;
}

// --- Shared by flying and rolling

void BallPhysicModelParabola::meet(const Contact& contact) {
  // The old contact is overwritten even when nothing was met, so the bounces and the record see
  // one contact, not a mix of two.
  _curBound = contact.Bound;
  _curNormal = contact.Surface.Normal;
  _curTerrainHeight = contact.Surface.Height;
  _curTerrainType = contact.Surface.Type;
  _curTerrainGroup = contact.Surface.Group;
  _curHoleTerrain = contact.Hole;
}

void BallPhysicModelParabola::fadeSpin(float leftAfterSecond, float time) {
  if (_fading.LeftAfterSecond != leftAfterSecond || _fading.Time != time) {
    // A share of 0.25 left after a second gives 0.25 to the power 0.5 = 0.5 for a step of 500 ms,
    // so the fading doesn't depend on how a flight is cut into steps.
    _fading = {leftAfterSecond, time, Math::Pow(leftAfterSecond, time * 0.001f)};
  }
  _curSpin *= _fading.Left;
}

// Puts the nearest object in place of the ground, if the object comes first.
void BallPhysicModelParabola::findObject(const BallTrajectoryData& data, const Way& way, float& distance,
                                         Contact& contact) {
  const float radius = TheFactors().BALL_RADIUS;
  // This fills contact.Object even for an object that is passed over below; what counts is
  // contact.Bound.
  if (!TheTerrain().CastObjects(_curPos, way.Direction, way.Length + radius, _objectHits, contact.Object)) return;
  if (contact.Object == nullptr) return;
  const RaycastHit& hit = _objectHits[0];
  const float ground = TheTerrain().GetSnappedPos(hit.Point, true).y;
  const bool leaf = contact.Object->mType == OBJECT_TYPE::LEAF;
  if (contact.Object->mType == OBJECT_TYPE::POLE && BallFactors::IsPutter(data.swingInfo.club)) return;
  // Leaves that lie within a ball's radius of the ground don't stop a ball.
  if (leaf && hit.Point.y - ground <= radius) return;
  // The ball goes one radius into leaves, though not beyond its planned way, but stops one radius
  // short of solid things.
  const float toObject = leaf ? std::min(hit.Distance + radius, way.Length) : hit.Distance - radius;
  if (!(toObject <= distance)) return;

  const float speed = Dot(_curVel, hit.Normal);
  // A front hit needs enough speed into the surface and a steep enough angle, or a surface that
  // makes balls bounce. The rest count as lying on the object, which boundObject requires before a
  // ball may rest there.
  const bool front = (TheFactors().MIN_BOUND_VELOCITY < -speed && Terrain::IsBoundAngle(way.Move, hit.Normal)) ||
                     (speed < 0 && Terrain::IsBoundNormal(hit.Normal));
  contact.Bound = front ? BOUND_RESULT::OBJECT_FRONT : BOUND_RESULT::OBJECT_DOWN;
  contact.Surface.Normal = hit.Normal;
  contact.Surface.Height = std::max(ground, hit.Point.y);
  distance = toObject;
}

// Ends a step after that distance. A ball that is already too near goes back, and the step keeps its whole time.
void BallPhysicModelParabola::shorten(const Way& way, float distance, Vector3& move, float& time) const {
  // A way of 1 m cut at 0.25 m turns 20 ms into 5 ms. A negative distance, from a ball nearer than
  // its radius, would give a negative time and is left out.
  if (distance >= 0 && way.Length > 0) time = std::min(distance / way.Length, 1.0f) * time;
  move = (_curPos + way.Direction * distance) - _curPos;
}
