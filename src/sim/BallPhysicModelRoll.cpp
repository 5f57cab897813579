/*
 * Moves a rolling ball on by one time step. The step plans an acceleration from friction, slope,
 * spin and the cup's lip, then searches the planned way for ground and objects, which can cut the
 * way and its time short. Only then are velocity, place and spin brought up to date, and the ball
 * flies, stops, bounces or rolls on. The parts work on the model's shared current state, so their
 * order counts.
 */
#include <algorithm>

#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelParabola.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

namespace {

// The pull of the cup's lip, in parts of gravity; on the inner wall also downwards.
constexpr float InWallPull = 2, OutWallPull = 1, InWallDrop = 3;

// Against the horizontal part of a vector; zero when that has no length.
Vector3 backwards(Vector3 v, float horizontal) {
  // With no horizontal part the 1 keeps the division below from zero. The vector (3, 0, 4) has
  // length 5 and gives (-0.6, 0, -0.8).
  const float none = Util::IsSame(horizontal, 0) ? 1 : 0;
  const float length = std::sqrt(v.z * v.z + (v.x * v.x + none));
  return length > 0.00001f ? Vector3{-v.x / length, 0, -v.z / length} : Vector3{};
}

}  // namespace

void BallPhysicModelParabola::roll(BallTrajectoryData& data, float& time) {
  const Vector3 normalBefore = _curNormal;
  Vector3 velocity;
  Vector3 move = planRoll(time, velocity);
  // Both move and time go in by reference; the lines below must use what comes back, not the
  // planned step.
  const Contact contact = findCollisionRoll(data, move, time);
  meet(contact);
  const bool leaf = contact.Object != nullptr && contact.Object->mType == OBJECT_TYPE::LEAF;
  if (leaf && TerrainExtension::IsObjectBound(contact.Bound)) {
    _curTerrainHeight = TheTerrain().GetSnappedPos(_curPos + move, false).y;
  }
  _curVel = velocity + _curAccBall * time;
  _curPos += move;
  const bool green = _curTerrainType == TERRAIN_TYPE::GREEN;
  fadeSpin(green ? TheBall().SPIN_REDUCE_RATE_ROLL_GREEN : TheBall().SPIN_REDUCE_RATE_ROLL, time);
  if (_curBallState == BALL_STATE::STOP) return;  // there was no ground under the ball

  // Must come before followGround, which sets the ball back on the ground and would wipe out the
  // gap that takesOff measures.
  if (_curBound == BOUND_RESULT::NOTHING && takesOff(normalBefore)) {
    _curBallState = BALL_STATE::FLY;
    return;
  }
  if (_curTerrainType != TERRAIN_TYPE::WATERHAZARD && !leaf) followGround();
  if (comesToRest(data)) {
    _curBallState = BALL_STATE::STOP;
    return;
  }
  touchWhileRolling(data, contact);
}

// Sets the acceleration of the step and the velocity at its start, which follows the surface; the answer is the way
// when nothing is met.
Vector3 BallPhysicModelParabola::planRoll(float time, Vector3& velocity) {
  // Turns the velocity into the surface but keeps its full speed: on flat ground (3, -4, 0)
  // becomes (5, 0, 0).
  velocity = Cross(_curNormal, Cross(_curVel, _curNormal)).Normalized() * _curVel.Magnitude();
  // Goes first because it assigns the acceleration, while the others add to it.
  addFriction(velocity, time);
  addSlope();
  addSpin();
  if (!TheTerrain().IgnoreHolecup()) addCupLip(velocity);
  return velocity * time + ((_curAccBall * 0.5f) * time) * time;
}

void BallPhysicModelParabola::addFriction(Vector3 velocity, float time) {
  const float speed = velocity.Magnitude(), horizontal = Util::GetMagXZ(velocity);
  if (!(speed > 0)) return;  // the acceleration of the last step goes on
  const golf::FactorModel& f = TheFactors();
  const float friction = BallFactors::Entry(f.TERRAIN_FRICTION, _curTerrainGroup);
  // The brake below is capped at horizontal speed over time: 0.02 in a step of 0.01 allows at most
  // 2, which just uses up that speed.
  const float force = ((horizontal / speed) * (friction * f.GRAVITY_MPMS)) * f.ROLL_FRICTION_EFFECT;
  // Friction can stop the ball within a step, not send it back.
  const float brake = std::min((horizontal / speed) * force, horizontal / time);
  const Vector3 back = backwards(velocity, horizontal);
  _curAccBall = {brake * back.x, (-velocity.y / speed) * force, brake * back.z};
}

