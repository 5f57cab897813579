#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Operations.hpp"
#include "engine/shows/Tween.hpp"

ENUM(TweenKind, std::int32_t, Move, Scale, Turn, Fade)

// A tween that the template gives its object. It runs whenever the object is shown.
class TweenAnimation : public Component {
 public:
  TweenKind Kind = TweenKind::Scale;
  Vector3 To = Vector3::One();  // of a fade the x is the alpha
  float Seconds = 0.3f;
  float Delay = 0;
  Ease Easing = Ease::OutQuad;
  int Loops = 1;
  LoopType Loop = LoopType::Restart;
  bool PlaysOnEnable = true;
  FIELDS(Kind, To, Seconds, Delay, Easing, Loops, Loop, PlaysOnEnable)

  void Restart();
  OPERATIONS(Restart)
  const Tween& Running() const { return _tween; }

  void OnEnable() override {
    if (PlaysOnEnable) Restart();
  }
  void OnDisable() override { _tween.Kill(); }

 private:
  Tween start();
  Tween _tween;
};
