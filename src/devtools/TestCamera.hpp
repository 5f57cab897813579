#pragma once

#include "engine/Operations.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"

// Ways to look down on a shot so that both its ends are on the screen, to be compared with each other. Angles are in
// degrees. The view stays so while the tools' board is closed, which would hide half of it.
class TestCamera : public Component {
 public:
  Ref<Dropdown> framing;
  Ref<InputField> pitch, yaw, heightMargin, width, lengths, leftMargin, topMargin, bottomMargin;
  Ref<Label> obliqueness;
  Ref<Slider> horizOblique, vertOblique;
  OptionalRef<Camera> mCamera;
  OptionalRef<SceneObject> mSrc, mDst;
  OptionalRef<SceneObject> mMarginMaker;  // marks where the picture of InitViewBottom1 ends
  float mPitchX = 10;
  float mYaw = 0;
  float mHeightMargin = 0.1f;  // room beyond the ends of the way, as a part of its length
  float mWidth = 0.1f;         // the part of the screen's width by which the way may lean
  Vector2 mTopLeft, mBottomRight;
  float mTeeTargetRate = 0.5454f;  // the part of the picture that the way fills
  float mRate = 2;                 // how many lengths of the way InitViewBottom1 shows
  FIELDS(framing, pitch, yaw, heightMargin, width, lengths, leftMargin, topMargin, bottomMargin, obliqueness,
         horizOblique, vertOblique, mTeeTargetRate, mCamera, mSrc, mDst, mMarginMaker, mPitchX, mYaw, mHeightMargin,
         mWidth, mTopLeft, mBottomRight, mRate)

  // Look from above the middle of the way.
  void Reset();
  void Reset1();
  // Look from above the end of the way.
  void Reset2();
  void Reset3();
  // Look from above the start, along the way.
  void InitViewBottom();
  void InitViewBottom1();
  void InitViewBottom2();
  void MoveBottom();
  // Look straight along the way, with both ends in the picture, tilted or square to it.
  void AlignCamera3();
  void AlignOblique();
  // Shifts the picture without turning the camera, in halves of the screen.
  void SetObliqueness(float horizObl, float vertObl);
  OPERATIONS(Reset, Reset1, Reset2, Reset3, InitViewBottom, InitViewBottom1, InitViewBottom2, MoveBottom, AlignCamera3,
             AlignOblique)

  // Moves the camera from a height above the start along the way, until `finalDistance` of the way is on the screen.
  // `tany` is how much of the way ahead is seen from a height of 1.
  void MoveBottom(float finalDistance, float tany, Vector3 src, Vector3 dst, float newHeight, float pitch, float yaw);

  void OnWake() override;
  void OnEnable() override { frame(); }

 private:
  void lend(bool toTest);
  void frame();
  void setBy(InputField& field, float& number);

  struct Way;
  void faceDown(const Way& way, Vector3 from, float pitch);
  void lookDown(const Way& way, Vector3 middle, float height, float lean);
  void lookAhead(const Way& way, float length);
  void turnAround(Vector3 middle, float degrees);
  void move(Vector3 by);
};
