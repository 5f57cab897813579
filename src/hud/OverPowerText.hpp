#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "swing/gauge/JitterClock.hpp"

class SwingGauge;

// A warning near the ball while it is drawn beyond full power. It trembles the more, the more there is, or what lies
// behind it blinks faster, or both.
class OverPowerTextTmpView : public Component {
 public:
  Ref<Label> text;
  OptionalRef<Image> underlay;              // behind the text
  Color gradientStart{1, 0.85f, 0.35f, 1};  // of the text, by over-power
  Color gradientEnd{1, 0.42f, 0.37f, 1};
  Color underlayStart{0.08f, 0.15f, 0.23f, 0.75f};  // of what lies behind
  Color underlayEnd{0.08f, 0.15f, 0.23f, 0.95f};
  float speed = 0.01f;  // seconds between two moves
  float strenth = 3;    // of the moves, in units; 0: it stands still
  Vector2 blinks;       // seconds from bright to pale with the least and with all over-power; 0: it doesn't
  FIELDS(text, underlay, gradientStart, gradientEnd, underlayStart, underlayEnd, speed, strenth, blinks)

  void InitGauge(const SwingGauge& gauge);
  // 0 to 1; nothing is shown at 0 and below.
  void SetRate(float rate);

  void OnWake() override { SetActive(false); }
  void OnFrame() override;

 private:
  float _rate = 0;
  JitterClock _clock;
  float _phase = 0;  // of the blinking
};

// The warnings of both gauges.
class OverPowerTextControllerV2 : public SingletonMono<OverPowerTextControllerV2> {
 public:
  Ref<OverPowerTextTmpView> mOverPowerTextImpact;
  Ref<OverPowerTextTmpView> mOverPowerTextPutting;
  FIELDS(mOverPowerTextImpact, mOverPowerTextPutting)

  void OnStart() override;
};
