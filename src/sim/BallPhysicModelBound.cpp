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

const BallFactors& ball() { return BallFactors::Instance(); }
const golf::FactorModel& factors() { return BallFactors::Instance().Model(); }
const Terrain& terrain() { return Terrain::Instance(); }

Vector3 atMost(Vector3 velocity, float speed) {
  return velocity.Magnitude() > speed ? velocity.Normalized() * speed : velocity;
}

// The direction along a surface in which the velocity points.
Vector3 tangentOf(Vector3 velocity, Vector3 normal) { return Cross(normal, Cross(velocity, normal)).Normalized(); }

Vector2 pairOf(const BallFactors::Column& x, const BallFactors::Column& y, int index) {
  return {BallFactors::Entry(x, index), BallFactors::Entry(y, index)};
}

}  // namespace

// Top spin changes the factors of a shot's first bounce.
Vector2 BallPhysicModelParabola::topSpinBoundFactor(const BallTrajectoryData& data, Vector2 factor,
                                                    Vector2 change) const {
  if (data.HaveBound()) return factor;
  const float spin = mTSpin < 0 ? factors().TOP_SPIN_ITEM_BOUND_BACKSPIN_FACTOR * -mTSpin : -mTSpin;
  return factor + change * spin;
}

// The spin's grip on the surface: `push` acts at every contact, the answer is the change for a ball that leaves it.
Vector3 BallPhysicModelParabola::topSpinBound(Vector3 normal, float effect, Vector3 velocity, Vector3& push) const {
  const Vector3 axis = mCurSpin.Normalized();
  const Vector3 forward = Cross(normal, axis).Normalized();
  const float grip =
      (std::abs(Dot(normal, velocity)) * (mCurSpin.Magnitude() * (1 - std::abs(Dot(normal, axis))))) * effect;
  push = forward * grip;
  const bool back = mTSpin < 0;
  const float byVelocity = back ? factors().SPIN_BACK_VEL : factors().SPIN_TOP_VEL;
  const float byAcceleration = back ? factors().SPIN_BACK_ACC : factors().SPIN_TOP_ACC;
  return -(forward * mTSpin) * (grip * byVelocity + mCurAccBall.Magnitude() * byAcceleration);
}

BALL_STATE BallPhysicModelParabola::rebound(Vector3 normal, Vector3 spinChange) {
  mCurVel += spinChange;
  mCurVel = Quaternion::AngleAxis(mSSpin * factors().ADD_ANGLE_SIDE, normal) * mCurVel;
  return BALL_STATE::FLY;
}

BALL_STATE BallPhysicModelParabola::boundTerrain(const BallTrajectoryData& data, TERRAIN_TYPE type,
                                                 bool holeUpperEscape) {
  const golf::FactorModel& f = factors();
  const CLUB_TYPE club = data.swingInfo.club;
  const bool inHole = type == TERRAIN_TYPE::HOLE, putter = BallFactors::IsPutter(club);
  const TERRAIN_GROUP group = Terrain::GetTerrainGroupFromTerrainType(type);
  if (holeUpperEscape) mCurNormal = Vector3::Up();
  if (inHole) mHoleUpperBoundEscape = true;
  if (type >= TERRAIN_TYPE::NOWHERE || group >= TERRAIN_GROUP::NOWHERE) {
    Log::Error("BoundTerrain type " + EnumName(type) + " group " + EnumName(group));
    Host<FlightHost>().ReportBoundNowhere(
        false, data.swingInfo, "PosCount:" + std::to_string(data.mBallPosCount) + " Pos:" + Util::PrintString(mCurPos));
    mCurTerrainType = TERRAIN_TYPE::OB_ROAD;
    return BALL_STATE::STOP;
  }

  if (inHole && (terrain().IsHoleBottomCollision(mCurPos.y) || Util::IsSame(1, mCurNormal.y))) mHoleBottomBound = true;
  if (inHole && mHoleBottomBound && !holeUpperEscape) mCurVel = atMost(mCurVel, f.MAX_HOLE_BOTTOM_BOUND_VELOCITY);

  const Vector3 normal = mCurNormal;
  const Vector3 tangent = tangentOf(mCurVel, normal);
  Vector2 factor = Terrain::GetBoundFactor(!data.HaveBound(), group, club);
  if (holeUpperEscape) factor = {f.HOLE_UPPER_BOUND_FACTOR_X, f.HOLE_UPPER_BOUND_FACTOR_Y};
  factor *= data.swingInfo.boundFactor * 0.01f + 1;
  const bool atCupWall =
      mCurHoleTerrain == HOLE_TERRAIN_TYPE::IN_WALL || mCurHoleTerrain == HOLE_TERRAIN_TYPE::OUT_WALL;
  if (mCurBallState == BALL_STATE::ROLL && atCupWall && !holeUpperEscape && !mHoleBottomBound) factor = {1, 1};
  factor = topSpinBoundFactor(data, factor,
                              pairOf(f.TOP_SPIN_ITEM_BOUND_FACTOR_X, f.TOP_SPIN_ITEM_BOUND_FACTOR_Y, Number(group)));

  const float along = Dot(tangent, mCurVel) * factor.x;
  const float away = Dot(Reflect(mCurVel, normal), normal) * factor.y;
  if (type == TERRAIN_TYPE::WATERHAZARD) {
    mWaterBound = true;
  } else {
    mCurVel = tangent * along + normal * away;
  }
  Vector3 push;
  const Vector3 spinChange =
      topSpinBound(normal, BallFactors::Entry(f.SPIN_EFFECT_TERRAIN_BOUND, group), mCurVel, push);
  mCurVel += push;
  mCurSpin *= f.SPIN_REDUCE_RATE_BOUND;
  if (mWaterBound) return BALL_STATE::STOP;

  if (!data.OverMaxTerrainBound()) {
    if (Terrain::IsBoundNormal(normal)) return rebound(normal, spinChange);
    if (Dot(mCurVel, normal) >= f.MIN_BOUND_VELOCITY) {
      return putter && !inHole ? BALL_STATE::ROLL : rebound(normal, spinChange);
    }
  }
  if (!putter && mCurBallState == BALL_STATE::FLY) {
    const Vector2 last = Terrain::GetLastBoundFactor(group, club);
    mCurVel = push + ((tangent * along) * last.x + last.y * (away * normal));
  }
  return BALL_STATE::ROLL;
}

