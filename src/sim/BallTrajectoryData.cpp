/*
 * Keeps a flight as samples, nominally one time slice apart, in arrays that share one index, and
 * answers questions about it. AddTrajectory cuts a step into slices and hands them to record,
 * which also updates the extent, the nearest point to the hole, the crossing of the cup's plane
 * and the counts of slow samples. Bounces have lists of their own that point back into the
 * samples. Clear must come before a new flight; it resets the count of samples, which decides what
 * entries are valid.
 */
#include "sim/BallTrajectoryData.hpp"

#include <algorithm>

#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

namespace {

float slice() { return TheBall().TIME_DELTA_MIN(); }

// Between two directions along the arc.
Vector3 slerp(Vector3 a, Vector3 b, float t) {
  t = Math::Clamp01(t);
  const float angle = Angle(a, b);
  // Nearly equal directions have a cross product close to zero, which gives no good axis to turn
  // about.
  if (angle < 0.01f) return a + (b - a) * t;
  return Quaternion::AngleAxis(angle * t, Cross(a, b)) * a;
}

}  // namespace

void BallTrajectoryData::Clear() {
  mBallPosCount = 0;
  mBallBoundIndex.clear();
  mBallBoundTimeRate.clear();
  mBallBoundState.clear();
  mBallBoundObject.clear();
  mGuideBoundIndex.clear();
  mFirstRollIndex = -1;
  mTopIndex = -1;
  // The extent starts turned inside out, so that the first sample sets both corners and the top.
  mTopPos = maxValue = -Everywhere;
  minValue = Everywhere;
  mMinHoleDistanceIndex = 0;
  mMinHoleDistance = Everywhere.x;
  mRollTooSlowCount = mRollTooSlowBreakCount = mBoundObjectTooSlowCount = mSamePositionCount = 0;
  mHolecupIntersection = false;
  mHolecupIntersectionIndex = -1;
  mErrorReport.clear();
}

void BallTrajectoryData::AddTrajectory(const Sample& end, float deltaTime) {
  const float slices = deltaTime / slice();
  // A step of 25 with slices of 10 makes 3 samples: two between, at 1/3 and 2/3, and the end. Even
  // a step of no length records its end.
  const int count = std::max(Math::CeilToInt(slices), 1);
  const int last = mBallPosCount - 1;
  const bool same = last >= 0 && (end.Pos - mBallPos[last]).SqrMagnitude() < 9.9999994e-11f;
  mSamePositionCount = same ? mSamePositionCount + 1 : 0;
  if (count >= 2 && last >= 0) {
    BALL_STATE state = mBallState[last];
    if (end.State == BALL_STATE::BOUND) {
      // Goes back to the state before the last bounces, so that samples filled in ahead of a new
      // bounce do not pass for bounces too.
      for (int i = last - 1; i >= 0 && state == BALL_STATE::BOUND; --i) state = mBallState[i];
    }
    Sample between = end;
    between.State = state;
    // The index in last stays at the sample before the step although record raises the count, so
    // the parts are measured from the same start.
    for (int i = 1; i < count && !IsOverflow(); ++i) {
      const float t = static_cast<float>(i) / static_cast<float>(count);
      const auto towards = [t](Vector3 a, Vector3 b) { return a + (b - a) * t; };
      between.Pos = towards(mBallPos[last], end.Pos);
      between.Spin = towards(mBallRotation[last], end.Spin);
      between.Velocity = towards(mBallVel[last], end.Velocity);
      between.Normal = slerp(mTerrainNormal[last], end.Normal, t);
      between.TerrainHeight = mTerrainHeight[last] + (end.TerrainHeight - mTerrainHeight[last]) * t;
      record(between);
    }
  }
  if (end.State == BALL_STATE::BOUND && !IsOverflow()) {
    // The count is the index that end gets from record below, so this must come first. The four
    // lists grow together, and one position serves them all.
    mBallBoundIndex.push_back(mBallPosCount);
    mBallBoundState.push_back(end.Bound);
    mBallBoundObject.push_back(end.Object);
    // The share of a slice left over: 25 with slices of 10 gives 0.5, and 20 gives 0.
    mBallBoundTimeRate.push_back(std::fmod(deltaTime, slice()) / slice());
  }
  record(end);
}

