/*
 * Turns a touch into a drag rate and that into power. PowerByTouch stores the ball's edge, the way
 * below it and the rate; Power, Rate and ScreenY work from these, so it has to run first.
 */
#include "swing/gauge/PowerController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "swing/ShotPower.hpp"

COMPONENT(PowerController)

void PowerController::OnWake() {
  if (powerDividedCurve.Keys.empty()) return;
  powerDividedCurve.Keys.front().Time = 0;
  powerDividedCurve.Keys.back().Time = 1;
}

float PowerController::PowerByTouch(float touchY, float ballPosY, float screenBallRadius) {
  _ballEdge = ballPosY + screenBallRadius;
  _height = Canvas::ScreenSize().y - _ballEdge;
  // On a screen 1000 high with the ball's edge at 600, a touch at 800 gives 0.5.
  _rate = Math::Ratio(touchY - _ballEdge, _height);
  return Power();
}

// Each edge belongs to the band below it. Low and under power are as far below full power as over-power goes above it.
float PowerController::DragRateToPower(float dragRate) const {
  const float most = ShotPower::Balance().POWER_DRAG_MAX, least = ShotPower::Balance().POWER_DRAG_MIN;
  // Were most 1.2 and least 0.1, the default bands would turn rates of 0.175, 0.475 and 0.775 into
  // 0.45, 0.9 and 1.1.
  const float reach = std::abs(1 - most), low = LowPowerRate(), under = UnderPowerRate(), perfect = PerfactPowerRate();
  if (dragRate <= low) return std::min(1 - reach, Math::Ratio(dragRate, low) * (1 - reach - least) + least);
  if (dragRate <= under) {
    return std::min(1.0f, 1 - reach + reach * underPowerCurv.Evaluate(Math::Ratio(dragRate - low, under - low)));
  }
  if (dragRate <= perfect) return 1;
  if (dragRate > OverPowerRate()) return most;
  return Math::Ratio(dragRate - perfect, OverPowerRate() - perfect) * (most - 1) + 1;
}

float PowerController::GetLowPower(float dragRate) const {
  const float least = ShotPower::Balance().POWER_DRAG_MIN;
  return underPowerCurv.Evaluate(Math::Ratio(dragRate, UnderPowerRate())) * (1 - least) + least;
}

float PowerController::LowPowerRate() const {
  // Five keys leave out the low edge; the band is then as wide as that of over-power: 0.6 - 0.25 =
  // 0.35.
  return powerDividedCurve.Keys.size() < 6 ? UnderPowerRate() - (OverPowerRate() - PerfactPowerRate()) : edge(5);
}

float PowerController::edge(std::size_t fromEnd) const {
  const auto& keys = powerDividedCurve.Keys;
  // Counted from the end, so a missing low key doesn't shift the later bands.
  return keys.size() < fromEnd ? 0 : keys[keys.size() - fromEnd].Time;
}
