/*
 * Small parts of the display that work independently of each other. The drag fade follows the
 * power that the gauge reports, and the wind arrow is laid out anew in each late frame from the
 * current view. The others act once, as they wake, start or are disabled.
 */
#include "hud/SmallWidgets.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "shot/Simulator.hpp"
#include "swing/GaugeImpact.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UiTimerMask)
COMPONENT(UiShotDragFade)
COMPONENT(UiSpinTouchArea)
COMPONENT(InGameTouchMask)
COMPONENT(InGameNearPinIntroduceView)
COMPONENT(UiWindArrow)
COMPONENT(UiIngameEmoticonButton)

void UiShotDragFade::OnWake() {
  // Without the table the full power stays at 1.
  if (const auto balance = TheTables().ShotBalance()) _maxPower = balance->POWER_DRAG_MAX;
  SetAlpha(0);
}

void UiShotDragFade::OnStart() {
  const auto view = TheView();
  if (view) Listen(view->mGaugeImpact->WhenPowerChanged, &UiShotDragFade::SetAlpha);
}

void UiShotDragFade::SetAlpha(float power) {
  // The first 15 percent of the full power leave the image invisible. Half the power gives 0.35
  // and all of it 0.85.
  fadeImage->SetAlpha(Math::Clamp01(Math::Ratio(power, _maxPower) - 0.15f));
}

void InGameTouchMask::OnStart() { Object().SetIndex(-1); }

void InGameNearPinIntroduceView::OnWake() {
  const MatchManager& match = TheMatch();
  if (!match.IsFreeForAllNearPin()) return Object().Destroy();
  if (IsNearPinChallenge(match.GetGameMode())) centerMsg->SetTerm("NEARPIN_CHALLENGE_MODE");
}

void UiWindArrow::OnLateFrame() {
  const auto view = TheView();
  if (!view) return;
  const float yaw = view->mCameraManager->mRealCamera->Object().Rotation().EulerAngles().y;
  // Taking the wind from the camera's yaw keeps the arrow right while the camera turns: a yaw of
  // 90 and a WindDir of 30 give 60.
  Object().SetLocalRotation(Quaternion::Euler(0, 0, yaw - float(view->WindDir)));
  const bool blows = view->WindPower > 0;
  shaft->SetEnabled(blows);
  constexpr float fastest = 2, strongest = 10;
  // A wind of 5 moves the marks one length a second, and from 10 on they stay at two. Repeat keeps
  // the run within one length.
  _run = Math::Repeat(_run + Time::Delta() * fastest * Math::Clamp01(view->WindPower / strongest), 1);
  for (std::size_t i = 0; i < marks.size(); ++i) {
    // The marks are spread evenly, four of them a quarter of the length apart. The sine below
    // makes them vanish at both ends, so their jump from the end back to the start isn't seen.
    const float way = Math::Repeat(_run + float(i) / float(marks.size()), 1);
    marks[i]->Rect().SetAnchoredPosition({0, (way - 0.5f) * RectTransform::Of(Object()).Size().y});
    marks[i]->SetAlpha(blows ? Math::Sin(way * Math::Pi) : 0);
  }
}

void UiIngameEmoticonButton::OnDisable() {
  const auto greetings = UiEmoticonManager::Instance();
  if (greetings && greetings->IsEmoticonWindowOn()) greetings->EmoticonWindowOnOff();
}
