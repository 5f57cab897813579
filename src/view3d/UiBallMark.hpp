#pragma once

#include <string>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

class UiFollowingTarget;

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
