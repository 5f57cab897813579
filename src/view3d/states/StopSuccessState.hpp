#pragma once

#include "engine/shows/Director.hpp"
#include "view3d/CameraStateBase.hpp"

class Player;

namespace golf {

// The ball is in the cup. Waits until the match knows that, and celebrates.
class CameraStateStopSuccess : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::STOP_SUCCESS; }
  void OnStateEnter() override;
  void OnStateExit() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  float MinStatePlayTime(const BallTrajectoryData& data) override;

 private:
  void CheckPlay();
  void PlayHolein(const Ptr<Player>& player);
  void waitForMatch(bool wait);

  Ref<Director> _holeInDirector;  // of the celebration that runs
  bool _playComplete = false;     // the player's hole is over
  bool _isWaiting = false;        // until the match knows that
};

}  // namespace golf
