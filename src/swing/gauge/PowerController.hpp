#pragma once

#include "engine/Component.hpp"
#include "engine/maths/Curve.hpp"

// How far the finger is below the ball, and what power that gives. The drag rate runs from 0 at the ball to 1 at the
// lower edge of the screen, through five bands: low, under, full power, over-power and all of it.
class PowerController : public Component {
 public:
  // The times of the curve's keys are where the bands end; the first and the last one are the edges of the way.
  Curve powerDividedCurve = {{{0}, {0.35f}, {0.6f}, {0.65f}, {0.9f}, {1}}};
  Curve underPowerCurv = Curve::Linear(0, 0, 1, 1);  // the way from low to full power
  FIELDS(powerDividedCurve, underPowerCurv)

  // Takes the last touch, in pixels from the upper edge of the screen, and answers its power.
  float PowerByTouch(float touchY, float ballPosY, float screenBallRadius);
  float DragRateToPower(float dragRate) const;
  float Rate() const { return _rate; }
  float Power() const { return DragRateToPower(_rate); }
  // The power of a drag rate if the way up to full power were one band.
  float GetLowPower(float dragRate) const;
  // Where on the screen a drag rate is, and where the last band begins.
  float ScreenY(float dragRate) const { return dragRate * _height + _ballEdge; }
  float GetMaxPowerStartY() const { return ScreenY(OverPowerRate()); }

  // --- Drag rates at which the bands end
  float LowPowerRate() const;
  float UnderPowerRate() const { return edge(4); }
  float PerfactPowerRate() const { return edge(3); }
  float OverPowerRate() const { return edge(2); }

  void OnWake() override;

 private:
  float edge(std::size_t fromEnd) const;

  float _ballEdge = 0;  // the ball's lower edge on the screen
  float _height = 0;    // from there to the screen's
  float _rate = 0;
};
