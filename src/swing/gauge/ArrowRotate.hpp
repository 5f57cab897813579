#pragma once

#include <functional>

#include "engine/SceneObject.hpp"
#include "swing/gauge/ArrowSwing.hpp"

// The timing arrow of a gauge, which moves it on in each frame. Where the arrow stands when the finger leaves decides
// how well the ball is hit.
class ArrowRotate {
 public:
  // Turns the target, and tells in each step what is seen.
  ArrowRotate(Ref<SceneObject> target, std::function<void(float shown)> whenTurned);

  // Begins anew, so many seconds into a cycle.
  void Init(float startSeconds, float halfRange);
  void Start();
  void Pause() { _runs = false; }
  void SetSpeed(float secondsOfCycle) { _secondsOfCycle = secondsOfCycle; }
  float SecondsOfCycle() const { return _secondsOfCycle; }
  void Advance(float seconds);

  // In degrees: the running angle, which travels, and what is seen of it.
  float GetAngleY() const { return _cycles * _swing.Cycle() + _angle; }
  void SetAngleY(float running);
  float GetClampAngleY(float running) const { return _swing.Shown(running); }
  float GetClampAngleY() const { return _swing.Shown(_angle); }
  float HalfRange() const { return _swing.Half; }

  // Follows the arrow of another player, which stopped there: runs on until it shows the same.
  Routine SetRotateTarget(float target, std::function<void()> whenStopped);

 private:
  void turn(float angle);

  Ref<SceneObject> _target;
  std::function<void(float)> _whenTurned;
  Vector3 _rest;  // how the arrow is turned before it swings
  ArrowSwing _swing;
  float _share = 0;   // of the cycle's time
  float _angle = 0;   // run in this cycle
  float _cycles = 0;  // completed since the last start
  float _secondsOfCycle = 1;
  bool _runs = false;
};
