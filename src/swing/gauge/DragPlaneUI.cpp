/*
 * Draws a drag flat on the canvas: the ball's picture, the strip to it and the club's icon.
 * GetScreenPos turns pixels counted down from the top into canvas units counted up from the middle
 * of the upper edge. UpdateDrag stores the picture's place in _rest, and Shake moves the picture
 * from there, so shakes don't add up. DragBallTexture turns the portrait and hands its picture to
 * the DragPlaneUI instance, if there is one.
 */
#include "swing/gauge/DragPlaneUI.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/ShotBalanceEx.hpp"
#include "view3d/BallPortrait.hpp"

COMPONENT(DragPlaneUI)
COMPONENT(DragBallTexture)
COMPONENT(ClubIconToTexture)

// --- DragPlaneUI

void DragPlaneUI::OnWake() {
  constexpr Vector2 top{0.5f, 1};
  for (Graphic* part : {static_cast<Graphic*>(DragPlane.Get()), static_cast<Graphic*>(DragBall.Get())}) {
    part->TakesTouches = false;
    part->Rect().SetAnchors(top, top);
  }
  // The strip hangs from its upper end, so it lengthens and turns about the ball at rest.
  DragPlane->Rect().SetPivot(top);
}

void DragPlaneUI::Show(bool show) {
  const auto view = TheView();
  const bool isRivals = view && view->NowWatchingOtherPlayer();
  // Only the change from hidden to shown sets the order, so repeated calls don't lift it over what
  // has opened since.
  if (show && !Object().IsActiveSelf()) Object().SetIndex(isRivals ? 0 : -1);
  SetActive(show);
}

Vector2 DragPlaneUI::CanvasScale() const {
  const Vector2 units = Canvas::SizeFor(Object()), pixels = Canvas::ScreenSize();
  return {Math::Ratio(units.x, pixels.x), Math::Ratio(units.y, pixels.y)};
}

Vector2 DragPlaneUI::GetScreenPos(Vector2 point) const {
  const Vector2 scale = CanvasScale();
  // With half a unit to a pixel and a screen 1000 pixels wide, (700, 200) becomes (100, -100).
  return {(point.x - Canvas::ScreenSize().x * 0.5f) * scale.x, -scale.y * point.y};
}

void DragPlaneUI::UpdateDrag(float power, Vector2 ball, Vector2 drawn, float width) {
  const float wide = width * CanvasScale().x * (1 + DragBallScale.Evaluate(power));
  _rest = GetScreenPos(drawn);
  DragBall->Rect().SetSize({wide, wide});
  DragBall->Rect().SetAnchoredPosition(_rest);
  if (clubIcon) {
    constexpr float smallest = 12;  // units; below that, as on the green, it would be a spot on the ball
    const float icon = wide * 0.45f;
    RectTransform::Of(*clubIcon).SetSize({icon, icon});
    clubIcon->SetActive(icon >= smallest);
  }
  const Vector2 from = GetScreenPos(ball), way = _rest - from;
  // The strip stops at the ball's rim: with the ball 100 units away and 40 wide it is 80 long.
  // Nearer than the rim it has no length.
  DragPlane->Rect().SetSize({DragPlane->Rect().Size().x, std::max(way.Magnitude() - wide * 0.5f, 0.0f)});
  DragPlane->Rect().SetAnchoredPosition(from);
  // Straight down is 0 degrees; a drag as far right as down gives 45.
  DragPlane->Object().SetLocalRotation(Quaternion::Euler(0, 0, Math::Atan2(way.x, -way.y) * Math::ToDegrees));
}

void DragPlaneUI::Shake(Vector2 aside) {
  const Vector2 scale = CanvasScale();
  DragBall->Rect().SetAnchoredPosition(_rest + Vector2{aside.x * scale.x, aside.y * scale.y});
}

Vector2 DragPlaneUI::BallCenterScreenPos() const {
  // Undoes GetScreenPos for the picture's present place, a shake included.
  const Vector2 at = DragBall->Rect().AnchoredPosition(), scale = CanvasScale();
  return {Math::Ratio(at.x, scale.x) + Canvas::ScreenSize().x * 0.5f, -Math::Ratio(at.y, scale.y)};
}

// --- DragBallTexture

void DragBallTexture::CaptureDragBall(float power, float angle) {
  if (!_portrait) _portrait = BallPortrait::Create();
  const auto view = TheView();
  const Ptr<Player> player = view ? view->CurrentWatchPlayer() : nullptr;
  // The portrait gets another ball only when the id changes; the turn below is set at each call.
  if (player && _ball != player->currentSelectedBallId()) {
    _ball = player->currentSelectedBallId();
    _portrait->SetBall(_ball);
  }
  _portrait->Turn(DragBallCaptureRoateZ.Evaluate(power), DragBallCaptureRoateY.Evaluate(angle / 360), 0);
  if (const auto overlay = DragPlaneUI::Instance()) overlay->SetBallTexture(_portrait->Picture());
}

// --- ClubIconToTexture

void ClubIconToTexture::OnEnable() {
  if (const auto view = TheView()) SetClub(view->currentSimulatorClubType());
}

void ClubIconToTexture::SetClub(PinewickRTNetClass::CLUB_TYPE type) {
  const auto pictures = CommonResourceContainer::Instance();
  const std::string name = ShotBalanceEx::ClubIconName(type);
  icon->Sprite = pictures ? pictures->GetSpriteFromAtlas(CommonAtlasType::Club, name) : Sprite{};
  icon->SetActive(bool(icon->Sprite));
}

// Tilts the icon with the drag. At the start of the way it doesn't tilt yet.
void ClubIconToTexture::SetDragRate(float rate) {
  if (rate == 0 || maxRotateX == 0) return;
  icon->Object().SetLocalRotation(Quaternion::Euler(0, 0, 5));
  // As the tilted icon looks from above.
  icon->Object().SetLocalScale({1, Math::Cos(maxRotateX * rate * Math::ToRadians), 1});
}
