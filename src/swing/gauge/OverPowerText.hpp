#pragma once

#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "swing/gauge/JitterClock.hpp"

class SwingGauge;

// A warning near the ball while it is drawn beyond full power. It trembles the more, the more there is.
class OverPowerTextTmpView : public Component {
 public:
  Ref<Label> text;
  Color gradientStart{1, 0.85f, 0.35f, 1};  // of the text, by over-power
  Color gradientEnd{1, 0.42f, 0.37f, 1};
  float speed = 0.01f;  // seconds between two moves
  float strenth = 3;    // of the moves, in units
  FIELDS(text, gradientStart, gradientEnd, speed, strenth)

  void InitGauge(const SwingGauge& gauge);
  // 0 to 1; nothing is shown at 0 and below.
  void SetRate(float rate);

  void OnWake() override { SetActive(false); }
  void OnFrame() override;

 private:
  float rate = 0;
  JitterClock clock;
};

// The warnings of both gauges.
class OverPowerTextControllerV2 : public SingletonMono<OverPowerTextControllerV2> {
 public:
  Ref<OverPowerTextTmpView> mOverPowerTextImpact;
  Ref<OverPowerTextTmpView> mOverPowerTextPutting;
  FIELDS(mOverPowerTextImpact, mOverPowerTextPutting)

  void OnStart() override;
};