void BallTrajectoryData::record(const Sample& sample) {
  if (IsOverflow()) return;
  const int n = mBallPosCount;
  // The helpers take mBallPosCount as the index of this sample, so it is raised only after them.
  recordExtent(sample.Pos);
  mBallPos[n] = sample.Pos;
  mBallRotation[n] = sample.Spin;
  mBallVel[n] = sample.Velocity;
  mTerrainNormal[n] = sample.Normal;
  mTerrainHeight[n] = sample.TerrainHeight;
  mBallState[n] = sample.State;
  mBallTerrainType[n] = sample.Terrain;
  const float length = n == 0 ? 0 : ::Distance(mBallPos[n - 1], sample.Pos);
  // A running sum, so that the way between two samples is one subtraction.
  mMoveLength[n] = n == 0 ? 0 : mMoveLength[n - 1] + length;
  recordCupPlane(sample.Pos, length);
  countSlow(sample);
  ++mBallPosCount;
}

void BallTrajectoryData::recordExtent(Vector3 pos) {
  const float toHole = ::Distance(pos, TheTerrain().GetHolePos());
  if (toHole < mMinHoleDistance) {
    mMinHoleDistance = toHole;
    mMinHoleDistanceIndex = mBallPosCount;
  }
  // Compared before maxValue takes in this height, or the test could not succeed. Of equal heights
  // the first stays the top.
  if (pos.y > maxValue.y) {
    mTopPos = pos;
    mTopIndex = mBallPosCount;
  }
  minValue = {std::min(minValue.x, pos.x), std::min(minValue.y, pos.y), std::min(minValue.z, pos.z)};
  maxValue = {std::max(maxValue.x, pos.x), std::max(maxValue.y, pos.y), std::max(maxValue.z, pos.z)};
}

void BallTrajectoryData::recordCupPlane(Vector3 pos, float length) {
  if (!swingInfo.ignoreHolecup || !BallFactors::IsPutter(swingInfo.club)) return;
  if (mHolecupIntersection || mBallPosCount < 1) return;
  const Vector3 origin = mBallPos[mBallPosCount - 1];
  const Ray ray{origin, (pos - origin).Normalized()};
  float enter = 0;
  // The plane counts as crossed if the ray reaches it no later than the move ends: a move of 0.05
  // crosses a plane at 0.03, not one at 0.08.
  if (!mHolecupPlane.Raycast(ray, enter) || !(length >= enter)) return;
  mHolecupIntersection = true;
  mHolecupIntersectionIndex = mBallPosCount;
  mHoleCupPlaneIntersectionPos = ray.GetPoint(length);  // the sample after the plane, not the point on it
}

void BallTrajectoryData::countSlow(const Sample& sample) {
  const golf::FactorModel& model = TheFactors();
  const int n = mBallPosCount;
  const float speed = sample.Velocity.Magnitude();
  const float before = n == 0 ? 0 : mBallVel[n - 1].Magnitude();
  // This is the change of speed per millisecond, so a steady speed passes too when the limit is
  // above zero.
  const bool slowing = (speed - before) / slice() < model.MAX_STOP_ACCELLATION;
  if (sample.State == BALL_STATE::ROLL) {
    if (mFirstRollIndex < 0) mFirstRollIndex = n;
    if (sample.Terrain != TERRAIN_TYPE::HOLE && speed < model.MAX_STOP_VELOCITY && slowing) {
      ++mRollTooSlowCount;
      mRollTooSlowBreakCount = 0;
    } else {
      if (mRollTooSlowCount > 0) ++mRollTooSlowBreakCount;
      // A short break is forgiven. With a limit of 100 and slices of 20 the fifth sample in a row
      // that is not slow sets the count back; a slow one before that starts the break anew.
      if (model.MAX_SLOW_ROLL_BREAK / slice() <= static_cast<float>(mRollTooSlowBreakCount)) mRollTooSlowCount = 0;
    }
  }
  if (!(speed < model.MAX_OBJECT_STOP_VELOCITY && slowing)) {
    mBoundObjectTooSlowCount = 0;
  } else if (sample.State == BALL_STATE::BOUND) {
    // A slow sample in another state neither raises nor clears this count.
    ++mBoundObjectTooSlowCount;
  }
}

