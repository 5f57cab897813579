/*
 * Shows, colours and shakes the two warnings. The gauges' signals set a rate from 0 to 1; SetRate
 * turns it into colour and visibility, and OnFrame takes it as the reach of the trembling. A cast,
 * a camera that leaves the shot or a stopped timer sets the rate back to 0.
 */
#include "swing/gauge/OverPowerText.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/UIIngameTimer.hpp"
#include "shot/Simulator.hpp"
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
  rate = Math::Clamp01(newRate);
  text->Color = Lerp(gradientStart, gradientEnd, rate);
  SetActive(rate > 0);
}

void OverPowerTextTmpView::OnFrame() {
  // Each move is counted from the rest position, not from the last move, so the text can't drift:
  // at rate 0.5 and strenth 3 it stays within 1.5 units.
  if (clock.Tick(Time::Delta(), speed)) text->Rect().SetAnchoredPosition(clock.Point() * (rate * strenth));
}

// --- Both

void OverPowerTextControllerV2::OnStart() {
  const Ref<golf::Simulator> view = golf::Simulator::Instance(WATCH_TYPE::FOCUSING);
  // Without a simulator nothing is listened to, and both texts stay hidden as they woke.
  if (!view) return;
  mOverPowerTextPutting->text->SetText(tblStringEx::GetText("PUTTING_POWER_OVER_MESSAGE"));
  const GaugeImpact& swing = *view->mGaugeImpact;
  const GaugePutting& putt = *view->mGaugePutting;
  mOverPowerTextImpact->InitGauge(swing);
  mOverPowerTextPutting->InitGauge(putt);
  Listen(swing.WhenPowerChanged, [this](float power) { mOverPowerTextImpact->SetRate(ShotPower::OverShare(power)); });
  Listen(putt.WhenHoleCupChanged, [this, view, &putt](float value) {
    // A value of 1 gives rate 0; halfway from there to the most gives 0.5.
    mOverPowerTextPutting->SetRate(Math::Ratio(value - 1, ShotPower::Balance().PUTTING_DRAG_POWER_MAX - 1));
    const float cup = view->mCameraManager->mRealCamera->WorldToScreenPoint(Terrain::Instance().GetHolePos()).y;
    // A cup at 400 of 1000 pixels with an offset of 0.1 puts the text halfway up the screen.
    const Vector2 place{0.5f, putt.mOverPowerTextHegiht + Math::Ratio(cup, Canvas::ScreenSize().y)};
    RectTransform::Of(*mOverPowerTextPutting).SetAnchors(place, place);
  });
  const auto hide = [this] {  // the texts may go before the camera does
    if (mOverPowerTextImpact) mOverPowerTextImpact->SetRate(0);
    if (mOverPowerTextPutting) mOverPowerTextPutting->SetRate(0);
  };
  Listen(view->mCameraManager->WhenCameraStateChanged, [view, hide](auto) {
    if (!view->mCameraManager->IsShotUIState()) hide();
  });
  if (const auto timer = UIIngameTimer::Instance()) {
    Own(timer->WhenTimerStop.SubscribeToChanges([hide](bool stopped) {
      if (stopped) hide();
    }));
  }
}
