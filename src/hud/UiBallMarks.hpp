#pragma once

#include <string>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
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
  float tick = 0;
};

// How far the ball has flown since it was struck.
class UiBallDistIndicator : public Component {
 public:
  Ref<Label> distText;
  FIELDS(distText)

  void SetEndPosition();
  void OnFrame() override;

 private:
  Vector3 stopPosition;
};

// A player's picture and name over something on the course.
class UiBallMark : public Component {
 public:
  Ref<Label> userIdText;
  Ref<Image> userProfileImage;
  Ref<UiFollowingTarget> followingTarget;
  FIELDS(userIdText, userProfileImage, followingTarget)

  void SetCameraAndTarget(Ref<Camera> camera, Ref<SceneObject> target);
  void Initialize(const std::string& name, const Sprite& picture);
  void SetAlpha(float alpha);
  void Show(bool show) { SetActive(show); }
  void UpdatePosition();
};

// The picture of another player over the place at which he aims.
class NPCAimUserProfile : public Component {
 public:
  Ref<Image> userProfile, frame;
  Ref<UiFollowingTarget> followingTarget;
  Color alphaColor{1, 1, 1, 0.3f};
  FIELDS(userProfile, frame, followingTarget, alphaColor)

  void SetCameraAndTarget(Ref<Camera> camera, Ref<SceneObject> target);
  void Initialize(const Sprite& picture) { userProfile->Sprite = picture; }
  void UpdatePosition();
  void FadeImage() { userProfile->Color = frame->Color = alphaColor; }
};
