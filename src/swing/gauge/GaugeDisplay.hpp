#pragma once

#include "match/ImpactType.hpp"

class SwingInfoEx;

// What lies over the course on the full screen makes room for a drag on the ball, and comes back after it.
struct GaugeDisplay {
  static void FullSwingBegins() { forFullSwing(true); }
  static void FullSwingCancelled() { forFullSwing(false); }
  static void FullSwingDone(const SwingInfoEx& swing, golf::IMPACT_TYPE impact, bool showsJudgement);

  static void PuttBegins();
  static void PuttCancelled();
  static void PuttDone(const SwingInfoEx& swing, float arrowAngle);

 private:
  static void forFullSwing(bool drags);
  static void forPutt(bool drags);
  static void flies(const SwingInfoEx& swing);
};
