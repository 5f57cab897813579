#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "swing/gauge/JitterClock.hpp"

class SwingGauge;

// A warning near the ball while it is drawn beyond full power. The more there is, the more it trembles, and the faster
// its glow comes and goes.
class OverPowerTextTmpView : public Component {
 public:
  Ref<Label> text;
  OptionalRef<Image> underlay;              // behind the text
  OptionalRef<Image> glow;                  // around that
  Color gradientStart{1, 0.85f, 0.35f, 1};  // of the text, by over-power
  Color gradientEnd{1, 0.42f, 0.37f, 1};
  Color underlayStart{0.08f, 0.15f, 0.23f, 0.75f};  // of what lies behind
  Color underlayEnd{0.08f, 0.15f, 0.23f, 0.95f};
  float speed = 0.01f;         // seconds between two moves
  float strenth = 3;           // of the moves, in units; 0: it stands still
  Vector2 blinks{0.4f, 0.2f};  // seconds in which the glow goes, with the least and with all over-power
  FIELDS(text, underlay, glow, gradientStart, gradientEnd, underlayStart, underlayEnd, speed, strenth, blinks)

  void InitGauge(const SwingGauge& gauge);
  // 0 to 1; nothing is shown at 0 and below.
  void SetRate(float rate);

  void OnWake() override { SetActive(false); }
  void OnFrame() override;

 private:
  float _rate = 0;
  JitterClock _clock;
  float _phase = 0;  // of the glow: 0 bright, 1 gone, 2 bright again
};

// The warnings of both gauges.
class OverPowerTextControllerV2 : public SingletonMono<OverPowerTextControllerV2> {
 public:
  Ref<OverPowerTextTmpView> mOverPowerTextImpact;
  Ref<OverPowerTextTmpView> mOverPowerTextPutting;
  FIELDS(mOverPowerTextImpact, mOverPowerTextPutting)

  void OnStart() override;
};
