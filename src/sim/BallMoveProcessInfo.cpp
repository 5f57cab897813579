/*
 * Derives from the length of a recorded flight the playback frames from which the cup, the sync
 * and the completed play are let through.
 */
#include "sim/BallMoveProcessInfo.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"

void BallMoveProcessInfo::Init(const BallTrajectoryData& trajectory) {
  const float last = static_cast<float>(trajectory.BallPosCount() - 1);
  // With samples of 50 ms this is -20, so a flight of 101 samples gets 100 for the cup, 80 for the
  // sync and 81 for the completion.
  const float second = std::floor(-1000 / TheBall().TIME_DELTA_MIN());  // in samples, backwards
  *this = {};
  mHolecupBoundFrame = std::max(0.0f, last);
  mBallSyncSendFrame = std::max(0.0f, mHolecupBoundFrame + second);
  mCanReceivePlayCompleteFrame = std::min(mBallSyncSendFrame + 1, last);
  mHolein = trajectory.IsHoleIn();
}

bool BallMoveProcessInfo::CanPlayHolein() {
  const bool can = mRealFrame >= mHolecupBoundFrame;
  // From the second yes on, AleadyCheckPlayHolein answers true.
  if (can) ++_canPlayHoleinAnswers;
  return can;
}

std::string BallMoveProcessInfo::Log() const {
  return FormatText(
      "mRealFrame:{0}  mHolecupBoundFrame:{1} mBallSyncSendFrame:{2} mCanReceiveTakeShotFrame:{3} "
      "mCanReceivePlayCompleteFrame:{4} mHolecupBoundFrame:{5}",
      mRealFrame, mHolecupBoundFrame, mBallSyncSendFrame, mCanReceiveTakeShotFrame, mCanReceivePlayCompleteFrame,
      mHolecupBoundFrame);
}
