/*
 * Passes a player's picture, and for the ball mark also the name, to the widgets, and lets a
 * UiFollowingTarget keep them over a target. The two classes differ when the following update
 * returns false: UiBallMark then hides its follower, while NPCAimUserProfile leaves it on.
 */
#include "view3d/UiBallMark.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "view3d/UiFollowingTarget.hpp"

COMPONENT(UiBallMark, "InGame/BallMark")
COMPONENT(NPCAimUserProfile, "InGame/AimPicture")

void UiBallMark::SetCameraAndTarget(Ref<Camera> camera, Ref<SceneObject> target) {
  followingTarget->Initialize(target, camera);
  followingTarget->SetClamp(1);
}

void UiBallMark::Initialize(const std::string& name, const Sprite& picture) {
  userIdText->SetText(Verbatim(name));
  userProfileImage->Sprite = picture;
}

void UiBallMark::SetAlpha(float alpha) { userProfileImage->Color = userIdText->Color = {1, 1, 1, alpha}; }

void UiBallMark::UpdatePosition() { followingTarget->SetActive(followingTarget->FollowingUpdate()); }

void NPCAimUserProfile::SetCameraAndTarget(Ref<Camera> camera, Ref<SceneObject> target) {
  const Vector2 size = userProfile->Rect().Size();
  followingTarget->Initialize(target, camera);
  // A quarter of the picture's longer side: 80 by 60 gives a clamp of 20.
  followingTarget->SetClamp(0.25f * std::max(size.x, size.y));
}

void NPCAimUserProfile::UpdatePosition() {
  followingTarget->SetActive(true);
  followingTarget->FollowingUpdate();
}
