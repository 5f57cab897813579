#pragma once

#include <string>

class BallTrajectoryData;

// From which points on during the playback of a flight others may go on. A frame is a sample and a fraction.
class BallMoveProcessInfo {
 public:
  float mRealFrame = 0;  // where the playback is
  float mHolecupBoundFrame = 0;
  float mBallSyncSendFrame = 0;
  float mCanReceiveTakeShotFrame = 0;
  float mCanReceivePlayCompleteFrame = 0;
  bool mHolein = false;

  void Init(const BallTrajectoryData& trajectory);

  bool CanSendBallSync() const { return mRealFrame >= mBallSyncSendFrame; }
  bool CanPlayHolein();
  bool AleadyCheckPlayHolein() const { return _canPlayHoleinAnswers > 1; }
  bool CanReceiveTakeshot() const { return mRealFrame >= mCanReceiveTakeShotFrame; }
  bool CanReceivePlayComplete() const { return mRealFrame >= mCanReceivePlayCompleteFrame; }

  std::string Log() const;

 private:
  int _canPlayHoleinAnswers = 0;
};