BALL_STATE BallPhysicModelParabola::boundObject(const BallTrajectoryData& data, const ColliderObject& object) {
  const golf::FactorModel& f = factors();
  const OBJECT_TYPE type = mCurObjectType = object.mType;
  const bool leaf = type == OBJECT_TYPE::LEAF, pole = type == OBJECT_TYPE::POLE;
  if (leaf) {
    const float since = static_cast<float>(data.mBallPosCount - mLastTreeBoundIndex);
    if (mLastTreeBoundIndex >= 1 && f.TIME_LEAF_BOUND_LIMIT * 1000 / ball().TIME_DELTA_MIN() > since) {
      mCurObjectType = OBJECT_TYPE::NOWHERE;
      return mCurBallState;
    }
    mLastTreeBoundIndex = data.mBallPosCount;
  }
  if (type == OBJECT_TYPE::NOWHERE) {
    Host<FlightHost>().ReportBoundNowhere(
        true, data.swingInfo,
        "CurrentPosCount:" + std::to_string(data.mBallPosCount) + " Positon:" + Util::PrintString(mCurPos));
    return BALL_STATE::STOP;
  }

  Vector3 normal = mCurNormal;
  if (pole) {
    normal = Util::GetXZVector(mCurPos - data.ResultPos()).Normalized();
    if (mHoleBottomBound) mCurVel = atMost(mCurVel, f.MAX_HOLE_BOTTOM_BOUND_VELOCITY);
  }
  if (leaf) {
    mCurVel *= BallFactors::Entry(f.OBJECT_BOUND_FACTOR_X, type);
  } else {
    const bool low = pole && f.POLE_LOW_HEIGHT > std::abs(terrain().GetHolePos().y - mCurPos.y);
    const int index = Number(low ? OBJECT_TYPE::POLE_LOW : type);
    const Vector2 factor =
        topSpinBoundFactor(data, pairOf(f.OBJECT_BOUND_FACTOR_X, f.OBJECT_BOUND_FACTOR_Y, index),
                           pairOf(f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X, f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y, index));
    const Vector3 tangent = tangentOf(mCurVel, normal);
    const float along = Dot(tangent, mCurVel) * factor.x;
    const float away = Dot(normal, Reflect(mCurVel, normal)) * factor.y;
    mCurVel = tangent * along + normal * away;
  }
  mCurSpin *= BallFactors::Entry(f.OBJECT_BOUND_BALL_SPIN_CONST, type);
  mCurPos.y = std::max(mCurPos.y, mCurTerrainHeight + f.BALL_RADIUS);

  const float speed = mCurVel.Magnitude();
  if (speed < f.MIN_BOUND_FLY_VELOCITY_OBJECT && !leaf) {
    if (pole || type == OBJECT_TYPE::FLAG) return BALL_STATE::FLY;
    const bool lies = mCurBound == BOUND_RESULT::OBJECT_DOWN && speed <= f.MAX_OBJECT_STOP_VELOCITY &&
                      Terrain::IsStopNormal(mCurNormal, TERRAIN_GROUP::ROAD);
    if (lies || data.IsTooSlowObjectBound()) return BALL_STATE::STOP;
  }
  Vector3 push;
  const Vector3 spinChange = topSpinBound(normal, BallFactors::Entry(f.SPIN_EFFECT_OBJECT_BOUND, type), mCurVel, push);
  mCurVel += push;
  return BallFactors::IsPutter(data.swingInfo.club) ? BALL_STATE::FLY : rebound(normal, spinChange);
}
