/*
 * Warns the player while he draws the ball beyond full power, with one text for the swing and one
 * for the putt. The controller listens to both gauges and turns their values into a rate from 0 to
 * 1, from which the text takes its colour, trembling, glow and whether it is seen at all. The end
 * of a swing drag, a camera state without shot controls or a stopped timer sets both rates back to
 * 0.
 */
#include "hud/OverPowerText.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "shot/Simulator.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/ShotPower.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(OverPowerTextTmpView)
COMPONENT(OverPowerTextControllerV2, "InGame/OverPower")

// --- One warning

void OverPowerTextTmpView::InitGauge(const SwingGauge& gauge) {
  Listen(gauge.WhenCastChanged, [this](bool cast) {
    if (cast) SetRate(0);
  });
}

void OverPowerTextTmpView::SetRate(float newRate) {
  // Callers may pass what lies outside the range: -0.2 hides the text, 1.4 counts as 1.
  _rate = Math::Clamp01(newRate);
  text->Color = Lerp(gradientStart, gradientEnd, _rate);
  if (underlay) underlay->Color = Lerp(underlayStart, underlayEnd, _rate);
  SetActive(_rate > 0);
}

void OverPowerTextTmpView::OnFrame() {
  // The moves are set from zero and not added up, so the text cannot wander off.
  if (_clock.Tick(Time::Delta(), speed)) text->Rect().SetAnchoredPosition(_clock.Point() * (_rate * strenth));
  if (!glow) return;
  // The phase is carried on from frame to frame, so a new rate changes the pace without a jump. At
  // a rate of 0.5 the glow goes in 0.3 seconds and is back after 0.6.
  _phase = std::fmod(_phase + Math::Ratio(Time::Delta(), Math::Lerp(blinks.x, blinks.y, _rate)), 2.0f);
  glow->SetAlpha(0.5f + 0.5f * Math::Cos(_phase * Math::Pi));
}

// --- Both

void OverPowerTextControllerV2::OnStart() {
  const Ref<golf::Simulator> view = TheView();
  if (!view) return;
  mOverPowerTextPutting->text->SetText(GameText("PUTTING_POWER_OVER_MESSAGE"));
  const GaugeImpact& swing = *view->mGaugeImpact;
  const GaugePutting& putt = *view->mGaugePutting;
  mOverPowerTextImpact->InitGauge(swing);
  mOverPowerTextPutting->InitGauge(putt);
  Listen(swing.WhenPowerChanged, [this](float power) { mOverPowerTextImpact->SetRate(ShotPower::OverShare(power)); });
  Listen(putt.WhenHoleCupChanged, [this, view, &putt](float value) {
    // Were the greatest drag 1.5, a value of 1.25 would give 0.5; below 1 the rate is negative and
    // hides the text.
    mOverPowerTextPutting->SetRate(Math::Ratio(value - 1, ShotPower::Balance().PUTTING_DRAG_POWER_MAX - 1));
    const auto heightOf = [&](Vector3 point) {
      return Math::Ratio(view->mCameraManager->mRealCamera->WorldToScreenPoint(point).y, Canvas::ScreenSize().y);
    };
    // Before the cup, or behind one that is so near that the arrow would be hidden.
    constexpr float beyondArrow = 0.9f, above = 0.03f, behindCup = 0.07f;
    const SceneObject& gauge = putt.Object();
    const float lowest = heightOf(gauge.Position() + gauge.Forward() * beyondArrow) + above;
    const float cup = heightOf(TheTerrain().GetHolePos());
    const float before = cup + putt.mOverPowerTextHegiht;
    // Heights are shares of the screen. With the cup at 0.6 and an offset of -0.05, the text
    // stands at 0.55 if lowest is 0.5, but at 0.67 if lowest is 0.58.
    const Vector2 place{0.5f, before > lowest ? before : std::max(cup + behindCup, lowest)};
    RectTransform::Of(*mOverPowerTextPutting).SetAnchors(place, place);
  });
  const auto hide = [this] {  // the texts may go before the camera does
    if (mOverPowerTextImpact) mOverPowerTextImpact->SetRate(0);
    if (mOverPowerTextPutting) mOverPowerTextPutting->SetRate(0);
  };
  Listen(swing.WhenEndDrag, [hide](const auto&) { hide(); });
  Listen(view->mCameraManager->WhenCameraStateChanged, [view, hide](auto) {
    if (!view->mCameraManager->IsShotUIState()) hide();
  });
  if (const auto timer = UIIngameTimer::Instance()) {
    Own(timer->WhenTimerStop.SubscribeToChanges([hide](bool stopped) {
      if (stopped) hide();
    }));
  }
}
