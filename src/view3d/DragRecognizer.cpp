/*
 * Filters the steps of a pan by summing the finger's way since the last step that was told.
 */
#include "view3d/DragRecognizer.hpp"

#include "engine/Time.hpp"

void DragRecognizer::begin() {
  PanRecognizer::begin();
  _previousFireLocation = TouchLocation();
  _lastTime = Time::SinceSceneLoad();
  _movedCm = 0;
  _rests = false;
}

bool DragRecognizer::step() {
  if (!PanRecognizer::step()) return false;
  if (MinWaitDistCm <= 0) return true;
  _movedCm += Distance(_previousFireLocation, TouchLocation()) / PixelsPerCm();
  const float now = Time::SinceSceneLoad();
  if (_movedCm >= MinWaitDistCm) {
    _rests = false;
    _movedCm = 0;
    _lastTime = now;
  } else if (now - _lastTime > mMaxWaitTime) {
    // _lastTime stays old during a rest, so the sum starts anew each step: only the straight
    // distance from the last told place ends the rest.
    _movedCm = 0;
    _rests = true;
  }
  if (_rests) return false;
  _previousFireLocation = TouchLocation();
  return true;
}
