#pragma once

#include "engine/physics/MeshRenderer.hpp"

// A flag that shows the wind: its mast turns with it, its cloth hangs less the more it blows.
class FlagWind : public Component {
 public:
  Ref<MeshRenderer> mFlag;
  float mFallOffsetMin = 0;  // droop at no wind
  float mFallOffsetMax = 0;  // droop at full wind
  float mFullFlagWind = 5;
  float mWindOffset = 3.5f;  // by which the droop of a flapping cloth is behind its waves
  float mFlagMinSpeed = 0;
  float mAdjust = 0;  // degrees
  FIELDS(mFlag, mFallOffsetMin, mFallOffsetMax, mFullFlagWind, mWindOffset, mFlagMinSpeed, mAdjust)

  void SetWind(float angle, float wind);
  void TakeCloth(Ref<MeshRenderer> cloth);  // takes another cloth, in the same wind
  // Lets the cloth flap as it does at this moment; the next wind makes it steady again.
  void Update1();

 private:
  float _angle = 0;
  float _wind = 0;
  float _droop = 0;
};
