/*
 * Keeps the flag's mark in place, in size and out of the way of other widgets. OnStart ties it to
 * the cup's flag; from then on OnLateFrame leaves early when there is nothing to mark, lets follow
 * place and scale the icon, and then hides it where it would overlap something. Height and
 * distance are worked out only while ShowData has made holdstObject active.
 */
#include "hud/UIHoleIcon.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiTurnSelectBoard.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiFollowingTarget.hpp"

COMPONENT(UIHoleIcon, "InGame/HoleIcon")

void UIHoleIcon::OnWake() {
  Show(false);
  ShowData(false);
}

void UIHoleIcon::OnStart() {
  const auto view = TheView();
  if (!view) return;
  uiFollowingtarget->Initialize(view->mHoleCupFlagTr);
  // The icon also goes and comes with this signal, apart from the checks made each frame.
  Listen(uiFollowingtarget->IsTargetFrontOfCamera, &UIHoleIcon::Show);
}

// With the ball at the cup, the icon's "0 m" would only cover how the others play.
static bool isAtCup() {
  const golf::Simulator& view = *TheView();
  return Distance(view.mBallRenderer->BallPos(), view.mHoleCupFlagTr->Position()) < 1;
}

void UIHoleIcon::OnLateFrame() {
  const auto view = TheView();
  if (!view || !uiFollowingtarget->Target()) return Show(false);
  // While the cards are drawn another camera shows the hole.
  const auto hud = UIInGameBase::Instance();
  if (hud && hud->turnSelect && hud->turnSelect->Object().IsActive()) return Show(false);
  follow();
  const TakenRoom display(&Object());
  // Has to come after follow, which may just have shown the icon again.
  if (display.Touches(mImage->Rect())) Show(false);
  if (!holdstObject->IsActive()) return;
  showData();
  const bool isTold = !isAtCup() && !display.Touches(RectTransform::Of(*holdstObject));
  // Fades the parts instead of deactivating the object: once inactive, the check above would
  // return each frame and the data could never come back by itself.
  for (const Ref<Graphic>& part : holdstObject->All<Graphic>()) part->SetAlpha(isTold ? 1 : 0);
}

void UIHoleIcon::follow() {
  const golf::CameraManager& cameras = *TheView()->mCameraManager;
  // In these states position and size are left as they were.
  if (std::ranges::count(hideCameraStates, cameras.CurState()) > 0) return Show(false);
  if (uiFollowingtarget->FollowingUpdate()) {
    // Near the flag it would lie over the ball that comes down there.
    Show(!TakenRoom::HidesBall(mImage->Object()) && !TakenRoom::HidesBall(*holdstObject));
  }
  const float distance = Distance(cameras.mRealCamera->Object().Position(), uiFollowingtarget->Target()->Position());
  // With the defaults of 20 and 1.5, a camera 5 m away gives 0.75 and a scale of 1 + 0.75 * 0.5 =
  // 1.375. From 20 m on the scale stays 1.
  const float nearness = Math::Clamp01((scaleMinDistance - distance) / scaleMinDistance);
  uiFollowingtarget->Object().SetLocalScale(Vector3::One() * (1 + nearness * (maxScaleSize - 1)));
}

void UIHoleIcon::showData() const {
  constexpr float level = 0.1f;
  const Vector3 ball = TheView()->mBallRenderer->BallPos();
  const Vector3 flag = uiFollowingtarget->Target()->Position();
  // Positive when the cup lies higher than the ball.
  const float height = flag.y - ball.y;
  height_same->SetActive(std::abs(height) < level);
  height_high->SetActive(height > level);
  height_low->SetActive(height <= -level || height == level);
  heightNoti->SetText(FormatText(GameText("CARRY_HEIGHT"), FormatText("{0:N1}", std::abs(height))));
  distanceNoti->SetText(FormatText(GameText("CARRY_DISTANCE"), Math::ToInt(Distance(flag, ball))));
}
