/*
 * Picks the steps of a flight that are shown slowly near the cup, then answers per step which
 * camera and pace apply. NeedSlow must run first for each flight: it stores the range, and
 * GetCurrentCamera and TimeScale read it. Putts and free-for-all games are refused, as is a ball
 * that passes too far off or too high. With mSlowDisplayDistance above 0, crossCircle sets the
 * range and pace instead of the fixed mTimeScale.
 */
#include "view3d/BallSlowRenderer.hpp"

#include <algorithm>
#include <cmath>

#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/CameraManager.hpp"

bool BallSlowRenderer2::NeedSlow(const BallTrajectoryData& data, const golf::CameraManager& manager) {
  // With both ends at Never, every ordinary index lies before the start, so an early return leaves
  // normal pace and no slow camera.
  _startIndex = _endIndex = Never;
  const int nearest = data.mMinHoleDistanceIndex;
  if (BallFactors::IsPutter(data.swingInfo.club) || IsFreeForAll(TheMatch().GetGameMode())) return false;
  if (nearest < 0 || nearest >= data.BallPosCount()) return false;
  const Vector3 hole = TheTerrain().GetHolePos(), ball = data.GetBallPos(nearest);
  if (Util::GetXZDistance(hole, ball) >= mSlowTriggerDistance.x) return false;
  if (std::abs(hole.y - ball.y) >= mSlowTriggerDistance.y) return false;

  if (mSlowDisplayDistance > 0) return crossCircle(data, manager);
  _blendTime = manager.GetBlendTime(CAMERA_STATE::SLOW);
  // The blend runs in real time while the flight is slowed, hence the factor. A blend of 1 s at
  // scale 0.5 plus 0.2 s waiting is 700 ms of flight, or 35 steps of 20 ms.
  const float before = (_blendTime * mTimeScale + mWaitTime) * 1000 / TheFactors().TIME_DELTA_ROLL_GREEN;
  _startIndex = Math::ToInt(static_cast<float>(nearest) - before);
  _endIndex = nearest;
  return true;
}

bool BallSlowRenderer2::crossCircle(const BallTrajectoryData& data, const golf::CameraManager& manager) {
  const Vector3 hole = TheTerrain().GetHolePos();
  // Walks back from the nearest point while the ball is inside the circle, to take its speed on
  // entering.
  int enters = data.mMinHoleDistanceIndex;
  while (enters > 0 && Util::GetXZDistance(hole, data.GetBallPos(enters - 1)) <= mSlowDisplayDistance) --enters;
  _blendTime = manager.GetBlendTime(CAMERA_STATE::SLOW) + manager.GetBlendTime(CAMERA_STATE::SLOW, manager.CurState()) +
               mMinPlayTime;
  const float across = Math::Ratio(mSlowDisplayDistance, data.GetVelocity(enters).Magnitude());  // ms
  // A pass of 1000 ms stretched over 4 s gives 0.25.
  _circleScale = Math::Ratio(across, _blendTime * 1000);
  if (_circleScale <= 0 || _circleScale > mMinTimeScale) return false;
  const float half = across * 0.5f / TheFactors().TIME_DELTA_ROLL_GREEN;
  const auto nearest = static_cast<float>(data.mMinHoleDistanceIndex);
  _startIndexForRate = std::floor(nearest - half);
  _endIndexForRate = std::ceil(nearest + half);
  // The range is clamped to the flight, but the ForRate bounds are not, so the curves keep their
  // middle at the nearest point.
  _startIndex = std::max(Math::ToInt(_startIndexForRate), 0);
  _endIndex = std::min(Math::ToInt(_endIndexForRate), data.BallPosCount() - 2);
  return true;
}

PinewickRTNetClass::CAMERA_STATE BallSlowRenderer2::GetCurrentCamera(int index) const {
  return index < _startIndex || index >= _endIndex ? CAMERA_STATE::COUNT : CAMERA_STATE::SLOW;
}

float BallSlowRenderer2::TimeScale(float index) const {
  if (index < static_cast<float>(_startIndex) || index > static_cast<float>(_endIndex)) return 1;
  if (mSlowDisplayDistance <= 0) return mTimeScale;
  // Runs from 0 to 2: the first half goes by the curve before the nearest point, the second by the
  // one after.
  const float way = Math::InverseLerp(_startIndexForRate, _endIndexForRate, index) * 2;
  return Math::Lerp(1, _circleScale, way < 1 ? mTimeCurvePre.Evaluate(way) : mTimeCurvePost.Evaluate(way - 1));
}