void BallTrajectoryData::OnOverflow() {
  const BALL_STATE state = mBallState[MAX_POS_INDEX];
  // A ball still in the air when the room ran out has not reached its end, so its last terrain
  // becomes NOWHERE unless it is in the cup.
  if (state != BALL_STATE::FLY && state != BALL_STATE::COUNT) return;
  if (!IsOverflowHoleInPos()) mBallTerrainType[MAX_POS_INDEX] = TERRAIN_TYPE::NOWHERE;
}

void BallTrajectoryData::SendError(FlightError error, const std::string& comment) {
  // The insertion tells whether the error is new, so each kind is reported once until Clear.
  if (mErrorReport.insert(error).second) Host<FlightHost>().ReportFlightError(error, swingInfo, comment);
}

void BallTrajectoryData::CopySwingInfoEx(const SwingInfoEx& info) {
  swingInfo.Copy(info);
  _whenChangeClubType.Raise(swingInfo.club);
}

void BallTrajectoryData::CopySwingInfo(const PinewickRTNetClass::SwingInfo& info) {
  swingInfo.Copy(info);
  _whenChangeClubType.Raise(swingInfo.club);
}

void BallTrajectoryData::SetClubType(CLUB_TYPE type) {
  swingInfo.SetClub(type);
  _whenChangeClubType.Raise(type);
}

// --- Places and distances

float BallTrajectoryData::DistanceToHole() const { return ::Distance(StartPos(), TheTerrain().GetHolePos()); }
float BallTrajectoryData::MoveTime() const { return (slice() * static_cast<float>(mBallPosCount)) * 0.001f; }
bool BallTrajectoryData::HitHolecup() const { return TheBall().HOLE_RADIUS > mMinHoleDistance; }

Vector3 BallTrajectoryData::GetBallPos(int index) const {
  return index >= 0 && index < mBallPosCount ? mBallPos[index] : ResultPos();
}

Vector3 BallTrajectoryData::GetBallPos(float index) const {
  const int i = Math::FloorToInt(index);
  // Index 2.25 lies a quarter of the way from sample 2 to 3. The last sample has no successor and
  // goes to the whole-number version.
  if (i < 0 || i + 1 >= mBallPosCount) return GetBallPos(i);
  return Lerp(mBallPos[i], mBallPos[i + 1], index - static_cast<float>(i));
}

Vector3 BallTrajectoryData::GetBallPosFromFrame(float realFrame, float& height, Vector3& normal) const {
  if (mBallPosCount == 0) {
    height = 0;
    normal = Vector3::Up();
    return TheTerrain().GetTeePos();
  }
  // Needs at least one sample, which the return above ensures, or the upper bound would fall below
  // the lower.
  const float frame = std::clamp(realFrame, 0.0f, static_cast<float>(mBallPosCount - 1));
  const int i = Math::FloorToInt(frame), next = std::min(i + 1, mBallPosCount - 1);
  const float t = frame - static_cast<float>(i);
  height = mTerrainHeight[i] + t * (mTerrainHeight[next] - mTerrainHeight[i]);
  normal = slerp(mTerrainNormal[i], mTerrainNormal[next], t);
  return Lerp(mBallPos[i], mBallPos[next], t);
}

Vector3 BallTrajectoryData::GetVelocity(int index) const {
  return index >= 0 && index < mBallPosCount ? mBallVel[index] : Vector3{};
}

Vector3 BallTrajectoryData::GetOffsetPos(int index, Vector3 offset) const {
  // Past the end the heading of the last sample is used, since GetVelocity would answer zero
  // there.
  const Vector3 velocity = GetVelocity(std::clamp(index, 0, std::max(mBallPosCount - 1, 0)));
  return GetBallPos(index) + Util::RotateToYAngle(Vector3::Forward(), velocity) * offset;
}

Vector3 BallTrajectoryData::CalRotate(float preFrame, float frame) const {
  if (mBallPosCount == 0) return {};
  const int last = mBallPosCount - 1;
  const auto partOfSlice = [&](float at) {
    const int below = std::clamp(Math::FloorToInt(at), 0, last), above = std::clamp(Math::CeilToInt(at), 0, last);
    const float part = at - static_cast<float>(below);
    return Lerp(mBallRotation[below], mBallRotation[above], part) * part * slice();
  };
  Vector3 turn = partOfSlice(preFrame) + partOfSlice(frame);
  const int from = std::clamp(Math::CeilToInt(preFrame), 0, last), to = std::clamp(Math::FloorToInt(frame), 0, last);
  for (int i = from; i <= to; ++i) turn += mBallRotation[i] * slice();
  return turn;
}

