#pragma once

#include "foundation/SingletonMono.hpp"

// Particles that drift with the wind over a hole. A hole may have several.
class WindEffect : public SingletonMono<WindEffect> {
 public:
  float mAdjust = 0;  // degrees
  FIELDS(mAdjust)

  void SetWind(int direction, float power);

 private:
  int _direction = -1;
  float _power = -1;
};