void BallPhysicModelParabola::addSlope() {
  const Vector3 normal = _curNormal;
  // A flat normal gives no slope, and one rounded above 1 would put a negative number under the
  // root below.
  if (!(normal.y < 1)) return;
  const golf::FactorModel& f = TheFactors();
  const float cosine = BallPhysics::GetGradientValue(normal.y), sine = std::sqrt(1 - cosine * cosine);
  const float force = -(f.GRAVITY_MPMS * sine) * BallFactors::Entry(f.ROLL_GRADIENT_EFFECT, _curTerrainGroup);
  const Vector3 uphill = backwards(normal, Util::GetMagXZ(normal));
  // The force is negative, so uphill times force points downhill. With the normal (0.6, 0.8, 0),
  // gravity 10 and effect 1 the force is -6 and the acceleration gains (4.8, -3.6, 0), which lies
  // in the slope.
  _curAccBall.x += cosine * (force * uphill.x);
  _curAccBall.y += sine * force;
  _curAccBall.z += cosine * (force * uphill.z);
}

void BallPhysicModelParabola::addSpin() {
  const Vector3 axis = _curSpin.Normalized();
  const Vector3 side = Cross(_curNormal, axis);
  const Vector3 flat = Cross(side, _curNormal).Normalized();
  // The share of the spin axis that lies in the surface counts twice, in the length of side and in
  // the dot product. On flat ground a spin of 10 about (0.6, 0.8, 0) gives 10 * 0.6 * 0.6 = 3.6
  // before the effect factor.
  _curAccBall += side * ((_curSpin.Magnitude() * Dot(flat, axis)) * TheFactors().SPIN_EFFECT_ROLL);
}

// Draws a ball that leaves the cup over its lip back in.
void BallPhysicModelParabola::addCupLip(Vector3 velocity) {
  if (_curHoleTerrain == HOLE_TERRAIN_TYPE::NONE) return;
  const golf::FactorModel& f = TheFactors();
  const Vector3 hole = TheTerrain().GetHolePos();
  const Vector3 outwards = Util::GetXZVector(_curPos - hole);
  const float distance = outwards.Magnitude(), rate = distance / TheTerrain().GetHoleCupOutRange();
  if (rate >= 1 || !(TheBall().HOLE_RADIUS - f.BALL_RADIUS < distance) || _curPos.y < hole.y - TheBall().BALL_DIAMETER)
    return;
  const float straight = Dot(outwards.Normalized(), velocity.Normalized());
  if (!(straight > 0)) return;
  const bool inWall = _curHoleTerrain == HOLE_TERRAIN_TYPE::IN_WALL;
  // Weaker the farther out the ball is and the straighter it leaves. At rate 0.5 and straight 0.2
  // the inner wall pulls with 0.8 * 0.5 * 2 = 0.8 of gravity, times the speed.
  const float pull =
      ((1 - straight) * ((1 - rate) * ((inWall ? InWallPull : OutWallPull) * f.GRAVITY_MPMS))) * velocity.Magnitude();
  const Vector3 inwards = Util::GetXZVector(hole - _curPos).Normalized();
  _curAccBall.x += pull * inwards.x;
  if (inWall) _curAccBall.y -= pull * InWallDrop;
  _curAccBall.z += pull * inwards.z;
}

BallPhysicModelParabola::Contact BallPhysicModelParabola::findCollisionRoll(const BallTrajectoryData& data,
                                                                            Vector3& move, float& time) {
  const golf::FactorModel& f = TheFactors();
  const Way way(move);
  Contact contact;
  float distance = way.Length;
  Vector3 probe = move;

  TERRAIN_TYPE type = TERRAIN_TYPE::NOWHERE;
  // Looks one radius farther because the ball's front arrives before its centre: with radius 0.02
  // a hit at 0.05 lets the centre go 0.03.
  const bool ahead = TheTerrain().CastTerrain(_curPos, way.Direction, way.Length + f.BALL_RADIUS, _groundHits, type);
  const RaycastHit& hit = _groundHits[0];
  const float speed = ahead ? Dot(_curVel, hit.Normal) : 0;
  const bool front = ahead && ((-speed > f.MIN_BOUND_VELOCITY && Terrain::IsBoundAngle(move, hit.Normal)) ||
                               (speed < 0 && Terrain::IsBoundNormal(hit.Normal)));
  if (ahead) distance = hit.Distance - f.BALL_RADIUS;
  if (front) {
    contact.Surface.Type = type;
    if (type == TERRAIN_TYPE::HOLE) contact.Hole = TheTerrain().GetHolePosInfo(hit.Point, contact.Surface);
    contact.Surface.Height = hit.Point.y;
    contact.Surface.Normal = hit.Normal;
    contact.Surface.Group = Terrain::GetTerrainGroupFromTerrainType(contact.Surface.Type);
    contact.Bound = BOUND_RESULT::FRONT;
  } else {
    if (ahead) probe = way.Direction * distance;
    SurfaceInfo below;
    if (!TheTerrain().GetPosInfo(_curPos + probe, below, contact.Hole)) {
      // Leaves before shorten, so roll still makes the whole planned move before it stops.
      _curBallState = BALL_STATE::STOP;
      contact.Surface.Height = below.Height;
      return contact;
    }
    contact.Surface = below;
    const auto touches = [&] {
      return contact.Hole == HOLE_TERRAIN_TYPE::CENTER
                 ? TheBall().IsDownCollisionHeight(_curPos.y + probe.y, below.Normal, below.Height, below.Type)
                 : TheBall().IsDownCollisionRoll(_curVel, move, below.Normal, below.Type);
    };
    // A ball moving away from the ground does not touch it. In the middle of the cup the height
    // decides, elsewhere the velocity.
    if (Dot(_curVel, below.Normal) <= 0 && touches()) contact.Bound = BOUND_RESULT::DOWN;
  }
  findObject(data, way, distance, contact);
  shorten(way, distance, move, time);
  return contact;
}