int BallTrajectoryData::GetIndex(golf::CAMERA_TIME_OFFSET_TYPE type, float offset, int curIndex) const {
  using Type = golf::CAMERA_TIME_OFFSET_TYPE;
  const int last = mBallPosCount - 1;
  // Seconds to samples, rounded down: 1.5 with slices of 20 gives 75, and a negative offset counts
  // back.
  const auto samples = [&] { return Math::FloorToInt(offset * 1000 / slice()); };
  const auto afterDistance = [&] {
    const Vector3 from = GetBallPos(curIndex);
    int i = std::clamp(curIndex, 0, std::max(last, 0));
    while (i < last && Util::GetXZDistance(mBallPos[i], from) < offset) ++i;
    return i;
  };
  std::int64_t index = 0;
  switch (type) {
    case Type::TIME:
      index = samples();
      break;
    case Type::TOP_POSITION:
      index = std::int64_t{mTopIndex} + samples();
      break;
    case Type::BOUND_RATE:
      index = GetRateIndex(offset, mBallBoundIndex, false);
      break;
    case Type::LAST:
      // Counts from one past the last sample, so an offset of 0 relies on the limit below to give
      // the last one.
      index = std::int64_t{mBallPosCount} + samples();
      break;
    case Type::HOLE:
      index = mMinHoleDistanceIndex;
      break;
    case Type::DISTANCE:
      index = afterDistance();
      break;
    default:
      break;
  }
  // The upper limit is applied last, so a flight without samples gives -1, which callers must
  // expect.
  return static_cast<int>(std::min<std::int64_t>(std::max<std::int64_t>(index, 0), last));
}

// --- Surfaces and the end

BallTrajectoryData::TERRAIN_TYPE BallTrajectoryData::GetTerrainType(float index) const {
  const int i = Math::FloorToInt(index);
  return i >= 0 && i < mBallPosCount ? mBallTerrainType[i] : TERRAIN_TYPE::COUNT;
}

BallTrajectoryData::TERRAIN_TYPE BallTrajectoryData::ResultTerrainType() const {
  return mBallPosCount > 0 ? mBallTerrainType[mBallPosCount - 1] : TERRAIN_TYPE::TEE;
}

BallTrajectoryData::TERRAIN_TYPE BallTrajectoryData::CarryType() const {
  return mBallTerrainType[HaveBound() ? mBallBoundIndex[0] : 0];
}

bool BallTrajectoryData::IsHoleIn() const {
  if (mBallPosCount == 0) return false;
  // A full record may have cut the ball off before it settled, so the test on the last slot
  // decides alone.
  if (IsOverflow()) return IsOverflowHoleInPos();
  return ResultTerrainType() == TERRAIN_TYPE::HOLE && TheTerrain().IsInHolecup(ResultPos());
}

bool BallTrajectoryData::IsOverflowHoleInPos() const {
  const Terrain& terrain = TheTerrain();
  const Vector3 pos = mBallPos[MAX_POS_INDEX];
  return mBallTerrainType[MAX_POS_INDEX] == TERRAIN_TYPE::HOLE && terrain.IsAroundHolecup(pos) &&
         pos.y < terrain.GetHolePos().y + TheBall().BALL_DIAMETER;
}

bool BallTrajectoryData::IsObjectOB() const {
  // The flight must have ended on this bounce: with 200 samples the last bounce is at index 199.
  return HaveBound() && mBallBoundIndex.back() + 1 == mBallPosCount &&
         TerrainExtension::IsObjectBound(mBallBoundState.back());
}

bool BallTrajectoryData::IsOB() const { return IsObjectOB() || Terrain::IsOB(ResultTerrainType()); }

bool BallTrajectoryData::IsHazardStop() const {
  return HaveBound() && mBallBoundIndex.back() + 1 == mBallPosCount && Terrain::IsHazard(ResultTerrainType());
}

