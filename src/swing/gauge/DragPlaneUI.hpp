#pragma once

#include "engine/maths/Curve.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/SingletonMono.hpp"

// The drawn-back ball and the strip to it, over everything else on the screen.
class DragPlaneUI : public SingletonMono<DragPlaneUI> {
 public:
  Ref<Image> DragPlane;
  Ref<RawImage> DragBall;
  Curve DragBallScale;  // growth by power
  FIELDS(DragPlane, DragBall, DragBallScale)

  void Show(bool show) { SetActive(show); }
  // `fromBall` is where the drawn-back ball is on the screen, in pixels to the right of and below the ball. `deadZone`
  // is the part of the screen's height in which the camera lets the ball rest.
  void UpdateDrag(float power, Vector2 fromBall, float deadZone);
  Vector2 GetScreenPos(Vector2 point, float deadZone) const;
  // The ball's centre on the screen, from its upper left corner.
  Vector2 BallCenterScreenPos() const;
  void SetBallTexture(Ptr<Texture> texture) { DragBall->Texture = std::move(texture); }
  Vector2 CanvasScale() const;  // units of the canvas in a pixel

  void OnStart() override { Show(false); }
};

// Takes the picture of the drawn-back ball.
class DragBallTexture : public SingletonMono<DragBallTexture> {
 public:
  Curve DragBallCaptureRoateZ;  // roll by power
  Curve DragBallCaptureRoateY;  // turn by curl, in whole turns
  Ref<SceneObject> BallMesh;
  Ptr<Texture> BallTexture = Ptr<Texture>::Make();
  FIELDS(DragBallCaptureRoateZ, DragBallCaptureRoateY, BallMesh)

  void CaptureDragBall(float power, float angle, const Ref<Camera>& captureCamera);
};
