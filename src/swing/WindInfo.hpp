#pragma once

#include "foundation/SingletonSimulator.hpp"

class FlagWind;
class HoleFlag;

// The wind arrow of one view, with a flag. What drifts over the hole follows it.
class WindInfo : public SingletonSimulator<WindInfo> {
 public:
  Ref<FlagWind> mFlagWind;
  FIELDS_OF(SingletonSimulator<WindInfo>, mFlagWind)

  void SetWindInfo(float power, int direction);
  void SetDefault() { SetWindInfo(0.1f, 90); }  // a breath, so that nothing stands still

  Ref<HoleFlag> Flag;  // the flag in the course's cup, in the view on the full screen

  void OnWake() override { SetDefault(); }
};
