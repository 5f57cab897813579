/*
 * Turns a contact into the ball's new velocity, spin and state. boundTerrain answers for the
 * ground and boundObject for things standing on it; both split the velocity into a part along the
 * surface and a part away from it, scale the two separately and then let the spin act through
 * topSpinBound. They work on the contact that meet() has stored in the members, and on a ball
 * already moved to it, so both must be done before. The state they return is what the ball goes on
 * in.
 */
#include <algorithm>

#include "engine/host/Log.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelParabola.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

// What a contact does to the ball. In a pair of factors, x works along the surface and y along its normal.

namespace {

Vector3 atMost(Vector3 velocity, float speed) {
  return velocity.Magnitude() > speed ? velocity.Normalized() * speed : velocity;
}

// The direction along a surface in which the velocity points.
Vector3 tangentOf(Vector3 velocity, Vector3 normal) { return Cross(normal, Cross(velocity, normal)).Normalized(); }

// A row that a column doesn't reach reads as 0: no change where the pair is a change, a full loss
// of speed where it is a factor.
Vector2 pairOf(const BallFactors::Column& x, const BallFactors::Column& y, int index) {
  return {BallFactors::Entry(x, index), BallFactors::Entry(y, index)};
}

}  // namespace

// Top spin changes the factors of a shot's first bounce.
Vector2 BallPhysicModelParabola::topSpinBoundFactor(const BallTrajectoryData& data, Vector2 factor,
                                                    Vector2 change) const {
  if (data.HaveBound()) return factor;
  // Top spin of 2 gives -2, so a factor of 0.5 with a change of 0.1 becomes 0.3. Back spin of -2
  // with a backspin factor of 0.5 gives +1, and the factor becomes 0.6.
  const float spin = _tSpin < 0 ? TheFactors().TOP_SPIN_ITEM_BOUND_BACKSPIN_FACTOR * -_tSpin : -_tSpin;
  return factor + change * spin;
}

// The spin's grip on the surface: `push` acts at every contact, the answer is the change for a ball that leaves it.
Vector3 BallPhysicModelParabola::topSpinBound(Vector3 normal, float effect, Vector3 velocity, Vector3& push) const {
  const Vector3 axis = _curSpin.Normalized();
  const Vector3 forward = Cross(normal, axis).Normalized();
  // Grip grows with the speed square to the surface and with the spin, and fades to nothing as the
  // spin axis nears the normal: a ball that turns like a top on the ground isn't pushed.
  const float grip =
      (std::abs(Dot(normal, velocity)) * (_curSpin.Magnitude() * (1 - std::abs(Dot(normal, axis))))) * effect;
  push = forward * grip;
  const bool back = _tSpin < 0;
  const float byVelocity = back ? TheFactors().SPIN_BACK_VEL : TheFactors().SPIN_TOP_VEL;
  const float byAcceleration = back ? TheFactors().SPIN_BACK_ACC : TheFactors().SPIN_TOP_ACC;
  // The sign of _tSpin sets the direction, so back spin pulls the opposite way to top spin, and a
  // shot without either gets no change here although `push` still acts.
  return -(forward * _tSpin) * (grip * byVelocity + _curAccBall.Magnitude() * byAcceleration);
}

BALL_STATE BallPhysicModelParabola::rebound(Vector3 normal, Vector3 spinChange) {
  // The spin's change goes in before the turn, so side spin turns it as well. Turning about the
  // normal leaves the speed away from the surface as it is.
  _curVel += spinChange;
  _curVel = Quaternion::AngleAxis(_sSpin * TheFactors().ADD_ANGLE_SIDE, normal) * _curVel;
  return BALL_STATE::FLY;
}

