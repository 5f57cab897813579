#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "tables/TablesFwd.hpp"

// A reward for having so many friends.
class FriendsInviteRewardElement : public Component {
 public:
  Ref<Image> rewardImage;
  Ref<Button> rewardButton;
  Ref<SceneObject> checkObject;  // says that the reward was taken
  Ref<SceneObject> canAcquireObject;
  Ref<Label> countText, rewardText;
  Ref<SceneObject> gradeImage;  // marks the last reward
  FIELDS(rewardImage, rewardButton, checkObject, canAcquireObject, countText, rewardText, gradeImage)

  void SetTableData(const Ptr<golf::TbFriendsRewards>& row);
  void SetAcquisition();
  void SetCanAcquire(std::int32_t friendsCount);
  // Takes the reward, or tells what it is.
  void OnClick();

  Ptr<golf::TbFriendsRewards> Data;

  void OnWake() override;
  void OnEnable() override { rewardButton->SetInteractable(true); }

 private:
  bool _isAcquired = false;
};
