#pragma once

#include "engine/shows/TrailRenderer.hpp"
#include "foundation/SingletonMono.hpp"

// Streaks that drift with the wind over a part of a hole: the more it blows, the more, the faster and the longer ones.
class WindEffect : public SingletonMono<WindEffect> {
 public:
  struct Drift {
    int Streaks;
    float Speed;   // metres a second
    float Length;  // metres
    float Alpha;
    FIELDS(Streaks, Speed, Length, Alpha)
  };

  WindEffect() { m_DontDestroy = false; }  // a hole has several

  Ref<TrailRenderer> streaks;
  Drift weakest{4, 4, 3, 0.12f};
  Drift strongest{16, 16, 9, 0.4f};
  Vector3 room{45, 7, 50};  // metres to either side, up, and along the wind
  float mAdjust = 0;        // degrees
  FIELDS(streaks, weakest, strongest, room, mAdjust)

  void SetWind(int direction, float power);
  Drift DriftIn(float power) const;

  void OnLateFrame() override;

 private:
  void draw(int streak, const Drift& drift);

  int _direction = -1;
  float _power = -1;
};