BALL_STATE BallPhysicModelParabola::boundTerrain(const BallTrajectoryData& data, TERRAIN_TYPE type,
                                                 bool holeUpperEscape) {
  const golf::FactorModel& f = TheFactors();
  const CLUB_TYPE club = data.swingInfo.club;
  const bool inHole = type == TERRAIN_TYPE::HOLE, putter = BallFactors::IsPutter(club);
  const TERRAIN_GROUP group = Terrain::GetTerrainGroupFromTerrainType(type);
  if (holeUpperEscape) _curNormal = Vector3::Up();
  // Any contact with the cup uses up the escape over the rim, since isHoleUpperEscape refuses once
  // this is set.
  if (inHole) _holeUpperBoundEscape = true;
  if (type >= TERRAIN_TYPE::NOWHERE || group >= TERRAIN_GROUP::NOWHERE) {
    Log::Error("BoundTerrain type " + EnumName(type) + " group " + EnumName(group));
    Host<FlightHost>().ReportBoundNowhere(
        false, data.swingInfo, "PosCount:" + std::to_string(data.mBallPosCount) + " Pos:" + Util::PrintString(_curPos));
    _curTerrainType = TERRAIN_TYPE::OB_ROAD;
    return BALL_STATE::STOP;
  }

  // A rim escape has just had its normal set upright, so it counts as a bottom contact too. The
  // cap below leaves that one contact out, but later ones in the cup are capped.
  if (inHole && (TheTerrain().IsHoleBottomCollision(_curPos.y) || Util::IsSame(1, _curNormal.y)))
    _holeBottomBound = true;
  if (inHole && _holeBottomBound && !holeUpperEscape) _curVel = atMost(_curVel, f.MAX_HOLE_BOTTOM_BOUND_VELOCITY);

  const Vector3 normal = _curNormal;
  const Vector3 tangent = tangentOf(_curVel, normal);
  Vector2 factor = Terrain::GetBoundFactor(!data.HaveBound(), group, club);
  if (holeUpperEscape) factor = {f.HOLE_UPPER_BOUND_FACTOR_X, f.HOLE_UPPER_BOUND_FACTOR_Y};
  // The swing's boundFactor is a percentage on top: 20 multiplies both parts by 1.2, and -100
  // takes them away.
  factor *= data.swingInfo.boundFactor * 0.01f + 1;
  const bool atCupWall =
      _curHoleTerrain == HOLE_TERRAIN_TYPE::IN_WALL || _curHoleTerrain == HOLE_TERRAIN_TYPE::OUT_WALL;
  // A ball that rolls against the cup's wall before it has touched the bottom loses no speed to
  // the surface.
  if (_curBallState == BALL_STATE::ROLL && atCupWall && !holeUpperEscape && !_holeBottomBound) factor = {1, 1};
  factor = topSpinBoundFactor(data, factor,
                              pairOf(f.TOP_SPIN_ITEM_BOUND_FACTOR_X, f.TOP_SPIN_ITEM_BOUND_FACTOR_Y, Number(group)));

  const float along = Dot(tangent, _curVel) * factor.x;
  const float away = Dot(Reflect(_curVel, normal), normal) * factor.y;
  if (type == TERRAIN_TYPE::WATERHAZARD) {
    _waterBound = true;
  } else {
    _curVel = tangent * along + normal * away;
  }
  Vector3 push;
  // Takes the velocity after the bounce and the spin before its loss; reducing _curSpin first
  // would weaken the grip.
  const Vector3 spinChange =
      topSpinBound(normal, BallFactors::Entry(f.SPIN_EFFECT_TERRAIN_BOUND, group), _curVel, push);
  _curVel += push;
  _curSpin *= f.SPIN_REDUCE_RATE_BOUND;
  if (_waterBound) return BALL_STATE::STOP;

  if (!data.OverMaxTerrainBound()) {
    if (Terrain::IsBoundNormal(normal)) return rebound(normal, spinChange);
    // Below this speed away from the ground the ball no longer bounces but starts to roll. A putt
    // outside the cup rolls even above it.
    if (Dot(_curVel, normal) >= f.MIN_BOUND_VELOCITY) {
      return putter && !inHole ? BALL_STATE::ROLL : rebound(normal, spinChange);
    }
  }
  if (!putter && _curBallState == BALL_STATE::FLY) {
    const Vector2 last = Terrain::GetLastBoundFactor(group, club);
    // Landing for good: the parts already scaled by the bounce are scaled once more, so 0.5 and
    // then 0.8 leave 0.4 of the speed along the ground. The spin's change is dropped, its push
    // stays.
    _curVel = push + ((tangent * along) * last.x + last.y * (away * normal));
  }
  return BALL_STATE::ROLL;
}

