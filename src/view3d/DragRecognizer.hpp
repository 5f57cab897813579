#pragma once

#include "engine/ui/Gestures.hpp"

// A pan that may leave out a finger that rests: nothing is told after a rest until it has moved on by a distance.
class DragRecognizer : public PanRecognizer {
 public:
  using PanRecognizer::PanRecognizer;

  float MinWaitDistCm = 0;  // 0: every movement is told
  float mMaxWaitTime = 0;   // seconds in which the finger must come so far

 protected:
  void begin() override;
  bool step() override;

 private:
  Vector2 _previousFireLocation;
  float _lastTime = 0;
  float _movedCm = 0;
  bool _rests = false;
};
