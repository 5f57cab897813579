#pragma once

#include "engine/ui/Label.hpp"

class UiFollowingTarget;
class UiGolfUserProfile;

// Between two players: whose ball is whose. The marks show while the player looks over the hole and leaves the aim
// alone.
class UiBallMarks : public Component {
 public:
  Ref<SceneObject> myBallMark, otherUserBallMark;
  Ref<UiGolfUserProfile> myProfile, otherUserProfile;
  Ref<UiFollowingTarget> place;
  float waitTime = 2;  // seconds after the last touch of the aim
  FIELDS(myBallMark, otherUserBallMark, myProfile, otherUserProfile, place, waitTime)

  void OnStart() override;
  void OnLateFrame() override;

 private:
  void show(bool show);
  float _tick = 0;
};

// How far the ball has flown since it was struck.
class UiBallDistIndicator : public Component {
 public:
  Ref<Label> distText;
  FIELDS(distText)

  void SetEndPosition();
  void OnFrame() override;

 private:
  void tell();
  Vector3 _stopPosition;
};
