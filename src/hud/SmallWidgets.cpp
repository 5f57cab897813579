#include "hud/SmallWidgets.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Camera.hpp"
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
  if (const auto balance = TableManager::Instance().ShotBalance()) maxPower = balance->POWER_DRAG_MAX;
  SetAlpha(0);
}

void UiShotDragFade::OnStart() {
  const auto view = golf::Simulator::Instance();
  if (view) Listen(view->mGaugeImpact->WhenPowerChanged, &UiShotDragFade::SetAlpha);
}

void UiShotDragFade::SetAlpha(float power) { fadeImage->SetAlpha(Math::Clamp01(Math::Ratio(power, maxPower) - 0.15f)); }

void InGameTouchMask::OnStart() { Object().SetIndex(-1); }

void InGameNearPinIntroduceView::OnWake() {
  const MatchManager& match = MatchManager::Instance();
  if (!match.IsFreeForAllNearPin()) return Object().Destroy();
  if (IsNearPinChallenge(match.GetGameMode())) centerMsg->SetTerm("NEARPIN_CHALLENGE_MODE");
}

void UiWindArrow::OnLateFrame() {
  const auto view = golf::Simulator::Instance();
  if (!view) return;
  const float yaw = view->mCameraManager->mRealCamera->Object().Rotation().EulerAngles().y;
  Object().SetLocalRotation(Quaternion::Euler(0, 0, yaw - float(view->WindDir)));
  if (const auto picture = Object().Get<Image>()) picture->SetEnabled(view->WindPower > 0);
}

void UiIngameEmoticonButton::OnDisable() {
  const auto greetings = UiEmoticonManager::Instance();
  if (greetings && greetings->IsEmoticonWindowOn()) greetings->EmoticonWindowOnOff();
}
