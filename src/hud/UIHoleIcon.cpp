#include "hud/UIHoleIcon.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/UiFollowingTarget.hpp"
#include "match/SimulatorManager.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UIHoleIcon, "InGame/HoleIcon")

void UIHoleIcon::OnWake() {
  Show(false);
  ShowData(false);
}

void UIHoleIcon::OnStart() {
  const auto views = SimulatorManager::Instance();
  if (!views) return;
  uiFollowingtarget->Initialize(views->mFocusing->mHoleCupFlagTr);
  Listen(uiFollowingtarget->IsTargetFrontOfCamera, &UIHoleIcon::Show);
}

void UIHoleIcon::OnLateFrame() {
  const auto views = SimulatorManager::Instance();
  if (!views || !uiFollowingtarget->Target()) return Show(false);
  follow();
  const TakenRoom display;
  if (display.Touches(mImage->Rect())) Show(false);
  if (!holdstObject->IsActive()) return;
  showData();
  const bool isFree = !display.Touches(RectTransform::Of(*holdstObject));
  for (const Ref<Graphic>& part : holdstObject->All<Graphic>()) part->SetAlpha(isFree ? 1 : 0);
}

// Near the flag the mark would lie over the ball that comes down there.
static bool liesOver(SceneObject& mark, const golf::Simulator& view) {
  if (!view.mBallRenderer->IsRender()) return false;
  constexpr float room = 12;
  const Vector3 seen = view.mCameraManager->mRealCamera->WorldToScreenPoint(view.mBallRenderer->BallPos());
  const Vector2 ball = Vector2{seen.x, seen.y} - Canvas::ScreenSize() * 0.5f;
  const auto corners = RectTransform::Of(mark).Corners();
  return ball.x > corners[0].x - room && ball.y > corners[0].y - room && ball.x < corners[2].x + room &&
         ball.y < corners[2].y + room;
}

void UIHoleIcon::follow() {
  const golf::CameraManager& cameras = *SimulatorManager::Instance()->mFocusing->mCameraManager;
  if (std::ranges::count(hideCameraStates, cameras.CurState()) > 0) return Show(false);
  if (uiFollowingtarget->FollowingUpdate()) {
    const golf::Simulator& view = *SimulatorManager::Instance()->mFocusing;
    Show(!liesOver(mImage->Object(), view) && !liesOver(*holdstObject, view));
  }
  const float distance = Distance(cameras.mRealCamera->Object().Position(), uiFollowingtarget->Target()->Position());
  const float nearness = Math::Clamp01((scaleMinDistance - distance) / scaleMinDistance);
  uiFollowingtarget->Object().SetLocalScale(Vector3::One() * (1 + nearness * (maxScaleSize - 1)));
}

void UIHoleIcon::showData() const {
  constexpr float level = 0.1f;
  const Vector3 ball = SimulatorManager::Instance()->mFocusing->mBallRenderer->BallPos();
  const Vector3 flag = uiFollowingtarget->Target()->Position();
  const float height = flag.y - ball.y;
  height_same->SetActive(std::abs(height) < level);
  height_high->SetActive(height > level);
  height_low->SetActive(height <= -level || height == level);
  heightNoti->SetText(FormatText(tblStringEx::GetText("CARRY_HEIGHT"), FormatText("{0:F1}", std::abs(height))));
  distanceNoti->SetText(FormatText(tblStringEx::GetText("CARRY_DISTANCE"), Math::ToInt(Distance(flag, ball))));
}