bool BallPhysicModelParabola::takesOff(Vector3 normalBefore) const {
  const golf::FactorModel& f = TheFactors();
  if (Dot(_curNormal, _curVel) > f.MIN_BOUND_VELOCITY) {
    if (Angle(normalBefore, _curNormal) > f.MIN_BOUND_DEGREE || Terrain::IsBoundNormal(_curNormal)) return true;
  }
  // Both gaps are measured from the ball's centre, so the larger one counts: radius 0.02 and gap
  // 0.05 keep a centre 0.04 up rolling and let one 0.06 up fly.
  return _curPos.y > f.BALL_RADIUS + _curTerrainHeight && _curPos.y - _curTerrainHeight > f.ROLL_MIN_FLY_HEGIHTGAP;
}

void BallPhysicModelParabola::followGround() {
  if (_curTerrainType == TERRAIN_TYPE::HOLE && _curHoleTerrain != HOLE_TERRAIN_TYPE::CENTER) {
    // On the rim and the wall the ground can lower the ball but not lift it.
    _curPos.y = std::min(_curPos.y, _curTerrainHeight + TheFactors().BALL_RADIUS);
  } else if (_curBound != BOUND_RESULT::FRONT && _curBound != BOUND_RESULT::OBJECT_FRONT) {
    _curPos.y = TheBall().BallHeightOffsetWithNormal(_curNormal.y, _curTerrainGroup) + _curTerrainHeight;
  }
}

bool BallPhysicModelParabola::comesToRest(const BallTrajectoryData& data) const {
  const golf::FactorModel& f = TheFactors();
  if (Util::GetMagXZ(_curVel) > f.MAX_STOP_VELOCITY) return false;
  if (_curAccBall.Magnitude() > f.MAX_STOP_ACCELLATION - f.GRAVITY_MPMS) return false;
  if (!data.IsTooSlowRoll() && !Terrain::IsStopNormal(_curNormal, _curTerrainGroup)) return false;
  // Never on the rim or the wall of the cup.
  return _curTerrainGroup != TERRAIN_GROUP::HOLE || _curHoleTerrain == HOLE_TERRAIN_TYPE::CENTER || _holeBottomBound;
}

void BallPhysicModelParabola::touchWhileRolling(const BallTrajectoryData& data, const Contact& contact) {
  if (TerrainExtension::IsObjectBound(contact.Bound)) {
    // Relies on Object being set whenever the bound is one of an object.
    _curBallState = boundObject(data, *contact.Object);
  } else if (contact.Bound == BOUND_RESULT::DOWN && _curTerrainType == TERRAIN_TYPE::HOLE) {
    _curBallState = boundTerrain(data, TERRAIN_TYPE::HOLE, false);
  } else if (contact.Bound == BOUND_RESULT::DOWN && Terrain::IsHazard(_curTerrainType)) {
    _curBallState = BALL_STATE::STOP;
  } else if (contact.Bound == BOUND_RESULT::FRONT && _curTerrainType != TERRAIN_TYPE::GREEN) {
    // On the green a front contact falls through to the last branch, and the ball rolls on.
    _curBallState = boundTerrain(data, _curTerrainType, false);
  } else {
    _curBound = BOUND_RESULT::NOTHING;  // a mere touch
  }
}
