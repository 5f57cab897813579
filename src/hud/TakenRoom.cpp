/*
 * Collects the rectangles of the panels and texts that the display shows, so that a mark can be
 * tested against them. The constructor walks through the known parts of the display, and Take goes
 * down into each until it finds something visible. The areas are a snapshot: after the display has
 * changed, a new object is needed. HidesBall uses none of them and looks only at a mark and the
 * ball.
 */
#include "hud/TakenRoom.hpp"

#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiIngameBallBasket.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "shot/Simulator.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

TakenRoom::TakenRoom(const SceneObject* but) : _but(but) {
  const auto display = UIInGameBase::Instance();
  if (!display) return;
  Take(display->mainUiMask->Object());
  if (display->holeMap) Take(display->holeMap->Object());
  if (display->ballBasket) Take(display->ballBasket->Object());
  if (display->turnAlarm) Take(display->turnAlarm->Object());
  if (const auto words = ImageFontManager::Instance()) Take(words->showingImage->Object());
  if (const auto banner = TimeLineTurnOver::Instance(); banner && banner->text) Take(banner->text->Object());
}

void TakenRoom::Take(const SceneObject& object) {
  // An object that makes way is left out with all its children. Without this, the mark passed as
  // _but would find itself in its own way.
  const bool makesWay = &object == _but || object.Get<ObservingPlayerInfoUIController>();
  if (!object.IsActiveSelf() || makesWay) return;
  const Ref<Image> panel = object.Get<Image>();
  const Ref<Label> text = object.Get<Label>();
  // A panel with the picture "clear" or without any opacity takes no room itself, but its children
  // still may.
  const bool isPanel = panel && panel->Shown() && panel->Shown().Name != "clear" && panel->Color.a > 0;
  if (isPanel || (text && !text->Text().empty() && text->Color.a > 0)) {
    const auto corners = (panel ? panel->Rect() : text->Rect()).Corners();
    // The area stands for everything inside the object, so its children aren't searched.
    return _areas.push_back({corners[0], corners[2]});
  }
  for (const Ref<SceneObject>& child : object.Children()) Take(*child);
}

bool TakenRoom::Touches(const RectTransform& mark) const {
  const auto corners = mark.Corners();
  // Corners are measured from the middle of the screen, so a width of 1920 reaches from -960 to
  // 960.
  const Vector2 edge = Canvas::ScreenSize() * 0.5f;
  // Beyond the screen's edge.
  if (corners[0].x < -edge.x || corners[2].x > edge.x || corners[2].y > edge.y) return true;
  // The comparisons are strict: a mark that begins at 100 doesn't touch an area that ends at 100.
  return std::ranges::any_of(_areas, [&](const Area& area) {
    return area.Low.x < corners[2].x && area.High.x > corners[0].x && area.Low.y < corners[2].y &&
           area.High.y > corners[0].y;
  });
}

bool TakenRoom::HidesBall(SceneObject& mark) {
  const auto view = TheView();
  if (!view || !view->mBallRenderer->IsRender()) return false;
  constexpr float room = 12;
  const Vector3 seen = view->mCameraManager->mRealCamera->WorldToScreenPoint(view->mBallRenderer->BallPos());
  // The screen point counts from a corner of the screen, the mark from its middle. At 1920 by
  // 1080, the point 960, 540 becomes 0, 0.
  const Vector2 ball = Vector2{seen.x, seen.y} - Canvas::ScreenSize() * 0.5f;
  const auto corners = RectTransform::Of(mark).Corners();
  return ball.x > corners[0].x - room && ball.y > corners[0].y - room && ball.x < corners[2].x + room &&
         ball.y < corners[2].y + room;
}
