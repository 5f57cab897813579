#pragma once

#include "engine/maths/Curve.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

class BallPortrait;
class ClubIconToTexture;

// The drawn-back ball and the line to it, over everything else on the screen: no button hides them. Those of a rival
// lie behind whatever the player has opened meanwhile. Points are in pixels from the screen's upper left corner.
class DragPlaneUI : public SingletonMono<DragPlaneUI> {
 public:
  Ref<Image> DragPlane;
  Ref<RawImage> DragBall;
  OptionalRef<ClubIconToTexture> clubIcon;
  Curve DragBallScale;  // growth by power
  FIELDS(DragPlane, DragBall, clubIcon, DragBallScale)

  void Show(bool show);
  // Places the ball at rest and the drawn-back one, with the width of the latter.
  void UpdateDrag(float power, Vector2 ball, Vector2 drawn, float width);
  // Moves the picture of the drawn-back ball a little away from its place, in pixels.
  void Shake(Vector2 aside);
  Vector2 GetScreenPos(Vector2 point) const;  // from the middle of the upper edge, in units of the canvas
  Vector2 BallCenterScreenPos() const;
  void SetBallTexture(Ptr<Texture> texture) { DragBall->Texture = std::move(texture); }
  Vector2 CanvasScale() const;  // units of the canvas in a pixel

  void OnWake() override;
  void OnStart() override { Show(false); }

 private:
  Vector2 _rest;  // where the picture stands unless it is shaken
};

// Takes the picture of the drawn-back ball.
class DragBallTexture : public SingletonMono<DragBallTexture> {
 public:
  Curve DragBallCaptureRoateZ = Curve::Linear(0, 0, 1, 120);      // roll by power, in degrees
  Curve DragBallCaptureRoateY = Curve::Linear(-1, -360, 1, 360);  // turn by curl, in whole turns
  FIELDS(DragBallCaptureRoateZ, DragBallCaptureRoateY)

  void CaptureDragBall(float power, float angle);

 private:
  Ref<BallPortrait> _portrait;
  std::int32_t _ball = 0;  // in the picture
};

// The icon of the club in hand, on the drawn-back ball. It tilts as the drag goes on.
class ClubIconToTexture : public Component {
 public:
  Ref<Image> icon;
  float maxRotateX = 22;  // degrees at the end of the way
  FIELDS(icon, maxRotateX)

  void SetClub(PinewickRTNetClass::CLUB_TYPE type);
  void SetDragRate(float rate);

  void OnEnable() override;
};