BALL_STATE BallPhysicModelParabola::boundObject(const BallTrajectoryData& data, const ColliderObject& object) {
  const golf::FactorModel& f = TheFactors();
  const OBJECT_TYPE type = _curObjectType = object.mType;
  const bool leaf = type == OBJECT_TYPE::LEAF, pole = type == OBJECT_TYPE::POLE;
  if (leaf) {
    const float since = static_cast<float>(data.mBallPosCount - _lastTreeBoundIndex);
    // With a limit of 0.5 s and samples of 50 ms, a leaf met less than 10 samples after the last
    // one that counted changes neither velocity nor state. Index 0 means that none was met yet.
    if (_lastTreeBoundIndex >= 1 && f.TIME_LEAF_BOUND_LIMIT * 1000 / TheBall().TIME_DELTA_MIN() > since) {
      _curObjectType = OBJECT_TYPE::NOWHERE;
      return _curBallState;
    }
    _lastTreeBoundIndex = data.mBallPosCount;
  }
  if (type == OBJECT_TYPE::NOWHERE) {
    Host<FlightHost>().ReportBoundNowhere(
        true, data.swingInfo,
        "CurrentPosCount:" + std::to_string(data.mBallPosCount) + " Positon:" + Util::PrintString(_curPos));
    return BALL_STATE::STOP;
  }

  Vector3 normal = _curNormal;
  if (pole) {
    // The pole's normal is taken from the level way since the last sample, so the ball is thrown
    // back along the way it came, wherever on the pole it hit.
    normal = Util::GetXZVector(_curPos - data.ResultPos()).Normalized();
    if (_holeBottomBound) _curVel = atMost(_curVel, f.MAX_HOLE_BOTTOM_BOUND_VELOCITY);
  }
  if (leaf) {
    _curVel *= BallFactors::Entry(f.OBJECT_BOUND_FACTOR_X, type);
  } else {
    // Near the height of the hole the pole has its own row of bounce factors; spin loss and grip
    // below still use the row of the pole itself.
    const bool low = pole && f.POLE_LOW_HEIGHT > std::abs(TheTerrain().GetHolePos().y - _curPos.y);
    const int index = Number(low ? OBJECT_TYPE::POLE_LOW : type);
    const Vector2 factor =
        topSpinBoundFactor(data, pairOf(f.OBJECT_BOUND_FACTOR_X, f.OBJECT_BOUND_FACTOR_Y, index),
                           pairOf(f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X, f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y, index));
    const Vector3 tangent = tangentOf(_curVel, normal);
    const float along = Dot(tangent, _curVel) * factor.x;
    const float away = Dot(normal, Reflect(_curVel, normal)) * factor.y;
    _curVel = tangent * along + normal * away;
  }
  _curSpin *= BallFactors::Entry(f.OBJECT_BOUND_BALL_SPIN_CONST, type);
  _curPos.y = std::max(_curPos.y, _curTerrainHeight + f.BALL_RADIUS);

  const float speed = _curVel.Magnitude();
  // Too slow to bounce: at a pole or flag the ball just goes on falling, elsewhere it may come to
  // rest on top. Leaves are left out, as nothing can lie on them.
  if (speed < f.MIN_BOUND_FLY_VELOCITY_OBJECT && !leaf) {
    if (pole || type == OBJECT_TYPE::FLAG) return BALL_STATE::FLY;
    const bool lies = _curBound == BOUND_RESULT::OBJECT_DOWN && speed <= f.MAX_OBJECT_STOP_VELOCITY &&
                      Terrain::IsStopNormal(_curNormal, TERRAIN_GROUP::ROAD);
    if (lies || data.IsTooSlowObjectBound()) return BALL_STATE::STOP;
  }
  Vector3 push;
  const Vector3 spinChange = topSpinBound(normal, BallFactors::Entry(f.SPIN_EFFECT_OBJECT_BOUND, type), _curVel, push);
  _curVel += push;
  return BallFactors::IsPutter(data.swingInfo.club) ? BALL_STATE::FLY : rebound(normal, spinChange);
}
