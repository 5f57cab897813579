#pragma once

#include "match/ImpactType.hpp"

class SwingInfoEx;

// What lies over the course on the full screen makes room for a drag on the ball, and comes back after it. src/hud does
// that.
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
