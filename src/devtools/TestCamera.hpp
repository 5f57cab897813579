#pragma once

#include "engine/Operations.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Slider.hpp"

// Ways to look down on a shot so that both its ends are on the screen, to be compared with each other. Angles are in
// degrees. In a match it takes the camera for as long as it is on show.
class TestCamera : public Component {
 public:
  Ref<Dropdown> framing;
  Ref<Slider> horizOblique, vertOblique;
  OptionalRef<Camera> mCamera;
  OptionalRef<SceneObject> mSrc, mDst;
  OptionalRef<SceneObject> mMarginMaker;  // InitViewBottom1 puts it where its picture ends
  float mPitchX = 10;
  float mYaw = 0;
  float mHeightMargin = 0.1f;  // more length, as a part of the way
  float mWidth = 0.1f;         // the part of the screen's width by which the way may lean
  Vector2 mTopLeft, mBottomRight;
  float mTeeTargetRate = 0.5454f;  // the part of the picture that the way fills
  float mRate = 2;                 // how many times the way InitViewBottom1 shows
  FIELDS(framing, horizOblique, vertOblique, mTeeTargetRate, mCamera, mSrc, mDst, mMarginMaker, mPitchX, mYaw,
         mHeightMargin, mWidth, mTopLeft, mBottomRight, mRate)

  // From above the middle of the way
  void Reset();
  void Reset1();
  // From above its end
  void Reset2();
  void Reset3();
  // From above its start, along the way
  void InitViewBottom();
  void InitViewBottom1();
  void InitViewBottom2();
  void MoveBottom();
  // Straight along the way, with both ends in the picture, tilted or square to it
  void AlignCamera3();
  void AlignOblique();
  // Moves the picture without a turn of the camera, in halves of the screen.
  void SetObliqueness(float horizObl, float vertObl);
  OPERATIONS(Reset, Reset1, Reset2, Reset3, InitViewBottom, InitViewBottom1, InitViewBottom2, MoveBottom, AlignCamera3,
             AlignOblique)

  // From a height above the start, then along the way until `finalDistance` of it is on the screen. `tany` is how much
  // of the way ahead is seen from a height of 1.
  void MoveBottom(float finalDistance, float tany, Vector3 src, Vector3 dst, float newHeight, float pitch, float yaw);

  void OnWake() override;
  void OnEnable() override {
    lend(true);
    frame();
  }
  void OnDisable() override { lend(false); }

 private:
  void lend(bool toTest);
  void frame();

  struct Way;
  void faceDown(const Way& way, Vector3 from, float pitch);
  void lookDown(const Way& way, Vector3 middle, float height, float lean);
  void lookAhead(const Way& way, float length);
  void turnAround(Vector3 middle, float degrees);
  void move(Vector3 by);
};
