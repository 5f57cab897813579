/*
 * Moves a timing arrow by elapsed time. Advance carries a share of the cycle forward, ArrowSwing
 * makes a running angle of it, and turn() shows that angle and reports it to the callback.
 */
#include "swing/gauge/ArrowRotate.hpp"

#include <cmath>

#include "engine/maths/Math.hpp"

// _rest reads the member, as the parameter has been moved from; _target must therefore stay
// declared before it.
ArrowRotate::ArrowRotate(Ref<SceneObject> target, std::function<void(float)> whenTurned)
    : _target(std::move(target)), _whenTurned(std::move(whenTurned)), _rest(_target->LocalRotation().EulerAngles()) {}

void ArrowRotate::Init(float startSeconds, float halfRange) {
  _swing.Half = halfRange;
  _share = startSeconds - std::floor(startSeconds);
  _cycles = 0;
  _runs = false;
  turn(_swing.RunAfter(_share));
}

// Each step of a drag starts it again, so only a finger at rest lets it complete cycles.
void ArrowRotate::Start() {
  _runs = true;
  _cycles = 0;
}

void ArrowRotate::Advance(float seconds) {
  if (!_runs) return;
  // From a share of 0.9, a quarter cycle more gives 1.15: one cycle is counted and 0.15 remains.
  const float share = _share + Math::Ratio(seconds, _secondsOfCycle), whole = std::floor(share);
  _cycles += whole;
  _share = share - whole;
  turn(_swing.RunAfter(_share));
}

void ArrowRotate::SetAngleY(float running) {
  const float cycle = _swing.Cycle();
  if (!(cycle > 0) || !std::isfinite(running)) return;
  _cycles = std::floor(running / cycle);
  turn(std::fmod(running, cycle));
}

void ArrowRotate::turn(float angle) {
  _angle = angle;
  const float shown = GetClampAngleY();
  if (_target) _target->SetLocalRotation(Quaternion::Euler(_rest.x, shown, _rest.z));
  _whenTurned(shown);
}

Routine ArrowRotate::SetRotateTarget(float target, std::function<void()> whenStopped) {
  const float stop = _swing.StopFor(target, GetAngleY());
  // Start() would zero the cycles that the stop was reckoned from.
  _runs = true;
  while (GetAngleY() < stop) co_await NextFrame();
  Pause();
  SetAngleY(stop);
  whenStopped();
}
