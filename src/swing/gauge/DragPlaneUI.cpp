#include "swing/gauge/DragPlaneUI.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(DragPlaneUI)
COMPONENT(DragBallTexture)

Vector2 DragPlaneUI::CanvasScale() const {
  const Vector2 units = Canvas::SizeFor(Object()), pixels = Canvas::ScreenSize();
  return {Math::Ratio(units.x, pixels.x), Math::Ratio(units.y, pixels.y)};
}

Vector2 DragPlaneUI::GetScreenPos(Vector2 point, float deadZone) const {
  const Vector2 scale = CanvasScale();
  return {point.x * scale.x, -scale.y * (point.y + deadZone * Canvas::ScreenSize().y)};
}

void DragPlaneUI::UpdateDrag(float power, Vector2 fromBall, float deadZone) {
  DragBall->Object().SetLocalScale(Vector3::One() * (1 + DragBallScale.Evaluate(power)));
  fromBall.y += Math::Ratio(DragBall->Rect().Size().y * 0.5f, CanvasScale().y);
  DragBall->Rect().SetAnchoredPosition(GetScreenPos(fromBall, deadZone));
  const Vector2 way = DragBall->Rect().AnchoredPosition() - DragPlane->Rect().AnchoredPosition();
  DragPlane->Object().SetLocalScale({1, way.Magnitude(), 1});
  const float roll = Math::Atan2(Math::Ratio(way.x, way.y), 1) * Math::ToDegrees;
  DragPlane->Object().SetLocalRotation(Quaternion::Euler(0, 0, -roll));
}

Vector2 DragPlaneUI::BallCenterScreenPos() const {
  const Vector2 at = DragBall->Rect().AnchoredPosition(), scale = CanvasScale();
  return {Math::Ratio(at.x, scale.x) + Canvas::ScreenSize().x * 0.5f, -Math::Ratio(at.y, scale.y)};
}

void DragBallTexture::CaptureDragBall(float power, float angle, const Ref<Camera>& captureCamera) {
  if (!captureCamera) return;
  const Quaternion rest = BallMesh->Rotation();
  const Vector3 turn = rest.EulerAngles();
  BallMesh->SetRotation(Quaternion::Euler(turn.x, turn.y + DragBallCaptureRoateY.Evaluate(angle / 360),
                                          turn.z + DragBallCaptureRoateZ.Evaluate(power)));
  captureCamera->Target = BallTexture;
  captureCamera->Render();
  BallMesh->SetRotation(rest);
  if (const auto overlay = DragPlaneUI::Instance()) overlay->SetBallTexture(BallTexture);
}
