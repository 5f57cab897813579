#pragma once

#include "foundation/SingletonMono.hpp"

// Brings the game up to date when the player comes back to it: after a while his data, after a long time everything.
class ApplicationRefreshChecker : public SingletonMono<ApplicationRefreshChecker> {
 public:
  float refreshMinute = 60;
  float userDataRefreshMinute = 10;
  FIELDS(refreshMinute, userDataRefreshMinute)

  // With the seconds for which the player was away.
  Signal<double> WhenApplicationRecovered;

  void OnPause(bool paused) override;

 private:
  double _pausedTime = 0;  // since the program began
};