bool BallTrajectoryData::IsTooSlowRoll() const {
  // The limit is in seconds: 1 with slices of 20 needs 50 slow samples.
  return TheFactors().MAX_SLOW_ROLL * 1000 <= slice() * static_cast<float>(mRollTooSlowCount);
}

bool BallTrajectoryData::IsTooSlowObjectBound() const {
  return mBoundObjectTooSlowCount >= TheFactors().MAX_SLOW_OBJECT_BOUND;
}

bool BallTrajectoryData::IsTooSlow() const {
  const float window = TheFactors().MAX_SLOW_ROLL * 1000 / slice();
  const int samples = Math::ToInt(window);
  if (samples < 1 || mBallPosCount < samples) return false;
  // With 200 samples and a window of 50 this is the way from sample 150 to 199.
  const float ran = mMoveLength[mBallPosCount - 1] - mMoveLength[mBallPosCount - samples];
  return window * (TheFactors().MAX_STOP_VELOCITY * (1000 / slice())) > ran;
}

bool BallTrajectoryData::OverMaxTerrainBound() const {
  int count = 0;
  for (std::size_t i = 0; i < mBallBoundIndex.size(); ++i) {
    const bool ground = mBallBoundState[i] == BOUND_RESULT::DOWN || mBallBoundState[i] == BOUND_RESULT::FRONT;
    if (ground && mBallTerrainType[mBallBoundIndex[i]] != TERRAIN_TYPE::HOLE) ++count;
  }
  // With GUIDE_RATE_MAX at 5 this is true from the third counted bounce on.
  return count + 1 >= TheFactors().GUIDE_RATE_MAX - 1;
}

// --- Bounces

int BallTrajectoryData::GetFirstObjectBoundIndex() const {
  const int last = std::min(static_cast<int>(mBallBoundIndex.size()) - 1, TheFactors().GUIDE_RATE_MAX);
  for (int i = 0; i <= last; ++i) {
    if (TerrainExtension::IsObjectBound(mBallBoundState[i])) return mBallBoundIndex[i];
  }
  // One past the last sample means that no object was hit among the bounces looked at.
  return mBallPosCount;
}

BOUND_RESULT BallTrajectoryData::GetBoundType(int boundCount) const {
  // Bounces are counted from 1 here, so 0 is no bounce.
  const bool known = boundCount >= 1 && boundCount <= static_cast<int>(mBallBoundState.size());
  return known ? mBallBoundState[boundCount - 1] : BOUND_RESULT::NOTHING;
}

BallTrajectoryData::OBJECT_TYPE BallTrajectoryData::GetBoundObject(int boundCount) const {
  const bool known = boundCount >= 1 && boundCount <= static_cast<int>(mBallBoundObject.size());
  return known ? mBallBoundObject[boundCount - 1] : OBJECT_TYPE::NOWHERE;
}

Vector3 BallTrajectoryData::GetBoundPos(int boundCount) const {
  const bool known = boundCount >= 1 && boundCount <= static_cast<int>(mBallBoundIndex.size());
  return known ? mBallPos[mBallBoundIndex[boundCount - 1]] : ResultPos();
}

float BallTrajectoryData::BoundDeltaRate(int boundCount) const {
  // Unlike the methods above, this one counts bounces from 0, which fits the answer of
  // IsBoundIndex.
  const bool known = boundCount >= 0 && boundCount < static_cast<int>(mBallBoundTimeRate.size());
  return known ? mBallBoundTimeRate[boundCount] : 1;
}

int BallTrajectoryData::FindBoundIndex(int preFrame, int curFrame, int& boundCount) const {
  // The latest bounce in the span wins. With bounces at 40 and 90, the span after 80 up to 95
  // gives 90 and a boundCount of 2, ready for GetBoundPos; without a match boundCount ends at 0.
  for (boundCount = static_cast<int>(mBallBoundIndex.size()); boundCount > 0; --boundCount) {
    const int index = mBallBoundIndex[boundCount - 1];
    if (index > preFrame && index <= curFrame) return index;
  }
  return -1;
}

int BallTrajectoryData::IsBoundIndex(int frame) const {
  const auto found = std::find(mBallBoundIndex.begin(), mBallBoundIndex.end(), frame);
  return found == mBallBoundIndex.end() ? -1 : static_cast<int>(found - mBallBoundIndex.begin());
}
