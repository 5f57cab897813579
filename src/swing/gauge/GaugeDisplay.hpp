#pragma once

#include "match/ImpactType.hpp"

class SwingInfoEx;

// What the gauges ask of the display over the course: to make room for a drag on the ball, and to come back after it.
// src/hud answers.
class GaugeDisplay {
 public:
  virtual ~GaugeDisplay() = default;

  virtual void FullSwingBegins() {}
  virtual void FullSwingCancelled() {}
  virtual void FullSwingDone(const SwingInfoEx&, golf::IMPACT_TYPE, bool /*showsJudgement*/) {}

  virtual void PuttBegins() {}
  virtual void PuttCancelled() {}
  virtual void PuttDone(const SwingInfoEx&, float /*arrowAngle*/) {}
};
