#include "view3d/BallSlowRenderer.hpp"

#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/CameraManager.hpp"

bool BallSlowRenderer2::NeedSlow(const BallTrajectoryData& data, const golf::CameraManager& manager) {
  mStartIndex = mEndIndex = Never;
  const int nearest = data.mMinHoleDistanceIndex;
  if (BallFactors::IsPutter(data.swingInfo.club) || IsFreeForAll(MatchManager::Instance().GetGameMode())) return false;
  if (nearest < 0 || nearest >= data.BallPosCount()) return false;
  const Vector3 hole = Terrain::Instance().GetHolePos(), ball = data.GetBallPos(nearest);
  if (Util::GetXZDistance(hole, ball) >= mSlowTriggerDistance.x) return false;
  if (std::abs(hole.y - ball.y) >= mSlowTriggerDistance.y) return false;

  mBlendTime = manager.GetBlendTime(CAMERA_STATE::SLOW);
  const float before =
      (mBlendTime * mTimeScale + mWaitTime) * 1000 / BallFactors::Instance().Model().TIME_DELTA_ROLL_GREEN;
  mStartIndex = Math::ToInt(static_cast<float>(nearest) - before);
  mEndIndex = nearest;
  return true;
}

PinewickRTNetClass::CAMERA_STATE BallSlowRenderer2::GetCurrentCamera(int index) const {
  return index < mStartIndex || index >= mEndIndex ? CAMERA_STATE::COUNT : CAMERA_STATE::SLOW;
}

float BallSlowRenderer2::TimeScale(float index) const {
  return index < static_cast<float>(mStartIndex) || index > static_cast<float>(mEndIndex) ? 1 : mTimeScale;
}
